/*
 * Draws the sheet that closes a round, and brings samples to look at it with. The rows builder
 * puts a line of captions above one PlayerRow for each player, and captions and points take their
 * column widths from the same function. The sheet builder adds up the height from the same
 * constants and the same test for undealt cards, so a change to one builder has to be followed in
 * the other. Captions and undealt cards are read from the first row alone: there must be a row,
 * and the rows must agree on the order of their parts.
 */
import { PlayerRow, roundSummary, type ShownRow } from "#bundles/game/results/round";
import { Text } from "#bundles/kit/basics";
import { Tag } from "#bundles/kit/marks";
import { PointsInk } from "#bundles/kit/results";
import { Undealt, UndealtNote } from "#bundles/poker/results";
import { TeamSeal } from "#bundles/poker/teams";
import { FRIENDS_ROUND, seated } from "#client/table/fixtures";
import { signed } from "#client/table/results/amounts";
import type { RoundView } from "#client/table/results/result";
import { RoundSummary } from "#client/table/results/round-summary";
import type { Node } from "#engine";
import { SMALL_JOKER } from "#games/dtz/rules/room";
import type { DtzRow } from "#games/dtz/table/result";
import { cardsOf } from "#games/shared/poker/notation";
import { placeName } from "#games/shared/poker/rules/sides";

/** Of a row, which tells of every kind of card and set that counts. */
const WIDTH = 1152;
/**
 * Shared out evenly: six parts get about 93 each, the seven of a gold table 80.
 */
const COLUMNS = 560;

/**
 * Counted into the height of the sheet under the same test that adds the undealt cards to the
 * rows.
 */
const STOCK = 92;
/**
 * The fourth row makes them all lower: three take 3 * (90 + 9) = 297 of the sheet, four 4 * (78 +
 * 9) = 348.
 */
const heightOf = (players: number) => (players > 3 ? 78 : 90);
/** Four rows leave no room on the sheet for what was not dealt. */
const hasStock = ({ length, 0: row }: readonly Pick<DtzRow, "stock">[]) =>
  length < 4 && row!.stock.length > 0;

/**
 * The captions themselves are 9 lower, which is also what the sheet adds to the height of each
 * row.
 */
const CAPTIONS = 34;
/** Where the columns of points begin in a row. */
const LEFT = 354 - WIDTH / 2;

/** What the columns of all rows are. */
const Captions = ({ parts }: Pick<DtzRow, "parts">) => (
  <node width={WIDTH} height={CAPTIONS - 9}>
    {parts.map(({ name }, i) => (
      <Text look="note" string={name} x={LEFT + (i + 0.5) * columnOf(parts)} />
    ))}
  </node>
);

/**
 * Column i has its middle at (i + 0.5) times this: with seven parts at 40, 120 and so on up to
 * 520.
 */
const columnOf = (parts: DtzRow["parts"]): number => COLUMNS / parts.length;

/** At gold tables a sum comes as well, and thousands need their distance. */
const sizeOf = (parts: DtzRow["parts"]): number => (parts.length > 6 ? 23 : 27);

/**
 * A part without a count, or with a count of 0, has its points in the middle of the row. Otherwise
 * they move up by 14 and the count stands below them.
 */
const Points = ({ parts }: Pick<DtzRow, "parts">) =>
  parts.map(({ count = 0, points }, i) => (
    <node x={(i + 0.5) * columnOf(parts)}>
      <Text string={signed(points)} fontSize={sizeOf(parts)} bold y={count ? 14 : 0}>
        <PointsInk />
      </Text>
      {count > 0 && <Text look="note" string={`×${count}`} y={-18} />}
    </node>
  ));

/**
 * The tag moves up when cards are left, to make room for their number. The team is compared with
 * null because team 0 is a team too.
 */
const Parts = ({ row, players }: { row: ShownRow<DtzRow>; players: number }) => (
  <>
    <Tag
      text={placeName(row.rank, players)}
      mood={row.rank === 1 ? "amber" : "jade"}
      x={48}
      y={row.left ? 15 : 0}
    />
    {row.left > 0 && <Text look="note" string={`余 ${row.left} 张`} fontSize={22} x={48} y={-20} />}
    <node x={92}>
      <Points parts={row.parts} />
    </node>
    {row.team !== null && <TeamSeal team={row.team} size={34} x={-230} y={24} />}
  </>
);

