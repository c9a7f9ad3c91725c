export const HighCardId = {
  DEAL: "hc01",
  PLAY: "hc02",
  PLAYED: "hc03",
  ROUND_END: "hc04",
  MATCH_END: "hc05",
} as const;

declare module "#protocol/bodies" {
  interface Bodies {
    /** The player's cards, and how long the first player has. */
    [HighCardId.DEAL]: { cards: readonly number[]; seconds: number };
    [HighCardId.PLAY]: { card: number };
    /** The next chair has so many seconds. */
    [HighCardId.PLAYED]: { index: number; card: number; seconds: number };
    /** What each chair has won or lost, and what they have now. */
    [HighCardId.ROUND_END]: {
      gains: readonly number[];
      scores: readonly number[];
      isOver: boolean;
    };
    /** What friends have in the end, and what each round has brought. */
    [HighCardId.MATCH_END]: {
      scores: readonly number[];
      rounds: readonly (readonly number[])[];
    };
  }
}
