/** What lies on the shelves of the shop: cards that are pressed as a whole. */
import { priceOf, Thing } from "#bundles/hall/thing";
import { Image, type Piece, Text } from "#bundles/kit/basics";
import { ActionButton, tablet } from "#bundles/kit/buttons";
import { Divider } from "#bundles/kit/choices";
import { Glow } from "#bundles/kit/festive";
import { GoodsCard, Price, Stage } from "#bundles/kit/goods";
import { Pennant, Tag } from "#bundles/kit/marks";
import { sides } from "#bundles/kit/theme";
import { Demonstration } from "#client/hall/goods/demonstration";
import { GamePropCfg } from "#client/hall/goods/game-prop-cfg";
import { ValidityLine } from "#client/hall/goods/validity";
import { plainName } from "#client/hall/shop/purchase";
import { canBuy, isElsewhere } from "#client/hall/shop/shelves";
import type { Ware } from "#client/hall/shop/shop";
import { amountText, titleOf } from "#client/hall/shop/titles";
import type { ShopProduct } from "#protocol/bodies/economy";
import { EffectiveMode, PropNo, ShopMType } from "#protocol/const";

/** Piles grow from one place to the next. */
function lookOf({ mtype, shopdata }: Ware, place: number) {
  // `place` counts from 1: MoneyCard passes index + 1, so the third gold card asks for picture 3.
  // The picture thus hangs on the order of the shelf and not on the ware, and sorting the wares
  // anew moves the pictures.
  if (mtype === ShopMType.eDiamondGetRMB) return GamePropCfg.getDiamondCfgByID(place);
  if (mtype === ShopMType.eGoldGetDiamond || mtype === ShopMType.eGoldDir)
    return GamePropCfg.getGoldCfgByID(place);
  // Other kinds go by the prop of their first offer and ignore `place`, which is why the dress
  // cards can pass 0. Here prop_id has to be set; the `!` only quiets the compiler.
  return GamePropCfg.getPropUICfgByID(shopdata[0]!.prop_id!);
}

/**
 * Shared by both kinds of card, so a press reaches the same handler with the ware id as a string,
 * whichever shelf it comes from.
 */
const pressed = ({ id }: Ware) => ({ name: String(id), onClick: "onBtnSelBuy", data: String(id) });

/** What is cheaper now: eight tenths of the full price are 8折. */
const Sale = ({ offer, ...node }: Piece<{ offer: ShopProduct }>) => (
  <Tag text={`${offer.sale}折`} height={32} active={!!offer.sale} {...node} />
);

/** The price, and for how long it is. */
export const rateOf = (offer: ShopProduct) => {
  // Keeps whatever else priceOf returns and replaces the text alone. A price above 0 gets the
  // amount after a slash; at 0 the text stays bare, as there is no rate to tell.
  const price = priceOf(offer);
  return { ...price, text: offer.price > 0 ? `${price.text}/${amountText(offer)}` : price.text };
};

/**
 * The card's inner offsets are reckoned from these numbers, so its parts move along when the size
 * changes.
 */
export const MONEY_CARD = { width: 230, height: 254 };

/**
 * `index` is the place on the shelf from 0. With one offer the card shows its full title and
 * price; with several it shows the plain name and the rate of the first.
 */
export const MoneyCard = (ware: Ware, index: number) => {
  const offer = ware.shopdata[0]!;
  // A recommended card also gets a pennant in its left corner, and the desc_ex tag moves 16 to the
  // right to make room.
  const best = offer.recommend === 1;
  const { width, height } = MONEY_CARD;
  const mood = ware.mtype === ShopMType.eDiamondGetRMB ? "violet" : "green";
  const isUsed = ware.mtype === ShopMType.ePropGetDiamond || ware.mtype === ShopMType.eShoppray;
  // `||` makes one empty string of false, a missing and an empty description, so the later checks
  // need to know a single case.
  const use = (isUsed && offer.desc) || "";
  // How many, or for how long, is chosen next.
  const isOne = ware.shopdata.length === 1;
  // A line on the use takes its room from the stage. The upper edge stays at 115 either way: 127 -
  // 12 - 56 puts the middle of the low stage at 59, and 127 - 12 - 70 that of the high one at 45.
  // The name then sits at -16 or -46.
  const stage = use ? 112 : 140;
  return (
    <GoodsCard {...MONEY_CARD} look={best ? "chosen" : "plain"} {...pressed(ware)}>
      <Stage mood={mood} width={width - 20} height={stage} y={height / 2 - 12 - stage / 2} />
      <Thing look={lookOf(ware, index + 1)} height={0.75 * stage} y={height / 2 - 18 - stage / 2} />
      {!!offer.desc_ex && <Tag text={offer.desc_ex} height={34} x={best ? 16 : 0} y={height / 2 - 24} />}
      {best && <Pennant text="热销" x={34 - width / 2} y={height / 2 + 3} />}
      <Sale offer={offer} x={width / 2 - 40} y={-8} />
      <Text
        string={isOne ? titleOf(offer) : plainName(offer.name)}
        bold
        fontSize={25}
        y={use ? -16 : -46}
        width={width - 20}
        height={34}
        overflow="shrink"
      />
      {use !== "" && (
        <Text look="note" string={use} y={-46} width={width - 20} height={30} overflow="shrink" />
      )}
      <Image picture={tablet("amber", 48)} width={width - 36} height={48} y={-91} />
      <Price light {...(isOne ? priceOf(offer) : rateOf(offer))} y={-91} />
    </GoodsCard>
  );
};

