import type { Amount, Choice, Row, Value } from "./table";

/** What a choice has besides its value and its text. */
type Particulars<Key extends string> = Omit<Partial<Choice<Key>>, "key" | "text">;
type Mark<Key extends string> = readonly [value: Value, text: Choice["text"], particulars?: Particulars<Key>];
type Box<Key extends string, Other extends string> = readonly [
  key: Key,
  text: Choice["text"],
  particulars?: Particulars<Other>,
];
/** The names come from what is written in a row, not from where it stands: so a table knows all of its options. */
type Named<Key extends string> = Row<NoInfer<Key>>;
type RowParticulars = Omit<Partial<Row>, "title" | "kind" | "choices" | "amount">;

/** One of several values of an option, in the order in which they are shown. */
export const radioRow = <Key extends string, Other extends string = never>(
  title: string,
  key: Key,
  marks: readonly Mark<Other>[],
  particulars: RowParticulars = {},
): Named<Key | Other> => ({
  title,
  kind: "radio",
  choices: marks.map(([on, text, more]) => ({ key, on, text, ...more })),
  ...particulars,
});

/** Options that are on or off: 1 and 0, if a box doesn't say otherwise. */
export const checkRow = <Key extends string, Other extends string = never>(
  title: string,
  boxes: readonly Box<Key, Other>[],
  particulars: RowParticulars = {},
): Named<Key | Other> => ({
  title,
  kind: "boxes",
  choices: boxes.map(([key, text, more]) => ({ key, text, on: 1, off: 0, ...more })),
  ...particulars,
});

/** A number to type, or to change step by step. */
export const amountRow = <Key extends string>(
  title: string,
  amount: Amount<Key>,
  particulars: RowParticulars = {},
): Named<Key> => ({ title, kind: "amount", choices: [], amount, ...particulars });

/** Marks for numbers of something: 5分钟, 10分钟. */
export const counted = (unit: string, ...numbers: number[]): readonly (readonly [number, string])[] =>
  numbers.map((number) => [number, `${number}${unit}`]);

export const roundsRow = (...rounds: number[]): Row<"total_ju"> =>
  radioRow("局数", "total_ju", counted("局", ...rounds));

export const playersRow = (...players: number[]): Row<"count_limit"> =>
  radioRow("人数", "count_limit", counted("人", ...players));

/** What every game's dialog has: how the room is dismissed. */
export const advancedRow = checkRow("高级", [["jiesan_type", "全票解散"]], { untold: true });
