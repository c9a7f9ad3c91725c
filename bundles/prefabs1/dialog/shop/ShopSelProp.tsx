/*
 * Draws the dialog in which one of several offers for the same goods is picked and paid for.
 * ShopSelProp hands draw the goods and the chosen offer; the left half shows the goods under the
 * chosen name, the right half one row per offer. A press on a row sends its offer id to onSelItem,
 * and the pay button follows whichever offer is chosen at the next drawing.
 */
import { priceOf, Thing } from "#bundles/hall/thing";
import { Text } from "#bundles/kit/basics";
import { ActionButton } from "#bundles/kit/buttons";
import { Curtain } from "#bundles/kit/dialogs";
import { GoodsCard, Price, Stage } from "#bundles/kit/goods";
import { DialogFrame } from "#bundles/kit/paper";
import { GamePropCfg } from "#client/hall/goods/game-prop-cfg";
import { plainName } from "#client/hall/shop/purchase";
import { canBuy } from "#client/hall/shop/shelves";
import { type ChoiceFacts, ShopSelProp } from "#client/hall/shop/shop-sel-prop";
import { amountText } from "#client/hall/shop/titles";
import { Question } from "#client/online/question";
import { Layout, type Node } from "#engine";
import type { ShopProduct } from "#protocol/bodies/economy";
import { EffectiveMode } from "#protocol/const";

/**
 * The offer id serves as node name and as press data, so it has to be unique among the offers of
 * the goods.
 */
const Offer = ({ offer, isChosen }: { offer: ShopProduct; isChosen: boolean }) => (
  <GoodsCard
    look={isChosen ? "chosen" : "plain"}
    name={String(offer.id)}
    width={400}
    height={84}
    onClick="onSelItem"
    data={String(offer.id)}
  >
    <Text string={amountText(offer)} bold fontSize={27} align="left" x={-166} />
    <Price {...priceOf(offer)} fontSize={27} x={108} />
  </GoodsCard>
);

/**
 * A row is marked by `offer === chosen`, which compares objects, not ids. The chosen offer must
 * therefore be the very one in goods.shopdata: with a copy, name and price would still be right
 * but no row would look chosen.
 */
const Content = ({ goods, chosen }: ChoiceFacts) => (
  <DialogFrame name="content" width={860} height={540} y={-14} onClose="onBtnClose">
    <Stage mood="red" width={300} height={300} x={-236} y={48} />
    <Thing look={GamePropCfg.getPropUICfgByID(goods.id)} height={212} x={-236} y={48} />
    <Text look="heading" string={plainName(chosen.name)} x={-236} y={-138} />
    <Text look="note" string={chosen.desc ?? ""} x={-236} y={-180} />
    <node name="offers" width={400} height={300} x={160} y={48}>
      <Layout type="column" spacing={14} />
      {goods.shopdata.map((offer) => (
        <Offer offer={offer} isChosen={offer === chosen} />
      ))}
    </node>
    <ActionButton
      name="pay"
      {...priceOf(chosen)}
      width={300}
      height={74}
      x={160}
      y={-164}
      onClick="onBtnGoBuy"
      active={canBuy(chosen)}
    />
  </DialogFrame>
);

export default (
  <node name="ShopSelProp">
    <Question />
    <ShopSelProp draw={(facts) => <Content {...facts} />} />
    <Curtain opacity={140} />
  </node>
);

/**
 * The cast lets the sample leave out fields of ShopProduct; code that starts to read another field
 * has to have it added here.
 */
const offer = (id: number, num: number, price: number, effective_mode: EffectiveMode) =>
  ({
    id,
    mtype: 22,
    prop_id: 2212,
    name: "祥龙头像框(7天)",
    desc: "牌桌上人人看得见",
    num,
    price,
    effective_mode,
    currency_id: 1,
    sort: id,
    can_buy: 1,
  }) as ShopProduct;

export const samples = {
  frame: (node: Node) => {
    // The index ties the lists together: 7 for 180 and 30 for 680, both by the day, then 1 for
    // 1980 as eLast.
    const [week, month, forever] = [7, 30, 1].map((num, i) =>
      offer(i, num, [180, 680, 1980][i]!, i < 2 ? EffectiveMode.eDay : EffectiveMode.eLast),
    );
    const goods = { id: 2212, mtype: 22, shopdata: [week!, month!, forever!] } as const;
    const dialog = node.need("", ShopSelProp);
    // The goods go in before anything is shown, with a callback that does nothing. `month` is the
    // same object as in shopdata, so the second row is marked.
    dialog.initData(goods, () => {});
    dialog.show({ goods, chosen: month! });
  },
};
