/** The table that the sample screens share, and the people at it. */
import fox from "icon:fluent-emoji-flat/fox";
import panda from "icon:fluent-emoji-flat/panda";
import king from "icon:fluent-emoji-flat/prince";
import tiger from "icon:fluent-emoji-flat/tiger-face";
import { Component, director, ref } from "#engine";
import type { Piece } from "../basics";
import { PokerCard } from "../cards/shown";
import { Felt } from "../felt";
import { portrait } from "../players";
import { Seat } from "../seats";
import { RoomBar, TableButtons } from "../table-bars";

export const FOX = { nick: "衡山听雨", picture: portrait(fox) };
export const PANDA = { nick: "湘水渔翁", picture: portrait(panda) };
export const KING = { nick: "橘子洲头", picture: portrait(king) };
export const TIGER = { nick: "岳麓", picture: portrait(tiger) };

/** From a panel beside the table. */
export const CHAT_BUTTON = ref("../GameTable/right/chat/btn_n_news");

/** Keeps its node as far from the left or right edge of any screen as it is from that of the design area. */
export class AtSide extends Component {
  side: -1 | 1 = 1;

  override onLoad(): void {
    this.node.x += (this.side * (director.visible.width - 1280)) / 2;
  }
}

/** Poker cards in a row, each covering three quarters of the one before. */
export const Cards = ({
  codes,
  step = 76,
  small = false,
  ...node
}: Piece<{ codes: readonly number[]; step?: number; small?: boolean }>) => (
  <node scale={small ? 0.62 : 1} {...node}>
    {codes.map((code, i) => (
      <PokerCard code={code} x={(i - (codes.length - 1) / 2) * step} />
    ))}
  </node>
);

const HAND = [0x3d, 0x2d, 0x2c, 0x1b, 0x2a, 0x3a, 0x09, 0x18, 0x27, 0x36, 0x05, 0x14, 0x24, 0x33];

/** A poker table with three players. */
export const SampleTable = ({
  scores = ["+49", "+9", "−58"],
  hand = HAND,
  room = { room: "房号 683 201", round: "第 4/8 局", time: "21:47" },
  children,
}: Piece<{ scores?: readonly string[]; hand?: readonly number[]; room?: Parameters<typeof RoomBar>[0] }>) => (
  <node name="GameTable">
    <Felt title="跑得快" />
    <Cards name="HandCardManager0" codes={hand} y={-274} />
    <RoomBar x={-624} y={323} {...room}>
      <AtSide side={-1} />
    </RoomBar>
    {!room.replay && (
      <TableButtons x={640} voice={{}}>
        <AtSide side={1} />
      </TableButtons>
    )}
    <Seat name="Player0" {...KING} score={scores[0]!} x={-556} y={-88}>
      <AtSide side={-1} />
    </Seat>
    <Seat name="Player1" at="right" {...PANDA} score={scores[2]!} marks={["zhuang"]} x={556} y={164}>
      <AtSide side={1} />
    </Seat>
    <Seat name="Player2" {...FOX} score={scores[1]!} x={-556} y={164}>
      <AtSide side={-1} />
    </Seat>
    {children}
  </node>
);
