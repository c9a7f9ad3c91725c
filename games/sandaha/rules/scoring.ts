import type { SdhRoom } from "./room";
import { boldness } from "./variants";

/** How a round has ended for the banker: wins above 0, defeats below it, and how many times they count. */
export const Grade = { 清光: 3, 小光: 2, 过庄: 1, 垮庄: -1, 小倒: -2, 大倒: -3 } as const;

export function gradeOf({ light, defeats }: SdhRoom, bid: number, caught: number): number {
  if (caught === 0) return Grade.清光;
  if (caught < bid) return caught < light ? Grade.小光 : Grade.过庄;
  const [small, great] = defeats(bid);
  return caught >= great ? Grade.大倒 : caught >= small ? Grade.小倒 : Grade.垮庄;
}

/** 拌禾: the banker gives up before the first card. The bolder the bid, the more it costs. */
export const gradeOfGivingUp = ({ light }: SdhRoom, bid: number): number => -1 - boldness(bid, light);

export interface Stakes {
  /** the banker's seat, from 0 */
  banker: number;
  bid: number;
  grade: number;
  /** 拍, and the highest bet */
  times: number;
}

/** What each seat wins or loses: the banker with everybody else. */
export function pointsFor(room: SdhRoom, { banker, bid, grade, times }: Stakes): number[] {
  const { variant, light, winsDouble } = room;
  const each = grade * variant.level(bid, light) * times * (grade > 0 && winsDouble ? 2 : 1);
  return fromEach(room, banker, each);
}

/** Everybody else pays the banker so much, or gets it. */
export const fromEach = ({ variant: { players } }: SdhRoom, banker: number, points: number): number[] =>
  Array.from({ length: players }, (_, seat) => (seat === banker ? points * (players - 1) : -points));
