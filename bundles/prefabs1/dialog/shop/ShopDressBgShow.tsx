/*
 * Draws the full-screen dialog in which a table cloth or a river view is looked at large before it
 * is bought or put on. ShopDressBgShow calls draw with the wares and the chosen one, and Content
 * turns these facts into the big picture, two arrows, a strip of small cards and a box with the
 * deal. The drawing keeps no state of its own: a press names its handler and, on cards and deal
 * buttons, carries the ware id as a string. The samples feed the same component with invented
 * wares.
 */
import fox from "icon:fluent-emoji-flat/fox";
import panda from "icon:fluent-emoji-flat/panda";
import { ownCloths } from "#bundles/hall/cloths";
import { OwnPortrait, Thing } from "#bundles/hall/thing";
import { riverViews } from "#bundles/hall/views";
import { FAR, Text } from "#bundles/kit/basics";
import { ActionButton } from "#bundles/kit/buttons";
import { PokerCard } from "#bundles/kit/cards/shown";
import { Curtain } from "#bundles/kit/dialogs";
import { Felt } from "#bundles/kit/felt";
import { GoodsCard } from "#bundles/kit/goods";
import { ArrowButton, SideHints } from "#bundles/kit/lists";
import { NightStrip } from "#bundles/kit/night";
import { Avatar, portrait } from "#bundles/kit/players";
import { Lantern, Moon } from "#bundles/kit/scenery";
import { ink } from "#bundles/kit/theme";
import UserCard from "#bundles/NewHall/res/prefab/UserCard";
import UserGold from "#bundles/NewHall/res/prefab/UserGold";
import { pinned, XWidget } from "#client/framework/x-widget";
import { GamePropCfg } from "#client/hall/goods/game-prop-cfg";
import { ValidityLine } from "#client/hall/goods/validity";
import { plainName } from "#client/hall/shop/purchase";
import { canBuy } from "#client/hall/shop/shelves";
import type { Ware } from "#client/hall/shop/shop";
import { type BackgroundFacts, ShopDressBgShow } from "#client/hall/shop/shop-dress-bg-show";
import { Question } from "#client/online/question";
import { Layout, Mask, type Node, ref, ScrollView } from "#engine";
import type { ShopProduct } from "#protocol/bodies/economy";
import { EffectiveMode, ShopMType } from "#protocol/const";
import { rateOf } from "./wares";

/**
 * Sorted by the low hex digit, which falls from d to 6, so equal ones lie side by side: 0x3d by
 * 0x2d, 0x2a by 0x3a. The row lays them out in just this order, overlapping, so a new code has to
 * be put in its place by hand.
 */
const HAND = [0x3d, 0x2d, 0x3c, 0x1b, 0x2a, 0x3a, 0x19, 0x08, 0x27, 0x36];

/** A table in the middle of a game. */
const TableView = ({ cloth }: { cloth: number }) => (
  <>
    <Felt cloth={ownCloths.get(cloth)!} title="跑得快" titleY={188} />
    {[
      [fox, -500],
      [panda, 500],
    ].map(([head, x]) => (
      <Avatar picture={portrait(String(head))} width={92} x={Number(x)} y={176} />
    ))}
    <OwnPortrait width={92} x={-500} y={-90} />
    <node y={82} width={10} height={96}>
      <Layout type="row" align="center" spacing={-70} />
      {[0x27, 0x26, 0x35, 0x34, 0x23].map((code) => (
        <PokerCard code={code} scale={0.6} />
      ))}
    </node>
    <node y={-84} width={10} height={138}>
      <Layout type="row" align="center" spacing={-52} />
      {HAND.map((code) => (
        <PokerCard code={code} scale={0.82} />
      ))}
    </node>
  </>
);

