import type { NetId } from "#protocol/const";

declare module "#protocol/bodies" {
  interface Bodies {
    /** The player's cards, and how long the first player has. */
    [NetId.S2C_TONGHUALE_DEAL]: { cards: readonly number[]; seconds: number };
    [NetId.C2S_TONGHUALE_OUT_CARD]: { card: number };
    /** The next chair has so many seconds. */
    [NetId.S2C_TONGHUALE_OUT_CARD]: { index: number; card: number; seconds: number };
    /** What each chair has won or lost, and what they have now. */
    [NetId.S2C_TONGHUALE_GAME_ROUND_END]: {
      gains: readonly number[];
      scores: readonly number[];
      isOver: boolean;
    };
    /** What friends have in the end, and what each round has brought. */
    [NetId.S2C_TONGHUALE_GAME_TOTAL_END]: {
      scores: readonly number[];
      rounds: readonly (readonly number[])[];
    };
  }
}
