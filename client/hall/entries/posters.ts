import { type OfferedGame, rulesOf } from "#client/config/game-catalogue";
import { AllGameID, gameByID, MainIDGame } from "#protocol/const";

/** The posters in the middle of the lobby, for each of its styles: the largest first. Each stands for a game. */
export const HALL_POSTERS = {
  sdh: [AllGameID.SDH, AllGameID.PDK, AllGameID.BOPI, AllGameID.HZMJ, AllGameID.S27K],
  phz: [AllGameID.BOPI, AllGameID.PDK, AllGameID.SDH, AllGameID.HZMJ, AllGameID.S27K],
  eqw: [AllGameID.S27K, AllGameID.PDK, AllGameID.BOPI, AllGameID.HZMJ, AllGameID.SDH],
} as const;

/** A game that has a poster. */
export type PosterGame = (typeof HALL_POSTERS)["sdh"][number];

/** The smaller poker families lie behind the poster of the largest. */
const POKER = [
  MainIDGame.GT_PAO_DE_KUAI,
  MainIDGame.GT_BBTZ,
  MainIDGame.GT_DATONGZI,
  MainIDGame.GT_THL,
  MainIDGame.GT_QIANFEN,
  MainIDGame.GT_SSS,
];
const familiesOf = (poster: PosterGame): readonly MainIDGame[] =>
  poster === AllGameID.PDK ? POKER : [gameByID(poster)!.mainID];

/** The games that a poster stands for, as far as they are on offer. */
export const gamesBehind = (poster: PosterGame, offered: readonly OfferedGame[]): readonly OfferedGame[] =>
  offered.filter(({ mainID }) => familiesOf(poster).includes(mainID));

/** Where a player looks for a game: at its own poster, else at that of its family. */
function posterOf({ subID, mainID }: OfferedGame): PosterGame | undefined {
  const posters = HALL_POSTERS.sdh;
  return (
    posters.find((poster) => poster === rulesOf(subID)) ??
    posters.find((poster) => familiesOf(poster).includes(mainID))
  );
}

/** What a press on a poster opens: the game that was played last, if it belongs there, else the poster's own. */
export function gameToOpen(
  poster: PosterGame,
  offered: readonly OfferedGame[],
  last: OfferedGame | undefined,
): OfferedGame | undefined {
  if (last && posterOf(last) === poster) return last;
  const games = gamesBehind(poster, offered);
  return games.find(({ subID }) => subID === poster) ?? games[0];
}
