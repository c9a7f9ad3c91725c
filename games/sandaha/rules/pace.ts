/** For how many seconds things can be looked at. The table shows them so long, and the server gives everybody the time. */
const SECONDS = {
  /** The fan of buried cards is held, and fades. */
  gold: { trick: 2, failedThrow: 1.5, fan: { hold: 0.75, fade: 0.25 } },
  friends: { trick: 0.9, failedThrow: 0.8, fan: { hold: 0.15, fade: 0.05 } },
};

export const secondsToSee = (isGold: boolean) => SECONDS[isGold ? "gold" : "friends"];

/** The bottom cards come apart, turn over in two halves, and are read. */
export const BOTTOM = { apart: 0.32, half: 0.2, read: 0.5 };
export const BOTTOM_SECONDS = BOTTOM.apart + 2 * BOTTOM.half + BOTTOM.read;

/** Buried cards go to the middle one after the other, and open like a fan. */
export const FAN = { apart: 0.016, go: 0.25, turn: 0.2 };

export function fanSeconds(cards: number, isGold: boolean): number {
  const { hold, fade } = secondsToSee(isGold).fan;
  return cards * FAN.apart + FAN.go + FAN.turn + hold + fade;
}
