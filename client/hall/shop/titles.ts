import { GlobalFunc } from "#client/framework/global-func";
import type { ShopProduct } from "#protocol/bodies/economy";
import { EffectiveMode, ShopMType } from "#protocol/const";

const MONEY: readonly ShopMType[] = [ShopMType.eGoldDir, ShopMType.eGoldGetDiamond, ShopMType.eDiamondGetRMB];

/** How much of a thing an offer is for, or for how long. */
export function amountText({ effective_mode, num }: ShopProduct): string {
  if (effective_mode === EffectiveMode.eDay) return `${num}天`;
  if (effective_mode === EffectiveMode.eCount) return `${num}个`;
  return effective_mode === EffectiveMode.eFree ? "免费" : "永久";
}

/** A product as the player reads it. */
export const titleOf = ({ mtype, num, name }: ShopProduct): string =>
  MONEY.includes(mtype) ? GlobalFunc.formatGold(num) + name : name;
