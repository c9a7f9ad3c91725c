import { GlobalFunc } from "#client/framework/global-func";

/** From here on amounts are shortened. */
const LONG = 10_000_000;

/** What somebody has won or lost: +12,600, −4.5. */
export function signed(amount: number): string {
  const sign = amount < 0 ? "−" : amount > 0 ? "+" : "";
  const size = Math.abs(amount);
  return sign + (size < LONG ? GlobalFunc.formatGold3(size) : GlobalFunc.formatGold(size));
}

/** The same where there is little room: from ten thousand on, gold is told in 万. */
export const shortlySigned = (amount: number): string =>
  Math.abs(amount) < 10_000
    ? signed(amount)
    : `${amount > 0 ? "+" : "−"}${GlobalFunc.formatGold(Math.abs(amount))}`;
