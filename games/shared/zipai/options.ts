import { radioRow } from "../options/rows";

/** Rows and words that the rule tables of several zipai games share. */

export const leastHuXiRow = radioRow("起胡", "qi_hu_huxi", [
  [6, "六胡起胡"],
  [10, "十胡起胡"],
  [15, "十五胡起胡"],
]);

export const tunRow = radioRow("算分", "tun_xi", [
  [3, "三息一囤"],
  [1, "一息一囤"],
]);

export const xingRow = radioRow("带醒", "xing_count", [
  [0, "不带醒", { untold: true }],
  [1, "翻醒"],
  [2, "随醒"],
]);

export const hints = {
  drawnRounds: "牌局内达到累计6局荒庄\n则牌局自动结束",
  piaoHu: "组成胡牌牌型,但没有获得任何牌型胡息时,\n达成飘胡,算30胡息,\n规则细节请查看玩法说明",
  /** 不可明张 */
  openCards: "勾选后，手里有别人能偎的牌时，\n打出它以后能听牌才可以打，\n不能听牌就不可以打。",
  /** 胡示众牌 */
  shownCard:
    "平时只有庄家可以胡亮出来的那张牌。\n勾选后，其他玩家也可以胡这张牌，\n按普通的胡牌计算；\n勾选了“天地海胡”，就算地胡。",
} as const;
