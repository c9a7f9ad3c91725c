/*
 * Lays out the table for one banker against two others, and fills it for the samples.
 * SheddingScene brings the common parts of such a table; what this game adds goes in through its
 * properties and children: the calls, the stakes by the portraits, the questions of the opening,
 * the boards and the button that sorts the hand. The samples reach all this by node names and
 * paths, so a renamed node breaks them. Most of them deal the hand first and then put words, cards
 * and points on top.
 */
import { EarlyShuffle } from "#bundles/game/lucky-shuffle";
import { operation } from "#bundles/game/table";
import { Text } from "#bundles/kit/basics";
import { ActionButton, IconButton } from "#bundles/kit/buttons";
import { enamel } from "#bundles/kit/enamel";
import { Stamp } from "#bundles/kit/marks";
import { SheddingScene, showSeats } from "#bundles/poker/table";
import { SceneDialogs } from "#client/framework/dialogs/scene-dialogs";
import { pinned, XWidget } from "#client/framework/x-widget";
import { Backgrounds } from "#client/table/backgrounds";
import { type Node, ref } from "#engine";
import { Answer, QUESTIONS } from "#games/bbtz/rules/opening";
import { JOKER } from "#games/bbtz/rules/room";
import { bbtzRules } from "#games/bbtz/rules/turn";
import { BBTZGameTable, SeatStakes, SeatWords } from "#games/bbtz/table/bbtz-game-table";
import { BbtzCalls } from "#games/bbtz/table/calls";
import { groupsIn } from "#games/bbtz/table/hand";
import { TrickCards } from "#games/bbtz/table/trick-cards";
import { pointsOf } from "#games/shared/poker/cards";
import { cardsOf } from "#games/shared/poker/notation";
import { PokerHandCardManager } from "#games/shared/poker/table/poker-hand-card-manager";
import { ScoreBoard } from "#games/shared/poker/table/score-board";
import { Boards } from "../boards";
import results from "../results";
import { StakePlace, WordPlaces } from "../seats";

/**
 * For the answers to the questions of the opening.
 */
const LARGE = { width: 238, height: 80 };

/**
 * Each of QUESTIONS gives two buttons, the yes before the usual ones and the no after them, and
 * both send "say" with their answer. The button for sorting starts hidden, and its widget holds it
 * 92 from the right edge, whatever the width of the screen.
 */
export default (
  <scene name="BBTZ" width={1280} height={720}>
    <BBTZGameTable />
    <SceneDialogs prefabs={[results]} />
    <SheddingScene
      title="半边天炸"
      titleY={62}
      turn={{ x: 386 }}
      order={bbtzRules.order}
      calls={<BbtzCalls words={ref("words")} />}
      hand={{ left: 144 }}
      lines={{ room: 490, lineLength: 10 }}
      shown={{ hand: { rowLength: 9 }, y: -45 }}
      news={{ config: pinned({ top: 90, left: 176 }), width: 250 }}
      portraits={(outwards) => (
        <>
          <Stamp name="place" fontSize={30} y={-34} active={false} />
          <StakePlace isRight={outwards > 0} />
        </>
      )}
      before={QUESTIONS.map(({ yes }) => (
        <ActionButton mood="red" text={yes} {...LARGE} {...operation(yes, `say ${Answer.YES}`)} />
      ))}
      after={
        <>
          {QUESTIONS.map(({ no }) => (
            <ActionButton mood="jade" text={no} {...LARGE} {...operation(no, `say ${Answer.NO}`)} />
          ))}
          <EarlyShuffle />
        </>
      }
      below={<Boards />}
    >
      <WordPlaces />
      <Text name="about" look="light" fontSize={26} y={-8} />
      <Text name="awaited" look="light" fontSize={28} y={-78} />
      <IconButton
        name="liPai"
        icon={enamel("cards")}
        caption="理牌"
        x={530}
        y={-96}
        active={false}
        onClick="onOperate"
        data="liPai"
      >
        <XWidget config={pinned({ right: 92 })} />
      </IconButton>
    </SheddingScene>
  </scene>
);

/**
 * Holds all four jacks, which the sample `playing` picks up.
 */
const HAND = [JOKER, ...cardsOf("♠8 ♠7 ♠6 ♠5 ♠4 J J J J ♥5 ♥10 ♥K ♠2 ♥A ♣A ♣Q ♦Q")];

