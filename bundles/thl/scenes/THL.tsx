/*
 * Lays out a table for four in two teams and fills it with sample positions. `TrickScene` provides
 * the common table, and this scene hands it the seats, the card order, the marks on the piles and
 * the extra buttons for a vote. The samples deal a real hand and ask the game's own rules for
 * plays, so the cards, the names of the groups and the board agree with each other. They reach the
 * parts by node path, which ties them to the names used in the scene. The voting sample is a
 * playing one with its buttons exchanged.
 */
import { operation } from "#bundles/game/table";
import { Image, Text } from "#bundles/kit/basics";
import { ActionButton, IconButton } from "#bundles/kit/buttons";
import { icons } from "#bundles/kit/icons";
import { Tag } from "#bundles/kit/marks";
import { NightBox } from "#bundles/kit/night";
import { ink } from "#bundles/kit/theme";
import { AsidePoints, SideBoards } from "#bundles/poker/boards";
import { seatParts, seatPlayers } from "#bundles/poker/table";
import { ChooseTeam } from "#bundles/poker/teams";
import { TrickScene } from "#bundles/poker/tricks";
import { SceneDialogs } from "#client/framework/dialogs/scene-dialogs";
import { pinned } from "#client/framework/x-widget";
import { Button, Label, type Node, ref } from "#engine";
import { NamedSeatView } from "#games/shared/poker/table/named-seat-view";
import { PokerHandCardManager } from "#games/shared/poker/table/poker-hand-card-manager";
import { ScoreBoard } from "#games/shared/poker/table/score-board";
import { seeded, shuffled } from "#games/shared/random";
import { groupWords } from "#games/thl/rules/groups";
import { dealOf } from "#games/thl/rules/room";
import { thlRules } from "#games/thl/rules/turn";
import { ThlCalls } from "#games/thl/table/calls";
import { GroupBoard } from "#games/thl/table/group-board";
import { pilesOf } from "#games/thl/table/hand";
import { THLGameTable } from "#games/thl/table/thl-game-table";
import { PileMark } from "../piles";
import results from "../results";

/**
 * The first word is the name of the node that holds the value, the second the caption beside it.
 */
const LINES = [
  ["chosen", "当前选择"],
  ["score", "牌面分数"],
  ["last", "上手出牌"],
] as const;

/**
 * The three lines stand at y 33, 0 and -33, with the caption at the left edge and its value at the
 * right. The box starts inactive.
 */
const Groups = () => (
  <NightBox name="points" width={330} height={112} y={82} active={false}>
    <GroupBoard coin={<Image picture={icons.coin} />} />
    <Button press="none" onClick="onSlide" />
    <AsidePoints />
    {LINES.map(([name, caption], i) => (
      <>
        <Text look="lightQuiet" string={caption} align="left" x={-148} y={33 - 33 * i} />
        <Text name={name} look="light" bold align="right" color={ink.score} x={148} y={33 - 33 * i} />
      </>
    ))}
  </NightBox>
);

/**
 * One size for both answers, so that neither button outweighs the other.
 */
const VOTE = { width: 190, height: 66 };

/**
 * The card order comes from `thlRules`, so the table sorts as the rules compare. Each seat's view
 * looks for its label at `caption/text`, which is the tag made by `marks`; renaming one without
 * the other breaks the link. The button for `touxiang` starts inactive.
 */
export default (
  <scene name="THL" width={1280} height={720}>
    <THLGameTable />
    <SceneDialogs prefabs={[results]} />
    <TrickScene
      seats={["overHand", "middleRight", "besideButtons", "middleLeft"]}
      order={thlRules.order}
      calls={<ThlCalls words={ref("words")} />}
      view={(seat) => <NamedSeatView {...seatParts(seat)} caption={ref("caption/text", Label)} />}
      marks={() => <Tag name="caption" y={-44} height={34} active={false} />}
      hand={{
        left: 8,
        right: 8,
        bottom: 4,
        inColumns: true,
        columnHeight: 244,
        areEven: true,
        cardSpace: 92,
        mark: PileMark,
      }}
      before={<ActionButton mood="jade" text="不同意" {...VOTE} {...operation("butongyi")} />}
      after={<ActionButton mood="red" text="同意" {...VOTE} {...operation("tongyi")} />}
      // Below the board in the middle.
      callsY={-46}
      movesY={-54}
      notesY={4}
      turn={{ x: 386, y: -30 }}
      own={{ y: -34 }}
      chatAtTop
      below={<SideBoards points={<Groups />} />}
      news={{ config: pinned({ top: 86, left: 180 }), width: 250 }}
    >
      <Text name="question" look="light" fontSize={22} x={-60} y={4} />
      <IconButton
        icon={icons.whiteFlag}
        caption="投降"
        {...operation("touxiang")}
        x={-352}
        y={-54}
        active={false}
      />
      <ChooseTeam />
    </TrickScene>
  </scene>
);

