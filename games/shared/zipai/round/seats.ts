import { without } from "../../cards";
import { CardGroupType, type dahuType } from "../codes";
import type { ZipaiCardGroup } from "../groups";
import { byXi, findWaits } from "../hu";
import { makeCall, playable, type ZipaiCall, type ZipaiSeat } from "../seat";
import type { RoundTerms } from "./terms";

/** A seat in the middle of a round. */
export interface PlayingSeat extends ZipaiSeat {
  readonly noChi: readonly number[];
  readonly noPeng: readonly number[];
  readonly noWei: readonly number[];
  readonly declared: readonly dahuType[];
  /** The cards that it has played or drawn and that nobody wanted. */
  readonly row: readonly number[];
  /** How often it has played a card. */
  readonly plays: number;
  /** 死手: it can't chi or peng any more. */
  readonly isDead: boolean;
}

export const newSeat = (hand: readonly number[], { declare }: RoundTerms): PlayingSeat => ({
  hand,
  melds: [],
  noChi: [],
  noPeng: [],
  noWei: [],
  row: [],
  plays: 0,
  isDead: false,
  declared: declare?.(hand) ?? [],
});

/** The seat that gets no cards: the one opposite the banker, if anybody rests. */
export const restingWith = (banker: number, { players, rests }: RoundTerms): number | null =>
  rests ? (banker + players / 2) % players : null;

const hasFour = ({ melds }: ZipaiSeat) => melds.some(({ cards }) => cards.length === 4);

/** Whether the hand is complete only with a pair in it, as it is with a group of four. */
export const needsEye = (seat: ZipaiSeat, { handSize }: RoundTerms): boolean =>
  hasFour(seat) || handSize % 3 === 1;

/** The cards that a hand holds beyond one that waits, by threes: 0 or 1, and 2 when one is missing. */
export const surplus = (seat: ZipaiSeat, terms: RoundTerms): number =>
  (seat.hand.length + 3 - (needsEye(seat, terms) ? 1 : terms.handSize % 3)) % 3;

/** What a seat lays down before anybody plays, and the cards that it gets for it. */
export interface Opening {
  readonly seat: number;
  readonly made: readonly ZipaiCardGroup[];
  readonly spent: readonly number[];
  readonly drawn: readonly number[];
}

/**
 * Lays down groups that were dealt, as long as there is a `next` one, and draws what the hand misses then: a card for
 * each group of four after which it needs no other pair. `draw` takes cards from the deck.
 */
export function lay(
  dealt: PlayingSeat,
  isBanker: boolean,
  terms: RoundTerms,
  draw: (count: number) => number[],
  next: (held: ZipaiSeat) => ZipaiCall | undefined,
): { held: PlayingSeat } & Omit<Opening, "seat"> {
  let held = dealt;
  const [made, spent, drawn]: [ZipaiCardGroup[], number[], number[]] = [[], [], []];
  for (;;) {
    const call = next(held);
    const called = call && makeCall(held, call);
    if (called) {
      held = { ...held, ...called.seat };
      made.push(...called.made);
      spent.push(...called.spent);
      continue;
    }
    const missing = (3 + Number(isBanker) - surplus(held, terms)) % 3;
    if (missing === 0) return { held, made, spent, drawn };
    const cards = draw(missing);
    held = { ...held, hand: [...held.hand, ...cards] };
    drawn.push(...cards);
  }
}

const WEI: readonly number[] = [CardGroupType.T_WEI, CardGroupType.T_CHOU_WEI];

/** The cards that the others have as a wei, for all to see: they would take a fourth one. */
const openCards = (others: readonly ZipaiSeat[], { hides }: RoundTerms): number[] =>
  others.flatMap(({ melds }) =>
    melds.filter(({ typ }) => WEI.includes(typ) && !hides?.(typ)).map(({ cards }) => cards[0]!),
  );

/** The cards that a seat may play among these others. */
export function mayPlay(held: PlayingSeat, others: readonly ZipaiSeat[], terms: RoundTerms): number[] {
  const cards = playable(held.hand, terms.rules);
  if (!terms.keepsOpenCards) return cards;
  const open = openCards(others, terms);
  const waitsWithout = (card: number) => {
    const rest = { ...held, hand: without(held.hand, [card])! };
    return Object.keys(findWaits(rest, byXi(terms.rules))).length > 0;
  };
  const free = cards.filter((card) => !open.includes(card) || waitsWithout(card));
  return free.length ? free : cards;
}

/** Those of these cards after which the seat can't chi or peng any more. Who has no others to play is forgiven. */
export function punished(
  cards: readonly number[],
  others: readonly ZipaiSeat[],
  terms: RoundTerms,
): number[] {
  if (!terms.punishesOpenCards) return [];
  const open = openCards(others, terms);
  const found = cards.filter((card) => open.includes(card));
  return found.length < cards.length ? found : [];
}
