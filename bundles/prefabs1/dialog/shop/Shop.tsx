/*
 * Draws the shop: a column of tabs, an optional row of parts for the dress-up wares, a scrolling
 * shelf and, when a dress is chosen, its preview. The component works out the facts and passes
 * them to the draw callback; tabs and parts both report back through one handler, which carries
 * the type of ware to open. The samples fill the shared session state with products, money and
 * owned props before they open a type, because the shop is drawn from that state.
 */
import crown from "icon:fluent-emoji-flat/crown";
import hands from "icon:fluent-emoji-flat/folded-hands";
import { Text } from "#bundles/kit/basics";
import { TextButton } from "#bundles/kit/buttons";
import { Tab, TabColumn, TabRow } from "#bundles/kit/choices";
import { Curtain } from "#bundles/kit/dialogs";
import { enamel } from "#bundles/kit/enamel";
import { iconPicture, icons } from "#bundles/kit/icons";
import { ScrollHints } from "#bundles/kit/lists";
import { DialogFrame } from "#bundles/kit/paper";
import UserCard from "#bundles/NewHall/res/prefab/UserCard";
import UserGold from "#bundles/NewHall/res/prefab/UserGold";
import { Shop, type ShopFacts } from "#client/hall/shop/shop";
import { SMessageControllerDelegate } from "#client/messages/s-message-controller-delegate";
import { Question } from "#client/online/question";
import { LoginInfo } from "#client/session/login-info";
import { PropInfo } from "#client/session/prop-info";
import { Layout, Mask, type Node, type Picture, ref, ScrollView } from "#engine";
import type { ShopProduct } from "#protocol/bodies/economy";
import type { UserData } from "#protocol/bodies/login";
import { EffectiveMode, NetId, PropNo, ShopMType } from "#protocol/const";
import { DRESS_CARD, DressCard, DressPreview, MONEY_CARD, MoneyCard } from "./wares";

/**
 * Several types share the dress-up label and icon, so whichever of them stands for the group, the
 * tab looks the same. The map is partial while its reader asserts that an entry exists, so a type
 * that can appear as a tab needs one here.
 */
const TABS: Readonly<Partial<Record<ShopMType, { text: string; icon: Picture }>>> = {
  [ShopMType.eGoldDir]: { text: "金币", icon: icons.coin },
  [ShopMType.eGoldGetDiamond]: { text: "金币", icon: icons.coin },
  [ShopMType.eDiamondGetRMB]: { text: "钻石", icon: icons.gem },
  [ShopMType.ePropGetDiamond]: { text: "道具", icon: enamel("cards") },
  [ShopMType.eShopHead]: { text: "装扮", icon: iconPicture(crown) },
  [ShopMType.eShopClock]: { text: "装扮", icon: iconPicture(crown) },
  [ShopMType.eShopGameBg]: { text: "装扮", icon: iconPicture(crown) },
  [ShopMType.eShopHallBg]: { text: "装扮", icon: iconPicture(crown) },
  [ShopMType.eShopEmoji]: { text: "装扮", icon: iconPicture(crown) },
  [ShopMType.eShoppray]: { text: "祈福", icon: iconPicture(hands) },
};
/**
 * Names the types that can appear side by side as parts. As with TABS, the reader asserts that the
 * entry exists, and a new kind of dress needs an entry in both.
 */
const PARTS: Readonly<Partial<Record<ShopMType, string>>> = {
  [ShopMType.eShopHead]: "头像框",
  [ShopMType.eShopClock]: "闹钟",
  [ShopMType.eShopGameBg]: "桌布",
  [ShopMType.eShopHallBg]: "风景",
  [ShopMType.eShopEmoji]: "表情",
};

/** How wide their tabs are. */
const PART = 126;

/**
 * Gives tabs and parts the same wiring. The type is turned into text for both the node name and
 * the handler's data.
 */
const opens = (type: ShopMType) => ({ name: String(type), onClick: "onToggleBack", data: String(type) });

const GAP = 14;