/**
 * `ji_fu_pai` goes to the deal, to the piles and to the offers. All three need the same value, or
 * the hand would be grouped by other rules than those it was dealt and judged by.
 */
const sample = (seed: number, ji_fu_pai: number) => (scene: Node) => {
  const { deck, handSize } = dealOf({ ji_fu_pai });
  const cards = shuffled(deck, seeded(seed));
  const hand = scene.need("HandCardManager0", PokerHandCardManager);
  // Set before the cards, so that the grouping is already in place when they arrive.
  hand.groups = pilesOf({ ji_fu_pai });
  hand.data = cards.slice(0, handSize);
  // With nothing standing, these are offers for a player who leads. The seed has to give a hand
  // with at least three: two become plays of the others, and the third is the player's own choice.
  const [first, second, third] = thlRules.offersFor({ hand: hand.data, standing: [], room: { ji_fu_pai } });
  hand.setCheckHandCards(third!.cards);
  // By seat: the player and the one opposite have no play, seat 1 shows the first offer and seat 3
  // the second.
  const plays = [null, first!, null, second!];
  seatPlayers(scene, plays.length);
  for (const [seat, play] of plays.entries()) {
    // Seats 0 and 2 are one team, 1 and 3 the other. The player's own seal stays off.
    scene.need(`Player${seat}/team${seat % 2}`).active = seat > 0;
    // The player's own seat gets null for the cards and the count, while seat 2 gets an empty
    // list, as one who has played nothing. Seats 1, 2 and 3 have 110, 90 and 70 cards left. Seat 3
    // holds the best play, and seat 1 is beaten.
    scene.need(`Side${seat}`, NamedSeatView).show({
      last: play ? play.cards.slice(0, 5) : seat ? [] : null,
      left: seat ? 130 - 20 * seat : null,
      isLast: false,
      isBest: seat === 3,
      isBeaten: seat === 1,
      ...(play && { name: groupWords(play.group) }),
    });
  }
  // The last column is the sum of both partners' first two: 95 + 100 + 40 + 0 = 235 for the first
  // and third row, and 90 for the other two.
  scene.need("boards/scores", ScoreBoard).show({
    titles: ["抓分", "喜分", "全队"],
    rows: [
      { name: "衡山听雨", numbers: [95, 100, 235] },
      { name: "岳麓", numbers: [90, 0, 90] },
      { name: "湘水渔翁", numbers: [40, 0, 235] },
      { name: "橘子洲头", numbers: [0, 0, 90] },
    ],
  });
  const board = scene.need("boards/points", GroupBoard);
  board.show({ score: 60, eachFenValue: { cap5FenValue: 0, cap10FenValue: 0, capKFenValue: 0 } });
  // The same offer that is selected in the hand, and below it the play that seat 3 shows.
  board.choose(third!.group);
  board.last(second!.group);
  for (const name of ["buyao", "tishi", "chupai", "TimeClock0"])
    scene.need(`OperationBtnManager0/${name}`).active = true;
  scene.need("touxiang").active = true;
};

export const samples = {
  playing: sample(1, 16),
  many: sample(2, 21),
  voting: (scene: Node) => {
    // Comes first, because it switches on the three buttons that are switched off next. The clock
    // it started with stays visible during the vote.
    sample(3, 16)(scene);
    for (const name of ["buyao", "tishi", "chupai"])
      scene.need(`OperationBtnManager0/${name}`).active = false;
    for (const name of ["tongyi", "butongyi"]) scene.need(`OperationBtnManager0/${name}`).active = true;
    scene.need("question", Label).string = "张家界的 ... 请求投降，同意就按现在的得分结算";
  },
};
