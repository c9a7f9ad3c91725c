/*
 * Puts the table of this game together from the parts that trick games share, and brings two
 * states to look at it in. The scene holds the game table, the dialogs with the result sheet, and
 * the trick scene with its seats, boards and choice of teams. The samples find their nodes by path
 * in the finished scene, so whoever renames a node has to rename it there too.
 */
import { Text } from "#bundles/kit/basics";
import { AsidePoints, Points, SideBoards } from "#bundles/poker/boards";
import { showSeats } from "#bundles/poker/table";
import { ChooseTeam } from "#bundles/poker/teams";
import { TrickScene } from "#bundles/poker/tricks";
import { SceneDialogs } from "#client/framework/dialogs/scene-dialogs";
import { pinned } from "#client/framework/x-widget";
import { Label, type Node, ref } from "#engine";
import { readPlay } from "#games/dtz/rules/plays";
import { SMALL_JOKER } from "#games/dtz/rules/room";
import { dtzRules } from "#games/dtz/rules/turn";
import { DtzCalls } from "#games/dtz/table/calls";
import { DTZGameTable } from "#games/dtz/table/dtz-game-table";
import { rowsOf } from "#games/dtz/table/hand";
import { cardsOf } from "#games/shared/poker/notation";
import { PokerHandCardManager } from "#games/shared/poker/table/poker-hand-card-manager";
import { ScoreBoard, type Scores } from "#games/shared/poker/table/score-board";
import { TeamsPlace, type TeamsView } from "#games/shared/poker/table/team-choice";
import { TrickPoints } from "#games/shared/poker/table/trick-points";
import results from "../results";

/**
 * The text for the stock starts inactive: to show it takes both a string and switching its node
 * on, as the playing sample does.
 */
export default (
  <scene name="DTZ" width={1280} height={720}>
    <DTZGameTable />
    <SceneDialogs prefabs={[results]} />
    <TrickScene
      seats={["overHand", "middleRight", "besideButtons", "middleLeft"]}
      order={dtzRules.order}
      lines={{ room: 430 }}
      calls={<DtzCalls words={ref("words")} />}
      hand={{ left: 8, right: 8, bottom: -28 }}
      movesY={-54}
      callsY={4}
      notesY={4}
      turn={{ x: 386 }}
      own={{}}
      chatAtTop
      below={
        <SideBoards
          points={
            <Points y={90} line={<Text name="stock" look="lightQuiet" active={false} />}>
              <AsidePoints />
            </Points>
          }
        />
      }
      news={{ config: pinned({ top: 86, left: 180 }), width: 250 }}
    >
      <ChooseTeam />
    </TrickScene>
  </scene>
);

/**
 * 46 cards, with many of one rank and several alike in suit too. The three ♥6 have to stay, since
 * the sample below picks them out by name.
 */
const HAND = [
  ...cardsOf("5 5 5 6 ♥6 ♥6 ♥6 ♠6 ♠6 ♠6 7 7 ♠7 ♠7 ♠7 8 8 8 8 8 8 9 9 ♠9 ♠9 ♠9 ♠9"),
  ...cardsOf("10 10 J J J J Q Q K A A A 2 2 2 2 2"),
  SMALL_JOKER,
  SMALL_JOKER,
];
/**
 * The numbers of a row follow the order of the titles, one for each.
 */
const SCORES: Scores = {
  titles: ["本局分数", "历史总分", "喜牌"],
  rows: [
    { name: "橘子洲头", numbers: [0, 385, 0] },
    { name: "湘水渔翁", numbers: [30, 220, 0] },
    { name: "岳麓", numbers: [0, 410, 200] },
    { name: "衡山听雨", numbers: [45, 165, 100] },
  ],
};

/**
 * Goes through the rules, so that a sample shows the cards as readPlay returns them. The text must
 * be a valid play under these settings, for a missing result would throw here. The settings are
 * the ones by which the sample groups the hand.
 */
const laid = (text: string) => readPlay(cardsOf(text), { jiFuPai: 4, keDaiPai: 1 })!.cards;

export const samples = {
  // The hand gets its grouping, then its cards, and then the ones to be marked, which are among
  // those cards.
  playing: (scene: Node) => {
    const hand = scene.need("HandCardManager0", PokerHandCardManager);
    hand.groups = rowsOf({ jiFuPai: 4, keDaiPai: 1 });
    hand.data = HAND;
    hand.setCheckHandCards(cardsOf("♥6 ♥6 ♥6"));
    showSeats(scene, [
      {},
      { last: laid("10 10 10 6 7"), left: 28 },
      { last: [], left: 33 },
      { last: laid("K K K 5 7"), left: 30, isBest: true },
    ]);
    scene.need("boards/scores", ScoreBoard).show(SCORES);
    // The score is what the three kinds add up to: 5 + 30 + 30 = 65.
    scene.need("boards/points", TrickPoints).show({
      score: 65,
      eachFenValue: { cap5FenValue: 5, cap10FenValue: 30, capKFenValue: 30 },
    });
    const stock = scene.need("boards/points/stock", Label);
    stock.string = "未发 8 张";
    stock.node.active = true;
    for (const name of ["buyao", "tishi", "chupai", "TimeClock0"])
      scene.need(`OperationBtnManager0/${name}`).active = true;
  },
  // Places and players tell the same story: indexes 1 and 3 have chosen and so fill two places,
  // while the player's own index 0 and the offline index 2 are still to choose.
  teams: (scene: Node) => {
    const player = (nick: string) => ({ nick, head: "" }) as NonNullable<TeamsView["places"][number]>;
    const names = ["橘子洲头", "湘水渔翁", "岳麓", "衡山听雨"].map(player);
    scene.need("chooseTeam", TeamsPlace).show({
      places: [names[3]!, names[1]!, null, null],
      players: names.map((one, i) => ({ ...one, offline: i === 2, own: i === 0, hasChosen: i % 2 === 1 })),
      rules: ["四副牌", "600分", "奖励100分", "显示余牌", "可带牌", "有牌必打", "扣底牌", "15秒托管"],
    });
  },
};
