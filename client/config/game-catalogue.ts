import {
  type AllGameID,
  type Game,
  GameState,
  GameType,
  gameOf,
  gameTypeOf,
  type MainIDGame,
  type MessageId,
} from "#protocol/const";

/** A game on a server's list: which one, its place and its state. */
export interface ListedGame {
  mainID: number;
  sub_type: number;
  /** place in its list, ascending */
  sortID: number;
  state: GameState;
}

/** A game as the lobby offers it. */
export interface OfferedGame extends ListedGame {
  mainID: MainIDGame;
  subID: AllGameID;
  name: string;
  /** the request that creates a friends' room */
  netID: MessageId;
}

export interface GameCatalogue {
  /** friends' rooms, by type */
  allSrfGame: ReadonlyMap<GameType, OfferedGame[]>;
  allGoldGame: OfferedGame[];
}

/** What a server chooses of the games that the client knows. */
export interface GameLists {
  allPrivateCfg?: readonly ListedGame[];
  allGoldCfg?: readonly ListedGame[];
}

/** The live games. Hidden ones and those that the client doesn't offer are left out. */
export function catalogueOf({ allPrivateCfg, allGoldCfg }: GameLists): GameCatalogue {
  const friends = offered(allPrivateCfg);
  const types = [GameType.MAHJONG, GameType.POKER, GameType.ZIPAI];
  return {
    allSrfGame: new Map(
      types.map((type) => [type, friends.filter(({ subID }) => gameTypeOf(subID) === type)]),
    ),
    allGoldGame: offered(allGoldCfg),
  };
}

/** The games of friends' rooms in one list, as players look through them. */
export const friendsGames = ({ allSrfGame }: GameCatalogue): OfferedGame[] =>
  [GameType.ZIPAI, GameType.MAHJONG, GameType.POKER]
    .flatMap((type) => allSrfGame.get(type) ?? [])
    .sort((a, b) => a.sortID - b.sortID);

const offered = (list: readonly ListedGame[] = []): OfferedGame[] =>
  list
    .filter((listed) => listed && listed.state !== GameState.hide)
    .flatMap(({ mainID, sub_type, sortID, state }) => {
      const game = gameOf(mainID, sub_type);
      return game?.rooms.length ? [{ ...recordOf(game), sortID, state }] : [];
    })
    .sort((a, b) => a.sortID - b.sortID);

const recordOf = ({
  family,
  mainID,
  sub_type,
  subID,
  name,
}: Game): Omit<OfferedGame, "sortID" | "state"> => ({
  mainID,
  sub_type,
  subID,
  name,
  netID: family.createRoom,
});
