/*
 * Celebrates what the player has received: rays and petals, a dark band across the screen, and the
 * awards in a row on it. GetAward calls `draw` with the list. Up to `MOST` awards stand centred in
 * the fixed width; beyond that the row takes the width of its content and scrolls sideways. The
 * samples go in through `initData`.
 */
import { AwardThing, awardText, stageOf } from "#bundles/hall/thing";
import { FAR, Fill, Text } from "#bundles/kit/basics";
import { ActionButton } from "#bundles/kit/buttons";
import { Curtain } from "#bundles/kit/dialogs";
import { EMBER, Petals, Rays } from "#bundles/kit/festive";
import { Medal } from "#bundles/kit/goods";
import { GetAward } from "#client/hall/award/get-award";
import { Question } from "#client/online/question";
import { Layout, Mask, type Node, ref, ScrollView } from "#engine";
import type { Award } from "#protocol/bodies/lobby";

const WIDTH = 1240;
/**
 * Five fit, since 1240 / 236 is about 5.25 and is rounded down. A sixth makes the row wider than
 * the view.
 */
const EACH = 236;
/** More of them scroll. */
const MOST = Math.floor(WIDTH / EACH);

/**
 * The text is 12 narrower than its place, so neighbours do not touch, and it shrinks when it is
 * too long.
 */
const Got = (award: Award) => (
  <node width={EACH} height={230}>
    <Medal mood={stageOf(award)} y={26}>
      <AwardThing award={award} height={104} />
    </Medal>
    <Text
      look="number"
      string={awardText(award)}
      fontSize={25}
      y={-90}
      width={EACH - 12}
      height={36}
      overflow="shrink"
    />
  </node>
);

/**
 * `NightBand` is declared further down, which works because this runs when the dialog is drawn,
 * after the whole module has loaded. The mask on "view" cuts off what scrolls past its edges.
 */
const Content = ({ awards }: { awards: readonly Award[] }) => (
  <node name="content">
    <Rays color={EMBER} opacity={170} />
    <Petals />
    <Text look="shout" string="恭喜获得" spacing={10} y={218} />
    <NightBand />
    <node name="view" width={WIDTH} height={270} y={-5}>
      <Mask />
      <ScrollView direction="horizontal" content={ref("awards")} />
      <node name="awards" width={WIDTH} height={230}>
        <Layout type="row" align="center" fit={awards.length > MOST ? "content" : "none"} />
        {awards.map(Got)}
      </node>
    </node>
    <ActionButton name="sure" text="确定" width={248} height={82} y={-236} onClick="onBtnClose" />
  </node>
);

/** From one side of any screen to the other. */
const NightBand = () => (
  <node>
    <Fill width={FAR} height={286} color={0x0e3a31} opacity={240} />
    {[143, -143].map((y) => (
      <Fill width={FAR} height={3} y={y} color={0xe9b95c} />
    ))}
  </node>
);

export default (
  <node name="GetAward">
    <Question />
    <GetAward draw={(awards) => <Content awards={awards} />} />
    <Curtain opacity={232} />
  </node>
);

const gold = { award_currency_id: 2, award_name: "金币", award_num: 50_000 };
const diamonds = { award_currency_id: 1, award_name: "钻石", award_num: 60 };
const frame = { award_prop_id: 2212, award_name: "祥龙头像框(7天)", award_num: 1 };
const clock = { award_prop_id: 2113, award_name: "樱花闹钟(7天)", award_num: 1 };
/**
 * `initData` takes the list directly, so no message has to be sent.
 */
const sample = (awards: readonly Award[]) => (node: Node) => node.need("", GetAward).initData(awards);

/**
 * `many` has seven awards, more than the five that fit, so it shows the scrolling row of 7 * 236 =
 * 1652. Repeated awards are drawn again, not added up.
 */
export const samples = {
  one: sample([gold]),
  some: sample([gold, diamonds, clock, frame]),
  many: sample([gold, diamonds, clock, frame, gold, diamonds, frame]),
};
