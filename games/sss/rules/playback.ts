import { revealsOf } from "./comparison";
import { isSpecial, Place, type RowPlace, type SSSCardGroup } from "./groups";

/** How a round went for one player, as the message has it. */
export interface Compared {
  group: readonly SSSCardGroup[];
  /** won or lost with the front, the middle and the back row */
  tou_score: number;
  zhong_score: number;
  wei_score: number;
  /** players who lost all three rows to this one, and the points that they pay for it */
  daqiang_player: readonly { index: number; score: number }[];
  /** has shot everybody */
  is_quanleida: boolean;
  /** all that the cards have brought, in points */
  total_score: number;
  /** what the pool has brought or cost */
  mvp_score: number;
}

/** What is seen next when hands are compared. Chairs count from 1. */
export type Scene =
  | { kind: "row"; chair: number; place: RowPlace }
  /** 打枪！ */
  | { kind: "call" }
  | { kind: "shot"; chair: number; target: number }
  | { kind: "special"; chair: number }
  | { kind: "homeRun"; chair: number }
  /** somebody takes the pool */
  | { kind: "pool"; chairs: readonly number[]; points: number }
  | { kind: "end" };

/** What a player wins or loses beside the rows, by its name. */
export type Extras = Partial<Record<"打枪" | "全垒打" | "特殊牌型" | "奖池", number>>;

/**
 * What the player has won so far: with each row, by its place, as soon as all of them lie open, beside them, and in all.
 * A special hand has no rows to win with.
 */
export interface Sums {
  rows: readonly (number | null)[];
  extras: Extras;
  total: number;
}

export type Step = Scene & {
  /** seconds after the beginning */
  at: number;
  /** None for who has no cards. */
  sums: Sums | null;
};

/** How long each scene is seen, in seconds. */
const SECONDS = { row: 1, call: 1, shot: 2, special: 1.5, homeRun: 3.5, pool: 3, end: 0 } as const;
/** Before the first row, and after the last hand. */
const PAUSE = { before: 1, after: 0.5 };

/**
 * The comparison as a script, for the player on the chair `own`: all front rows, all middle rows, all back rows, the
 * weakest first; then shots, special hands, home runs, and who takes the pool.
 */
export function playbackOf(
  { compare_data }: { compare_data: readonly (Compared | null)[] },
  own: number,
): Step[] {
  const steps: Step[] = [];
  const self = compare_data[own - 1] ?? null;
  let at = PAUSE.before;
  let sums: Sums | null = self && { rows: [null, null, null], extras: {}, total: 0 };
  const add = (scene: Scene) => {
    steps.push({ ...scene, at, sums });
    at += SECONDS[scene.kind];
  };
  const win = (name: keyof Extras, points: number) => {
    if (!sums || !points) return;
    const extras = { ...sums.extras, [name]: (sums.extras[name] ?? 0) + points };
    sums = { ...sums, extras, total: sums.total + points };
  };

  const reveals = revealsOf(compare_data);
  const rounds = [
    { place: Place.front, rows: reveals.touslic, points: self?.tou_score },
    { place: Place.middle, rows: reveals.zhongslic, points: self?.zhong_score },
    { place: Place.back, rows: reveals.weislic, points: self?.wei_score },
  ];
  for (const { place, rows, points = 0 } of rounds)
    for (const [i, { index }] of rows.entries()) {
      if (i === rows.length - 1 && sums && !isSpecial(self!.group)) {
        const won = sums.rows.map((before, row) => (row === place ? points : before));
        sums = { ...sums, rows: won, total: sums.total + points };
      }
      add({ kind: "row", chair: index + 1, place });
    }

  const shots = compare_data.flatMap((hand, i) =>
    (hand?.daqiang_player ?? []).map(({ index, score }) => ({ chair: i + 1, target: index, score })),
  );
  if (shots.length) add({ kind: "call" });
  for (const { chair, target, score } of shots) {
    if (chair === own) win("打枪", score);
    if (target === own) win("打枪", -score);
    add({ kind: "shot", chair, target });
  }
  for (const [{ index }] of reveals.tesslic) add({ kind: "special", chair: index + 1 });
  at += PAUSE.after;

  const chairsWhere = (test: (hand: NonNullable<typeof self>) => boolean) =>
    compare_data.flatMap((hand, i) => (hand && test(hand) ? [i + 1] : []));
  const homeRuns = chairsWhere((hand) => hand.is_quanleida);
  // Nobody can shoot a special hand: with one at the table there is no home run.
  if (sums) win(homeRuns.length ? "全垒打" : "特殊牌型", self!.total_score - sums.total);
  for (const chair of homeRuns) add({ kind: "homeRun", chair });
  const takers = chairsWhere((hand) => hand.mvp_score > 0);
  win("奖池", self?.mvp_score ?? 0);
  if (takers.length) add({ kind: "pool", chairs: takers, points: compare_data[takers[0]! - 1]!.mvp_score });
  add({ kind: "end" });
  return steps;
}
