/** For how many seconds things can be looked at. The table shows them so long, and the server gives everybody the time. */
const SECONDS = {
  gold: { trick: 2, failedThrow: 1.5 },
  friends: { trick: 0.9, failedThrow: 0.8 },
};

export const secondsToSee = (isGold: boolean) => SECONDS[isGold ? "gold" : "friends"];

/** The bottom cards come apart, turn over in two halves, and are read. */
export const BOTTOM = { apart: 0.32, half: 0.2, read: 0.5 };
export const BOTTOM_SECONDS = BOTTOM.apart + 2 * BOTTOM.half + BOTTOM.read;
