import { Drawn } from "#client/framework/drawing";
import type { ZipaiCardGroup } from "../groups";
import type { ChiChoice } from "../seat";

/** What lies before a seat. */
export interface SeatFacts {
  melds: readonly ZipaiCardGroup[];
  /** The hand in columns, which others show after the round and in replays. */
  hand: readonly (readonly number[])[];
  /** the cards that nobody wanted */
  row: readonly number[];
  /** how many sit at the table: fewer leave more room */
  players: number;
}
export class ZipaiSeatView extends Drawn<SeatFacts> {}

/** What the cloth says of the game. */
export interface LogoFacts {
  name: string;
  rule: string;
  /** Somebody sits at the upper edge. */
  hasTop: boolean;
  isGold: boolean;
}
export class LogoView extends Drawn<LogoFacts> {}

/** How many cards can still be drawn. */
export class StockView extends Drawn<number> {}

/** A card that completes the player's hand: what it would bring, and how many of it may still come. */
export interface WaitFacts {
  card: number;
  worth: number;
  /** what that is counted in */
  unit: string;
  left: number;
}
export class WaitsView extends Drawn<readonly WaitFacts[]> {}

/** The ways to lay a card down; below the chosen one, those of its next copy. */
export interface ChiFacts {
  levels: readonly (readonly ChiChoice[])[];
  /** the choices so far, by their `gid` */
  path: readonly number[];
}
export class ChiView extends Drawn<ChiFacts> {}
