/*
 * Lays out the board of activities and notices and hands it to the `ActivityMain` component as its
 * `draw` callback. The component supplies the facts (kind, entries, chosen entry), and the layout
 * is built from them alone, with no state of its own. Presses go back by handler name, such as
 * `onBtnSelType` or `refreshRight`, with kinds and ids sent as strings. The samples at the end put
 * made-up entries in place and then pick a kind through the same handler as the tabs.
 */
import { Image, Text } from "#bundles/kit/basics";
import { ActionButton } from "#bundles/kit/buttons";
import { Tab, TabRow } from "#bundles/kit/choices";
import { Curtain } from "#bundles/kit/dialogs";
import { type EnamelName, enamel } from "#bundles/kit/enamel";
import { Stage } from "#bundles/kit/goods";
import { ScrollHints, TabList } from "#bundles/kit/lists";
import { DialogFrame } from "#bundles/kit/paper";
import { RedDot } from "#bundles/kit/values";
import { ActivityMain, type BoardFacts } from "#client/hall/activity/activity-main";
import { SMessageControllerDelegate } from "#client/messages/s-message-controller-delegate";
import { Question } from "#client/online/question";
import { ProMotionInfo, ProMotionType } from "#client/session/pro-motion-info";
import { Mask, type Node, ref, ScrollView } from "#engine";
import type { ProMotionTab } from "#protocol/bodies/lobby";
import { NetId } from "#protocol/const";

const { eAct, eNotice } = ProMotionType;
/**
 * The tabs stand in this order. Elsewhere in the layout whatever is not `eAct` gets the look of a
 * notice, so a third kind would need its own picture and stage mood.
 */
const KINDS = [
  [eAct, "活动"],
  [eNotice, "公告"],
] as const;

/** What stands for an activity, by where it leads. */
const PICTURES: Readonly<Record<string, EnamelName>> = {
  TuiJianGuan: "friends",
  ExchangeCode: "ticket",
  Shop: "stall",
  feedback_internal: "medal",
};
/**
 * Only the part of the key before the first slash counts: "Shop/1" gives "stall". A key that is
 * not listed, like "DetailInfo", falls back to the picture of its kind.
 */
const pictureOf = (kind: number, { jump_key }: ProMotionTab) =>
  enamel(PICTURES[jump_key.split("/")[0]!] ?? (kind === eAct ? "firecracker" : "megaphone"), 112);

/**
 * Banner and text share this width, and places are counted from its middle: the picture sits at 90
 * - 370 = -280.
 */
const WIDTH = 740;

/**
 * `chosen` is narrowed to a real entry here, so this may be drawn only when there is one. The name
 * of the text node holds the kind too, because a notice and an activity can have the same
 * `tab_id`.
 */
const Entry = ({ kind, chosen, leads }: BoardFacts & { chosen: ProMotionTab }) => {
  // The text gives up 80 units of height when the button is below it. Its `y` of 80 - room / 2
  // keeps the upper edge at 80 either way.
  const room = leads ? 170 : 250;
  return (
    <node name="entry" x={134} y={-34}>
      <Stage mood={kind === eAct ? "red" : "green"} width={WIDTH} height={146} y={176} />
      <Image picture={pictureOf(kind, chosen)} x={90 - WIDTH / 2} y={176} />
      <Text
        string={chosen.title}
        font="title"
        fontSize={36}
        color={0xfff6df}
        align="left"
        x={176 - WIDTH / 2}
        y={176}
        width={WIDTH - 200}
        height={60}
        overflow="shrink"
      />
      <node name={`text${kind}-${chosen.tab_id}`} width={WIDTH} height={room} y={80 - room / 2}>
        <Mask />
        <ScrollView content={ref("words")} />
        <Text
          name="words"
          string={chosen.text}
          align="left"
          x={12 - WIDTH / 2}
          fontSize={25}
          lineHeight={42}
          width={WIDTH - 24}
          overflow="wrap"
        />
        <ScrollHints width={WIDTH} height={room} />
      </node>
      {leads && (
        <ActionButton
          name="go"
          text={chosen.jump_name}
          width={270}
          height={78}
          y={-184}
          onClick="onBtnGo"
          data={chosen.jump_key}
        />
      )}
    </node>
  );
};

/**
 * Without a chosen entry no tab is checked and the right side stays empty.
 */
const Content = (facts: BoardFacts) => (
  <DialogFrame name="content" title="活动公告" width={1120} height={666} y={-13} onClose="onBtnClose">
    <TabRow name="kinds" width={320} x={-76} y={254}>
      {KINDS.map(([kind, text]) => (
        <Tab
          name={text}
          text={text}
          width={160}
          checked={kind === facts.kind}
          onClick="onBtnSelType"
          data={String(kind)}
        />
      ))}
    </TabRow>
    <TabList name="entries" width={216} height={560} x={-400} y={-10}>
      {facts.entries.map((entry) => (
        <Tab
          name={entry.tab_name}
          text={entry.tab_name}
          width={200}
          checked={entry.tab_id === facts.chosen?.tab_id}
          onClick="refreshRight"
          data={String(entry.tab_id)}
        >
          <RedDot x={86} y={20} active={entry.isNew} />
        </Tab>
      ))}
    </TabList>
    {facts.chosen && <Entry {...facts} chosen={facts.chosen} />}
  </DialogFrame>
);

export default (
  <node name="ActivityMain">
    <Question />
    <ActivityMain draw={(facts) => <Content {...facts} />} />
    <Curtain />
  </node>
);

const entry = (tab_id: number, tab_name: string, title: string, jump_key = ""): ProMotionTab => ({
  tab_id,
  tab_name,
  title,
  jump_key,
  jump_name: "去看看",
  text: "把您的邀请链接发给朋友。朋友来了就有见面礼；他和真人或在金币场玩满5局，您就能领推荐奖励。他玩得越多，您得的金币也越多。",
});
/**
 * Takes the kind first and returns the function that fills a given node.
 */
const sample = (kind: number) => (node: Node) => {
  const data = [
    {
      promotion_type: eAct,
      sub_data: [
        entry(1, "呼朋唤友", "好友一起玩，礼物两边送", "DetailInfo"),
        entry(2, "见面礼码", "输入兑换码，好礼相送"),
        entry(3, "桌布上新", "换块桌布，换个心情"),
      ],
    },
    { promotion_type: eNotice, sub_data: [entry(1, "健康游戏", "健康游戏公告")] },
  ];
  // The entries are stored and announced before a kind is selected, so that the selection has
  // something to show.
  ProMotionInfo.allProMotionData = data;
  SMessageControllerDelegate.getInstance().emit(NetId.S2C_PROMOTION, { data });
  node.need("", ActivityMain).onBtnSelType(null, String(kind));
};
export const samples = { activities: sample(eAct), notices: sample(eNotice) };
