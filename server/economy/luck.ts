import type { PrayProp } from "#protocol/bodies/login";
import { CurrencyNo, EffectiveMode, ErrNo, PropNo, ShopMType } from "#protocol/const";
import type { Accounts } from "../accounts/accounts";
import type { Player } from "../player";
import { Refusal } from "../read";
import { nameOf, useOf } from "./names";
import { showGoods } from "./wardrobe";
import type { Draft } from "./wares";

const { ePorppray0, ePorppray1, ePorppray2, ePorppray3, ePropXiPai } = PropNo;
const { eCount, eDay, eFree } = EffectiveMode;

const FREE: readonly PropNo[] = [ePorppray0, ePropXiPai];
const SOLD = [ePorppray1, ePorppray2, ePorppray3];
/** What one costs, in diamonds, for whoever has none left. The shop is cheaper. */
const PRICE = 2;

/** What players can do for their luck at a table. */
export const luck: readonly PrayProp[] = [...FREE, ...SOLD]
  .sort((a, b) => a - b)
  .map((prop_id) => ({
    prop_id,
    currency_id: CurrencyNo.eCurrencyCard,
    ...(FREE.includes(prop_id)
      ? { effective_mode: eFree, price: 0 }
      : { effective_mode: eCount, price: PRICE }),
  }));

/** The shop sells it by the piece, or for a week. */
export const charms: readonly Draft[] = SOLD.flatMap((prop) =>
  [
    { mode: eCount, num: 10, price: 10, text: "10个" },
    { mode: eDay, num: 7, price: 30, text: "7天" },
  ].map(({ mode, num, price, text }) => ({
    product: {
      mtype: ShopMType.eShoppray,
      prop_id: prop,
      name: `${nameOf(prop)}(${text})`,
      num,
      price,
      currency_id: CurrencyNo.eCurrencyCard,
      effective_mode: mode,
      desc: useOf(prop),
    },
    gifts: [{ goods: { prop, mode, count: num } }],
  })),
);

/** Takes what it costs. What the player has for some time, or for good, costs no more. */
export function payForLuck(accounts: Accounts, player: Player, prop: number): void {
  const { ledger } = accounts;
  const { uid, account } = player;
  const { effective_mode, price } = luck.find(({ prop_id }) => prop_id === prop)!;
  const own = ledger.goodsOf(uid).filter((one) => one.prop === prop && ledger.isValid(one));
  if (effective_mode === eFree || own.some(({ mode }) => mode !== eCount)) return;
  if (!own.length && account.card < price) throw new Refusal("钻石不足", ErrNo.CHAT_NOT_ENOUGH_CARD);
  const change = own.length ? { goods: { prop, mode: eCount, count: -1 } } : { card: -price };
  accounts.book(uid, change, "luck");
}

/** What it has left the player with. */
export function tellOfLuck({ ledger }: Accounts, player: Player): void {
  player.sendRecord();
  showGoods(ledger, player);
}