const deal = (scene: Node) => {
  const hand = scene.need("HandCardManager0", PokerHandCardManager);
  // Set before the cards, so that the grouping is in place when they arrive.
  hand.groups = (codes) => groupsIn(codes, 0);
  hand.data = HAND;
  scene.need("liPai").active = true;
};
/**
 * Shows the named buttons of the player's own seat, and the clock with them.
 */
const offer = (scene: Node, names: readonly string[]) => {
  for (const name of [...names, "TimeClock0"]) scene.need(`OperationBtnManager0/${name}`).active = true;
};
const say = (scene: Node, seat: number, seals: readonly string[], times: number) =>
  scene.need(`Player${seat}/stakes`, SeatStakes).show({ seals, times });

/**
 * The totals of the two sides are typed in and must fit the cards beside them: K K 10 5 makes 10 +
 * 10 + 10 + 5 = 35, K 10 makes 20. The points of the trick are counted from `cards`.
 */
const showPoints = (scene: Node, cards: readonly number[]) => {
  scene.need("boards/scores", ScoreBoard).show({
    titles: ["捡分"],
    rows: [
      { name: "庄", numbers: [35], cards: cardsOf("K K 10 5") },
      { name: "闲", numbers: [20], cards: cardsOf("K 10") },
    ],
  });
  scene.need("boards/points", TrickCards).show({
    score: pointsOf(cards),
    cards,
    eachFenValue: { cap5FenValue: 0, cap10FenValue: 0, capKFenValue: 0 },
  });
};

/** Everybody's cards lie open. */
const replay = (scene: Node) => {
  const hand = cardsOf("♠2 ♥A ♣A ♦A ♣K ♦K ♠J ♥J ♥10 ♦10 ♠8 ♠7 ♦7 ♣10 ♠5 ♦5 ♦4 ♠3");
  for (const seat of [1, 2]) scene.need(`HandCardManager${seat}`, PokerHandCardManager).data = hand;
  deal(scene);
  // After `deal`, which has just switched it on: there is nothing to sort in a replay.
  scene.need("liPai").active = false;
  scene.need("Side0").y = -95;
  scene.need("", BBTZGameTable).part(Backgrounds).showName(false);
  const played = cardsOf("6 6 6 10 5");
  // One entry for each seat from 0 on. The player's own seat gets no number of cards left.
  showSeats(scene, [{ last: played }, { last: played, left: 18 }, { last: played, left: 18, isBest: true }]);
  showPoints(scene, cardsOf("K K K K 10 10 10 10 5 5 5 5"));
};

export const samples = {
  replay,
  // Two seats have an empty `last`, which is not the same as none: seat 0 in `playing` gives no
  // `last` at all.
  passed: (scene: Node) => {
    deal(scene);
    showSeats(scene, [
      { last: [] },
      { last: [], left: 11 },
      { last: cardsOf("6 6 6 10 5"), left: 7, isBest: true },
    ]);
    showPoints(scene, cardsOf("K K K 10 10 10 5"));
  },
  // The moment of a question: one player has given up with the king shown, another has answered,
  // and the player has the yes and the no to choose from.
  asking: (scene: Node) => {
    deal(scene);
    offer(scene, ["反枪", "不反枪"]);
    scene.need("about").active = true;
    scene.need("Words2", SeatWords).show({ text: "投降", isBold: false, king: "shown" });
    scene.need("Words1", SeatWords).show({ text: "反枪", isBold: true, king: null });
    say(scene, 0, ["锤"], 0);
    say(scene, 2, ["锤", "枪"], 0);
  },
  playing: (scene: Node) => {
    deal(scene);
    // Has to follow `deal`, since the jacks must be in the hand before they can be picked.
    scene.need("HandCardManager0", PokerHandCardManager).setCheckHandCards(cardsOf("J J J J"));
    offer(scene, ["buyao", "tishi", "chupai"]);
    showSeats(scene, [{}, { last: [], left: 11 }, { last: cardsOf("6 6 6 10 5"), left: 7, isBest: true }]);
    // No word, only the king, here as a card still held.
    scene.need("Words2", SeatWords).show({ text: "", isBold: false, king: "held" });
    say(scene, 0, ["锤", "陡"], 8);
    say(scene, 1, ["陡"], 4);
    say(scene, 2, ["锤", "枪", "反"], 0);
    // A small trick of 15 points, beside the full one in `replay`, to see the box with few cards.
    showPoints(scene, cardsOf("10 5"));
  },
};
