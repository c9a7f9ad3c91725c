import { Gain, type ShownRow } from "#bundles/game/results/round";
import { type Piece, Text } from "#bundles/kit/basics";
import { Crown, Tag } from "#bundles/kit/marks";
import { Avatar } from "#bundles/kit/players";
import { Slip } from "#bundles/kit/slips";
import { ink } from "#bundles/kit/theme";
import { Seal } from "#bundles/kit/values";
import { GlobalFunc } from "#client/framework/global-func";
import { Head } from "#client/framework/head";
import { Layout, ref, Sprite } from "#engine";
import type { ShownGroup, ZipaiRow } from "#games/shared/zipai/table/result";
import { LAID, LaidCard } from "./cards";

/** The height that the players of a result share. */
export const PLAYERS = 372;
/** The card that won, where a seal on it would reach over its neighbours. */
const WINNING = 0xffd45e;

/** From one card to the next one below, where they are small. Of four equal ones one says enough. */
const stepOf = (codes: readonly number[]): number =>
  codes.length === 4 && new Set(codes).size === 1 ? (2 * LAID.step) / 3 : LAID.step;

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
          y={-LAID.height / 2 - i * (scale < 1 ? stepOf(group.cards) : LAID.step)}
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

export type Row = ShownRow<ZipaiRow>;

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

export const Winner = ({ row }: { row: Row }) => (
  <Slip look="won" width={722} height={PLAYERS}>
    <Portrait row={row} width={92} x={-300} y={124} />
    <Crown x={-300} y={176} />
    <Text
      string={row.player.nick}
      fontSize={27}
      align="left"
      x={-240}
      y={164}
      width={290}
      height={40}
      overflow="shrink"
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
    <Gain row={row} fontSize={58} align="right" x={344} y={128} width={140} height={70} overflow="shrink" />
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
export const Tall = ({ row, width }: { row: Row; width: number }) => {
  const [left, top] = [-width / 2, PLAYERS / 2];
  const room = width - 28;
  return (
    <Slip look={row.own ? "own" : "plain"} width={width} height={PLAYERS}>
      <Portrait row={row} width={80} x={left + 58} y={top - 56} />
      <Text
        string={row.player.nick}
        fontSize={26}
        align="left"
        x={left + 112}
        y={top - 36}
        width={width - 240}
        height={36}
        overflow="shrink"
      />
      <Tags row={row} height={32} x={left + 112} y={top - 76} anchorX={0} />
      <Gain
        row={row}
        fontSize={46}
        align="right"
        x={-left - 16}
        y={top - 44}
        width={108}
        height={56}
        overflow="shrink"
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

/** How high a group is, in the size in which its cards lie on the table. */
const heightOf = ({ cards }: ShownGroup): number => (cards.length - 1) * stepOf(cards) + LAID.height;

/** The lowest slips: what the round has brought stands right of the cards, and the tags below it. */
const LOW = { left: 106, right: 112, tag: 26 };

const Low = ({ row, width, height }: { row: Row; width: number; height: number }) => {
  const [left, top] = [-width / 2, height / 2];
  const tallest = Math.max(LAID.height, ...row.groups.map(heightOf));
  return (
    <Slip look={row.own ? "own" : "plain"} width={width} height={height}>
      <Portrait row={row} width={60} x={left + LOW.left / 2} y={top - 42} />
      <Text
        string={GlobalFunc.seatName(row.player.nick)}
        fontSize={22}
        x={left + LOW.left / 2}
        y={20 - top}
        width={92}
        height={30}
        overflow="shrink"
      />
      <Groups
        groups={row.groups}
        width={width - LOW.left - LOW.right}
        titled={false}
        scale={Math.min(0.85, (height - 16) / tallest)}
        x={left + LOW.left}
        y={top - 8}
      />
      <Gain
        row={row}
        fontSize={32}
        align="right"
        x={-left - 12}
        y={top - 22}
        width={LOW.right - 16}
        height={38}
        overflow="shrink"
      />
      {row.tags?.map((text, i) => (
        <Tag text={text} height={LOW.tag} anchorX={1} x={-left - 10} y={top - 56 - i * (LOW.tag + 3)} />
      ))}
    </Slip>
  );
};

export const Other = ({ row, width, height }: { row: Row; width: number; height: number }) => {
  if (height < 150) return <Low row={row} width={width} height={height} />;
  const [left, top] = [-width / 2, height / 2];
  const above = 32;
  // Tags lie below three cards, or beside four.
  const least = LAID.height + (row.tags?.length ? 3 * LAID.step : 0);
  const tallest = Math.max(least, ...row.groups.map(heightOf));
  return (
    <Slip look={row.own ? "own" : "plain"} width={width} height={height}>
      <Portrait row={row} width={72} x={left + 58} y={top - 46} />
      <Text
        string={GlobalFunc.seatName(row.player.nick)}
        fontSize={22}
        x={left + 58}
        y={-10}
        width={108}
        height={34}
        overflow="shrink"
      />
      <Gain row={row} fontSize={40} x={left + 58} y={-52} width={104} height={50} overflow="shrink" />
      <Groups
        groups={row.groups}
        width={width - 130}
        scale={Math.min(0.92, (height - above - 6) / tallest)}
        x={left + 118}
        y={top - above}
      />
      <Tags row={row} height={32} x={width / 2 - 8} y={22 - top} anchorX={1} />
    </Slip>
  );
};
