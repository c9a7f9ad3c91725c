import type { Award } from "#protocol/bodies/lobby";
import { CurrencyNo, EffectiveMode, gameCurrencyNo } from "#protocol/const";
import type { Change, Goods } from "./ledger";
import { nameOf } from "./names";

/** What a change brings, as the player reads it. What it costs is none. */
export const awardsOf = ({ gold = 0, card = 0, goods }: Change): Award[] => [
  ...money(CurrencyNo.eCurrencyGold, gold),
  ...money(CurrencyNo.eCurrencyCard, card),
  ...(goods ? [thing(goods)] : []),
];

const money = (currency: CurrencyNo, amount: number): Award[] =>
  amount > 0
    ? [{ award_currency_id: currency, award_name: gameCurrencyNo[currency]!, award_num: amount }]
    : [];

/** Pieces are counted; whatever lasts a while or for good is one thing. */
function thing({ prop, mode, count }: Goods): Award {
  const days = mode === EffectiveMode.eDay ? `(${count}天)` : "";
  const award_num = mode === EffectiveMode.eCount ? count : 1;
  return { award_prop_id: prop, award_name: nameOf(prop) + days, award_num };
}
