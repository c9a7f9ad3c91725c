import type { RoomParams } from "#protocol/bodies/rooms";
import type { AllGameID } from "#protocol/const";

/** What an option is set to, as it travels. */
export type Value = number | boolean;
/** Options by the names that they have in messages. */
export type Options = Readonly<Record<string, Value>>;
export type Test = (options: Options) => boolean;
type Change = (options: Options) => Options;

/** A number that the player sets: typed, in steps, or from a list. */
export interface Amount<Key extends string = string> {
  key: Key;
  least: number;
  most: number;
  step: number;
  decimals?: number;
  /** One step beyond the most there is no limit any more. */
  endless?: boolean;
  /** What it begins with, if not with the least. */
  usual?: number;
  /** How it's written; without it the player may also type. */
  text?: (amount: number) => string;
  /** How the table tells it, where its row's name says too little. */
  told?: (amount: number) => string;
  /** Chosen from a list of all that is possible. */
  listed?: boolean;
  /** Travels as it is although nobody sees it; otherwise it's 0 then. */
  keeps?: boolean;
}

/** One thing to choose: a mark of a radio row, or a box. */
export interface Choice<Key extends string = string> {
  key: Key;
  text: string | ((options: Options) => string);
  /** What the option is when this is chosen. */
  on: Value;
  /** What a box writes when it isn't ticked. Marks have none. */
  off?: Value;
  /** The choice is there only while this holds. */
  when?: Test;
  /** The box can be ticked only while this holds. */
  usable?: Test;
  /** The box is ticked while this holds, and stays so. */
  fixed?: Test;
  /** Holds while this does, although nobody is asked: only who reads the rules of a room finds it there then. */
  given?: Test;
  /** Ticking one of the two boxes clears the other. */
  excludes?: string;
  /** A number that belongs to the choice. */
  amount?: Amount<Key>;
  /** The box stands for a card, which the player may change. This gives the card that it begins with. */
  card?: (options: Options) => number;
  /** Is what one expects: nobody tells it at the table. */
  untold?: boolean;
  /** What the table tells in place of its text, where players have to know more. */
  told?: string;
  /** Can be read behind a question mark. */
  tip?: string;
  /** Is told to whoever chooses it. */
  hint?: string;
  isNew?: boolean;
}

/** A row of the create-room dialog. */
export interface Row<Key extends string = string> {
  title: string;
  /** Of a radio row, one choice holds; boxes are ticked one by one; an amount stands alone. */
  kind: "radio" | "boxes" | "amount";
  choices: readonly Choice<Key>[];
  amount?: Amount<Key>;
  /** The row is there only while this holds. */
  when?: Test;
  /** What holds when the chosen mark is there no more, if not the first one. */
  otherwise?: Value | ((options: Options) => Value);
  /** Travels as it is although nobody sees it; otherwise it's 0 then. */
  keeps?: boolean;
  /** What the row adds to the request. */
  sends?: Change;
  /** Says nothing about the way in which the game is played. */
  untold?: boolean;
}

/** What can be chosen for a private room of a game. */
export interface OptionTable<Key extends string = string> {
  /** The device remembers the player's choices under this name. */
  name: string;
  games: readonly AllGameID[];
  rows: readonly Row<Key>[];
  /**
   * What holds before the player has chosen, where that isn't the first mark of a row or an empty box. What no row
   * knows travels as it stands here.
   */
  usual?: Options;
  /** Where the reset leads elsewhere. */
  reset?: Options;
  /** What the request adds to the options, or says in their place. */
  sends?: Change;
  /** For games that send their rounds among the params: the number that stands beside them, whatever was chosen. */
  roundsBeside?: number;
  /** Fields of the request that repeat some params. */
  beside?: (params: Options) => Readonly<Record<string, Value | undefined>>;
}

export const optionTable = <Key extends string, Usual extends string = never, Sent extends string = never>(
  table: OptionTable<Key> & {
    usual?: Readonly<Record<Usual, Value>>;
    sends?: (options: Options) => Readonly<Partial<Record<Sent, Value>>>;
  },
): OptionTable<Key | Usual | Sent> => table;

/** None where a table no longer says which options it has: then nobody could misspell one. */
type KeyOf<Table> = Table extends OptionTable<infer Key> ? (string extends Key ? never : Key) : never;

/** The options of a room with this table, as the rules read them: all are there, and all are numbers. */
export type ParamsOf<Table extends OptionTable> = Readonly<Record<KeyOf<Table>, number>>;

/** The same for a family whose variants have tables of their own: a room has the options of one of them. */
export type FamilyParamsOf<Table extends OptionTable> = Readonly<Partial<Record<KeyOf<Table>, number>>>;

/** The options that every room has, as long as nobody has chosen any. */
export const noParams: RoomParams = { jiesan_type: 0, tuo_guan: 0, auto_time: 0, voip_chat: 0, close_mic: 0 };

/** True while the option has one of these values. */
export const is =
  (key: string, ...values: Value[]): Test =>
  (options) =>
    values.includes(options[key] ?? 0);

export const not =
  (test: Test): Test =>
  (options) =>
    !test(options);

export const all =
  (...tests: Test[]): Test =>
  (options) =>
    tests.every((test) => test(options));

export const players = (...counts: number[]): Test => is("count_limit", ...counts);
