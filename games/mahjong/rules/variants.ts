import { roomOptions } from "../../shared/options/sending";
import type { OptionTable } from "../../shared/options/table";
import csmj from "../options/csmj";
import dtgsjmj from "../options/dtgsjmj";
import hzmj from "../options/hzmj";
import hzmjv1 from "../options/hzmjv1";
import sxkddmj from "../options/sxkddmj";
import sxtdhmj from "../options/sxtdhmj";
import tdh from "../options/tdh";
import zzmj from "../options/zzmj";
import * as hunan from "./hunan";
import * as hunanStakes from "./hunan-stakes";
import type { MahjongRules } from "./mahjong-rules";
import type { MahjongParams } from "./params";
import * as shanxi from "./shanxi";
import * as shanxiStakes from "./shanxi-stakes";
import type { Stakes } from "./stakes";

/** How a variant is played, and what is paid, by the options of its own table. */
const variant = <Key extends string>(
  table: OptionTable<Key>,
  rules: (params: Readonly<Record<NoInfer<Key>, number>>) => MahjongRules,
  stakes: (params: Readonly<Record<NoInfer<Key>, number>>) => Stakes,
) => ({
  rules: (params: MahjongParams) => rules(roomOptions(table, params)),
  stakes: (params: MahjongParams) => stakes(roomOptions(table, params)),
});

const CHANGSHA = variant(csmj, hunan.changsha, hunanStakes.changsha);

/** By the server's sub type of the room. */
const VARIANTS: Readonly<Record<number, ReturnType<typeof variant>>> = {
  1: variant(zzmj, hunan.zhuanzhuan, hunanStakes.zhuanzhuan),
  10: variant(tdh, shanxi.tuidaohu, shanxiStakes.tuidaohu),
  30: variant(hzmj, hunan.hongzhong, hunanStakes.hongzhong),
  97: variant(sxtdhmj, shanxi.shanxiTuidaohu, shanxiStakes.shanxiTuidaohu),
  98: variant(sxkddmj, shanxi.koudian, shanxiStakes.koudian),
  99: variant(dtgsjmj, shanxi.guaisanjiao, shanxiStakes.guaisanjiao),
  301: variant(hzmjv1, hunan.hongzhongFull, hunanStakes.hongzhongFull),
  793: CHANGSHA,
  794: CHANGSHA,
};

function variantOf(subType: number) {
  const found = VARIANTS[subType];
  if (!found) throw new RangeError(`no mahjong has the sub type ${subType}`);
  return found;
}

/** The rules of a room. Options that the room does not name have their usual values. */
export const mahjongRules = (subType: number, params: MahjongParams = {}): MahjongRules =>
  variantOf(subType).rules(params);

/** What is paid in a room. */
export const stakesOf = (subType: number, params: MahjongParams = {}): Stakes =>
  variantOf(subType).stakes(params);
