/** What a player can do now: the row of buttons in the middle, with the clock among them, and the words that follow. */
import { ClipPlayer, Layout, type Node, picture, ref, tween } from "#engine";
import { Image, type Piece, Text } from "./basics";
import { ink } from "./theme";

/**
 * Whatever is shown in it moves together in the middle. Its children are the buttons and a `Dial`; `turn` is where words
 * beside them tell the player that everybody waits for them.
 */
export const MoveRow = ({ turn, children, ...node }: Piece<{ turn?: { x?: number; y?: number } }>) => (
  <node name="OperationBtnManager0" width={1000} height={76} {...node}>
    <Layout type="row" align="center" spacing={24} {...(turn && { besides: [ref("yourTurn")] })} />
    {children}
    {turn && (
      <Text
        name="yourTurn"
        look="caption"
        string="轮到您了"
        fontSize={34}
        color={ink.score}
        active={false}
        {...turn}
      >
        <ClipPlayer clips={{ beat }} autoPlay="beat" />
      </Text>
    )}
  </node>
);

/** Once a second. */
const beat = (node: Node) =>
  tween(node).to(0.2, { scale: 1.1 }, "quadOut").to(0.3, { scale: 1 }, "quadIn").delay(0.5);

/**
 * Words over the table, in brush letters: quiet ones for who passes (不要, 过), golden ones for what changes the round
 * (胡, 炸弹). Its player bursts them in with the clip "burst", after which they are gone.
 */
export const Call = ({
  text = "",
  great = false,
  children,
  ...node
}: Piece<{ text?: string; great?: boolean }>) => (
  <Text look={great ? "shout" : "call"} string={text} {...node}>
    <ClipPlayer />
    {children}
  </Text>
);

const dashes = picture({
  width: 720,
  height: 4,
  draw: ({ canvas }) => {
    canvas.strokeStyle = "rgba(255, 233, 176, .8)";
    canvas.lineWidth = 3;
    canvas.lineCap = "round";
    canvas.setLineDash([16, 14]);
    canvas.beginPath();
    canvas.moveTo(2, 2);
    canvas.lineTo(718, 2);
    canvas.stroke();
  },
});

/** The player's cards are played when they are dragged over it. */
export const PlayLine = ({ children, ...props }: Piece) => (
  <Image picture={dashes} active={false} {...props}>
    <Text name="hint" look="caption" string="松手出牌" fontSize={26} y={26} />
    {children}
  </Image>
);