/** How a round ends: what the points are made of, and below all, what was not dealt. */
export default roundSummary<DtzRow>({
  // Undealt cards get their own line up to three rows and a small note from four rows on, never
  // both. That note adds nothing to the height of the sheet. Whether it is a gold table is known
  // for the whole round, so it is copied into each row.
  rows: ({ rows, forGold }) => [
    <Captions parts={rows[0]!.parts} />,
    ...rows.map((row) => (
      <PlayerRow
        row={{ ...row, forGold }}
        cards={<Parts row={{ ...row, forGold }} players={rows.length} />}
        width={WIDTH}
        height={heightOf(rows.length)}
      />
    )),
    hasStock(rows) && <Undealt cards={rows[0]!.stock} width={WIDTH} />,
    // Left of the buttons below the sheet, beside the foil that lies there.
    rows.length > 3 && rows[0]!.stock.length > 0 && (
      <node>
        <UndealtNote cards={rows[0]!.stock} x={54 - WIDTH / 2} y={-68} />
      </node>
    ),
  ],
  // Three players with one winner and undealt cards: 40 + 34 + 297 + 22 + 92 = 485. Each winner
  // adds 22, so a team that wins adds 44.
  sheet: ({ rows }) => ({
    width: WIDTH + 48,
    height:
      40 +
      CAPTIONS +
      rows.length * (heightOf(rows.length) + 9) +
      rows.filter(({ won }) => won).length * 22 +
      (hasStock(rows) ? STOCK : 0),
  }),
  shuffles: true,
});

/**
 * By index from the first place on, for up to four players.
 */
const place = (i: number) => ({ name: "上下游", points: [100, -20, -30, -50][i]! });
const parts = (i: number): DtzRow["parts"] => [
  { name: "5", count: 7, points: 35 },
  { name: "10", count: i ? 0 : 12, points: i ? 0 : 120 },
  { name: "K", count: 4, points: 40 },
  { name: "筒子", count: i ? 0 : 3, points: i ? 0 : 300 },
  { name: "地炸", count: i ? 0 : 1, points: i ? 0 : 400 },
  place(i),
];
/**
 * The last part is the sum of the others, for the first player 100 + 300 + 400 + 195 + 100 = 1095.
 * Two of the lists have three numbers, so this serves no more than three players.
 */
const goldParts = (i: number): DtzRow["parts"] => [
  { name: "K筒", count: i ? 0 : 1, points: i ? 0 : 100 },
  { name: "A筒", count: 0, points: 0 },
  { name: "2筒", count: i ? 0 : 1, points: i ? 0 : 300 },
  { name: "地炸", count: i ? 0 : 1, points: i ? 0 : 400 },
  { name: "牌面分", points: [195, 75, 75][i]! },
  place(i),
  { name: "合计", points: [1095, 55, 45][i]! },
];

/**
 * With teams, the first two rows form team 0 and win, and the next two are team 1. The lists of
 * numbers end at four players.
 */
const sample =
  (players: number, stock: readonly number[], areTeams: boolean, forGold = false) =>
  (node: Node) =>
    node.need("", RoundSummary).show({
      ...FRIENDS_ROUND,
      game: "打筒子",
      round: "第3局",
      verdict: "won",
      forGold,
      rows: seated(players).map((player, i) => ({
        chair: i + 1,
        player,
        rank: i + 1,
        own: i === 0,
        bankrupt: false,
        won: areTeams ? i < 2 : i === 0,
        team: areTeams ? Math.floor(i / 2) : null,
        gain: [1015, 55, 45, 25][i]!,
        total: [1420, 365, 310, 100][i]!,
        parts: forGold ? goldParts(i) : parts(i),
        left: [0, 0, 7, 28][i]!,
        stock,
      })),
    } as RoundView<DtzRow>);

/**
 * Between them they reach the branches above: a line of undealt cards, the note for four rows,
 * nothing undealt, teams, and the seven columns of gold.
 */
export const samples = {
  three: sample(3, cardsOf("5 5 7 8 9 10 K A 2"), false),
  two: sample(
    2,
    [...cardsOf("5 6 7 8 9 10 J Q K A 2 5 5 5 5 5 5 5 8 8 8 9 9 9 K K K K K"), SMALL_JOKER],
    false,
  ),
  teams: sample(4, [], true),
  gold: sample(3, cardsOf("5 5 7 8 9 10 K A 2"), false, true),
  short: sample(4, cardsOf("5 5 7 8 9 10 K A"), true),
};
