/**
 * For how many seconds things are shown. The table moves by it, and the server goes on no sooner than everybody has seen
 * what has happened.
 */
export const SHOWN = {
  /** a card on its way to the middle, or away */
  flight: 0.2,
  /** since it has set out, before it leaves again */
  card: 0.9,
  /** a player who can't chi or peng any more */
  death: 1,
  /** the last dealt card, on its way to the hand */
  dealt: 0.3,
};

/** How fast a room is played. */
export interface ZipaiPace {
  /** What movements take of their usual time. */
  readonly times: number;
  /** So many cards are dealt at once, and so many seconds lie between. */
  readonly atOnce: number;
  readonly deal: number;
  /** Seconds in which everybody looks at groups that are laid down before the first turn, and later. */
  readonly opening: number;
  readonly call: number;
}

export const USUAL_PACE: ZipaiPace = { times: 1, atOnce: 1, deal: 0.02, opening: 0, call: 0 };

/** How long it takes to deal a hand. */
export const dealSeconds = (cards: number, { atOnce, deal }: ZipaiPace): number =>
  (cards / atOnce) * deal + SHOWN.dealt;
