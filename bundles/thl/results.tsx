/*
 * Draws the sheet at the end of a round: a row for each player, then the cards that were left, on
 * a background whose height is added up from the same pieces. The rows and the sheet both go
 * through `heightOf` and `holders`, which keeps the two in step; a change to the height of one
 * needs the same change in the other. The samples fill the summary with invented rounds for two,
 * three and four players.
 */
import { PlayerRow, roundSummary, type ShownRow } from "#bundles/game/results/round";
import { Tag } from "#bundles/kit/marks";
import { Counts, HandsLeft, heightOfHands } from "#bundles/poker/results";
import { TeamSeal } from "#bundles/poker/teams";
import { FRIENDS_ROUND, seated } from "#client/table/fixtures";
import type { RoundView } from "#client/table/results/result";
import { RoundSummary } from "#client/table/results/round-summary";
import type { Node } from "#engine";
import { placeName } from "#games/shared/poker/rules/sides";
import type { ThlRow } from "#games/thl/table/result";

/**
 * Shared by the rows and the hands left; the sheet is 48 wider, which makes 1200.
 */
const WIDTH = 1152;

/** Whoever still had cards. */
const holders = (rows: RoundView<ThlRow>["rows"]) => rows.filter(({ left }) => left.length);
/** Four rows leave room above the sheet, and for what all four still have after a surrender. */
const heightOf = (players: number) => (players > 3 ? 78 : 88);

/** Whoever was out has a place, and the others what they still held. */
const Parts = ({ row, players }: { row: ShownRow<ThlRow>; players: number }) => (
  <>
    <Tag
      text={row.rank ? placeName(row.rank, players) : `剩${row.left.length}张`}
      mood={row.rank === 1 ? "amber" : row.rank ? "jade" : "night"}
      height={32}
      x={-202}
      y={-22}
    />
    <node x={-6}>
      <Counts counts={row.parts} column={98} />
    </node>
    {row.team !== null && <TeamSeal team={row.team} size={34} x={-230} y={24} />}
  </>
);

/** How a round ends, and what the points are made of. */
export default roundSummary<ThlRow>({
  // `forGold` belongs to the round, but a row is drawn on its own, so it is copied into each. The
  // hands left are added even when nobody holds cards.
  rows: ({ rows, forGold }) => [
    ...rows.map((row) => (
      <PlayerRow
        row={{ ...row, forGold }}
        cards={<Parts row={{ ...row, forGold }} players={rows.length} />}
        width={WIDTH}
        height={heightOf(rows.length)}
      />
    )),
    <HandsLeft hands={holders(rows)} width={WIDTH} />,
  ],
  // Must follow what `rows` puts on the sheet. Each row takes its height and a gap of 9, and each
  // winner adds 22. Three players with one winner need 40 + 3 × 97 + 22 + 9 = 362, and four with
  // two winners 40 + 4 × 87 + 44 + 9 = 441, both plus the height of the hands left.
  sheet: ({ rows }) => ({
    width: WIDTH + 48,
    height:
      40 +
      rows.length * (heightOf(rows.length) + 9) +
      rows.filter(({ won }) => won).length * 22 +
      heightOfHands(holders(rows).length) +
      9,
  }),
  shuffles: true,
});

/** Of 16 packs. */
const HAND = Array.from(
  { length: 62 },
  (_, i) => [3, 4, 5, 6, 7, 9, 10, 11, 12, 13, 1, 2][(i * 7 + (i >> 4)) % 12]!,
);

/**
 * At most two players get a place, and at least one stays without: of two players only the first
 * is out, of four the first two. Those without a place hold `HAND`. After a surrender nobody has a
 * place, and each holds three times 62 cards, 186 in all. With four players, chairs 1 and 2 are
 * team 0 and win together; otherwise there are no teams and chair 1 wins alone.
 */
const sample =
  (players: number, surrendered = false) =>
  (node: Node) =>
    node.need("", RoundSummary).show({
      ...FRIENDS_ROUND,
      game: "衡阳同花",
      round: "第3局",
      verdict: "won",
      rows: seated(players).map((player, i) => ({
        chair: i + 1,
        player,
        rank: !surrendered && i < Math.min(2, players - 1) ? i + 1 : 0,
        own: i === 0,
        bankrupt: false,
        won: players === 4 ? i < 2 : i === 0,
        team: players === 4 ? Math.floor(i / 2) : null,
        gain: [1310, -505, -805, -1310][i]!,
        total: [2420, 365, -1310, 100][i]!,
        parts: [
          ["抓分", 430],
          ["喜分", i ? 0 : 1300],
          ["沉死分", 80 - i * 20],
          ["罚分", i ? -100 : 200],
          players === 4 ? (i < 2 ? ["A队合计", 12_400] : ["不倒负", 0]) : ["合计", 2010 - 1620 * i],
        ],
        left: surrendered ? [...HAND, ...HAND, ...HAND] : i > 1 || i === players - 1 ? HAND : [],
      })),
    } as RoundView<ThlRow>);

/**
 * `surrendered` tests the height of the sheet hardest: four players hold cards, where `teams` has
 * two.
 */
export const samples = { two: sample(2), three: sample(3), teams: sample(4), surrendered: sample(4, true) };
