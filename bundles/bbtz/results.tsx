/*
 * Builds the summary at the end of a round from one RoundView. A slip on top sets the banker's
 * side against the others, and below it each player has a row with the dealt hand, the unplayed
 * cards bright. The height of the sheet is worked out apart from the rows, from the same
 * constants, so a change to a row has to be made in both. The samples send made-up rounds through
 * RoundSummary.
 */
import { PlayerRow, roundSummary } from "#bundles/game/results/round";
import { Text } from "#bundles/kit/basics";
import { CARD } from "#bundles/kit/cards/poker";
import { PokerCard } from "#bundles/kit/cards/shown";
import { Slip } from "#bundles/kit/slips";
import { ink, sides } from "#bundles/kit/theme";
import { Seal } from "#bundles/kit/values";
import { FRIENDS_ROUND, seated } from "#client/table/fixtures";
import type { RoundView } from "#client/table/results/result";
import { RoundSummary } from "#client/table/results/round-summary";
import { type Node, rgb } from "#engine";
import type { BbtzSide } from "#games/bbtz/messages";
import { JOKER } from "#games/bbtz/rules/room";
import type { BbtzRow } from "#games/bbtz/table/result";
import { cardsOf } from "#games/shared/poker/notation";

const SCALE = 0.48;
/**
 * The cards overlap: a hand of 18 takes 17 * 23 = 391 and the width of one card.
 */
const STEP = 23;
/** Of the cards that were played. */
const PLAYED = rgb(200, 200, 200);

/** The hand that was dealt; what was left of it is bright. */
const Hand = ({ hand, left }: BbtzRow) =>
  hand.map((code, i) => (
    <PokerCard
      code={code}
      scale={SCALE}
      x={(CARD.width * SCALE) / 2 + i * STEP}
      color={left.includes(code) ? 0xffffff : PLAYED}
    />
  ));

const WIDTH = 852;
const HEIGHT = 54;

/**
 * The seal's colour hangs on the very text of `name`. Of the three numbers only the total is
 * larger and coloured by who won. The pairs of title and number are 116 apart.
 */
const Side = ({ name, side, won, x }: { name: string; side: BbtzSide; won: boolean; x: number }) => (
  <node x={x}>
    <Seal text={name} mood={name === "庄" ? "red" : "jade"} x={-176} />
    {(
      [
        ["捡分", side.zhuaScore],
        ["朝分", side.chaoScore],
        ["总分", side.score],
      ] as const
    ).map(([title, points], i) => (
      <>
        <Text look="note" string={title} x={-124 + i * 116} />
        <Text
          string={String(points)}
          fontSize={i === 2 ? 32 : 25}
          bold
          color={i < 2 ? ink.paper : won ? sides.won : sides.lost}
          align="left"
          x={-95 + i * 116}
        />
      </>
    ))}
  </node>
);

/** What both sides have made. */
const Sides = ({ rows }: RoundView<BbtzRow>) => {
  const banker = rows.find((row) => row.banker);
  // The players against the banker form one side, so the first of them speaks for all. If either
  // side is missing, the slip says that the banker gave up.
  const others = rows.find((row) => !row.banker);
  return (
    <Slip width={WIDTH} height={HEIGHT}>
      {banker?.side && others?.side ? (
        <>
          <Side name="庄" side={banker.side} won={banker.won} x={-206} />
          <Side name="闲" side={others.side} won={others.won} x={216} />
        </>
      ) : (
        <Text string={`${banker?.player.nick ?? ""} 投降，没有人反枪`} />
      )}
    </Slip>
  );
};

const ROW = 88;

/** How a round ends: what both sides have, and below it each player with the hand that was dealt. */
export default roundSummary<BbtzRow>({
  rows: (view) => [
    <Sides {...view} />,
    ...view.rows.map((row) => (
      <PlayerRow row={{ ...row, forGold: view.forGold }} cards={<Hand {...row} />} height={ROW} />
    )),
  ],
  // Room for three players: 52 + 54 + 3 * 97 = 397, and 22 more for each winner, so 419 with one
  // and 441 with two.
  sheet: ({ rows }) => ({
    width: 900,
    height: 52 + HEIGHT + 3 * (ROW + 9) + 22 * rows.filter(({ won }) => won).length,
  }),
  shuffles: true,
});

/**
 * By chair: the first hand is the player's own, the second the banker's.
 */
const HANDS = [
  cardsOf("♠2 ♥A ♣A ♦A ♣K ♦K ♠J ♥J ♥9 ♦9 ♠8 ♠7 ♦7 ♣10 ♠5 ♦5 ♦4 ♠3"),
  [JOKER, ...cardsOf("♦2 ♣2 ♥K ♠K ♥Q ♠Q ♣J ♦J ♠10 ♥10 ♣9 ♥8 ♣7 ♥6 ♦6 ♣5")],
  cardsOf("♥2 ♠A ♣Q ♦Q ♦10 ♠9 ♣8 ♦8 ♥7 ♠6 ♣6 ♥5 ♠4 ♥4 ♣4 ♥3 ♣3 ♦3"),
];
const sideWith = (score: number): BbtzSide => ({ zhuaScore: score, chaoScore: 0, score });
/**
 * Gives back the function that fills a summary. The others' side gets what the banker's lacks to
 * 100, so 35 stands against 65; without a banker's side neither has one, which leads to the line
 * about giving up. The verdict follows the first gain, as that row is the player's own.
 */
const sample = (banker: BbtzSide | undefined, gains: readonly number[]) => (node: Node) =>
  node.need("", RoundSummary).show({
    ...FRIENDS_ROUND,
    game: "半边天炸",
    round: "第3局",
    verdict: gains[0]! > 0 ? "won" : "lost",
    rows: HANDS.map((hand, i) => ({
      chair: i + 1,
      player: seated(3)[i]!,
      own: i === 0,
      won: gains[i]! > 0,
      bankrupt: false,
      gain: gains[i]!,
      total: gains[i]! * 2,
      banker: i === 1,
      hand,
      left: i ? hand.slice(9, 12) : [],
      remark: ["锤 陡", "锤 枪 反", ""][i]!,
      side: i === 1 ? banker : banker && sideWith(100 - banker.score),
    })),
  } as RoundView<BbtzRow>);

/**
 * The gains go by chair, the banker's in the middle, and add up to 0 in each sample.
 */
export const samples = {
  won: sample({ zhuaScore: 35, chaoScore: 0, score: 35 }, [8, -10, 2]),
  lost: sample({ zhuaScore: 65, chaoScore: 35, score: 100 }, [-8, 10, -2]),
  even: sample({ zhuaScore: 50, chaoScore: 0, score: 50 }, [-1, 2, -1]),
  surrendered: sample(undefined, [1, -2, 1]),
};
