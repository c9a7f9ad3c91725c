/** How long a trick that is over can be looked at, in seconds: for gold, and among friends. The server waits as long. */
export const trickSeconds = (isGold: boolean): number => (isGold ? 2 : 0.9);
