/** From hu-xi over tun and fan to points. */
import type { dahuType } from "../../shared/zipai/codes";
import type { Name, WonHand } from "./names";

/** What a name brings: hu-xi or tun on top, or a multiplier. */
export interface Worth {
  readonly xi?: number;
  readonly tun?: number;
  readonly fan?: number | ((hand: WonHand) => number);
  /** It is what the hand's hu-xi are for, and adds nothing to them. */
  readonly isAll?: boolean;
}

export interface Scoring {
  /** Hu-xi that a hu needs; a tun is counted from there on. */
  readonly minXi: number;
  /**
   * A hand is worth `first` tun, and one more for every `each` hu-xi beyond those that it needs. Without it the hu-xi
   * themselves are paid.
   */
  readonly tun?: { readonly each: number; readonly first: number } | undefined;
  readonly names: readonly (readonly [Name, Worth])[];
  /** Of several names all count, added up or multiplied, or only the one with the most fan. */
  readonly fans: "multiplied" | "added" | "dearest";
  readonly mostFan?: number | undefined;
  readonly mostPoints?: number | undefined;
}

/** What the value of an entry in the log is: a multiplier, tun on top, all hu-xi of the hand, or hu-xi on top. */
export const Part = { FAN: 1, TUN: 2, WORTH: 3, XI: 5 } as const;

export interface NameRecord {
  hu_type: dahuType;
  p_typ: number;
  value: number;
}

export interface HandScore {
  readonly names: readonly NameRecord[];
  readonly fan: number;
  readonly tun: number;
  /** What each of the others owes for the hand. */
  readonly points: number;
}

/** What counts beside the hand itself: tun on top, and a multiplier. */
export interface Extras {
  readonly tun?: number;
  readonly times?: number;
}

/** What a won hand is worth. */
export function scoreOf(hand: WonHand, scoring: Scoring, extras: Extras = {}): HandScore {
  const fitting = scoring.names.filter(([{ fits }]) => fits(hand));
  const covered = fitting.flatMap(([{ covers }]) => covers);
  const found = fitting
    .filter(([{ type }]) => !covered.includes(type))
    .map(([{ type }, { xi = 0, tun = 0, fan = 1, isAll }]) => ({
      type,
      xi,
      tun,
      isAll,
      fan: typeof fan === "function" ? fan(hand) : fan,
    }));
  const fans = found.map(({ fan }) => fan).filter((fan) => fan > 1);
  const dearest = Math.max(1, ...fans);
  const counted =
    scoring.fans === "dearest" ? found.filter(({ fan }) => fan === 1 || fan === dearest) : found;
  const named = {
    multiplied: fans.reduce((product, fan) => product * fan, 1),
    added: Math.max(
      1,
      fans.reduce((sum, fan) => sum + fan, 0),
    ),
    dearest,
  }[scoring.fans];
  const fan = Math.min(named * (extras.times ?? 1), scoring.mostFan || Number.POSITIVE_INFINITY);
  const more = (part: "xi" | "tun") => found.reduce((sum, one) => sum + one[part], 0);
  const { tun: unit, minXi } = scoring;
  const tun = unit
    ? unit.first + Math.floor((hand.xi - minXi) / unit.each) + more("tun") + (extras.tun ?? 0)
    : 0;
  const base = unit ? tun : hand.xi + more("xi");
  return {
    names: counted.flatMap(({ type: hu_type, xi, tun, fan, isAll }) => [
      ...(fan > 1 ? [{ hu_type, p_typ: Part.FAN, value: fan }] : []),
      ...(tun > 0 ? [{ hu_type, p_typ: Part.TUN, value: tun }] : []),
      ...(xi > 0 ? [{ hu_type, p_typ: Part.XI, value: xi }] : []),
      ...(isAll ? [{ hu_type, p_typ: Part.WORTH, value: hand.xi }] : []),
    ]),
    fan,
    tun,
    points: Math.min(base * fan, scoring.mostPoints || Number.POSITIVE_INFINITY),
  };
}

/** What two players have agreed on for the end of the match, and the bets of those who play it. */
export interface Settlement {
  /** 翻倍: whoever has won fewer points than `below` gets them so many times. */
  readonly beat?: { readonly below: number; readonly times: number } | undefined;
  /** 加分: or so many more. */
  readonly add?: { readonly below: number; readonly points: number } | undefined;
  /** 打鸟: what each seat has bet on having more points than another. */
  readonly birds?: readonly number[] | undefined;
}

/** What the end of a match brings on top of its rounds. */
export function settled(totals: readonly number[], { beat, add, birds }: Settlement): number[] {
  const more = totals.map((total) => {
    const size = Math.abs(total);
    if (totals.length !== 2 || size === 0) return 0;
    if (beat && size < beat.below) return total * (beat.times - 1);
    return add && size < add.below ? Math.sign(total) * add.points : 0;
  });
  if (!birds) return more;
  return more.map((points, seat) =>
    totals.reduce(
      (sum, other, i) => sum + Math.sign(totals[seat]! - other) * (birds[seat]! + birds[i]!),
      points,
    ),
  );
}
