import { Gain, roundSummary, type ShownRow, withGoldTags } from "#bundles/game/results/round";
import { type Piece, Text } from "#bundles/kit/basics";
import { Crown, Tag } from "#bundles/kit/marks";
import { Avatar } from "#bundles/kit/players";
import { Slip } from "#bundles/kit/slips";
import { ink } from "#bundles/kit/theme";
import { Seal } from "#bundles/kit/values";
import { GlobalFunc } from "#client/framework/global-func";
import { Head } from "#client/hall/players/head";
import { seated } from "#client/table/fixtures";
import type { RoundView, Verdict } from "#client/table/results/result";
import { RoundSummary } from "#client/table/results/round-summary";
import { Layout, type Node, ref, Sprite } from "#engine";
import { copiesOf } from "#games/shared/cards";
import type { ShownGroup, ZipaiRow } from "#games/shared/zipai/table/result";
import { LAID, LaidCard } from "./cards";

const SHEET = { width: 1230, height: 492 };
const WIDTH = 1190;
/** The height that the players share, and that of the cards which nobody has drawn. */
const PLAYERS = 372;
const LEFT = 72;
/** The card that won, where a seal on it would reach over its neighbours. */
const WINNING = 0xffd45e;

/** A group with its title above, where there is room, and its hu-xi below. The node is the middle of its upper edge. */
const Group = ({ group, scale, titled, x }: GroupProps) => (
  <node x={x}>
    {titled && (
      <Text look="field" string={group.title} fontSize={scale > 1 ? 26 : 22} y={scale > 1 ? 18 : 13} />
    )}
    <node scale={scale}>
      {group.cards.map((code, i) => (
        <LaidCard
          code={code}
          y={-LAID.height / 2 - i * LAID.step}
          color={i === group.winning && scale < 1 ? WINNING : 0xffffff}
        >
          {i === group.winning && scale >= 1 && <Seal text="胡" scale={0.96 / scale} x={27} y={2} />}
        </LaidCard>
      ))}
    </node>
    {group.xi !== undefined && (
      <Text
        string={String(group.xi)}
        bold
        color={group.xi ? ink.red : ink.quiet}
        y={-(LAID.height + 3 * LAID.step) * scale - 17}
      />
    )}
  </node>
);

interface GroupProps {
  group: ShownGroup;
  scale: number;
  titled: boolean;
  x: number;
}

const Groups = ({ groups, width, scale, titled = true, ...node }: GroupsProps) => {
  const step = Math.min((LAID.width + (scale > 1 ? 40 : 5)) * scale, width / groups.length);
  return (
    <node {...node}>
      {groups.map((group, i) => (
        <Group group={group} scale={scale} titled={titled} x={(i + 0.5) * step} />
      ))}
    </node>
  );
};
interface GroupsProps {
  groups: readonly ShownGroup[];
  width: number;
  scale: number;
  titled?: boolean;
  x: number;
  y: number;
}

type Row = ShownRow<ZipaiRow>;

const Portrait = ({ row, x, y, width }: { row: Row; x: number; y: number; width: number }) => (
  <Avatar x={x} y={y} width={width}>
    <Head spHead={ref("head/picture", Sprite)} headUrl={row.player.head} />
    {row.banker && <Seal text={row.seal ?? "庄"} x={width * 0.4} y={-width * 0.28} />}
  </Avatar>
);

/** The room for a winner's names. */
const NAMES = { width: 330, lines: 2 };
const NAME_GAP = 6;

/** About as wide as a tag of this height with this text. */
const tagWidth = (text: string, height: number) => {
  const letter = Math.max(22, height * 0.64);
  return [...text].reduce((sum, one) => sum + (one > "\u2e80" ? letter : letter / 2), height * 0.9 + 2);
};

function inLines(names: readonly string[], height: number): string[][] {
  const lines: string[][] = [];
  let free = 0;
  for (const name of names) {
    const width = tagWidth(name, height);
    if (free < width) {
      lines.push([]);
      free = NAMES.width;
    }
    lines.at(-1)!.push(name);
    free -= width + NAME_GAP;
  }
  return lines;
}

/** Cards that stand for groups which have been paid, among tags of this height. */
const Paid = ({ cards = [], height }: { cards?: readonly number[] | undefined; height: number }) =>
  cards.map((code) => <LaidCard code={code} width={(height * LAID.width) / LAID.height} height={height} />);

