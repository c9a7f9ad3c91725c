import { GlobalFunc } from "#client/framework/global-func";
import type { ShopProduct } from "#protocol/bodies/economy";
import { ShopMType } from "#protocol/const";

const MONEY: readonly ShopMType[] = [ShopMType.eGoldDir, ShopMType.eGoldGetDiamond, ShopMType.eDiamondGetRMB];

/** A product as the player reads it. */
export const titleOf = ({ mtype, num, name }: ShopProduct): string =>
  MONEY.includes(mtype) ? GlobalFunc.formatGold(num) + name : name;
