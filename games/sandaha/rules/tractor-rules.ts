/** Decides by the ranks of its pairs, strongest first, whether a play is a tractor. */
export type TractorRule = (ranks: readonly number[], tan72: boolean) => boolean;

/** The usual tractor: every pair stands exactly one rank below the one before it. */
export const inARow: TractorRule = (ranks) =>
  ranks.length > 1 && ranks.every((rank, i) => i === 0 || ranks[i - 1] === rank + 1);

// Ranks at the top of 二七鬼: the trump suit's own 7 above the other 7s, its own 2 above the other 2s.
const OWN_7 = 75;
const SIDE_7 = 74;
const OWN_2 = 73;
const SIDE_2 = 72;
const KING = 71;

/** Tractors with equal pairs, which only rooms with the option allow. */
const WITH_EQUAL_PAIRS = [
  [OWN_7, SIDE_7, SIDE_7, SIDE_7],
  [OWN_7, SIDE_7, SIDE_7],
  [SIDE_7, SIDE_7, OWN_2],
  [OWN_2, SIDE_2, SIDE_2],
  [SIDE_2, SIDE_2, KING],
].map(String);

/** 二七鬼: the 7s and 2s join in pairs, but a longer row may not run on through them as it likes. */
export const chalingTractor: TractorRule = (ranks, tan72) => {
  const [first, second] = ranks;
  const broken =
    (first === OWN_7 && ranks.includes(OWN_2)) ||
    (first === OWN_2 && ranks.includes(KING)) ||
    (ranks.length > 2 && ((second === OWN_2 && first !== SIDE_7) || ranks.at(-2) === OWN_2));
  return !broken && (inARow(ranks, tan72) || (tan72 && WITH_EQUAL_PAIRS.includes(String(ranks))));
};
