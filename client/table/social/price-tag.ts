import { GlobalFunc } from "#client/framework/global-func";
import { PROP_STATE, type PropInfo } from "#client/session/prop-info";
import { CurrencyNo, EffectiveMode } from "#protocol/const";

/** What it takes to use a prop of luck: one of those that the player has, or money. */
export interface PriceTag {
  text: string;
  /** the money; null when the player need not pay */
  currency: CurrencyNo | null;
}

export function priceTag({
  effective_mode,
  use_count,
  currency_id,
  price,
}: (typeof PropInfo.usePrayInfo)[number]): PriceTag {
  if (effective_mode !== EffectiveMode.eCount) return { text: MODES[effective_mode], currency: null };
  const owned = STATES[use_count];
  if (owned) return { text: owned, currency: null };
  if (use_count > 0) return { text: `x${use_count}`, currency: null };
  const currency = currency_id === CurrencyNo.eCurrencyGold ? currency_id : CurrencyNo.eCurrencyCard;
  return { text: GlobalFunc.formatGold(price), currency };
}

/** What the player has of it that need not be counted. */
const STATES: Readonly<Record<number, string>> = {
  [PROP_STATE.eUseTime]: "限时中",
  [PROP_STATE.eUseForever]: "永久",
  [PROP_STATE.eUseFree]: "免费",
};

const MODES = {
  [EffectiveMode.eDay]: "限时中",
  [EffectiveMode.eLast]: "永久",
  [EffectiveMode.eFree]: "免费",
};
