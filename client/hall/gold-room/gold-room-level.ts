import { GlobalFunc } from "#client/framework/global-func";
import type { GoldRoomLevel } from "#protocol/bodies/lobby";
import type { UserData } from "#protocol/bodies/login";

/** From and until, such as 8:30; past midnight when the end is the earlier one. */
export interface OpenTime {
  start: string;
  end: string;
}

/** A level's opening hours; none when it is always open. What can't be read keeps nobody out: the server decides. */
export function openTimes({ params: { gold_time_kaifang } }: GoldRoomLevel): readonly OpenTime[] {
  if (!gold_time_kaifang) return [];
  try {
    const { tArr }: { tArr?: OpenTime[] } = JSON.parse(gold_time_kaifang);
    return tArr?.every(({ start, end }) => minutes(start) + minutes(end) >= 0) ? tArr : [];
  } catch {
    return [];
  }
}

/** Since midnight; NaN for what is no time. */
function minutes(time: string): number {
  const [hour, minute] = time.split(":").map(Number);
  return 60 * hour! + minute!;
}

/** Whether players can be matched on the level at this time of the device. */
export function isOpen(level: GoldRoomLevel, now: number): boolean {
  const times = openTimes(level);
  const date = new Date(now);
  const time = 60 * date.getHours() + date.getMinutes();
  return (
    times.length === 0 ||
    times.some(({ start, end }) => {
      const [from, until] = [minutes(start), minutes(end)];
      return from <= until ? from <= time && time <= until : from <= time || time <= until;
    })
  );
}

/** What decides on the level for a player. */
export type Strength = Pick<UserData, "gold" | "novice">;

/** Whether the level is for players with so much gold. Novices can begin on the first one whatever they have. */
export const suits = ({ params: { lvl, min, max } }: GoldRoomLevel, { gold, novice }: Strength): boolean =>
  (lvl === 0 && novice === 1) || (gold >= min && (max <= 0 || gold < max));

/** The level that is pointed out to a player: the first one to a novice, to others the highest that suits them. */
export function recommended(
  levels: readonly GoldRoomLevel[],
  player: Strength,
  now: number,
): GoldRoomLevel | null {
  const [first] = levels;
  if (player.novice === 1 && first?.params.lvl === 0) return first;
  return levels.findLast((level) => isOpen(level, now) && suits(level, player)) ?? null;
}

/**
 * The level of a quick start: the lowest that has room on both sides for a win and a loss. Players who can choose don't
 * go to the novices.
 */
export function quickStart(
  levels: readonly GoldRoomLevel[],
  gold: number,
  now: number,
): GoldRoomLevel | null {
  const fitting = levels.filter(
    (level) =>
      isOpen(level, now) && level.params.min < gold && (level.params.max === -1 || gold < level.params.max),
  );
  return fitting.find(({ params }) => params.lvl > 0) ?? fitting[0] ?? null;
}

/** The gold for a level: 1万~30万, 150万以上. */
export function rangeText({ params: { min, max } }: GoldRoomLevel): string {
  const { formatGold2 } = GlobalFunc;
  return formatGold2(min) + (max > 0 ? `~${formatGold2(max)}` : "以上");
}

/** How many people a level shows for those who are there: a lively room draws others. */
export function shownPeople(count: number, random: () => number): number {
  const spread = count === 0 ? 44 : 4;
  const shown = count * (Math.floor(4 * random()) + 2) + 4 * Math.floor(random() * spread + spread / 2);
  return shown < 100 ? shown + 123 : shown;
}
