import { PlayerRow, roundSummary, type ShownRow } from "#bundles/game/results/round";
import { Text } from "#bundles/kit/basics";
import { Tag } from "#bundles/kit/marks";
import { Counts, Undealt } from "#bundles/poker/results";
import { TeamSeal } from "#bundles/poker/teams";
import { seated } from "#client/table/fixtures";
import type { RoundView } from "#client/table/results/result";
import { RoundSummary } from "#client/table/results/round-summary";
import type { Node } from "#engine";
import { SMALL_JOKER } from "#games/dtz/rules/room";
import type { DtzRow } from "#games/dtz/table/result";
import { cardsOf } from "#games/shared/poker/notation";
import { placeName } from "#games/shared/poker/rules/sides";

/** Of a row, which tells of every kind of card and set that counts. */
const WIDTH = 1152;
const COLUMN = 92;

const STOCK = 92;
/** Four rows are lower than two, to leave room for what was not dealt. */
const heightOf = (players: number) => (players > 3 ? 78 : 90);

/** Gold is paid for the difference of the points: there, their sum is told, too. */
const remarkOn = ({ parts }: DtzRow): string =>
  `合计 ${parts.reduce((all, [, points]) => all + points, 0)} 分`;

const Parts = ({ row, players }: { row: ShownRow<DtzRow>; players: number }) => (
  <>
    <Tag
      text={placeName(row.rank, players)}
      mood={row.rank === 1 ? "amber" : "jade"}
      x={40}
      y={row.left ? 15 : 0}
    />
    {row.left > 0 && <Text look="note" string={`余 ${row.left} 张`} fontSize={22} x={40} y={-20} />}
    <node x={92}>
      <Counts counts={row.parts} column={COLUMN} />
    </node>
    {row.team !== null && <TeamSeal team={row.team} size={34} x={-230} y={24} />}
  </>
);

/** How a round ends: what the points are made of, and below all, what was not dealt. */
export default roundSummary<DtzRow>({
  rows: ({ rows, forGold }) => [
    ...rows.map((row) => (
      <PlayerRow
        row={{ ...row, forGold, ...(forGold && { remark: remarkOn(row) }) }}
        cards={<Parts row={{ ...row, forGold }} players={rows.length} />}
        width={WIDTH}
        height={heightOf(rows.length)}
      />
    )),
    rows[0]!.stock.length > 0 && <Undealt cards={rows[0]!.stock} width={WIDTH} />,
  ],
  sheet: ({ rows }) => ({
    width: WIDTH + 48,
    height:
      40 +
      rows.length * (heightOf(rows.length) + 9) +
      rows.filter(({ won }) => won).length * 22 +
      (rows[0]!.stock.length > 0 ? STOCK : 0),
  }),
  shuffles: true,
});

const sample =
  (players: number, stock: readonly number[], areTeams: boolean, forGold = false) =>
  (node: Node) =>
    node.need("", RoundSummary).show({
      game: "打筒子",
      round: "第3局",
      verdict: "won",
      forGold,
      isReplay: false,
      isLast: false,
      offer: 0,
      seconds: 0,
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
        parts: [
          ["5×7", 35],
          [i ? "10" : "10×12", i ? 0 : 120],
          ["K×4", 40],
          [i ? "筒子" : "筒子×3", i ? 0 : 300],
          [i ? "地炸" : "地炸×1", i ? 0 : 400],
          ["上下游", [100, -20, -30, -50][i]!],
        ],
        left: [0, 0, 7, 28][i]!,
        stock,
      })),
    } as RoundView<DtzRow>);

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
