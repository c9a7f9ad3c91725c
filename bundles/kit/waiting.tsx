/** What a private table shows before its first round: the way here, what is played, and by which special rules. */
import { estimateWidth, Layout, ref } from "#engine";
import { Fill, type Piece, type Pressed, Text } from "./basics";
import { TextButton } from "./buttons";
import { Divider } from "./choices";
import { Panel, Ribbon } from "./paper";
import { Slip } from "./slips";
import { paper, sides } from "./theme";

const WIDTH = 800;
const INNER = 700;
/** A fact has room for four signs. */
const FACT = 200;
const RULE = { size: 25, sides: 20, gap: 14 };

/** A big fact: 8局, 4人. Up to four stand side by side, with a line between them. */
const Fact = ({ text, width, first }: { text: string; width: number; first: boolean }) => (
  <node name="fact" width={width} height={64}>
    <Fill name="line" width={2} height={38} x={-width / 2} color={paper.line} active={!first} />
    <Text name="text" string={text} fontSize={38} bold width={width - 32} height={56} overflow="shrink" />
  </node>
);

/** A special rule in a box that is as long as its words. */
const RuleTag = ({ text = "", children, ...node }: Piece<{ text?: string }>) => (
  <Slip name="rule" height={50} {...node}>
    <Layout type="row" fit="content" padding={{ left: RULE.sides, right: RULE.sides }} />
    <Text name="text" string={text} fontSize={RULE.size} />
    {children}
  </Slip>
);

const LINES = 2;

/** The rules that two lines hold. Whoever wants to know all of them finds them behind a button of the table. */
function fitting(rules: readonly string[]): readonly string[] {
  let [line, room] = [1, INNER];
  for (const [i, rule] of rules.entries()) {
    const width =
      estimateWidth(rule, { font: "text", size: RULE.size, bold: false, spacing: 0 }) + 2 * RULE.sides;
    if (width > room) {
      if (line === LINES) return [...rules.slice(0, i - 1), "……"];
      [line, room] = [line + 1, INNER];
    }
    room -= width + RULE.gap;
  }
  return rules;
}

/** Hangs from its upper edge and is as high as its rules need. */
export const WaitingCard = ({
  game,
  room,
  facts,
  rules,
  copy = {},
  children,
  ...node
}: Piece<{
  game: string;
  room: string;
  facts: readonly string[];
  rules: readonly string[];
  /** What its button does. */
  copy?: Pressed;
}>) => (
  <Panel width={WIDTH} anchorY={1} {...node}>
    <Layout
      type="column"
      fit="content"
      across="center"
      padding={{ top: 38, bottom: 40 }}
      spacing={14}
      besides={[ref("ribbon")]}
    />
    <node name="way" width={INNER} height={96}>
      <Text look="field" string="房号" fontSize={28} x={-262} />
      <Text name="room" string={room} fontSize={80} bold color={sides.won} x={-30} />
      <TextButton name="copy" text="复制" x={218} width={120} {...copy} />
    </node>
    <Divider width={INNER} />
    <node name="facts" width={INNER} height={64}>
      <Layout type="row" align="center" />
      {facts.map((text, i) => (
        <Fact text={text} width={Math.min(FACT, INNER / facts.length)} first={i === 0} />
      ))}
    </node>
    <node name="rules" width={INNER}>
      <Layout type="grid" fit="content" align="center" spacing={RULE.gap} lineSpacing={10} />
      {fitting(rules).map((text) => (
        <RuleTag text={text} />
      ))}
    </node>
    <Ribbon name="ribbon" title={game} titleName="game" y={0} />
    {children}
  </Panel>
);
