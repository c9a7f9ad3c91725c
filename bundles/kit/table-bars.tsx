/** What stands at the edges of every table: the bar of the room, and the round buttons. */
import { type Children, Component, director, Layout, type Node, ref, type Timer } from "#engine";
import { type Piece, type Pressed, Text } from "./basics";
import { IconButton } from "./buttons";
import { icons } from "./icons";
import { Tag } from "./marks";
import { NightBar } from "./night";
import { Cell } from "./values";

/**
 * Room, round and time in the upper left corner, as long as what is shown of them. A gold table has the name of its
 * level there in place of the room.
 */
export const RoomBar = ({
  name = "lefttop",
  room = "",
  level = "",
  round = "",
  time = "",
  battery = null,
  replay = false,
  children,
  ...node
}: Piece<{
  room?: string;
  level?: string;
  round?: string;
  time?: string;
  battery?: number | null;
  replay?: boolean;
}>) => (
  <NightBar name={name} anchorX={0} {...node}>
    <Layout type="row" fit="content" padding={{ left: 30, right: 30 }} spacing={26} />
    <Text name="RoomNumber" look="number" string={room} active={room !== ""} {...LINE} />
    <node name="ly" height={46}>
      <Layout type="row" fit="content" spacing={26} />
      <Text name="gamename" look="number" string={level} active={level !== ""} {...LINE} />
      <Text name="RoundInfo" look="light" string={round} active={round !== ""} {...LINE} />
      <node name="SystemTime" height={46} active={time !== ""}>
        <Layout type="row" fit="content" spacing={10} />
        <Text name="time" look="lightQuiet" string={time} {...LINE} />
        <Cell name="battery" progress={battery ?? 0} active={battery !== null} />
      </node>
    </node>
    {replay && <Tag name="replay" text="回放" height={34} />}
    {children}
  </NightBar>
);
const LINE = { fontSize: 22 };

/** Keeps the upper buttons beside what a host lays over the corner. */
class CornerRow extends Component {
  buttons: readonly Node[] = [];

  #moved = 0;
  #resized: Timer | null = null;

  override onEnable(): void {
    this.#resized = director.resized.add(this.#move);
    this.#move();
  }

  override onDisable(): void {
    this.#resized?.stop();
  }

  #move = (): void => {
    const way = director.cornerWidth();
    for (const button of this.buttons) button.x += this.#moved - way;
    this.#moved = way;
  };
}

/**
 * The round buttons along the right edge, from its middle: rules and menu at the top, what players say and do for their
 * luck within reach of the thumb. What each of them takes goes on its button; there is a microphone only where it takes
 * something.
 */
export const TableButtons = ({
  name = "right",
  rules,
  menu,
  voice,
  voip,
  pray,
  chat,
  chatY = -138,
  chatAtTop,
  children,
  ...node
}: Piece<
  Partial<Record<"rules" | "menu" | "voice" | "voip" | "pray" | "chat", Piece<Pressed>>> & {
    /** The lower end of the column, where a seat stands in its usual place. */
    chatY?: number;
    /** Beside the others in place of that, where cards reach up the edge; what holds it there on every screen. */
    chatAtTop?: Children;
  }
>) => (
  <node name={name} {...node}>
    <CornerRow
      buttons={[
        ref("btn_wanfa"),
        ref("btn_more"),
        ...(chatAtTop ? [ref("chat")] : voip ? [ref("chat/VoipChat")] : []),
      ]}
    />
    <IconButton name="btn_wanfa" icon={icons.page} x={-114} y={320} {...rules} />
    <IconButton name="btn_more" icon={icons.gear} x={-44} y={320} {...menu} />
    <node
      name="chat"
      {...(chatAtTop ? { x: -156, y: 320, height: 56, anchorX: 1 } : { x: -44, y: chatY, anchorY: 0 })}
    >
      <Layout
        type={chatAtTop ? "row" : "column"}
        fit="content"
        spacing={chatAtTop ? 14 : 12}
        besides={voip && !chatAtTop ? [ref("VoipChat")] : []}
      />
      {voice && <IconButton name="Voice" icon={icons.microphone} {...voice} />}
      {/* A fourth one in the column would reach under a seat. */}
      {voip && (
        <IconButton
          name="VoipChat"
          icon={icons.headphone}
          x={-140}
          y={chatAtTop ? 0 : 320 - chatY}
          {...voip}
        />
      )}
      {pray && <IconButton name="Pray" icon={icons.incense} {...pray} />}
      <IconButton name="btn_n_news" icon={icons.speech} {...chat} />
      {chatAtTop}
    </node>
    {children}
  </node>
);
