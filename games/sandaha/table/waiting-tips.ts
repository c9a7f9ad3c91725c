import type { SdhRoom } from "../rules/room";
import type { SdhVariant } from "../rules/variants";

const LEAD = "庄家先出副牌的A";
const FAILED = "甩牌失败，强制出牌型中最小的单牌";
const COMMON = [
  "场上有分要尽量大",
  "两副牌总分为200分",
  "牌不好，埋牌尽量不要扣分",
  FAILED,
  "5、10、K是分牌，5为5分，10、K都是10分",
];
const FULL_PACK = "场上最多有38张主牌";
const DOUBLE = "庄家结算分数为双进单出";
const BOTTOM = "单张抠底1倍，对子抠底2倍，拖拉机抠底最高4倍";

const MORE: Partial<Record<SdhVariant["family"], readonly string[]>> = {
  changsha: [FULL_PACK, DOUBLE, BOTTOM],
  xiangtan: ["场上最多有36张主牌", DOUBLE, BOTTOM],
  king27: [FULL_PACK, "单张抠底1倍，对子抠底2倍，拖拉机抠底最高8倍"],
};

/** What is good to know about a room, for who waits for the others. Some of it only holds where friends have chosen so. */
export function waitingTips({ variant, playsFailed, winsDouble, less6, jokers }: SdhRoom): readonly string[] {
  const { family } = variant;
  const holds: Readonly<Record<string, boolean>> = {
    [LEAD]: family !== "chaling",
    [FAILED]: playsFailed,
    [FULL_PACK]: jokers && !less6,
    [DOUBLE]: winsDouble,
  };
  return [LEAD, ...COMMON, ...(MORE[family] ?? [])].filter((tip) => holds[tip] ?? true);
}
