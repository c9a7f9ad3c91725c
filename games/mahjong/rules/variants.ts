import * as hunan from "./hunan";
import * as hunanStakes from "./hunan-stakes";
import type { MahjongRules } from "./mahjong-rules";
import type { MahjongParams } from "./params";
import * as shanxi from "./shanxi";
import * as shanxiStakes from "./shanxi-stakes";
import type { Stakes } from "./stakes";

/** How a variant is played, and what is paid. */
interface Variant {
  rules(params: MahjongParams): MahjongRules;
  stakes(params: MahjongParams): Stakes;
}

const CHANGSHA: Variant = { rules: hunan.changsha, stakes: hunanStakes.changsha };

/** By the server's sub type of the room. */
const VARIANTS: Readonly<Record<number, Variant>> = {
  1: { rules: hunan.zhuanzhuan, stakes: hunanStakes.zhuanzhuan },
  10: { rules: shanxi.tuidaohu, stakes: shanxiStakes.tuidaohu },
  30: { rules: hunan.hongzhong, stakes: hunanStakes.hongzhong },
  97: { rules: shanxi.shanxiTuidaohu, stakes: shanxiStakes.shanxiTuidaohu },
  98: { rules: shanxi.koudian, stakes: shanxiStakes.koudian },
  99: { rules: shanxi.guaisanjiao, stakes: shanxiStakes.shanxiTuidaohu },
  301: { rules: hunan.hongzhongFull, stakes: hunanStakes.hongzhongFull },
  793: CHANGSHA,
  794: CHANGSHA,
};

function variantOf(subType: number): Variant {
  const variant = VARIANTS[subType];
  if (!variant) throw new RangeError(`no mahjong has the sub type ${subType}`);
  return variant;
}

/** The rules of a room. Options that the room does not name have their usual values. */
export const mahjongRules = (subType: number, params: MahjongParams = {}): MahjongRules =>
  variantOf(subType).rules(params);

/** What is paid in a room. */
export const stakesOf = (subType: number, params: MahjongParams = {}): Stakes =>
  variantOf(subType).stakes(params);
