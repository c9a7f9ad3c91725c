/** How a match ended: a sheet for each player with all rounds, the big winner's above the others. */
import { type Children, Layout, Mask, type Picture, picture, ref, ScrollView } from "#engine";
import { Fill, Image, type Piece, Text } from "./basics";
import { Divider } from "./choices";
import { ScrollHints } from "./lists";
import { Crown, Tag } from "./marks";
import { Panel, Ribbon } from "./paper";
import { Avatar } from "./players";
import { PointsInk } from "./results";
import { Slip } from "./slips";
import { paper } from "./theme";
import { Seal } from "./values";

const HEIGHT = 400;
/** How much higher the sheet of the big winner is. */
const RISE = 50;
const ROUNDS = 164;
/** So many rounds have room below one another, in one column. */
export const FEW = 4;

const sun = picture({
  width: 144,
  height: 144,
  draw: (pen) => pen.circle(72, 72, 72, { fill: ["rgba(255, 240, 196, .96)", "rgba(255, 222, 140, .9)"] }),
});

/** Keeps the numbers on the left apart from the names on the right. */
export const BetweenPairs = () => <Fill width={2} height={ROUNDS - 18} color={paper.dots} />;

/** A round and what it brought: they lie on "rounds/content". */
const Round = ({ name, points, width }: { name: string; points: string; width: number }) => (
  <node name="round" width={width} height={40}>
    <Text name="name" look="note" string={name} fontSize={22} align="left" x={8 - width / 2} />
    <Text name="points" string={points} fontSize={24} bold align="right" x={width / 2 - 12}>
      <PointsInk />
    </Text>
  </node>
);

/** A player's match. Stands on its lower edge; the portrait reaches over the upper one. */
export const MatchSheet = ({
  picture: shown = null,
  nick = "",
  id = "",
  score = "",
  remark = "",
  title = "",
  rounds = ["+0"],
  extras = [],
  won = null,
  owner = false,
  head,
  width = 330,
  children,
  ...node
}: Piece<{
  picture?: Picture | null;
  nick?: string;
  id?: string;
  score?: string;
  remark?: string;
  title?: string;
  rounds?: readonly string[];
  /** What has come on top of them. */
  extras?: readonly (readonly [name: string, points: string])[];
  /** Who has won most stands above the others, unless somebody has won as much. */
  won?: "alone" | "shared" | null;
  owner?: boolean;
  /** What goes on the portrait. */
  head?: Children;
}>) => {
  const inner = width - 44;
  const columns = rounds.length + extras.length > FEW ? 2 : 1;
  const line = { width: inner - 8, height: 34, overflow: "shrink" } as const;
  const isAlone = won === "alone";
  const top = isAlone ? HEIGHT + RISE : HEIGHT;
  return (
    <node width={width} height={top} anchorY={0} {...node}>
      {isAlone && <Image name="sun" picture={sun} width={288} height={288} y={top + 44} />}
      <Panel name="bg" corners="plain" width={width} height={top} anchorY={0} />
      <node name="Player" y={top}>
        {won && (
          <Slip
            name="bg_win"
            look="won"
            width={inner}
            height={isAlone ? 202 : 166}
            y={isAlone ? -142 : -124}
          />
        )}
        <Avatar name="head" picture={shown} y={isAlone ? 64 : won ? 26 : 8} scale={isAlone ? 1.3 : 1}>
          {head}
          <Seal name="fz" text="房" mood="jade" x={36} y={30} active={owner} />
          {title !== "" && <Tag text={title} x={-62} y={26} height={34} />}
        </Avatar>
        {isAlone && <Crown y={134} scale={1.2} />}
        {isAlone && <Ribbon title="大赢家" y={-10} width={Math.min(300, width - 6)} />}
        {won === "shared" && <Crown y={84} scale={0.8} />}
        {won === "shared" && <Tag text="大赢家" y={-30} height={34} />}
        <Text name="lbnick" string={nick} fontSize={27} y={-64} {...line} />
        <Text name="lbid" look="note" string={id} fontSize={22} y={-94} {...line} />
        <Text
          name="lbscore"
          string={score}
          fontSize={isAlone ? 80 : 56}
          bold
          y={isAlone ? -154 : -141}
          {...line}
          height={112}
        >
          <PointsInk />
        </Text>
        <Text name="lbdes" look="note" string={remark} fontSize={22} y={isAlone ? -214 : -182} {...line} />
      </node>
      <Divider width={inner} y={ROUNDS + 30} />
      <node name="rounds" width={inner} height={ROUNDS} y={ROUNDS / 2 + 22}>
        {columns > 1 && <BetweenPairs />}
        <Mask />
        <ScrollView content={ref("content")} />
        <node name="content" width={inner}>
          <Layout type="grid" columns={columns} fit="content" />
          {extras.map(([name, points]) => (
            <Round name={name} points={points} width={inner / columns} />
          ))}
          {rounds.map((points, i) => (
            <Round name={`第${i + 1}局`} points={points} width={inner / columns} />
          ))}
        </node>
        <ScrollHints width={inner} height={ROUNDS} bar={false} />
      </node>
      {children}
    </node>
  );
};
