/*
 * Builds the table for a game with three seats on top of the shared SheddingScene, and fills it
 * with sample states. The scene hands over pieces for each seat: a view with refs, and the marks
 * that those refs point to. What lies in the middle, such as stakes, flames, payments and the
 * remaining cards, goes in as children. The samples reach the same nodes by path and call show on
 * their components, so they depend on the names given here and in SheddingScene.
 */
import fire from "icon:fluent-emoji-flat/fire";
import { EarlyShuffle } from "#bundles/game/lucky-shuffle";
import { GainLayer } from "#bundles/game/results/gains";
import { operation } from "#bundles/game/table";
import { Image, Text } from "#bundles/kit/basics";
import { ActionButton } from "#bundles/kit/buttons";
import { iconPicture } from "#bundles/kit/icons";
import { Stamp } from "#bundles/kit/marks";
import { ink } from "#bundles/kit/theme";
import { PlayedCards } from "#bundles/poker/rows";
import { SheddingScene, seatParts, seatPlayers } from "#bundles/poker/table";
import { SceneDialogs } from "#client/framework/dialogs/scene-dialogs";
import { ClipPlayer, generalClips, Label, type Node, ref } from "#engine";
import { cardsOf } from "#games/pdk/rules/fixtures";
import { pdkRules } from "#games/pdk/rules/turn";
import { PdkCalls } from "#games/pdk/table/calls";
import { PDKGameTable } from "#games/pdk/table/pdk-game-table";
import { PdkSeatView } from "#games/pdk/table/seat-view";
import { Stakes } from "#games/pdk/table/stakes";
import { PokerHandCardManager } from "#games/shared/poker/table/poker-hand-card-manager";

import results from "../results";

/**
 * Made once for the module; the three flames share this picture.
 */
const flame = iconPicture(fire);

/**
 * The names bet and shutOut in the marks are what the refs in the view look for. Their offsets are
 * multiplied by inwards, so its sign decides the side: with -1 the bet stands at -80 and the stamp
 * at -190. The stakes are set at 52 and scaled by 0.5, which shows them at 26. The middle flame
 * stands 8 higher than its neighbours. Seats 0 to 2 belong to players, so the remaining cards take
 * the row of seat 3.
 */
export default (
  <scene name="PDK" width={1280} height={720}>
    <PDKGameTable />
    <SceneDialogs prefabs={[results]} />
    <SheddingScene
      title="跑得快"
      order={pdkRules.order}
      calls={<PdkCalls words={ref("words")} />}
      view={(seat) => <PdkSeatView {...seatParts(seat)} bet={ref("bet", Label)} shutOut={ref("shutOut")} />}
      marks={(inwards) => (
        <>
          <Text name="bet" look="call" fontSize={40} x={inwards * 80} active={false} />
          <Stamp name="shutOut" text="被关" fontSize={40} x={inwards * 190} y={-16} active={false} />
        </>
      )}
      before={<ActionButton mood="jade" text="不加倍" width={170} height={62} {...operation("bujiabei")} />}
      after={
        <>
          <ActionButton text="加倍" width={170} height={62} {...operation("jiabei")} />
          <ActionButton mood="red" text="超级加倍" width={190} height={62} {...operation("chaojijiabei")} />
          <EarlyShuffle />
        </>
      }
    >
      <Text name="stakes" look="light" fontSize={52} bold color={ink.score} y={196} scale={0.5}>
        <Stakes />
      </Text>
      <node name="fire" active={false}>
        {[-1, 0, 1].map((i) => (
          <Image picture={flame} x={i * 62} y={i ? 0 : 8} width={48} height={48} />
        ))}
        <ClipPlayer clips={{ burn: generalClips.pulse }} autoPlay="burn" />
      </node>
      <GainLayer name="payments" takesTaps={false} belowNames />
      <Text name="rest" look="lightQuiet" fontSize={22} y={228} />
      <node name="restCards" y={150}>
        <PlayedCards seat={3} />
      </node>
    </SheddingScene>
  </scene>
);

/**
 * The index is the seat in the sample of a finished round; the first hand also serves as the last
 * play in the sample of a running one.
 */
const HANDS = ["K654", "AKQJT9888776543", ""].map(cardsOf);

export const samples = {
  playing: (scene: Node) => {
    seatPlayers(scene, 3);
    // Sixteen cards, as many as the betting sample gives each of the others.
    scene.need("HandCardManager0", PokerHandCardManager).data = cardsOf("2AAKQQT987665444");
    // The position in the list is the seat: an empty list for seat 0, null for seat 1 and four
    // cards for seat 2. Seat 0 gets null instead of a number of cards left.
    for (const [seat, cards] of [[], null, HANDS[0]!].entries())
      scene.need(`Side${seat}`, PdkSeatView).show({
        last: cards,
        left: seat ? 4 : null,
        isLast: seat === 2,
        isBest: seat === 2,
        bet: 0,
        isShutOut: false,
      });
    scene.need("Side1/TimeClock1").active = true;
  },
  betting: (scene: Node) => {
    // The bets become 1, 2 and 4, so each seat shows a different one.
    for (const seat of [0, 1, 2])
      scene.need(`Side${seat}`, PdkSeatView).show({
        last: null,
        left: seat ? 16 : null,
        isLast: false,
        isBest: false,
        bet: 2 ** seat,
        isShutOut: false,
      });
    scene.need("stakes", Stakes).show(4, true);
  },
  over: (scene: Node) => {
    // Seat 1 is the one shut out, and it still holds fifteen cards.
    for (const [seat, cards] of HANDS.entries())
      scene
        .need(`Side${seat}`, PdkSeatView)
        .show({ last: cards, left: null, isLast: false, isBest: false, bet: 0, isShutOut: seat === 1 });
  },
};
