import { without } from "../../cards";

/** The cards that were played until nobody beat them any more, and whose they are. */
export interface Trick {
  winner: number;
  /** the play that nobody has beaten */
  best: readonly number[];
  /** all of its cards, in the order in which they came */
  cards: readonly number[];
}

/**
 * The tricks of a round in which players get rid of their cards. Seats count from 0, in the order of play; lists go by
 * seat. Nothing here changes: every move makes a new one. A game adds what its rounds have beyond that.
 */
export interface Tricks {
  readonly hands: readonly (readonly number[])[];
  /** The seat to act; whoever made the last move when the round is over. */
  readonly seat: number;
  readonly isOver: boolean;
  /** The play to beat, empty when the seat leads, and whose it was; -1 before the first. */
  readonly standing: readonly number[];
  readonly owner: number;
  /** All that lies in the running trick. */
  readonly pile: readonly number[];
  /**
   * What each has done since somebody last led: an empty play is a pass, null is nothing yet. The passes stay until
   * whoever has won the trick leads.
   */
  readonly last: readonly (readonly number[] | null)[];
  /** Who has no cards left, the first one first. */
  readonly places: readonly number[];
  /** The trick that the last move has ended. */
  readonly won: Trick | null;
  /** The cards of all tricks that each has won. */
  readonly taken: readonly (readonly number[])[];
}

/** A round in which nobody has played yet. */
export const openTricks = (hands: readonly (readonly number[])[], leader: number): Tricks => ({
  hands,
  seat: leader,
  isOver: false,
  standing: [],
  owner: -1,
  pile: [],
  last: hands.map(() => null),
  places: [],
  won: null,
  taken: hands.map(() => []),
});

interface Company {
  /** The round ends with this move, since so many are out. */
  isOver(places: readonly number[]): boolean;
  /** Who plays together with a seat, if anybody. */
  partnerOf?(seat: number): number | undefined;
}

/**
 * What is different after the seat to act has played these cards, or passed with none. The game has judged them. Seats
 * that are out are skipped; who has won a trick with the last card leaves the lead to a partner, or to the next who has
 * cards.
 */
export function afterMove(round: Tricks, cards: readonly number[], company: Company): Tricks {
  const { seat, standing } = round;
  const passes = cards.length === 0;
  const hands = round.hands.map((hand, i) => (i === seat ? without(hand, cards)! : hand));
  const owner = passes ? round.owner : seat;
  const places = !passes && hands[seat]!.length === 0 ? [...round.places, seat] : round.places;
  const pile = [...round.pile, ...cards];
  const best = passes ? standing : cards;
  const isOver = company.isOver(places);
  const next = nextSeat(seat, hands, (other) => other === owner);
  const isWon = isOver || next === owner;
  const won = isWon ? { winner: owner, best, cards: pile } : null;
  const leads = isWon && !isOver;
  const to = isOver ? seat : leads ? leaderAfter(owner, hands, company) : next;
  const move = { seat, cards, next: isOver ? -1 : to, leads: standing.length === 0 };
  const last = lastPlays(round.last, move);
  return {
    hands,
    owner,
    places,
    isOver,
    won,
    seat: to,
    standing: leads ? [] : best,
    pile: isWon ? [] : pile,
    taken: round.taken.map((before, i) => (won && i === owner ? [...before, ...pile] : before)),
    last: leads ? swept(last) : last,
  };
}

/** What lies in front of each seat after a move: a lead clears the table, and who is to act has done nothing yet. */
export const lastPlays = (
  last: Tricks["last"],
  move: { seat: number; cards: readonly number[]; next: number; leads: boolean },
): Tricks["last"] =>
  last.map((before, seat) => {
    // Who passes last may lead next, where the winner is out.
    if (seat === move.next) return null;
    if (seat === move.seat) return move.cards;
    return move.leads ? null : before;
  });

/** The trick is won, and its cards are gone. The passes stay for a moment. */
export const swept = (last: Tricks["last"]): Tricks["last"] =>
  last.map((play) => (play?.length ? null : play));

/** The next one round the table who has cards, or who `isWanted` anyway. */
function nextSeat(from: number, hands: Tricks["hands"], isWanted: (seat: number) => boolean): number {
  for (let i = 1; i < hands.length; i++) {
    const seat = (from + i) % hands.length;
    if (isWanted(seat) || hands[seat]!.length > 0) return seat;
  }
  return from;
}

function leaderAfter(winner: number, hands: Tricks["hands"], { partnerOf }: Company): number {
  if (hands[winner]!.length > 0) return winner;
  const partner = partnerOf?.(winner);
  return partner !== undefined && hands[partner]!.length > 0 ? partner : nextSeat(winner, hands, () => false);
}
