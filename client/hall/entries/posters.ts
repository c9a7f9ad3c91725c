import type { OfferedGame } from "#client/config/game-catalogue";
import { HostConfig } from "#client/config/host-config";
import { AllGameID, GameType, gameByID, gameTypeOf, type MainIDGame } from "#protocol/const";

/** The posters in the middle of the lobby, for each of its styles: the largest first. Each stands for a game. */
export const HALL_POSTERS = {
  sdh: [AllGameID.SDH, AllGameID.PDK, AllGameID.BOPI, AllGameID.HZMJ, AllGameID.S27K],
  phz: [AllGameID.BOPI, AllGameID.PDK, AllGameID.SDH, AllGameID.HZMJ, AllGameID.S27K],
  eqw: [AllGameID.S27K, AllGameID.PDK, AllGameID.BOPI, AllGameID.HZMJ, AllGameID.SDH],
} as const;

/** A game that has a poster. */
export type PosterGame = (typeof HALL_POSTERS)["sdh"][number];

const familyOf = (id: AllGameID): MainIDGame => gameByID(id)!.mainID;
const FAMILIES = HALL_POSTERS.sdh.map(familyOf);

/** A poster stands for its family. The poker families without one lie behind that of Paodekuai. */
const standsFor = (poster: PosterGame, { mainID, subID }: OfferedGame): boolean =>
  familyOf(poster) === mainID ||
  (poster === AllGameID.PDK && gameTypeOf(subID) === GameType.POKER && !FAMILIES.includes(mainID));

/** The games that a poster stands for, as far as they are on offer; `alone` leaves it those of its own family. */
export const gamesBehind = (
  poster: PosterGame,
  offered: readonly OfferedGame[],
  alone = false,
): readonly OfferedGame[] =>
  offered.filter((game) => (alone ? game.mainID === familyOf(poster) : standsFor(poster, game)));

/** Where a player looks for a game: at its own poster, else at that of its family. */
function posterOf(game: OfferedGame): PosterGame | undefined {
  const posters = HALL_POSTERS.sdh;
  return (
    posters.find((poster) => poster === HostConfig.changeSubID(game.subID)) ??
    posters.find((poster) => standsFor(poster, game))
  );
}

/** What a press on a poster opens: the game that was played last, if it belongs there, else the poster's own. */
export function gameToOpen(
  poster: PosterGame,
  offered: readonly OfferedGame[],
  last: OfferedGame | undefined,
): OfferedGame | undefined {
  if (last && posterOf(last) === poster && offered.includes(last)) return last;
  const games = gamesBehind(poster, offered);
  return games.find(({ subID }) => subID === poster) ?? games[0];
}
