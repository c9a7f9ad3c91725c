/*
 * Shows games in a sideways list of two rows, with tabs below that carry the type to filter by.
 * Each cell is a GoldGameBtn of ROOM size, so two rows of 250 fill the view's height of 500.
 */
import { Tab, TabRow } from "#bundles/kit/choices";
import { pinned, XWidget } from "#client/framework/x-widget";
import { GoldRoomMoreLayer } from "#client/hall/gold-room/gold-room-more-layer";
import { Question } from "#client/online/question";
import { Label, ListView, Mask, type Node, ref } from "#engine";
import { GoldPage, QuickStart, SideDoors } from "../gold-page";
import GoldGameBtn, { ROOM, SIZE } from "./GoldGameBtn";

/**
 * Four tabs from 32 end at 560, and the side doors follow at 584. A fifth tab would need both uses
 * of 4 changed.
 */
const TAB = 132;
/** Any distance keeps the first games clear of a phone's camera. They begin where title and tabs do. */
const EDGE = 1;
/**
 * 32 - 1 - 11 = 20: the cell's own half gap of 11 counts too, so the first card starts at 32.
 */
const START = 32 - EDGE - (ROOM.width - SIZE.width) / 2;
const TABS = [
  ["all", "全 部"],
  ["pk", "扑 克"],
  ["mj", "麻 将"],
  ["zp", "字 牌"],
] as const;

export default (
  <GoldPage name="GoldRoomMoreLayer" title="更多游戏">
    <Question />
    <GoldRoomMoreLayer
      tabs={ref("tabs")}
      list={ref("view", ListView)}
      txt_goGame={ref("quick/what", Label)}
    />
    <node name="view" width={1290} height={500}>
      <XWidget config={pinned({ left: EDGE, right: 0, top: 102, bottom: 122 })} />
      <Mask />
      <ListView direction="horizontal" columns={2} padding={START} template={GoldGameBtn} />
    </node>
    <TabRow name="tabs" width={4 * TAB} y={-310}>
      <XWidget config={pinned({ bottom: 30, left: 32 })} />
      {TABS.map(([data, text]) => (
        <Tab text={text} data={data} width={TAB} onChange="onCheckType" />
      ))}
    </TabRow>
    <SideDoors left={4 * TAB + 56} />
    <QuickStart what="三打哈" />
  </GoldPage>
);

/**
 * Scrolled to the far end, to show how the last games lie.
 */
export const samples = {
  end: (node: Node) => node.need("view", ListView).scrollTo("right"),
};
