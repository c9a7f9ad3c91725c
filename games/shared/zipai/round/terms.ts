import type { CardGroupType, dahuType } from "../codes";
import type { Hu } from "../hu";
import type { OfferedCard, ZipaiCall, ZipaiRules, ZipaiSeat } from "../seat";

/** Where the winning card came from: dealt to the banker, drawn by the winner, turned up by another, or played. */
export type Origin = "dealt" | OfferedCard["from"];

/** How a room plays its rounds. */
export interface RoundTerms {
  readonly rules: ZipaiRules;
  readonly players: number;
  /** Cards for each player. The banker gets one more. */
  readonly handSize: number;
  /** Only the banker sees their extra card; otherwise everybody does (亮张). */
  readonly coversHostCard?: boolean;
  /** Of four players the one opposite the banker gets no cards in this round. */
  readonly rests?: boolean | undefined;
  /** Cards that nobody gets to see. */
  readonly leftOut?: number | undefined;
  /** The seat's hu with the card (none: with the cards it was dealt), if it may win with it. */
  hu(seat: ZipaiSeat, won?: OfferedCard): Hu | undefined;
  /** What a group brings at once that the seat has just laid down; it is among its melds. */
  pays?(typ: CardGroupType, melds: ZipaiSeat["melds"]): number;
  /** The names that a dealt hand has whatever becomes of it. */
  declare?(hand: readonly number[]): dahuType[];
  /** Whoever can win with a card from there does. */
  mustWin?(from: Origin): boolean;
  /** Not only the banker can win with the card that everybody has seen at the deal. */
  readonly sharesHostCard?: boolean | undefined;
  /** 不可明张: a card that another seat has as a wei is played only by who waits for the last card then. */
  readonly keepsOpenCards?: boolean | undefined;
  /** 死手: who plays a card that another seat has as a wei can't chi or peng any more. */
  readonly punishesOpenCards?: boolean | undefined;
  /** Calls that the room doesn't allow. */
  forbids?: ((call: ZipaiCall, seat: ZipaiSeat, offered: OfferedCard) => boolean) | undefined;
  /** Groups of these kinds lie face down: only their owner sees what they are, until the result tells it. */
  hides?: ((typ: CardGroupType) => boolean) | undefined;
  /** Who lets a peng go by may take the next one. */
  readonly forgetsPeng?: boolean | undefined;
}