/** Cards in lines of four, which scroll. */
const Shelf = ({ type, wares, chosen }: ShopFacts) => {
  // A chosen ware marks a shelf of dresses, which uses another card size and leaves room for the
  // preview at the right. Without one, the wares are drawn as money cards.
  const { width } = chosen ? DRESS_CARD : MONEY_CARD;
  // Four cards, the three gaps between them and the 10 of padding on either side. A card width of
  // 180, for example, would give 720 + 42 + 20 = 782. Change this sum together with the columns or
  // the padding of the grid, or the fourth card no longer fits.
  const line = 4 * width + 3 * GAP + 20;
  // Subtracting 408 from half the width pins the left edge at -408 for either card size. The type
  // in the name gives each kind of ware its own shelf node. The card makers are called as plain
  // functions, with the chosen id deciding which card is marked.
  return (
    <node name={`shelf${type}`} width={line} height={548} x={line / 2 - 408} y={-44}>
      <Mask />
      <ScrollView content={ref("cards")} />
      <node name="cards" width={line} x={-line / 2} anchorX={0}>
        <Layout
          type="grid"
          columns={4}
          spacing={GAP}
          lineSpacing={GAP}
          fit="content"
          padding={{ left: 10, right: 10, top: 8, bottom: 12 }}
        />
        {wares.map((ware, i) => (chosen ? DressCard(ware, ware.id === chosen.id) : MoneyCard(ware, i)))}
      </node>
      <ScrollHints width={line} height={548} bar={false} />
    </node>
  );
};

const Content = (facts: ShopFacts) => {
  const { tabs, tab, parts, type, chosen, isNew, help } = facts;
  // The tab column compares with tab and the part row with type, as one tab can cover several
  // types. The row appears from two parts on and keeps its left edge at -398: three parts are 378
  // wide and centred at -209. UserGold and UserCard are finished elements, so they are inserted as
  // values and not as tags.
  return (
    <DialogFrame name="content" title="商 城" tabs width={1230} height={666} y={-13} onClose="onBtnClose">
      <TabColumn name="tabs" x={-508} y={-4} height={574}>
        {tabs.map((one) => (
          <Tab {...TABS[one]!} checked={one === tab} {...opens(one)} />
        ))}
      </TabColumn>
      {parts.length > 1 && (
        <TabRow name="parts" width={parts.length * PART} x={(parts.length * PART) / 2 - 398} y={270}>
          {parts.map((one) => (
            <Tab text={PARTS[one]!} width={PART} checked={one === type} {...opens(one)} />
          ))}
        </TabRow>
      )}
      <node name="help" x={-234} y={272} width={340} height={56}>
        <Layout type="row" spacing={16} />
        <TextButton
          name="guide"
          text="充值教程"
          width={150}
          active={help.guide}
          onClick="onBtnRechargeGuide"
        />
        <TextButton
          name="orders"
          text="充值未到账"
          width={170}
          active={help.orders}
          onClick="onBtnChongZhiBuDan"
        />
      </node>
      <node name="money" x={348} y={272} width={470} height={56}>
        <Layout type="row" spacing={18} align="end" across="center" />
        {UserGold}
        {UserCard}
      </node>
      <Shelf {...facts} />
      {chosen && <DressPreview ware={chosen} isNew={isNew} x={434} />}
      {facts.wares.length === 0 && <Text look="note" string="正在进货，请稍候" x={90} />}
    </DialogFrame>
  );
};

export default (
  <node name="Shop">
    <Question />
    <Shop draw={(facts) => <Content {...facts} />} />
    <Curtain />
  </node>
);

const piles = [10_000, 60_000, 125_000, 320_000, 750_000, 1_450_000, 3_900_000, 8_000_000];
/**
 * Read by index together with a list of eight prices, as are the piles above. Adding an amount
 * without a price would leave that price undefined, which the assertion hides from the compiler.
 */
const diamonds = [60, 120, 310, 720, 1060, 2180, 3680, 7480];
/**
 * Sample stock with a separate range of ids for each group. In the group of 39, the first 12 are
 * head frames with props 2201 to 2212, and the other 27 are clocks, whose props run from 2089 + 12
 * = 2101 to 2127. The cast lets entries omit fields, so the compiler does not report a missing
 * one.
 */
