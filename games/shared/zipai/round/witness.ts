import type { ZipaiCardGroup } from "../groups";
import type { Hu } from "../hu";
import type { ZipaiCall } from "../seat";
import type { Opening } from "./seats";
import type { Origin } from "./terms";

/** The card in the middle, and the seat that has brought it. */
export interface Middle {
  readonly card: number;
  readonly by: number;
  readonly from: "dealt" | "drawn" | "played";
}

export interface Win {
  readonly seat: number;
  readonly card: number;
  readonly from: Origin;
  /** The seat that has brought the card. */
  readonly by: number;
  readonly hu: Hu;
  /** It is the first card that came after the deal, from the banker's hand or the deck. */
  readonly isFirst: boolean;
}

/** Is told what happens, at the moment at which it happens. */
export interface Witness {
  opened(openings: readonly Opening[]): void;
  drew(seat: number, card: number): void;
  /** `dies`: because of this card the seat can't chi or peng any more. */
  played(seat: number, card: number, dies: boolean): void;
  called(
    seat: number,
    call: ZipaiCall,
    made: readonly ZipaiCardGroup[],
    spent: readonly number[],
    middle: Middle,
  ): void;
  /** Nobody wanted the card. */
  letGo(seat: number, card: number): void;
}
