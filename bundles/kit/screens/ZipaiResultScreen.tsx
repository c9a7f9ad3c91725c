/*
 * Shows a finished zipai round with the winner's groups large on the left, both losers small on
 * the right and the undealt cards below. Groups draws either side from plain tables, and Loser
 * wraps it with a portrait and a score. All of it but the table, room bar and veil sits in
 * "content", the node that PeekButton hides.
 */
import { Layout } from "#engine";
import { type Piece, Text, Veil } from "../basics";
import { ActionButton } from "../buttons";
import { CardGroup } from "../cards/groups";
import { ZipaiCard } from "../cards/shown";
import { Felt } from "../felt";
import { Crown, Tag } from "../marks";
import { Avatar } from "../players";
import { PeekButton, PointsInk, ResultSheet } from "../results";
import { Slip } from "../slips";
import { RoomBar } from "../table-bars";
import { Seal } from "../values";
import { FOX, KING, PANDA } from "./sample";

/**
 * One group of cards on the result sheet; title and points may be empty strings, as in LOST.
 */
type Group = readonly [title: string, codes: readonly number[], points: string];

/**
 * The points add up to the 25 written above them: 9 + 1 + 6 + 6 + 3 + 0 + 0. That total is a text
 * of its own, so change both together.
 */
const WON: readonly Group[] = [
  ["跑", [0x1a, 0x1a, 0x1a, 0x1a], "9"],
  ["碰", [7, 7, 7], "1"],
  ["吃", [0x11, 0x12, 0x13], "6"],
  ["坎", [0x17, 0x17, 0x17], "6"],
  ["吃", [1, 2, 3], "3"],
  ["吃", [4, 5, 6], "0"],
  ["对", [0x19, 0x19], "0"],
];
/**
 * Twenty cards without points, shown for both losers alike; only the first two groups have a
 * title.
 */
const LOST: readonly Group[] = [
  ["碰", [0x18, 0x18, 0x18], ""],
  ["吃", [2, 7, 10], ""],
  ["", [0x15, 0x15, 0x15], ""],
  ["", [0x14, 0x15, 0x16], ""],
  ["", [1, 2, 3], ""],
  ["", [8, 8, 0x13], ""],
  ["", [9, 10], ""],
];

/**
 * Cards, their overlap and the height of a group all follow size: at 0.5 the overlap is 17 and the
 * height 189. The gap between groups does not, so each caller picks its own, down to a negative
 * one where room is short.
 */
const Groups = ({
  groups,
  size,
  spacing,
  ...node
}: Piece<{ groups: readonly Group[]; size: number; spacing: number }>) => (
  <node {...node}>
    <Layout type="row" spacing={spacing} align="center" />
    {groups.map(([title, codes, points]) => (
      <CardGroup title={title} points={points} spacing={-34 * size} high={size * 378}>
        {codes.map((code) => (
          <ZipaiCard code={code} scale={size} />
        ))}
      </CardGroup>
    ))}
  </node>
);

/**
 * Takes no position, so the caller wraps it in a node. Two slips of 180 at y 96 and -96 leave a
 * gap of 12 and fill the height of 372 that the winner's slip has. The score is fixed at −20,
 * which twice makes the winner's +40.
 */
const Loser = ({ person, own = false }: { person: typeof KING; own?: boolean }) => (
  <Slip look={own ? "own" : "plain"} width={456} height={180}>
    <Avatar picture={person.picture} width={72} x={-178} y={46} />
    <Text string={person.nick} x={-178} y={-8} />
    <Text string="−20" fontSize={42} bold x={-178} y={-48}>
      <PointsInk />
    </Text>
    <Groups groups={LOST} size={0.4} spacing={-12} width={340} x={52} y={-26} />
  </Slip>
);

/** A zipai round: what each group is called and counts. */
export default (
  <scene name="ZipaiResultScreen" width={1280} height={720}>
    <Felt oval={false} />
    <RoomBar room="房号 205 118" round="第 2/6 局" time="21:47" x={-624} y={323} />
    <Veil opacity={110} />
    <node name="content">
      <ResultSheet verdict="lost" fan={0.62} width={1230} height={492} y={-10}>
        <node width={1190} height={372}>
          <Slip look="won" width={722} height={372} x={-234}>
            <Avatar picture={PANDA.picture} x={-300} y={124}>
              <Seal text="庄" x={36} y={-26} />
            </Avatar>
            <Crown x={-300} y={176} />
            <Text string={PANDA.nick} fontSize={27} align="left" x={-240} y={148} />
            <node x={-240} y={106} anchorX={0} height={40}>
              <Layout type="row" fit="content" spacing={10} />
              <Tag text="自摸" />
              <Tag text="红胡" />
            </node>
            <Text look="field" string="胡息" x={64} y={150} />
            <Text string="25" fontSize={48} bold x={64} y={106} />
            <Text string="+40" fontSize={62} bold align="right" x={340} y={124}>
              <PointsInk />
            </Text>
            <Groups groups={WON} size={0.5} spacing={40} width={700} y={-60} />
          </Slip>
          <node x={366} y={96}>
            <Loser person={KING} own />
          </node>
          <node x={366} y={-96}>
            <Loser person={FOX} />
          </node>
        </node>
        <Slip width={1190} height={72}>
          <Text look="field" string="余牌 11 张" x={-516} />
          <node x={-430} anchorX={0}>
            <Layout type="row" fit="content" spacing={8} countScale />
            {[0x11, 0x12, 0x13, 0x17, 0x19, 1, 3, 4, 8, 9, 10].map((code) => (
              <ZipaiCard code={code} scale={0.5} />
            ))}
          </node>
        </Slip>
      </ResultSheet>
      <ActionButton mood="jade" text="幸运洗牌" width={214} x={-112} y={-308} />
      <ActionButton text="继续游戏" width={254} height={74} x={146} y={-308} />
    </node>
    <PeekButton hides="../content" x={440} y={-296} />
  </scene>
);