export const DRESS_CARD = { width: 150, height: 162 };

/**
 * What is owned shows its state in place of the price; isWorn counts only if `own` is set.
 */
export const DressCard = (ware: Ware, isChosen: boolean) => {
  const offer = ware.shopdata[0]!;
  const { width } = DRESS_CARD;
  // Takes out the first word for a kind, so that 皇冠头像框 becomes 皇冠 and fits the narrow card; what
  // is still too long shrinks.
  const name = plainName(offer.name).replace(/头像框|闹钟|桌布|风景/, "");
  return (
    <GoodsCard {...DRESS_CARD} look={isChosen ? "chosen" : "plain"} {...pressed(ware)}>
      <Thing look={lookOf(ware, 0)} height={80} y={30} />
      <Text string={name} fontSize={23} y={-36} width={width - 12} height={30} overflow="shrink" />
      {ware.own ? (
        <Text string={ware.isWorn ? "使用中" : "已有"} fontSize={22} bold color={sides.yes} y={-62} />
      ) : (
        <Price fontSize={22} {...rateOf(offer)} y={-62} />
      )}
    </GoodsCard>
  );
};

/** How things to throw sound when they land; most are soft. */
const LANDINGS: Readonly<Partial<Record<number, string>>> = {
  [PropNo.ePropEmojiPao]: "prop4",
  [PropNo.ePropEmojiZhaDan]: "prop4",
  [PropNo.ePropEmojiFeiWeng]: "prop1",
  [PropNo.ePropEmojiGanBei]: "prop5",
};

/** What is looked at, with the ways to have it and to wear it. */
export const DressPreview = ({ ware, isNew, x }: { ware: Ware; isNew: boolean; x: number }) => {
  const { own, isWorn, shopdata, id } = ware;
  // The cast promises at least one offer. An empty list would leave `offer` undefined, and rateOf
  // would throw on the next line.
  const [offer] = shopdata as [ShopProduct];
  const cost = rateOf(offer);
  // Things to throw are not worn: once owned they say 已有 and get no use button. Their
  // demonstration plays only for a new preview, with the egg sound for ids missing from LANDINGS.
  const isThrown = ware.mtype === ShopMType.eShopEmoji;
  // False while nothing is owned, so buying stays open. An offer had elsewhere puts its own words
  // on the button and shows no price; otherwise 续 before the rate marks a renewal.
  const forever = own?.effective_mode === EffectiveMode.eLast;
  return (
    <GoodsCard name="preview" width={310} height={512} x={x} y={-28}>
      <Stage mood="red" width={290} height={236} y={128} />
      <Glow width={250} y={128} />
      <node y={128}>
        <Thing look={lookOf(ware, 0)} height={180} />
        {isNew && isThrown && <Demonstration sound={LANDINGS[id] ?? "hudong_egg"} />}
      </node>
      <Text string={plainName(offer.name)} look="heading" y={-18} />
      <Text look="note" string="有效期" color={sides.yes} y={-56} active={own !== null}>
        <ValidityLine prop={own} />
      </Text>
      <Divider width={264} y={-84} />
      {own && isThrown && <Text string="已有" fontSize={25} bold color={sides.yes} y={-130} />}
      {own && !isWorn && !isThrown && (
        <ActionButton
          name="use"
          mood="jade"
          text="使用"
          width={254}
          y={-130}
          onClick="onBtnUse"
          data={String(id)}
        />
      )}
      {isWorn && <Text string="使用中" fontSize={25} bold color={sides.yes} y={-130} />}
      {!own && <Text look="note" string={offer.desc ?? ""} y={-130} />}
      <Sale offer={offer} x={100} y={36} />
      {!forever && (canBuy(offer) || isElsewhere(offer)) && (
        <ActionButton
          name="buy"
          {...(isElsewhere(offer)
            ? { text: "去领取" }
            : { ...cost, text: own ? `续 ${cost.text}` : cost.text })}
          width={254}
          y={-208}
          onClick="onBtnDressBuy"
          data={String(id)}
        />
      )}
    </GoodsCard>
  );
};
