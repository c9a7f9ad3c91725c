/** How a round ended: a row for each player, the winner's in gold, and a button to see the table again. */
import eyes from "icon:fluent-emoji-flat/eyes";
import {
  type Children,
  Component,
  estimateWidth,
  Label,
  Layout,
  type Node,
  onTouch,
  type Picture,
  ref,
  type Timer,
} from "#engine";
import { type Piece, Text } from "./basics";
import { IconButton } from "./buttons";
import { ResultFan, type VerdictName } from "./fan";
import { Petals, Rays } from "./festive";
import { iconPicture } from "./icons";
import { Crown, Tag } from "./marks";
import { Panel, Ribbon } from "./paper";
import { Avatar } from "./players";
import { Slip } from "./slips";
import { ink, sides } from "./theme";
import { Seal } from "./values";

/** Colours the points on its node: what is lost begins with a minus; nothing won, or not played, is no win. */
export class PointsInk extends Component {
  override update(): void {
    const label = this.node.need("", Label);
    label.color = /^[0—]$/.test(label.string)
      ? ink.quiet
      : /^[-−]/.test(label.string)
        ? sides.lost
        : sides.won;
  }
}

const ROW = 104;

/** Gives the row of a winner more room, as soon as its golden ground is shown. What stands alone stands in the middle. */
class RowLook extends Component {
  height = ROW;

  override update(): void {
    const { node } = this;
    const ground = node.need("bg_win");
    const won = ground.active;
    const hasMore = ["pochan", "fengding"].some((name) => node.need(name).active);
    const score = node.need("lbscore", Label);
    node.height = ground.height = won ? this.height + 22 : this.height;
    node.need("head").scale = won ? 1.12 : 1;
    node.need("crown").active = won;
    score.fontSize = won ? 62 : 46;
    node.need("lbnick").y = node.need("total", Label).string ? 17 : 0;
    node.need("lbdes").y = Math.max(-29, 21 - node.height / 2);
    score.node.y = hasMore || node.need("lbdes", Label).string ? 14 : 0;
  }
}

/**
 * A player's result. Cards lie on "cards", kinds of win on "tags"; "own", "bg_win", "zhuang", "pochan" and "fengding"
 * are shown as they apply.
 */
export const ResultRow = ({
  picture = null,
  nick = "",
  total = "",
  score = "",
  remark = "",
  won = false,
  own = false,
  banker = false,
  bankrupt = false,
  capped = false,
  cards,
  tags,
  head,
  width = 852,
  height = ROW,
  children,
  ...node
}: Piece<{
  picture?: Picture | null;
  nick?: string;
  /** Below the name: what the player has now. */
  total?: string;
  score?: string;
  /** Below the score. */
  remark?: string;
  won?: boolean;
  own?: boolean;
  banker?: boolean;
  bankrupt?: boolean;
  capped?: boolean;
  cards?: Children;
  tags?: Children;
  /** What goes on the portrait. */
  head?: Children;
}>) => {
  const [left, right] = [-width / 2, width / 2];
  return (
    <Slip width={width} height={height} {...node}>
      <RowLook height={height} />
      <Slip name="own" look="own" width={width} height={height} active={own} />
      <Slip name="bg_win" look="won" width={width} height={height} active={won} />
      <Avatar name="head" picture={picture} width={80} x={left + 60}>
        {head}
        <Seal name="zhuang" text="庄" x={32} y={27} active={banker} />
      </Avatar>
      <Crown name="crown" x={left + 60} y={50} active={won} />
      <Text name="lbnick" string={nick} fontSize={27} y={17} {...line(left + 122, 134)} />
      <Text name="total" look="note" string={total} fontSize={22} y={-18} {...line(left + 122, 134)} />
      <node name="cards" x={left + 262}>
        {cards}
      </node>
      <node name="tags" x={left + 300} anchorX={0} height={44}>
        <Layout type="row" fit="content" spacing={10} />
        {tags}
      </node>
      <Text name="lbscore" string={score} fontSize={46} bold align="right" x={right - 24} y={14}>
        <PointsInk />
      </Text>
      <Text name="lbdes" look="note" string={remark} fontSize={22} align="right" x={right - 24} y={-29} />
      <Tag name="pochan" text="破产" mood="night" height={34} x={right - 58} y={-30} active={bankrupt} />
      <Tag name="fengding" text="封顶" mood="amber" height={34} x={right - 58} y={-30} active={capped} />
      {children}
    </Slip>
  );
};
const line = (x: number, width: number) =>
  ({ x, width, height: 36, align: "left", overflow: "shrink" }) as const;

/** Ends without a winner to cheer: their names, the fan behind them, and what it says. */
const QUIET_ENDS = [
  ["lost", "lost", "惜败"],
  ["drawn", "drawn", "平局"],
  ["nobody", "drawn", "流局"],
  ["apart", "drawn", "结算"],
] as const;

/**
 * The sheet with the rows, which lie on "ly", and what rises behind it: one of "won", "lost", "drawn", "nobody" and
 * "apart" is shown.
 */
export const ResultSheet = ({
  title,
  verdict = "won",
  fan = 1,
  width = 900,
  height = 404,
  children,
  ...node
}: Piece<{
  title?: string;
  verdict?: VerdictName | "nobody" | "apart";
  /** Its size: a high sheet leaves little room above. */
  fan?: number;
}>) => (
  <node width={width} height={height} {...node}>
    <node name="won" y={height / 2} active={verdict === "won"}>
      <Rays y={-72} />
      <Petals y={-height / 2} />
      <ResultFan verdict="won" title="胜利" scale={fan} />
    </node>
    {QUIET_ENDS.map(([name, look, words]) => (
      <ResultFan
        name={name}
        verdict={look}
        title={words}
        scale={fan}
        y={height / 2}
        active={verdict === name}
      />
    ))}
    <Panel corners="plain" width={width} height={height} />
    <node name="ly" width={width - 48} height={height - 40} y={title === undefined ? 0 : -8}>
      <Layout type="column" align="center" spacing={9} />
      {children}
    </node>
    {title !== undefined && (
      <Ribbon name="ribbon" title={title} width={ribbonFor(title)} y={height / 2 - 2} />
    )}
  </node>
);

/** Titles with a number in them are shorter than they have characters. */
const ribbonFor = (title: string): number =>
  Math.max(300, estimateWidth(title, { font: "title", size: 32, spacing: 8, bold: false }) + 90);

/** Makes something invisible as long as a finger rests on its node. */
class HidesWhileHeld extends Component {
  what: Node | null = null;

  #touches: Timer | null = null;

  override onEnable(): void {
    const show = (visible: boolean) => () => {
      this.what!.opacity = visible ? 255 : 0;
    };
    this.#touches = onTouch(this.node, { start: show(false), end: show(true), cancel: show(true) });
  }

  override onDisable(): void {
    this.#touches?.stop();
    this.what!.opacity = 255;
  }
}

const look = iconPicture(eyes);

/** Shows the table behind a result while it is held. `hides` leads from this button to what is in the way. */
export const PeekButton = ({ hides, children, ...node }: Piece<{ hides: string }>) => (
  <IconButton icon={look} caption="按住看桌面" width={64} {...node}>
    <HidesWhileHeld what={ref(hides)} />
    {children}
  </IconButton>
);
