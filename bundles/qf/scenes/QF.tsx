/*
 * Builds the table scene for three seats out of the shared TrickScene, with the parts this game
 * adds: cutting the deck, undealt cards, a score board and hands sorted into columns. The rules
 * module supplies the order of cards and columnsOf the grouping, both for the player's own hand
 * and for hands laid open. Several nodes start inactive and are switched on by path, so node names
 * are part of the contract. The samples drive the same components with fixed cards.
 */
import hand from "icon:fluent-emoji-flat/backhand-index-pointing-up";
import { OwnClock, operation } from "#bundles/game/table";
import { Image, Text } from "#bundles/kit/basics";
import { ActionButton } from "#bundles/kit/buttons";
import { CARD, pokerFace } from "#bundles/kit/cards/poker";
import { PokerCard } from "#bundles/kit/cards/shown";
import { Glow } from "#bundles/kit/festive";
import { iconPicture } from "#bundles/kit/icons";
import { Tag } from "#bundles/kit/marks";
import { NightBox } from "#bundles/kit/night";
import { ink } from "#bundles/kit/theme";
import { PlayedCards } from "#bundles/poker/rows";
import { seatParts, showSeats } from "#bundles/poker/table";
import { TrickScene } from "#bundles/poker/tricks";
import { SceneDialogs } from "#client/framework/dialogs/scene-dialogs";
import { pinned, XWidget } from "#client/framework/x-widget";
import { Label, Layout, type Node, ref, Sprite } from "#engine";
import { qfRules } from "#games/qf/rules/turn";
import { QfCalls } from "#games/qf/table/calls";
import { CutDeck } from "#games/qf/table/cut-deck";
import { columnsOf } from "#games/qf/table/hand";
import { PILED, QFGameTable } from "#games/qf/table/qf-game-table";
import { pointsOf } from "#games/shared/poker/cards";
import { cardsOf } from "#games/shared/poker/notation";
import type { MarkLook } from "#games/shared/poker/table/hand-marks";
import { NamedSeatView } from "#games/shared/poker/table/named-seat-view";
import { PokerHandCardManager } from "#games/shared/poker/table/poker-hand-card-manager";
import { PokerOutCardManager } from "#games/shared/poker/table/poker-out-card-manager";
import { ScoreBoard, type Scores } from "#games/shared/poker/table/score-board";
import { TrickPoints } from "#games/shared/poker/table/trick-points";
import results from "../results";

/**
 * Stays hidden until it is shown. CutDeck gets the hint and the wide reach node by reference, so
 * both names must match its refs. The reach is 1180 by 300, nearly the width of the scene.
 */
const Deck = () => (
  <node name="deck" y={56} active={false}>
    <CutDeck
      card={
        <node {...CARD}>
          <Sprite picture={pokerFace(0)} />
        </node>
      }
      face={pokerFace}
      hint={ref("hint")}
      reach={ref("reach")}
    />
    <node name="reach" width={1180} height={300} y={-20} />
    <node name="hint" y={-120}>
      <Glow width={150} />
      <Image picture={iconPicture(hand)} width={84} height={84} x={14} y={-34} />
      <Text look="light" string="可以滑动切牌" fontSize={26} y={-96} />
    </node>
  </node>
);

/** How many cards a column holds that a replay shows of the others. It is small there, and has to be read. */
const PileCount = ({ name, width, height, free }: MarkLook) => (
  <node width={width} height={height}>
    <Text
      string={name.replace("张", "")}
      fontSize={38}
      bold
      color={ink.light}
      outline={0x4a140c}
      outlineWidth={7}
      x={(free - width) / 2}
      y={30 - height / 2}
    />
  </node>
);

/** How many cards nobody got, below the room's line. */
const Undealt = () => (
  <NightBox name="undealt" width={118} height={52} active={false}>
    <XWidget config={pinned({ left: 16, top: 66 })} />
    <Text look="lightQuiet" string="底牌" x={-28} />
    <PokerCard code={0} scale={0.26} x={18} />
    <Text name="count" look="light" bold x={44} />
  </NightBox>
);

/** The cards that nobody got, when the round is over. Those that bring points stand out. */
const Bottom = () => (
  <node name="bottom" y={-25}>
    <Text name="title" look="light" string="底牌" y={92} active={false} />
    <PlayedCards seat={3} rises={(code) => pointsOf([code]) > 0} />
  </node>
);

/**
 * Own and open hands share columnsOf and inColumns, but open ones are piled closer with PILED and
 * carry a count. The view's caption ref points into the Tag named caption that marks returns, so
 * the two names have to change together. callButtons starts inactive.
 */
