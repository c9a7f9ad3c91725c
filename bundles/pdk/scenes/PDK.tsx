import { OwnClock, operation, Table } from "#bundles/game/table";
import { type Part, Text } from "#bundles/kit/basics";
import { ActionButton } from "#bundles/kit/buttons";
import { Glow } from "#bundles/kit/festive";
import { Stamp, Tag } from "#bundles/kit/marks";
import { Call } from "#bundles/kit/moves";
import { Dial } from "#bundles/kit/players";
import { ink } from "#bundles/kit/theme";
import { Recorder } from "#bundles/poker/recorder";
import { OwnHand, PlayedCards, ShownHand } from "#bundles/poker/rows";
import { SceneDialogs } from "#client/framework/dialogs/scene-dialogs";
import { pinned, XWidget } from "#client/framework/x-widget";
import { TimeClock } from "#client/table/time-clock";
import { ClipPlayer, generalClips, Label, type Node, ref } from "#engine";
import { cardsOf } from "#games/pdk/rules/fixtures";
import { rankOf } from "#games/pdk/rules/plays";
import { PdkCalls } from "#games/pdk/table/calls";
import { PDKGameTable } from "#games/pdk/table/pdk-game-table";
import { PdkSeatView } from "#games/pdk/table/seat-view";
import { Stakes } from "#games/pdk/table/stakes";
import { sortByRank } from "#games/shared/poker/cards";
import { PokerHandCardManager } from "#games/shared/poker/table/poker-hand-card-manager";
import { PokerOutCardManager } from "#games/shared/poker/table/poker-out-card-manager";

import results from "../results";

/** What a seat has done: its cards begin or end at this place, or have their middle there. */
const Side = ({
  seat,
  anchorX = 0.5,
  side,
  ...node
}: Part<{ seat: number; side?: Parameters<typeof pinned>[0] }>) => {
  const inwards = 1 - 2 * anchorX;
  return (
    <node name={`Side${seat}`} width={2} height={2} {...node}>
      {side && <XWidget config={pinned(side)} />}
      <Glow name="glow" width={300} height={190} active={false} />
      <PdkSeatView
        cards={ref(`OutCardManager${seat}`, PokerOutCardManager)}
        pass={ref("pass")}
        left={ref("left/text", Label)}
        jingbao={ref("jingbao")}
        bet={ref("bet", Label)}
        shutOut={ref("shutOut")}
        glow={ref("glow")}
      />
      <PlayedCards seat={seat} anchorX={anchorX} />
      <Call name="pass" text="不要" x={inwards * 70} active={false} />
      <Text name="bet" look="call" fontSize={40} x={inwards * 80} active={false} />
      {seat > 0 && (
        <Dial name={`TimeClock${seat}`} width={62} x={inwards * 36}>
          <TimeClock pos={seat} />
        </Dial>
      )}
      <Stamp name="shutOut" text="被关" fontSize={40} x={inwards * 190} y={-16} active={false} />
      <Tag name="left" mood="night" x={inwards * 40} y={82} active={false} />
      <Tag name="jingbao" text="报单" x={inwards * 40} y={82} active={false}>
        <ClipPlayer clips={{ warn: generalClips.pulse }} autoPlay="warn" />
      </Tag>
    </node>
  );
};

const order = (codes: readonly number[]) => sortByRank(codes, rankOf);

export default (
  <scene name="PDK" width={1280} height={720}>
    <PDKGameTable />
    <SceneDialogs prefabs={[results]} />
    <Table
      title="跑得快"
      seats={["own", "right", "left"]}
      moves={
        <>
          <ActionButton mood="jade" text="不出" width={150} height={62} {...operation("buyao")} />
          <ActionButton mood="jade" text="不加倍" width={170} height={62} {...operation("bujiabei")} />
          <OwnClock />
          <ActionButton text="提示" width={150} height={62} {...operation("tishi")} />
          <ActionButton mood="red" text="出牌" width={150} height={62} {...operation("chupai")} />
          <ActionButton text="加倍" width={170} height={62} {...operation("jiabei")} />
          <ActionButton mood="red" text="超级加倍" width={190} height={62} {...operation("chaojijiabei")} />
        </>
      }
    >
      <Text name="stakes" look="light" fontSize={52} bold color={ink.score} y={196} scale={0.5}>
        <Stakes />
      </Text>
      <Text name="rest" look="lightQuiet" fontSize={22} y={228} />
      <node name="restCards" y={150}>
        <PlayedCards seat={3} />
      </node>
      <Side seat={0} y={20} />
      <Side seat={1} anchorX={1} y={134} side={{ right: 180 }} />
      <Side seat={2} anchorX={0} y={134} side={{ left: 180 }} />
      <ShownHand seat={1} anchorX={1} y={30} order={order}>
        <XWidget config={pinned({ right: 160 })} />
      </ShownHand>
      <ShownHand seat={2} anchorX={0} y={30} order={order}>
        <XWidget config={pinned({ left: 160 })} />
      </ShownHand>
      <OwnHand order={order} />
      <Text name="beaten" look="light" string="没有牌大过上家" fontSize={26} y={-140} active={false} />
      <node name="calls" y={128}>
        <PdkCalls words={ref("words")} />
        <Call name="words" great active={false} />
      </node>
      <Recorder />
    </Table>
  </scene>
);

const HANDS = ["K654", "AKQJT9888776543", ""].map(cardsOf);

export const samples = {
  playing: (scene: Node) => {
    scene.need("HandCardManager0", PokerHandCardManager).data = cardsOf("2AAKQQT987665444");
    for (const [seat, cards] of [[], null, HANDS[0]!].entries())
      scene.need(`Side${seat}`, PdkSeatView).show({
        ...{ last: cards, left: seat ? 4 : null, isLast: seat === 2, bet: 0, isShutOut: false },
      });
    scene.need("Side1/TimeClock1").active = true;
  },
  betting: (scene: Node) => {
    for (const seat of [0, 1, 2])
      scene
        .need(`Side${seat}`, PdkSeatView)
        .show({ last: null, left: seat ? 16 : null, isLast: false, bet: 2 ** seat, isShutOut: false });
    scene.need("stakes", Stakes).show(4, true);
  },
  over: (scene: Node) => {
    for (const [seat, cards] of HANDS.entries())
      scene
        .need(`Side${seat}`, PdkSeatView)
        .show({ last: cards, left: null, isLast: false, bet: 0, isShutOut: seat === 1 });
  },
};
