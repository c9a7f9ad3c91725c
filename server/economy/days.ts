const DAY = 86_400;
/** The players live in China, wherever the server stands: their day begins at midnight there. */
const CHINA = 8 * 3600;

/** The number of the day of a time in seconds since 1970. */
export const dayOf = (time: number): number => Math.floor((time + CHINA) / DAY);

/** When the day began that is now. */
export const dawnOf = (time: number): number => dayOf(time) * DAY - CHINA;
