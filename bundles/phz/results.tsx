/*
 * Draws the sheet that ends a round and supplies made-up rounds to preview it. The view given to
 * the default export goes to Players, which sets a winner beside a column of the others or spreads
 * all rows over a grid, and to LeftCards, which lines up the cards still undrawn. Each sample is a
 * function that builds rows from a list of gains and shows them through the RoundSummary on the
 * node it receives.
 */
import { roundSummary, withGoldTags } from "#bundles/game/results/round";
import { Text } from "#bundles/kit/basics";
import { Slip } from "#bundles/kit/slips";
import { Seal } from "#bundles/kit/values";
import { FRIENDS_ROUND, seated } from "#client/table/fixtures";
import type { RoundView, Verdict } from "#client/table/results/result";
import { RoundSummary } from "#client/table/results/round-summary";
import { Layout, type Node } from "#engine";
import { copiesOf } from "#games/shared/cards";
import type { ShownGroup, ZipaiRow } from "#games/shared/zipai/table/result";
import { LAID, LaidCard } from "./cards";
import { Other, PLAYERS, type Row, Tall, Winner } from "./result-slips";

const SHEET = { width: 1230, height: 492 };
/**
 * Players and LeftCards both measure from this width, 40 less than the sheet's, so their edges
 * line up.
 */
const WIDTH = 1190;
/** The height of the cards that nobody has drawn. */
const LEFT = 72;

/** The winner's cards group by group, and beside them the others; without a winner all are alike. */
const Players = ({ rows, forGold }: RoundView<ZipaiRow>) => {
  const all = rows.map((row): Row => withGoldTags({ ...row, forGold }));
  // Several rows may have won, as with gains of 98 and 8 in the penghu sample. The first in row
  // order gets the large place, and the other winner stands among the others.
  const winner = all.find(({ won }) => won);
  const others = all.filter((row) => row !== winner);
  // Without a winner, four rows make two columns and two lines, while two or three rows share a
  // single line. Beside a winner the others are stacked in one column.
  const columns = winner ? 1 : others.length === 4 ? 2 : others.length;
  const lines = Math.ceil(others.length / columns);
  // The 10 is the grid's lineSpacing and must change with it: three lines lose 20 to gaps before
  // the rest is divided.
  const height = (PLAYERS - (lines - 1) * 10) / lines;
  // 722 is kept for the winner and 12 for the gap, which leaves 456. Without a winner, two columns
  // get 589 each.
  const width = winner ? WIDTH - 722 - 12 : (WIDTH - 12 * (columns - 1)) / columns;
  return (
    <node width={WIDTH} height={PLAYERS}>
      <Layout type="row" spacing={12} />
      {winner && <Winner row={winner} />}
      <node width={width * columns + 12 * (columns - 1)} height={PLAYERS}>
        <Layout type="grid" columns={columns} spacing={12} lineSpacing={10} />
        {others.map((row) =>
          lines === 1 ? <Tall row={row} width={width} /> : <Other row={row} width={width} height={height} />,
        )}
      </node>
    </node>
  );
};

/** So many cards have room side by side. Of more, each is shown once, with how often it is there. */
const MOST_LEFT = 20;

/**
 * With copies at 0 the card stays on the middle line and has no count. Otherwise it moves by 11 to
 * make room for the number.
 */
const LeftCard = ({ code, copies, x }: { code: number; copies: number; x: number }) => (
  <node x={x}>
    <LaidCard code={code} y={copies ? 11 : 0} />
    {copies > 0 && <Text string={`×${copies}`} fontSize={22} y={-23} />}
  </node>
);

const LeftCards = ({ cards, xing }: { cards: readonly number[]; xing: readonly number[] }) => {
  const isShort = cards.length <= MOST_LEFT;
  // A short list keeps its order and its duplicates. A longer one is reduced to distinct codes in
  // ascending order, and the spread makes a new array, so sorting leaves the caller's cards alone.
  const shown = isShort ? cards : [...new Set(cards)].sort((a, b) => a - b);
  // 190 is where the row begins, after the text, and 100 is held back at the right end for xing.
  // Cards move closer together when they would not fit: 20 of them in 1000 stand at most 50 apart.
  const room = WIDTH - 190 - (xing.length ? 100 : 0);
  return (
    <Slip width={WIDTH} height={LEFT}>
      {xing.map((code, i) => (
        <LaidCard code={code} x={WIDTH / 2 - 40 - i * (LAID.width + 6)}>
          <Seal text="醒" x={-30} y={12} />
        </LaidCard>
      ))}
      <Text look="field" string={`余牌 ${cards.length} 张`} x={-WIDTH / 2 + 80} />
      {shown.map((code, i) => (
        <LeftCard
          code={code}
          copies={isShort ? 0 : copiesOf(cards, code)}
          x={-WIDTH / 2 + 190 + i * Math.min(LAID.width + 6, room / shown.length)}
        />
      ))}
    </Slip>
  );
};

