import type { MahjongHuType as Hu } from "./hu-types";

/** How the gang came about: with a discard, with four own tiles, or by adding the fourth to a peng. */
export type GangSort = "ming" | "an" | "peng";

/** Tiles that are turned up after a win (鸟, 码) and raise what is paid. */
export interface Birds {
  /** What players call them, if not 鸟. */
  name?: string;
  count: number;
  /**
   * What they raise. `hits`: every payment, by one for each 1, 5, 9 and red dragon. `points`: the same, by the tile's
   * own points. `seats`: they are counted round the table, and only who sits there wins or loses more.
   */
  by: "hits" | "points" | "seats";
  /** The points of a tile under `points`. */
  worth?: (tile: number) => number;
  /** Each doubles the whole payment, up to three of them; otherwise it adds a point. */
  multiplies?: boolean;
  /** More of them when a winner has no wildcard. */
  moreWithoutLaizi?: number;
  /** Where none is left to turn up, the winning tile is one, and may raise every payment (一鸟全中). */
  lastHitsAll?: boolean;
}

/** What is paid for what. */
export interface Stakes {
  /**
   * What one loser pays for a win, and what the one pays whose tile was won on. `points` are those of the winning tile
   * (see `tilePoints`).
   */
  win(types: readonly Hu[], isDrawn: boolean, points: number): number;
  /** A win on a discard is paid by all; only who gives it without having declared pays for the others (包胡). */
  allPayFed?: boolean;
  /** And pays them the winner's gangs as well (包胡包杠). */
  feederPaysWinnersGangs?: boolean;
  /** What each other seat pays for a gang. */
  gangs: Readonly<Record<GangSort, number>>;
  /** The same for each point of its tile, and this much for a gang of wildcards. */
  laiziGang?: number;
  /** Whose discard made a gang pays for all. */
  feederPaysGang?: boolean;
  /** Only winners are paid for their gangs (杠随胡走). */
  gangsNeedWin?: boolean;
  /** When nobody wins, no gang is paid (荒庄荒杠). */
  gangsNeedWinner?: boolean;
  /** Whose gang was robbed pays for all. */
  robbedPaysAll?: boolean;
  /** What each other seat pays for a hand that is shown without winning. */
  shown: number;
  /** More between the banker and anybody else (庄闲). */
  banker: number;
  /** The same for each earlier round in a row that had this banker (连庄分). */
  streak: number;
  /** The next seat is banker next, whoever has won (轮庄), or unless the banker has won or nobody has (走圈). */
  bankerGoesRound?: "always" | "when beaten";
  /** When the players dismiss the room, the gangs of the running round count (解散算杠分). */
  gangsOutlast?: boolean;
  /** What a point is worth (底分). */
  base: number;
  /** More for a winner without wildcards, and for one who has claimed nothing. */
  withoutLaizi: number;
  concealed: number;
  birds: Birds;
  /** Nobody pays more than this for one win. */
  cap: number;
  /** Everybody whose hand the tile completes wins; otherwise only the next one after its owner. */
  severalWin: boolean;
}

export const PLAIN: Stakes = {
  win: (_, isDrawn) => (isDrawn ? 2 : 1),
  gangs: { ming: 1, an: 2, peng: 1 },
  feederPaysGang: true,
  robbedPaysAll: true,
  shown: 2,
  banker: 0,
  streak: 0,
  base: 1,
  withoutLaizi: 0,
  concealed: 0,
  birds: { count: 0, by: "hits" },
  cap: Number.POSITIVE_INFINITY,
  severalWin: true,
};
