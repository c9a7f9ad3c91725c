import { AllGameID, GameType, type MainIDGame, RoomType } from "./game-types";
import type { MessageId } from "./message-id";

/** A bundle, and what players read while it is fetched. */
export interface Pack {
  bundle: string;
  text: string;
}

/** A scene in which games are played. */
export interface TableScene {
  scene: string;
  /** the bundle that holds the scene */
  bundle: string;
  /** all that the table is made of, in the order of loading: its own bundle comes last */
  packs: readonly Pack[];
}

/** One game as players know it: a sub type of its family. */
export interface Game {
  family: GameFamily;
  table: TableScene;
  mainID: MainIDGame;
  sub_type: number;
  subID: AllGameID;
  /** what it is called everywhere */
  name: string;
  /** what tells it from another game of the same name */
  note: string;
  /** the kinds of rooms that the lobby may offer for it */
  rooms: readonly RoomType[];
  /** the game whose rules and whose place in the lobby it shares */
  variantOf: AllGameID | null;
  /** the cards or tiles on its picture in the lobby, by their codes */
  cards: readonly number[];
}

/** The games of one main type, with all that both sides and every list must know of them. */
export interface GameFamily {
  mainID: MainIDGame;
  /** the request that creates a room */
  createRoom: MessageId;
  /** the server's answers to it, to a player who joins, and to one who logs in and still sits in a room */
  created: MessageId;
  joined: MessageId;
  rejoined: MessageId;
  games: readonly Game[];
}

type GameKey = keyof typeof AllGameID;

/** What a declaration says only of some games. */
interface Particulars extends Partial<Pick<Game, "note" | "cards">> {
  variantOf?: GameKey;
}

/** A line of a family's declaration: how a game is called, and where the lobby may offer it. */
export type GameLine = Pick<Game, "name" | "rooms"> & Particulars;

const line =
  (...rooms: RoomType[]) =>
  (name: string, particulars: Particulars = {}): GameLine => ({ name, rooms, ...particulars });

/** Offered as a friends' room and for gold. */
export const both = line(RoomType.srf, RoomType.gold);
export const friends = line(RoomType.srf);
export const gold = line(RoomType.gold);
/** Can be played, but the lobby does not offer it. */
export const unlisted = line();

interface TableDeclaration<Key extends PropertyKey> {
  bundle: string;
  /** what players read while the bundle is fetched */
  text: string;
  /** those of all its games that name none of their own */
  cards: readonly number[];
  games: { [game in Key]?: GameLine };
}

/** Whether a game is played with tiles, cards or zipai: its number tells. */
export const gameTypeOf = (id: AllGameID): GameType =>
  id < 1000 ? GameType.MAHJONG : id < 2000 ? GameType.POKER : GameType.ZIPAI;

const COMMON: Pack = { bundle: "game", text: "更新游戏主包" };
const COMMON_OF_TYPE: Readonly<Record<GameType, Pack>> = {
  [GameType.MAHJONG]: { bundle: "mahjong", text: "更新麻将主包" },
  [GameType.POKER]: { bundle: "poker", text: "更新扑克主包" },
  [GameType.ZIPAI]: { bundle: "phz", text: "更新碰胡主包" },
};

/** Declares a family, its tables by scene. A game stands under the name that it has in `subTypes` and in `AllGameID`. */
export function family<Subs extends Record<string, number>>(
  mainID: MainIDGame,
  subTypes: Subs,
  [createRoom, created, joined, rejoined]: [MessageId, MessageId, MessageId, MessageId],
  tables: Record<string, TableDeclaration<keyof Subs & GameKey>>,
): GameFamily {
  const games: Game[] = [];
  const family: GameFamily = { mainID, createRoom, created, joined, rejoined, games };
  for (const [scene, { bundle, text, cards, games: lines }] of Object.entries(tables)) {
    const keys = Object.keys(lines) as (keyof Subs & GameKey)[];
    const common = COMMON_OF_TYPE[gameTypeOf(AllGameID[keys[0]!])];
    const table: TableScene = { scene, bundle, packs: [COMMON, common, { bundle, text }] };
    for (const key of keys) {
      const { variantOf, ...line } = lines[key]!;
      games.push({
        family,
        table,
        mainID,
        sub_type: subTypes[key]!,
        subID: AllGameID[key],
        note: "",
        cards,
        ...line,
        variantOf: variantOf ? AllGameID[variantOf] : null,
      });
    }
  }
  return family;
}