/** A winner's names. Of many, there is no room for what each of them is worth, and of very many not for large ones. */
const Names = ({ names, paid }: { names: readonly string[]; paid: Row["paid"] }) => {
  const short = names.map((name) => name.split(" ")[0]!);
  const ways = [
    { height: 36, lines: inLines(names, 36) },
    { height: 36, lines: inLines(short, 36) },
    { height: 28, lines: inLines(short, 28) },
  ];
  const { height, lines } = ways.find(({ lines }) => lines.length <= NAMES.lines) ?? ways.at(-1)!;
  return lines.map((line, i) => (
    <node x={-240} y={144 - height / 2 - i * (height + 2)} anchorX={0} height={height}>
      <Layout type="row" fit="content" spacing={NAME_GAP} />
      {line.map((text) => (
        <Tag text={text} height={height} />
      ))}
      {i === lines.length - 1 && <Paid cards={paid} height={height} />}
    </node>
  ));
};

const Winner = ({ row }: { row: Row }) => (
  <Slip look="won" width={722} height={PLAYERS}>
    <Portrait row={row} width={92} x={-300} y={124} />
    <Crown x={-300} y={176} />
    <Text
      string={row.player.nick}
      fontSize={27}
      align="left"
      {...{ x: -240, y: 164, width: 290, height: 40, overflow: "shrink" }}
    />
    {row.tags?.length ? (
      <Names names={row.tags} paid={row.paid} />
    ) : (
      // The others need no consolation for a hand that has won.
      row.own && <Text look="note" string="没有胡出名堂 继续加油" align="left" x={-240} y={124} />
    )}
    <Text look="field" string={row.worth?.name ?? ""} x={136} y={162} />
    <Text string={String(row.worth?.amount ?? 0)} fontSize={44} bold x={136} y={126} />
    <Text look="note" string={row.worth?.sum ?? ""} fontSize={22} x={136} y={91} />
    <Gain
      row={row}
      fontSize={58}
      align="right"
      {...{ x: 344, y: 128, width: 140, height: 70, overflow: "shrink" }}
    />
    <Groups groups={row.groups} width={690} scale={1.2} x={-345} y={32} />
    <Text look="note" string={row.remark ?? ""} fontSize={24} align="right" x={344} y={-164} />
  </Slip>
);

const Tags = ({ row, height, ...node }: Piece<{ row: Row; height: number }>) => (
  <node height={height} {...node}>
    <Layout type="row" fit="content" spacing={6} />
    {row.tags?.map((text) => (
      <Tag text={text} height={height} />
    ))}
    <Paid cards={row.paid} height={height} />
  </node>
);

/** A player's cards below their name, where the slip has the whole height of the sheet. */
const Tall = ({ row, width }: { row: Row; width: number }) => {
  const [left, top] = [-width / 2, PLAYERS / 2];
  const room = width - 28;
  return (
    <Slip look={row.own ? "own" : "plain"} width={width} height={PLAYERS}>
      <Portrait row={row} width={80} x={left + 58} y={top - 56} />
      <Text
        string={row.player.nick}
        fontSize={26}
        align="left"
        {...{ x: left + 112, y: top - 36, width: width - 240, height: 36, overflow: "shrink" }}
      />
      <Tags row={row} height={32} x={left + 112} y={top - 76} anchorX={0} />
      <Gain
        row={row}
        fontSize={46}
        align="right"
        {...{ x: -left - 16, y: top - 44, width: 108, height: 56, overflow: "shrink" }}
      />
      <Groups
        groups={row.groups}
        width={room}
        scale={Math.min(1.2, room / (row.groups.length * (LAID.width + 4)))}
        x={left + 14}
        y={top - 138}
      />
    </Slip>
  );
};

const Other = ({ row, width, height }: { row: Row; width: number; height: number }) => {
  const small = height < 150;
  const [left, top] = [-width / 2, height / 2];
  const above = small ? 7 : 32;
  // Tags lie below three cards, or beside four.
  const least = row.tags?.length ? 4 : 1;
  const tallest = Math.max(least, ...row.groups.map(({ cards }) => cards.length));
  return (
    <Slip look={row.own ? "own" : "plain"} width={width} height={height}>
      <Portrait row={row} width={small ? 56 : 72} x={left + 58} y={top - (small ? 36 : 46)} />
      <Text
        string={GlobalFunc.trimName(row.player.nick)}
        fontSize={22}
        {...{ x: left + 58, y: small ? -18 : -10, width: 108, height: 34, overflow: "shrink" }}
      />
      <Gain
        row={row}
        fontSize={small ? 30 : 40}
        {...{ x: left + 58, y: small ? -42 : -52, width: 104, height: 50, overflow: "shrink" }}
      />
      <Groups
        groups={row.groups}
        width={width - 130}
        titled={!small}
        scale={Math.min(0.92, (height - above - 6) / ((tallest - 1) * LAID.step + LAID.height))}
        x={left + 118}
        y={top - above}
      />
      <Tags row={row} height={small ? 26 : 32} x={width / 2 - 8} y={(small ? 16 : 22) - top} anchorX={1} />
    </Slip>
  );
};

