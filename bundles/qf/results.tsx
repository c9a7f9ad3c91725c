/*
 * Sets up the summary shown when a round of three ends. roundSummary takes a function that turns
 * the view into rows, plus the size of the sheet; each row gets Parts with its place and its score
 * broken into counts, and the leftover cards come last. The samples feed a RoundView straight to
 * RoundSummary.
 */
import { PlayerRow, roundSummary, type ShownRow } from "#bundles/game/results/round";
import { Tag } from "#bundles/kit/marks";
import { Counts, LeftOver } from "#bundles/poker/results";
import { FRIENDS_ROUND, seated } from "#client/table/fixtures";
import type { RoundView } from "#client/table/results/result";
import { RoundSummary } from "#client/table/results/round-summary";
import type { Node } from "#engine";
import type { QfRow } from "#games/qf/table/result";
import { cardsOf } from "#games/shared/poker/notation";
import { placeName } from "#games/shared/poker/rules/sides";

/**
 * Also enters the sheet's height: 52 + 3 * 99 + 22 + 92 = 463. A fourth row would need that sum
 * changed.
 */
const ROW = 90;

/** Gold takes more room than points, and there are three numbers beside it. */
const COLUMNS = { gold: { x: 76, column: 84 }, points: { x: 84 } };

const Parts = ({ row }: { row: ShownRow<QfRow> }) => {
  // x places the counts, and whatever remains goes to Counts: a column of 84 for gold, nothing for
  // points.
  const { x, ...columns } = COLUMNS[row.forGold ? "gold" : "points"];
  return (
    <>
      <Tag text={placeName(row.place, 3)} mood={row.place === 1 ? "amber" : "jade"} x={40} />
      <node x={x}>
        <Counts
          {...columns}
          counts={[
            ["牌面分", row.cards],
            ["名次分", row.forPlace],
            ...(row.forGold ? [["喜分", row.xi] as const] : []),
          ]}
        />
      </node>
    </>
  );
};

/** How a round ends: who was out first stands on top, and below all is what the last one still had. */
export default roundSummary<QfRow>({
  // forGold belongs to the round, so it is copied into every row for Parts. The leftover cards of
  // all rows are joined, which fits the caption only while the other two have none.
  rows: ({ rows, forGold }) => [
    ...rows.map((row) => (
      <PlayerRow row={{ ...row, forGold }} cards={<Parts row={{ ...row, forGold }} />} height={ROW} />
    )),
    <LeftOver caption="第三名剩牌" cards={rows.flatMap(({ left }) => left)} />,
  ],
  sheet: { width: 900, height: 52 + 3 * (ROW + 9) + 22 + 92 },
  shuffles: true,
});

/**
 * Gains for points are cards plus place: 135 + 100 = 235, 35 - 40 = -5, 30 - 60 = -30. For gold
 * the remark holds the points instead, and the winner's includes the bonus: 235 + 200 = 435.
 * Without a bonus the third player keeps 35 cards instead of 15, to fill the leftover line.
 */
const sample = (xi: number, gold?: readonly number[]) => (node: Node) =>
  node.need("", RoundSummary).show({
    ...FRIENDS_ROUND,
    game: "千分",
    round: "第3局",
    verdict: "won",
    forGold: !!gold,
    rows: ([2, 1, 3] as const).map((chair, i) => ({
      chair,
      place: i + 1,
      player: seated(3)[chair - 1]!,
      own: i === 0,
      won: i === 0,
      bankrupt: false,
      gain: (gold ?? [235, -5, -30])[i]!,
      total: (gold ? [301_900, 1_338_900, 1_113_400] : [420, 365, 310])[i]!,
      ...(gold ? { remark: `合计 ${["435", "−5", "−30"][i]} 分` } : !i && xi && { remark: `另记喜分 ${xi}` }),
      cards: [135, 35, 30][i]!,
      forPlace: [100, -40, -60][i]!,
      xi: i ? 0 : xi,
      left:
        i === 2
          ? cardsOf(
              `5 5 7 7 8 9 9 10 J Q Q K A 2 2${xi ? "" : " 5 6 7 8 8 10 10 A A A K Q Q Q J J 10 7 6 6"}`,
            )
          : [],
    })),
  } as RoundView<QfRow>);

export const samples = { won: sample(200), many: sample(0), gold: sample(200, [1970, -700, -1270]) };