const products = [
  ...["5个", "7天"].map((text, i) => ({
    id: 12_000 + i,
    mtype: 10,
    prop_id: PropNo.ePropJPQ,
    name: `记牌器(${text})`,
    num: [5, 7][i]!,
    price: [30, 98][i]!,
    currency_id: 1,
    sort: i,
    can_buy: 1,
    recommend: i,
    desc: "看还剩哪些牌",
    effective_mode: i ? EffectiveMode.eDay : EffectiveMode.eCount,
  })),
  ...diamonds.map((num, i) => ({
    id: 10_101 + i,
    mtype: 5,
    name: "钻石",
    num,
    price: [6, 12, 30, 68, 98, 198, 328, 648][i]!,
    currency_id: 0,
    sort: i,
    can_buy: 1,
    recommend: Number(i === 3),
    desc_ex: i > 1 ? "多送40" : "",
  })),
  ...piles.map((num, i) => ({
    id: 10_001 + i,
    mtype: 2,
    name: "金币",
    num,
    price: [10, 60, 120, 300, 680, 1280, 3280, 6480][i]!,
    sale: i === 2 || i === 3 ? 8 : 0,
    currency_id: 1,
    sort: i,
    can_buy: 1,
    recommend: Number(i === 3),
    desc_ex: i > 1 ? "多送5000" : "",
  })),
  ...Array.from({ length: 39 }, (_, i) => ({
    id: 11_000 + i,
    mtype: i < 12 ? 22 : 20,
    prop_id: i < 12 ? 2201 + i : 2089 + i,
    num: 7,
    price: 680,
    name: i < 12 ? "祥龙头像框(7天)" : "樱花闹钟(7天)",
    desc: "牌桌上人人看得见",
    currency_id: i < 12 ? 1 : 2,
    sort: i,
    can_buy: 1,
    effective_mode: EffectiveMode.eDay,
  })),
  ...Array.from({ length: 12 }, (_, i) => ({
    id: 13_000 + i,
    mtype: 21,
    prop_id: PropNo.ePropEmojiSe + i,
    name: "表情(7天)",
    num: 7,
    price: 68,
    currency_id: 1,
    sort: i,
    can_buy: 1,
    effective_mode: EffectiveMode.eDay,
  })),
] as ShopProduct[];

/**
 * Opening the type comes last, so that the products, the balance and the owned props are in place
 * when the shop first draws them.
 */
const sample = (type: ShopMType) => (node: Node) => {
  SMessageControllerDelegate.getInstance().emit(NetId.S2C_SHOP_DICT_KEY, { dict_key: "[]" });
  LoginInfo.products = products;
  LoginInfo.userData = { gold: 286_000, card: 1280 } as UserData;
  const own = { id: 1, prop_id: 2201, prop_name: "", prop_describe: "", prop_count: 1, create_date: 0 };
  const until = { effective_mode: EffectiveMode.eDay, valid_seconds: 600_000, end_date: 4e9 };
  // Two head frames are owned, 2201 and 2202, which match the first two frames in the stock.
  PropInfo.allPropInfo = [
    { ...own, ...until },
    { ...own, ...until, prop_id: 2202 },
  ];
  // Frame 2202 is in use, so the samples cover an owned frame that is worn and one that is not.
  // Clock 2102 is the entry with index 13 in its group.
  PropInfo.propSkin = { bg: 0, clock: 2102, cloth: 0, headk: 2202 };
  // Takes the same path as a press on a tab, with null in the first place because no press caused
  // it.
  node.need("", Shop).onToggleBack(null, type);
};

export const samples = {
  gold: sample(ShopMType.eGoldGetDiamond),
  diamonds: sample(ShopMType.eDiamondGetRMB),
  props: sample(ShopMType.ePropGetDiamond),
  frames: sample(ShopMType.eShopHead),
  clocks: sample(ShopMType.eShopClock),
  throws: sample(ShopMType.eShopEmoji),
};
