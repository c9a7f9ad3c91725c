/*
 * Welcomes a new player with two cards side by side: a gift pack on the left and a first game on
 * the right. `NoviceGuide` passes a count to `draw`, and the left card changes with it while the
 * right one stays the same.
 */
import { Image, Text } from "#bundles/kit/basics";
import { ActionButton } from "#bundles/kit/buttons";
import { Fan, PokerCard } from "#bundles/kit/cards/shown";
import { Curtain } from "#bundles/kit/dialogs";
import { enamel } from "#bundles/kit/enamel";
import { Glow } from "#bundles/kit/festive";
import { GoodsCard, Stage } from "#bundles/kit/goods";
import { DialogFrame } from "#bundles/kit/paper";
import { NoviceGuide } from "#client/hall/novice/novice-guide";
import { Question } from "#client/online/question";
import type { Node } from "#engine";
import { NoviceGuideType } from "#protocol/const";

/**
 * With the cards at -204 and 204, this width leaves a gap of 28 between them.
 */
const CARD = { width: 380, height: 396, y: -12 };
/**
 * The glow, the picture and the fan take their y from here, so they stay on the stage when it
 * moves.
 */
const STAGE = { width: 356, height: 200, y: 86 };

/**
 * Only whether `count` is above zero matters. Then the left card offers the pack; otherwise it
 * invites the player to look around. Both cases call `onBtnAward`, and the button passes nothing
 * along to tell them apart.
 */
const Content = ({ count }: { count: number }) => (
  <DialogFrame name="content" title="欢迎新朋友" width={900} height={540} y={-13} onClose="onBtnClose">
    <GoodsCard name="pack" look="chosen" x={-204} {...CARD}>
      <Stage mood="red" {...STAGE} />
      <Glow width={240} y={STAGE.y} />
      <Image picture={enamel(count > 0 ? "gift" : "lantern", 132)} y={STAGE.y} />
      <Text look="heading" string={count > 0 ? "新手礼包" : "先逛一逛"} y={-46} />
      <Text look="note" string={count > 0 ? "送您金币和钻石，开个好张" : "熟悉了再上桌"} y={-84} />
      <ActionButton
        name="award"
        text={count > 0 ? "领取" : "随便看看"}
        width={260}
        y={-144}
        onClick="onBtnAward"
      />
    </GoodsCard>
    <GoodsCard name="first" x={204} {...CARD}>
      <Stage {...STAGE} />
      <node y={STAGE.y}>
        <Fan pieces={[0x35, 0x3a, 0x3d].map((code) => <PokerCard code={code} scale={0.9} />)} step={78} />
      </node>
      <Text look="heading" string="三打哈" y={-46} />
      <Text look="note" string="湖南人都爱打，边玩边学" y={-84} />
      <ActionButton name="go" mood="jade" text="去玩一局" width={260} y={-144} onClick="onBtnGoGame" />
    </GoodsCard>
  </DialogFrame>
);

export default (
  <node name="NoviceGuide">
    <Question />
    <NoviceGuide draw={(facts) => <Content {...facts} />} />
    <Curtain />
  </node>
);

/**
 * Takes the count first and the node later, so that one function serves both samples with the same
 * type of guide.
 */
const sample = (count: number) => (node: Node) =>
  node.need("", NoviceGuide).setGuideType(NoviceGuideType.eHallTip, count);
/**
 * One sample for each look of the left card: 1 shows the pack, 0 the invitation to look around.
 */
export const samples = { pack: sample(1), tour: sample(0) };
