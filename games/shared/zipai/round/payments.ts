import type { ZipaiCardGroup } from "../groups";
import type { ZipaiRound } from "./round";
import type { Middle } from "./witness";

/**
 * What the groups bring at once that a seat has just laid down, by seat. Everybody pays for them; who has played the card
 * from their hand pays for all.
 */
export function paymentsFor(
  { seats, terms }: Pick<ZipaiRound, "seats" | "terms">,
  seat: number,
  made: readonly ZipaiCardGroup[],
  middle?: Middle,
): number[] {
  const { melds } = seats[seat]!;
  const old = melds.length - made.length;
  // What a group is worth depends on those that lay there before it.
  const worth = made.reduce(
    (sum, { typ }, i) =>
      sum + (terms.pays?.(typ, made.length > 1 ? melds.slice(0, old + i + 1) : melds) ?? 0),
    0,
  );
  const payer = middle?.from === "played" ? middle.by : undefined;
  const others = seats.length - 1;
  return seats.map((_, i) => {
    if (i === seat) return worth * others;
    return payer === undefined ? -worth : i === payer ? -worth * others : 0;
  });
}