/** The river as the lobby shows it. */
const RiverView = ({ view }: { view: number }) => (
  <>
    {riverViews.get(view)!}
    <node name="evening">
      <XWidget config={pinned({ top: 0, right: 0 })} />
      <Moon x={-300} y={-190} scale={0.6} />
      <Lantern x={-120} cord={92} size={54} />
      <Lantern x={-64} cord={116} size={72} />
    </node>
  </>
);

/** The strip behind them, where it is no longer seen through. */
const GROUND = 0x16372f;
/**
 * The strip is 150 high, so a card of 138 centred in it keeps 6 free above and below and is not
 * cut by the mask.
 */
const PIECE = { width: 162, height: 138 };

/** All of the kind, to go from one to the other. */
const Strip = ({ wares, chosen }: BackgroundFacts) => (
  <node name="wares" width={800} height={150} anchorX={0} y={2}>
    <XWidget config={pinned({ left: 20, right: 490 })} />
    <Mask />
    <ScrollView direction="horizontal" content={ref("row")} />
    <node name="row" width={800} height={150}>
      <Layout type="row" spacing={8} padding={{ left: 8, right: 8 }} fit="content" across="center" />
      {wares.map((ware) => (
        <GoodsCard
          name={String(ware.id)}
          {...PIECE}
          look={ware.id === chosen.id ? "chosen" : "plain"}
          onClick="onBtnSelBuy"
          data={String(ware.id)}
        >
          <Thing look={GamePropCfg.getPropUICfgByID(ware.id)} height={84} y={16} />
          <Text string={shortName(ware)} fontSize={22} y={-48} />
        </GoodsCard>
      ))}
    </node>
    <SideHints height={150} ground={GROUND} />
  </node>
);

/**
 * Drops the word for the kind, which the title of the dialog already says: 碧波桌布 becomes 碧波.
 * Without a global flag the pattern takes out one match at most. Strip can use this constant from
 * further up because it runs only when the dialog is drawn, after the module has loaded.
 */
const shortName = ({ shopdata }: Ware): string => plainName(shopdata[0]!.name).replace(/桌布|风景/, "");

/** To have it, and to use it. */
const Deal = ({ ware }: { ware: Ware }) => {
  // `own` decides what the box holds. While it is null, the line says to buy first, and the buy
  // button depends on canBuy alone, since undefined is not eLast. With a timed one, the validity
  // line appears and buying stays possible as a renewal, next to the use button or the worn label.
  // With eLast there is nothing left to buy.
  const { id, own, isWorn, shopdata } = ware;
  // The first offer alone gives the price here. The `!` checks nothing at run time, so a ware has
  // to come with at least one offer.
  const offer = shopdata[0]!;
  return (
    <node name="deal" width={450} height={150} anchorX={1}>
      <XWidget config={pinned({ right: 20 })} />
      <Text look="number" string={own ? "" : "买下后在这里换上"} fontSize={22} x={-225} y={50}>
        {own && <ValidityLine prop={own} />}
      </Text>
      <node name="buttons" x={-225} y={-18} width={450} height={80}>
        <Layout type="row" align="center" spacing={16} across="center" />
        {own?.effective_mode !== EffectiveMode.eLast && canBuy(offer) && (
          <ActionButton
            name="buy"
            mood="jade"
            {...rateOf(offer)}
            width={204}
            height={76}
            onClick="onBtnDressBuy"
            data={String(id)}
          />
        )}
        {own && !isWorn && (
          <ActionButton name="use" text="使用" width={204} height={76} onClick="onBtnUse" data={String(id)} />
        )}
        {isWorn && (
          <node width={150} height={76}>
            <Text string="使用中" font="title" fontSize={32} color={ink.number} />
          </node>
        )}
      </node>
    </node>
  );
};

/**
 * The parts at the bottom share their width by fixed numbers: Deal is 450 wide and 20 from the
 * right edge, so Strip ends 490 from it and 20 stay free between them. Change one and the other
 * has to follow.
 */