/** How a zipai round ends: what each group is called and counts, and what was still to be drawn. */
export default roundSummary<ZipaiRow>({
  sheet: SHEET,
  shuffles: true,
  // The undrawn cards are read from the first row alone, so every row has to carry the same list.
  // The xing cards come from the first winner, so a drawn round shows none even if its rows have
  // some.
  rows: (view) => (
    <>
      <Players {...view} />
      <LeftCards cards={view.rows[0]?.left ?? []} xing={view.rows.find(({ won }) => won)?.xing ?? []} />
    </>
  ),
});

const RUN = { title: "吃", cards: [2, 7, 10], xi: 3 };
const WON: readonly ShownGroup[] = [
  { title: "跑", cards: [26, 26, 26, 26], xi: 9 },
  { title: "碰", cards: [7, 7, 7], xi: 1 },
  RUN,
  { ...RUN, winning: 1 },
  RUN,
  RUN,
  { title: "对", cards: [25, 25], xi: 0 },
];
/**
 * Only the first three groups keep their titles, and none has xi or winning.
 */
const LOST = WON.map(({ title, cards }, i) => ({ title: i < 3 ? title : "", cards }));

const FEW = ["自摸 +1囤", "红胡 2番", "海底胡 3番"];

/** A round of so many players; the first one watches. `more` is what a game adds to everybody's row. */
const round =
  (gains: readonly number[], verdict: Verdict, more: Partial<Row> = {}, names = FEW) =>
  (node: Node) => {
    // The order of the spreads matters: `more` replaces what was derived from the gain, even the
    // tags of winners. A true `bankrupt` is then split by row, so in the broke sample both rows at
    // -63000 are bankrupt and the one at 126000 is capped.
    const rows = gains.map((gain, i) => ({
      chair: i + 1,
      player: seated(4)[i]!,
      own: i === 0,
      gain,
      total: 3 * gain,
      won: gain > 0,
      bankrupt: false,
      banker: i === 1,
      worth: { name: "胡息", amount: 25, sum: "4囤 × 6番" },
      xing: [20],
      left: [17, 18, 5, 9, 26, 7],
      groups: gain > 0 ? WON : i === 3 ? [] : LOST,
      tags: gain > 0 ? names : i === 2 ? ["放炮"] : [],
      ...more,
      ...(more.bankrupt && { bankrupt: gain < 0, capped: gain > 0 }),
    }));
    node.need("", RoundSummary).show({
      ...FRIENDS_ROUND,
      game: "邵阳剥皮",
      round: "第3局",
      verdict,
      forGold: !!more.bankrupt,
      rows,
    });
  };

/**
 * Forty cards with 20 distinct codes, 1 to 10 and 17 to 26, each twice. That exceeds MOST_LEFT, so
 * drawnTwo shows every code once with ×2.
 */
const DECK = [1, 2, 3, 4, 5, 6, 7, 8, 9, 10].flatMap((n) => [n, n + 16, n, n + 16]);

export const samples = {
  two: round([-25, 25], "lost"),
  three: round([-25, 50, -25], "lost"),
  four: round([50, -25, -25, 0], "won"),
  penghu: round([-98, -8, 98, 8], "lost", {
    remark: "碰偎跑提 +17　胡牌 +72",
    seal: "x2",
    tags: ["放炮", "鸟13分"],
    xing: [],
    worth: { name: "胡分", amount: 6 },
    groups: WON.map(({ xi: _, ...group }) => group),
  }),
  named: round([50, -25, -25], "won", {}, [...FEW, "黄番 2番", "金玉满堂 2番", "飘2分", "封顶"]),
  broke: round([126_000, -63_000, -63_000], "won", { bankrupt: true }),
  paid: round([-25, 50, -25], "lost", { paid: [26, 5], tags: ["放炮", "提龙 +3"] }),
  drawn: round([0, 0, 0], "drawn"),
  drawnTwo: round([0, 0], "drawn", { left: DECK, xing: [] }),
  drawnFour: round([0, 0, 0, 0], "drawn"),
};
