import { BIG_JOKER, faceOf, type RankOf, SMALL_JOKER, suitOf } from "../../shared/poker/cards";
import type { SdhRoom } from "./room";
import { SDH_Color } from "./sdh-global";

const { SDH_MEI_COLOR_VALUE, SDH_RED_COLOR_VALUE, SDH_BLACK_COLOR_VALUE, SDH_FANG_COLOR_VALUE } = SDH_Color;

/** The colour of every trump, whatever its suit. */
export const TRUMP = SDH_Color.SDH_MAIN_COLOR_VALUE;

/** How the cards of one round stand to each other: all that the rules need to know of the room and the trump. */
export interface Order {
  readonly room: SdhRoom;
  /** The trump choice, a `SDH_Color`. */
  readonly main: number;
  /** High bits: the colour that a card counts as; low bits: its strength in it. Equal trumps share a rank. */
  readonly rankOf: RankOf;
}

/** The order of a round. Before the trump is chosen only the cards that are always trumps are. */
export function orderOf(room: SdhRoom, main: number = TRUMP): Order {
  const ranks = Array.from({ length: BIG_JOKER + 1 }, (_, card) => rankIn(room, main, card));
  return { room, main, rankOf: (card) => ranks[card] ?? 0 };
}

/** The colour that a card counts as: {@link TRUMP} or a side suit. Compare it with other results only. */
export const colourOf = (order: Order, card: number): number => order.rankOf(card) & 0xf0;

/** For sorting a hand: strongest first, equal trumps by suit, so that the two cards of a pair stand together. */
export const strongestFirst = (order: Order) => (a: number, b: number) =>
  order.rankOf(b) - order.rankOf(a) || b - a;

function rankIn({ variant, less6 }: SdhRoom, main: number, card: number): number {
  if (card === SMALL_JOKER || card === BIG_JOKER) return card;
  const noTrumps = main === SDH_Color.SDH_NO_MAIN_COLOR_VALUE ? variant.noTrumps : undefined;
  const plain = noTrumps ?? variant.plain;
  const isMain = suitOf(card) === main;

  const always = noTrumps ? -1 : variant.always.indexOf(faceOf(card));
  if (always >= 0) return TRUMP + plain.length + 1 + 2 * always + (isMain ? 1 : 0);

  const place = plain.indexOf(faceOf(card));
  if (place < 0) return 0;
  const closesGap = less6 && faceOf(card) === 5;
  return (isMain ? TRUMP : shownSuit(suitOf(card), main)) + plain.length - place + (closesGap ? 1 : 0);
}

/** With a middle suit gone to the trumps, two suits change places, so that red and black alternate in a hand. */
function shownSuit(suit: number, main: number): number {
  const swapped: readonly number[] =
    main === SDH_RED_COLOR_VALUE
      ? [SDH_MEI_COLOR_VALUE, SDH_FANG_COLOR_VALUE]
      : main === SDH_MEI_COLOR_VALUE
        ? [SDH_BLACK_COLOR_VALUE, SDH_RED_COLOR_VALUE]
        : [];
  return swapped.includes(suit) ? suit ^ 0x10 : suit;
}
