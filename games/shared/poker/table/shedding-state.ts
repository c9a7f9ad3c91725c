import { nobodysTurn, type Turn, turnOf } from "#client/table/clocks";
import { without } from "../../cards";
import { lastPlays } from "../rules/tricks";
import type { PlayRules, Turn as RulesTurn } from "../rules/turn";

/** What everybody sees of a player in a round. */
export interface SheddingSeat {
  /** The cards in the hand, where the player may see them: their own, and everybody's in a replay. */
  readonly hand: readonly number[];
  /** how many there are */
  readonly left: number;
  /** What the player has done since somebody last led: an empty play is a pass, null is nothing yet. */
  readonly last: readonly number[] | null;
}

export const emptySeat: SheddingSeat = { hand: [], left: 0, last: null };

/**
 * All that the player knows of a round in which players get rid of their cards. Chairs count from 1, and 0 is nobody. A
 * game adds its own, and its own phases before the first play.
 */
export interface SheddingState {
  /** what the game's rules read of the room */
  room: unknown;
  phase: string;
  /** the player's own chair */
  own: number;
  /** by chair, the first one's first */
  seats: readonly SheddingSeat[];
  banker: number;
  /** the play to beat, and whose it is */
  standing: readonly number[];
  owner: number;
  /** who plays next */
  next: number;
  turn: Turn;
  /** the card that the next play must contain */
  must?: number | undefined;
  /** all that has been played */
  played: readonly number[];
}

/** The phases that all games have: before a round, in it, and with its result. */
export type Phase = "waiting" | "playing" | "over";

/** The player's own cards. */
export const handOf = ({ seats, own }: SheddingState): readonly number[] => seats[own - 1]!.hand;

/** The player is to play or to pass. */
export const isOwnTurn = ({ phase, next, own }: SheddingState): boolean =>
  phase === "playing" && next === own;

/** Cards are dealt, and the result isn't there yet. */
export const isRunning = ({ phase }: SheddingState): boolean => phase !== "waiting" && phase !== "over";

/** What the player has before them. */
export const rulesTurnOf = <Room>(state: SheddingState & { room: Room }): RulesTurn<Room> => ({
  hand: handOf(state),
  standing: state.standing,
  room: state.room,
  must: state.must,
});

/** The player is to follow, and has nothing that beats the standing play. */
export const isBeaten = <Room>(state: SheddingState & { room: Room }, rules: PlayRules<Room>): boolean =>
  isOwnTurn(state) && state.standing.length > 0 && !rules.offersFor(rulesTurnOf(state)).length;

/** What each message changes. Seats keep what the game has added to them. */
type Of<Seat> = Omit<SheddingState, "seats"> & { readonly seats: readonly Seat[] };

/** Nothing is left of the last round. */
export const cleared = <Seat>(state: Pick<Of<Seat>, "seats">, seat: Seat) => ({
  phase: "waiting" as const,
  seats: state.seats.map(() => seat),
  standing: [],
  owner: 0,
  next: 0,
  turn: nobodysTurn,
  must: undefined,
  played: [],
});

/** The cards are dealt; everybody has as many, if not told otherwise. Nobody is asked yet. */
export const afterDeal = <Seat>(
  state: Of<Seat>,
  seat: Seat,
  cards: readonly number[],
  counts: readonly number[] = state.seats.map(() => cards.length),
) => ({
  ...cleared(state, seat),
  phase: "playing" as const,
  seats: state.seats.map((_, i) => ({
    ...seat,
    hand: i + 1 === state.own ? cards : [],
    left: counts[i]!,
    last: null,
  })),
});

/** Somebody is to play. Whoever leads finds an empty table. */
export const afterTurn = <Seat extends SheddingSeat>(
  state: Of<Seat>,
  { chair, leads, seconds }: { chair: number; leads: boolean; seconds: number },
) => ({
  next: chair,
  turn: turnOf([chair], seconds),
  ...(leads && { standing: [] }),
  seats: state.seats.map((seat, i) => (i + 1 === chair ? { ...seat, last: null } : seat)),
});

/** Somebody has played, or passed with no cards. `next` is who follows, where the play itself says so. */
export function afterPlay<Seat extends SheddingSeat>(
  state: Of<Seat>,
  { chair, cards, next = 0 }: { chair: number; cards: readonly number[]; next?: number },
) {
  const { seats, standing } = state;
  const passes = cards.length === 0;
  const owner = passes ? state.owner : chair;
  const move = { seat: chair - 1, cards, next: next - 1, leads: standing.length === 0 };
  const last = lastPlays(
    seats.map((seat) => seat.last),
    move,
  );
  return {
    seats: seats.map((seat, i) => {
      if (i !== move.seat) return { ...seat, last: last[i]! };
      // Only who may see the hand has it.
      const hand = without(seat.hand, cards) ?? seat.hand;
      return { ...seat, hand, left: seat.left - cards.length, last: cards };
    }),
    standing: next && next === owner ? [] : passes ? standing : cards,
    owner,
    next,
    turn: nobodysTurn,
    must: undefined,
    played: [...state.played, ...cards],
  };
}

/** The round is over: everybody shows what they still hold, and the others lay it in front of them. Passes are gone. */
export const afterResult = <Seat extends SheddingSeat>(
  state: Of<Seat>,
  hands: readonly (readonly number[])[],
) => ({
  phase: "over" as const,
  next: 0,
  turn: nobodysTurn,
  seats: state.seats.map((seat, i) => {
    const hand = hands[i] ?? [];
    const shows = i + 1 !== state.own && hand.length > 0;
    const last = seat.last?.length ? seat.last : null;
    return { ...seat, last, ...(shows && { hand: [], last: hand }), left: hand.length };
  }),
});
