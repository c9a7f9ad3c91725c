/*
 * Shows the end of a round with a slip of its own for the winner and common result rows for the
 * other three, whose tiles go into the place for cards. Two nested row layouts set the tiles: the
 * inner one joins a group, the outer one keeps 16 between groups. All that hides the table lies in
 * "content", which the peek button finds by its path and makes invisible; the button stands beside
 * that node, or it would vanish under the finger. The sheet reaches up to 236 of 360, which leaves
 * 124 for the fan.
 */
import { Layout } from "#engine";
import { type Piece, Text, Veil } from "../basics";
import { ActionButton } from "../buttons";
import { MahjongTile } from "../cards/shown";
import { MahjongDesk } from "../felt";
import { Glow } from "../festive";
import { Crown, Tag } from "../marks";
import { Avatar } from "../players";
import { PeekButton, PointsInk, ResultRow, ResultSheet } from "../results";
import { Slip } from "../slips";
import { RoomBar } from "../table-bars";
import { Seal } from "../values";
import { FOX, KING, PANDA, TIGER } from "./sample";

/** Melds and hand of a player, with a gap between them. */
const Tiles = ({ groups, size = 0.7, ...node }: Piece<{ groups: readonly number[][]; size?: number }>) => (
  <node anchorX={0} {...node}>
    <Layout type="row" fit="content" spacing={16} />
    {groups.map((codes) => (
      <node>
        <Layout type="row" fit="content" countScale />
        {codes.map((code) => (
          <MahjongTile code={code} scale={size} />
        ))}
      </node>
    ))}
  </node>
);

/** The winner's tiles need a row of their own. */
const Winner = () => (
  <Slip look="won" width={1190} height={164}>
    <Avatar {...KING} x={-536} y={8}>
      <Seal text="庄" x={36} y={-26} />
    </Avatar>
    <Crown x={-536} y={62} />
    <Text string={KING.nick} x={-536} y={-60} />
    <node x={-456} y={54} anchorX={0} height={40}>
      <Layout type="row" fit="content" spacing={10} />
      <Tag text="自摸" />
      <Tag text="清一色" />
      <Tag text="中鸟 ×1" />
    </node>
    <Tiles
      groups={[
        [25, 25, 25],
        [17, 18, 18, 18, 19, 19, 20, 22, 23, 24],
      ]}
      size={0.74}
      x={-456}
      y={-22}
    />
    <Glow x={370} y={0} width={150} height={190} />
    <MahjongTile code={21} scale={0.88} x={370} y={0}>
      <Seal text="胡" x={34} y={44} scale={1.12} />
    </MahjongTile>
    <Text string="+42" fontSize={62} bold align="right" x={572} y={10}>
      <PointsInk />
    </Text>
  </Slip>
);

/**
 * Each hand has thirteen tiles, however they are grouped: 3 + 10, 3 + 3 + 7, or 13 in one. A hand
 * without melds is still a list within a list, as the gaps come from the outer one. The groups are
 * taken out before the rest is spread on the row. Three times −14 makes the winner's +42.
 */
const OTHERS = [
  {
    ...PANDA,
    groups: [
      [3, 3, 3],
      [5, 6, 7, 33, 34, 35, 38, 38, 40, 41],
    ],
  },
  {
    ...TIGER,
    groups: [
      [38, 38, 38],
      [6, 7, 8],
      [4, 5, 8, 8, 39, 40, 41],
    ],
  },
  { ...FOX, groups: [[1, 1, 2, 4, 6, 7, 9, 17, 20, 33, 37, 37, 41]] },
];

/** A mahjong round: the hands are wide, so the fan is small. */
export default (
  <scene name="MahjongResultScreen" width={1280} height={720}>
    <MahjongDesk />
    <RoomBar room="房号 471 902" round="第 1/8 局" time="21:47" x={-624} y={323} />
    <Veil opacity={110} />
    <node name="content">
      <ResultSheet fan={0.62} width={1230} height={492} y={-10}>
        <Winner />
        {OTHERS.map(({ groups, ...person }) => (
          <ResultRow
            {...person}
            score="−14"
            width={1190}
            height={88}
            cards={<Tiles groups={groups} size={0.68} />}
          />
        ))}
      </ResultSheet>
      <ActionButton mood="jade" text="分享" width={178} x={-60} y={-308} />
      <ActionButton text="继续游戏" width={254} height={74} x={186} y={-308} />
    </node>
    <PeekButton hides="../content" x={440} y={-296} />
  </scene>
);