export default (
  <scene name="QF" width={1280} height={720}>
    <QFGameTable />
    <SceneDialogs prefabs={[results]} />
    <TrickScene
      order={qfRules.order}
      hand={{ groups: columnsOf, inColumns: true, cardSpace: 99, left: 160, anchorX: 0 }}
      shown={{ hand: { groups: columnsOf, inColumns: true, columnStep: PILED, mark: PileCount }, y: 14 }}
      lines={{ room: 470, lineLength: 10 }}
      turn={{ x: -165, y: 58 }}
      // Below the trick's points, which every play changes.
      callsY={36}
      // The columns of the hand reach up to the buttons at the left.
      notes={{ advice: { x: 340, y: -48 }, late: { y: 74 } }}
      news={{ config: pinned({ left: 142, top: 92 }), width: 250 }}
      calls={<QfCalls words={ref("words")} />}
      view={(seat) => (
        <NamedSeatView {...seatParts(seat)} called={0.8} caption={ref("caption/text", Label)} />
      )}
      marks={() => <Tag name="caption" y={-44} height={34} active={false} />}
    >
      <Undealt />
      <Deck />
      <Bottom />
      <Text name="cutCardTip" look="light" fontSize={28} y={-90} />
      <node name="callButtons" width={600} height={80} y={-230} active={false}>
        <Layout type="row" align="center" spacing={24} />
        <OwnClock />
        <ActionButton text="切牌" width={238} height={80} {...operation("qiepai")} />
      </node>
    </TrickScene>
  </scene>
);

/**
 * 42 cards, grouped from six aces down to a single jack, so that columns of very different heights
 * appear.
 */
const HAND = cardsOf(
  "A A A A A A 10 10 10 10 10 9 9 9 9 9 8 8 8 8 8 2 2 2 2 K K K K 5 5 5 5 Q Q Q 6 6 6 7 7 J",
);
/**
 * The numbers follow the order of the titles, so each row needs four.
 */
const SCORES: Scores = {
  titles: ["本局分数", "历史总分", "喜分", "总喜分"],
  rows: [
    { name: "橘子洲头", numbers: [35, 420, 0, 100] },
    { name: "湘水渔翁", numbers: [60, 365, 100, 200] },
    { name: "衡山听雨", numbers: [40, 310, 0, 0] },
  ],
};

/**
 * Gives back a sample in which it is the player's turn; right is what seat 1 played last.
 */
const playing = (right: string) => (scene: Node) => {
  scene.need("HandCardManager0", PokerHandCardManager).data = HAND;
  // Picks the five eights, which have to be in the hand given just before.
  scene.need("HandCardManager0", PokerHandCardManager).setCheckHandCards(cardsOf("8 8 8 8 8"));
  const bomb = { last: cardsOf("Q Q Q Q"), left: 28, name: "4张" };
  // The index is the seat. Seat 0 is the player and has nothing on the table.
  showSeats(scene, [{}, { last: cardsOf(right), left: 24 }, bomb]);
  scene.need("boards/scores", ScoreBoard).show(SCORES);
  // The three values add up to the score: 5 + 10 + 30 = 45.
  scene.need("boards/points", TrickPoints).show({
    score: 45,
    eachFenValue: { cap5FenValue: 5, cap10FenValue: 10, capKFenValue: 30 },
  });
  // Moving the parent takes the buttons and the clock along.
  scene.need("OperationBtnManager0").x = 246;
  // These are names of child nodes, and each has its own active flag.
  for (const name of ["buyao", "tishi", "chupai", "TimeClock0"])
    scene.need(`OperationBtnManager0/${name}`).active = true;
};

export const samples = {
  // Starts from the usual turn and then takes away hint and play, which leaves passing and the
  // clock. The order matters, as playing switches those two buttons on.
  beaten: (scene: Node) => {
    playing("JOKER")(scene);
    for (const name of ["tishi", "chupai"]) scene.need(`OperationBtnManager0/${name}`).active = false;
    scene.need("advice", Label).string = "没有大过对方的牌";
    scene.need("OperationBtnManager0/yourTurn").active = true;
  },
  playing: playing("K K K 5 10"),
  long: playing("8 8 8 9 9 9 10 10 10 5 5 7 7 J J"),
  cutting: (scene: Node) => {
    scene.need("boards/scores", ScoreBoard).show(SCORES);
    scene.need("deck", CutDeck).show("own");
    scene.need("callButtons").active = true;
    // The parent and the button are switched separately, and the button is seen only when both are
    // active.
    scene.need("callButtons/qiepai").active = true;
  },
  replay: (scene: Node) => {
    // The player's own hand is piled as closely as the open ones, and this is set before the cards
    // arrive.
    scene.need("HandCardManager0", PokerHandCardManager).columnStep = PILED;
    // Each seat drops six more cards from the front: 42, 36 and 30 remain, and seats 1 and 2 lose
    // the aces.
    for (const seat of [0, 1, 2])
      scene.need(`HandCardManager${seat}`, PokerHandCardManager).data = HAND.slice(seat * 6);
    scene.need("Side0").setPosition(0, -95);
    const plane = cardsOf("8 8 8 9 9 9 10 10 J J");
    // Seat 2 has an empty play, unlike the seats in other samples that have no last at all.
    showSeats(scene, [{ last: plane }, { last: cardsOf("K K K 5 10"), left: 24 }, { last: [], left: 28 }]);
  },
  over: (scene: Node) => {
    showSeats(scene, [{}, {}, { last: cardsOf("Q Q Q Q 9 9 9 10 K 2 2 5 7 7") }]);
    scene.need("bottom/title").active = true;
    // Seat 3 stands for nobody: Bottom uses it so that its cards get a manager apart from those of
    // seats 0 to 2. Here 5, 10 and K rise, as they bring points.
    scene.need("bottom/OutCardManager3", PokerOutCardManager).data = cardsOf("5 7 10 J K 2");
  },
};