/** The winner's cards group by group, and beside them the others; without a winner all are alike. */
const Players = ({ rows, forGold }: RoundView<ZipaiRow>) => {
  const all = rows.map((row): Row => withGoldTags({ ...row, forGold }));
  const winner = all.find(({ won }) => won);
  const others = all.filter((row) => row !== winner);
  const columns = winner ? 1 : others.length === 4 ? 2 : others.length;
  const lines = Math.ceil(others.length / columns);
  const height = (PLAYERS - (lines - 1) * 10) / lines;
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

const LeftCard = ({ code, copies, x }: { code: number; copies: number; x: number }) => (
  <node x={x}>
    <LaidCard code={code} y={copies ? 11 : 0} />
    {copies > 0 && <Text string={`×${copies}`} fontSize={22} y={-23} />}
  </node>
);

const LeftCards = ({ cards, xing }: { cards: readonly number[]; xing: readonly number[] }) => {
  const isShort = cards.length <= MOST_LEFT;
  const shown = isShort ? cards : [...new Set(cards)].sort((a, b) => a - b);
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
  ...[RUN, { ...RUN, winning: 1 }, RUN, RUN],
  { title: "对", cards: [25, 25], xi: 0 },
];
const LOST = WON.map(({ title, cards }, i) => ({ title: i < 3 ? title : "", cards }));

const FEW = ["自摸 +1囤", "红胡 2番", "海底胡 3番"];

/** A round of so many players; the first one watches. `more` is what a game adds to everybody's row. */
const round =
  (gains: readonly number[], verdict: Verdict, more: Partial<Row> = {}, names = FEW) =>
  (node: Node) => {
    const rows = gains.map((gain, i) => ({
      ...{ chair: i + 1, player: seated(4)[i]!, own: i === 0, gain, total: 3 * gain },
      ...{
        won: gain > 0,
        bankrupt: false,
        banker: i === 1,
        worth: { name: "胡息", amount: 25, sum: "4囤 × 6番" },
        xing: [20],
        left: [17, 18, 5, 9, 26, 7],
      },
      groups: gain > 0 ? WON : i === 3 ? [] : LOST,
      tags: gain > 0 ? names : i === 2 ? ["放炮"] : [],
      ...more,
      ...(more.bankrupt && { bankrupt: gain < 0, capped: gain > 0 }),
    }));
    node.need("", RoundSummary).show({
      ...{ game: "邵阳剥皮", round: "第3局", verdict, forGold: !!more.bankrupt, isReplay: false, rows },
      ...{ offer: 0, isLast: false, seconds: 0 },
    });
  };

const DECK = [1, 2, 3, 4, 5, 6, 7, 8, 9, 10].flatMap((n) => [n, n + 16, n, n + 16]);

export const samples = {
  two: round([-25, 25], "lost"),
  three: round([-25, 50, -25], "lost"),
  four: round([50, -25, -25, 0], "won"),
  penghu: round([-98, -8, 98, 8], "lost", {
    ...{ remark: "碰偎跑提 +17　胡牌 +72", seal: "x2", tags: ["放炮", "鸟13分"] },
    ...{ xing: [], worth: { name: "胡分", amount: 6 }, groups: WON.map(({ xi: _, ...group }) => group) },
  }),
  named: round([50, -25, -25], "won", {}, [...FEW, "黄番 2番", "金玉满堂 2番", "飘2分", "封顶"]),
  broke: round([126_000, -63_000, -63_000], "won", { bankrupt: true }),
  paid: round([-25, 50, -25], "lost", { paid: [26, 5], tags: ["放炮", "提龙 +3"] }),
  drawn: round([0, 0, 0], "drawn"),
  drawnTwo: round([0, 0], "drawn", { left: DECK, xing: [] }),
  drawnFour: round([0, 0, 0, 0], "drawn"),
};
