/** Scores are cut, never rounded up, at ten-thousandths: in whole numbers, so that 1.13 stays 1.13. */
const UNIT = 10_000;

/**
 * A score or an amount of gold as players read it: 12.5, 12.34万, 1.2亿. `sign` puts "+" before a gain, `short` leaves
 * out the decimals of amounts below a hundred.
 */
export function scoreText(value: number, sign: boolean | number = false, short = false): string {
  const amount = Math.round(Math.abs(value) * UNIT);
  if (amount === 0 || !Number.isFinite(amount)) return "0";
  const before = value < 0 ? "-" : sign ? "+" : "";
  return before + sized(amount, short);
}

function sized(amount: number, short: boolean): string {
  if (amount < 100 * UNIT) return cut(amount, short ? 0 : 2);
  if (amount < 1_000 * UNIT) return cut(amount, short ? 0 : 1);
  if (amount < 10_000 * UNIT) return cut(amount, 0);
  if (amount < 10_000_000 * UNIT) return `${cut(Math.round(amount / UNIT), 2)}万`;
  if (amount < 100_000_000 * UNIT) return `${cut(Math.round(amount / UNIT), 0)}万`;
  return `${cut(Math.round(amount / 100_000_000), 2)}亿`;
}

/** A number of ten-thousandths with at most that many decimals, without noughts at the end. */
function cut(amount: number, decimals: 0 | 1 | 2): string {
  const step = UNIT / 10 ** decimals;
  return String((Math.floor(amount / step) * step) / UNIT);
}

/** A number with a real minus: beside other amounts, a hyphen is too short. */
export const withMinus = (amount: number | string): string => String(amount).replace("-", "−");