const Content = ({ wares, chosen }: BackgroundFacts) => {
  // Compared by id, so a copy of the chosen ware is found as well. The arrows hang on this place:
  // of six wares, 0 leaves only the right one active and 5 only the left one. A chosen ware
  // outside the list gives -1, which turns the left arrow off.
  const place = wares.findIndex(({ id }) => id === chosen.id);
  // Picks both the picture and the title. Whatever is not a game background is looked up among the
  // river views, so a third kind would need its own branch.
  const isCloth = chosen.mtype === ShopMType.eShopGameBg;
  return (
    <node name="content">
      {isCloth ? <TableView cloth={chosen.id} /> : <RiverView view={chosen.id} />}
      <node name="title" anchorX={0}>
        <XWidget config={pinned({ left: 20, top: 54 })} />
        <ArrowButton name="back" to="left" x={30} onClick="onBtnClose" />
        <Text look="call" string={isCloth ? "桌布" : "风景"} align="left" x={78} />
      </node>
      <node name="money" width={470} height={56}>
        <XWidget config={pinned({ right: 24, top: 24 })} />
        <Layout type="row" spacing={18} align="end" across="center" />
        {UserGold}
        {UserCard}
      </node>
      <ArrowButton name="before" to="left" onClick="onBtnLeft" active={place > 0}>
        <XWidget config={pinned({ left: 16 })} />
      </ArrowButton>
      <ArrowButton name="after" to="right" onClick="onBtnRight" active={place < wares.length - 1}>
        <XWidget config={pinned({ right: 16 })} />
      </ArrowButton>
      <node name="below" width={1334} height={172}>
        <XWidget config={pinned({ left: 0, right: 0, bottom: 0 })} />
        <NightStrip width={FAR} height={172} />
        <Strip wares={wares} chosen={chosen} />
        <Deal ware={chosen} />
      </node>
    </node>
  );
};

export default (
  <node name="ShopDressBgShow">
    <Question />
    <ShopDressBgShow draw={(facts) => <Content {...facts} />} />
    <Curtain />
  </node>
);

/**
 * The first call fixes the kind, the first id, the names and which ware is open; the function it
 * returns then fills a node. By default the second ware is open, the one that is owned.
 */
const sample =
  (mtype: ShopMType, first: number, names: string, shown = 1) =>
  (node: Node) => {
    // Names are parted by single spaces and ids count up from `first`: six names from 2401 give
    // 2401 to 2406, which must be known to the cloths or views.
    const wares = names.split(" ").map((name, i): Ware => {
      const offer = {
        id: i,
        name: `${name}(7天)`,
        num: 7,
        price: 20,
        currency_id: 1,
        effective_mode: 0,
      } as ShopProduct;
      return { id: first + i, mtype, shopdata: [offer], own: null, isWorn: false };
    });
    // The second ware becomes the owned one, so a sample needs two names or more; with one,
    // setting `own` below would throw.
    const prop_id = first + 1;
    const own = { id: 1, prop_id, prop_name: "", prop_describe: "", prop_count: 1, create_date: 0 };
    // A timed mode with isWorn still false brings out the validity line and the use button
    // together.
    wares[1]!.own = { ...own, effective_mode: EffectiveMode.eDay, valid_seconds: 9, end_date: 4e9 };
    node.need("", ShopDressBgShow).show({ wares, chosen: wares[shown]! });
  };
/**
 * `last` opens place 5 of six, where the right arrow is off; the other two open in the middle,
 * with both arrows on.
 */
export const samples = {
  cloths: sample(ShopMType.eShopGameBg, 2401, "碧波桌布 祥云桌布 竹影桌布 梅香桌布 金钱桌布 龟甲桌布"),
  last: sample(ShopMType.eShopGameBg, 2401, "碧波桌布 祥云桌布 竹影桌布 梅香桌布 金钱桌布 龟甲桌布", 5),
  views: sample(ShopMType.eShopHallBg, 2301, "晨雾风景 星夜风景 红枫风景 雪江风景 春江风景"),
};
