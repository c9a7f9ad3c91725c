/** The options of a room in rows that scroll: to choose in the create-room dialog, to read at the table. */
import { type Piece, Text } from "#bundles/kit/basics";
import { TextButton } from "#bundles/kit/buttons";
import { Check, Divider, Radio } from "#bundles/kit/choices";
import { ScrollHints } from "#bundles/kit/lists";
import { FieldBox } from "#bundles/kit/paper";
import { Stepper } from "#bundles/kit/steppers";
import { ink, texts } from "#bundles/kit/theme";
import { RedDot } from "#bundles/kit/values";
import { RuleView } from "#client/rules/rule-view";
import { Button, type Children, EditBox, estimateWidth, Layout, Mask, ref, ScrollView } from "#engine";
import { beginning } from "#games/shared/options/choosing";
import type { Amount, Choice, OptionTable, Row } from "#games/shared/options/table";
import { textOf } from "#games/shared/options/telling";

/** Choices stand in four columns; what is long takes several. */
const COLUMN = 186;
const GAP = 10;
const LABEL = 134;
const WIDTH = LABEL + 4 * (COLUMN + GAP);

/** Where a text begins beside its mark, and how wide it is. */
const TEXT_X = 44;
const widthOf = (text: string): number =>
  estimateWidth(text, { font: "text", size: texts.body.fontSize, bold: false, spacing: 0 });

/** A number to set. Without words of its own, the player may also type it. */
const AmountField = ({ amount, place, ...node }: Piece<{ amount: Amount; place: string }>) => {
  const field = (
    <FieldBox name="value" width={120} height={56}>
      <EditBox
        {...texts.body}
        kind={amount.decimals ? "decimal" : "number"}
        align="center"
        onEnd="onTyped"
        data={place}
      />
    </FieldBox>
  );
  return <Stepper onLess="onLess" onMore="onMore" data={place} {...(!amount.text && { field })} {...node} />;
};

const STEPPER = 236;
const PICK = 92;

/** What stands behind the text of a choice while it holds: a number to set, or a button to choose it or a card. */
const More = ({ choice, place, x }: { choice: Choice; place: string; x: number }) =>
  choice.amount && !choice.amount.listed ? (
    <AmountField name="more" amount={choice.amount} place={place} width={STEPPER} x={x + STEPPER / 2} />
  ) : (
    <TextButton name="more" text="更换" width={PICK} x={x + PICK / 2} onClick="onPick" data={place} />
  );

const ChoicePlace = ({
  row,
  choice,
  text,
  place,
}: {
  row: Row;
  choice: Choice;
  text: string;
  place: string;
}) => {
  const Mark = row.kind === "radio" ? Radio : Check;
  const end = TEXT_X + widthOf(text);
  const tipEnd = end + (choice.tip ? 52 : 0);
  const hasMore = choice.amount || choice.card;
  const needed = tipEnd + (hasMore ? (choice.amount?.listed || choice.card ? PICK : STEPPER) + 12 : 0);
  const columns = Math.ceil((needed + GAP) / (COLUMN + GAP));
  return (
    <Mark
      name={`choice${place.split("/")[1]}`}
      width={columns * (COLUMN + GAP) - GAP}
      onClick="onChoice"
      data={place}
    >
      {choice.tip !== undefined && (
        <node name="tip" x={end + 26} width={56} height={56}>
          <Button onClick="onTip" data={place} />
          <Text string="?" bold color={ink.field} />
        </node>
      )}
      {choice.isNew && <RedDot name="new" x={end + 8} y={13} scale={0.7} />}
      {hasMore && <More choice={choice} place={place} x={tipEnd + 12} />}
    </Mark>
  );
};

const RuleRow = ({ table, row, index }: { table: OptionTable; row: Row; index: number }) => (
  <node name={`row${index}`} width={WIDTH} anchorX={0} anchorY={1}>
    <Layout type="column" fit="content" padding={{ top: 9 }} spacing={9} besides={[ref("label")]} />
    <Text
      name="label"
      look="field"
      string={row.title && `${row.title}：`}
      align="right"
      x={LABEL - 4}
      y={-37}
    />
    <node name="choices" x={LABEL} width={WIDTH - LABEL} anchorX={0}>
      <Layout type="grid" fit="content" spacing={GAP} lineSpacing={2} />
      {row.choices.map((choice, i) => (
        <ChoicePlace
          row={row}
          choice={choice}
          text={textOf(choice, beginning(table))}
          place={`${index}/${i}`}
        />
      ))}
      {row.amount && <AmountField name="amount" amount={row.amount} place={String(index)} width={240} />}
    </node>
    <Divider name="line" width={WIDTH - 20} x={WIDTH / 2} />
  </node>
);

const RuleRows = (table: OptionTable) => (
  <node name="rows" width={WIDTH} anchorX={0} anchorY={1}>
    <Layout type="column" fit="content" />
    {table.rows.map((row, i) => (
      <RuleRow table={table} row={row} index={i} />
    ))}
  </node>
);

/** The `RuleView` is on "content". `corner` stands there at the right end of the first row, and scrolls with it. */
export const RuleList = ({ height = 500, corner, children, ...node }: Piece<{ corner?: Children }>) => (
  <node width={WIDTH} height={height} {...node}>
    <Mask />
    <ScrollView content={ref("content")} />
    <node name="content" x={-WIDTH / 2} width={WIDTH} anchorX={0} anchorY={1}>
      <Layout type="column" fit="content" besides={corner ? [ref("corner")] : []} />
      <RuleView rows={RuleRows} />
      {corner && (
        <node name="corner" x={WIDTH - 16} y={-40} anchorX={1}>
          {corner}
        </node>
      )}
    </node>
    <ScrollHints width={WIDTH} height={height} />
    {children}
  </node>
);
