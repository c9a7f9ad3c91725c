/*
 * Gives two game IDs the same array of Chinese tips for new players, so a change to the list shows
 * up under both.
 */
import type { MatchTips } from "#client/hall/gold-room/match-tips";
import { AllGameID } from "#protocol/const";

/** What new players of Changsha mahjong don't know yet. */
const changsha = [
  "小胡要用 2、5、8 做将，大胡什么对子都行",
  "起手胡亮出来就得分，亮完接着打",
  "碰碰胡、清一色、将将胡都是大胡，分高得多",
  "听牌以后才能开杠，开杠要翻两张牌",
  "放过了一次胡，要再摸一张牌才能胡别人的",
  "最后一张牌叫海底，可以不要",
  "庄家的输赢多 1 分",
  "数到谁的鸟，谁的输赢就变大",
  "听牌以后打开“自动”，摸什么打什么",
];

const tips: MatchTips = { [AllGameID.CSMJ]: changsha, [AllGameID.CSMJ_JD]: changsha };
export default tips;
