import type { SdhRoom } from "./room";
import { SDH_Color } from "./sdh-global";
import { ALL_TRICKS, boldness } from "./variants";

/** How a round has ended for the banker: wins above 0, defeats below it, and how many times they count. */
export const Grade = { 罩: 20, 清光: 3, 小光: 2, 过庄: 1, 垮庄: -1, 小倒: -2, 大倒: -3 } as const;

const ALL_POINTS = 200;

/** How the round has gone, by what the others have caught and whether they have won a trick. */
export function gradeOf(room: SdhRoom, bid: number, caught: number, hasLostTrick = caught > 0): number {
  const { light, defeats, rises } = room;
  if (rises) {
    if (bid === ALL_TRICKS) return hasLostTrick ? Grade.垮庄 : Grade.罩;
    return ALL_POINTS - caught >= bid ? Grade.过庄 : Grade.垮庄;
  }
  if (caught === 0) return Grade.清光;
  if (caught < bid) return caught < light ? Grade.小光 : Grade.过庄;
  const [small, great] = defeats(bid);
  return caught >= great ? Grade.大倒 : caught >= small ? Grade.小倒 : Grade.垮庄;
}

/** 拌禾: the banker gives up before the first card. The bolder the bid, the more it costs. */
export const gradeOfGivingUp = ({ light, rises }: SdhRoom, bid: number): number =>
  rises ? Grade.垮庄 : -1 - boldness(bid, light);

/** Whether a banker with this bid may do so. */
export const mayGiveUp = ({ givesUp }: SdhRoom, bid: number): boolean => givesUp && bid !== ALL_TRICKS;

export interface Stakes {
  /** the banker's seat, from 0 */
  banker: number;
  bid: number;
  grade: number;
  /** 拍, and the highest bet */
  times: number;
  /** what the others have caught, and the trump: they count where the bids rise */
  caught?: number;
  main?: number;
}

/** What each seat wins or loses: the banker with everybody else. */
export function pointsFor(room: SdhRoom, stakes: Stakes): number[] {
  const { variant, light, winsDouble, rises } = room;
  const { banker, bid, grade, times } = stakes;
  const worth = worthOf(stakes);
  const each = rises
    ? Math.sign(grade) * worth.points * worth.times
    : grade * variant.level(bid, light) * (grade > 0 && winsDouble ? 2 : 1);
  return fromEach(room, banker, (each * times) / room.dividedBy);
}

/** So many points too few cost the banker twice. */
const FAR = 50;

/** What a rising bid is worth, and how many times it counts. */
export function worthOf({ bid, caught = 0, main }: Pick<Stakes, "bid" | "caught" | "main">): Worth {
  if (bid === ALL_TRICKS) return { points: main === SDH_Color.SDH_NO_MAIN_COLOR_VALUE ? 400 : 200, times: 1 };
  return { points: bid - 100, times: bid + caught - ALL_POINTS >= FAR ? 2 : 1 };
}
export interface Worth {
  points: number;
  times: number;
}

/** Everybody else pays the banker so much, or gets it. */
export const fromEach = ({ variant: { players } }: SdhRoom, banker: number, points: number): number[] =>
  Array.from({ length: players }, (_, seat) => (seat === banker ? points * (players - 1) : -points));
