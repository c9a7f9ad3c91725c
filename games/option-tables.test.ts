/*
 * Runs one suite over each table of options in the imported list. Its centre is `check`, which
 * takes a set of options and tests what must hold on the screen, in what is sent, and in what is
 * read back. Two tests feed it, one with random presses, the other with saved choices that no
 * longer fit. The last test compares the tables with one another.
 */
import { describe, expect, it } from "vitest";
import { optionTables } from "./option-tables";
import { beginning, isChosen, isOpen, isShown, keysOf, settled } from "./shared/options/choosing";
import { refusedOption } from "./shared/options/refusing";
import { roomOptions } from "./shared/options/sending";
import { is, type Options, type OptionTable } from "./shared/options/table";
import { Hand } from "./shared/options/testing/hand";
import { seeded } from "./shared/random";

/** What the player can see and what of it holds. */
const picture = (table: OptionTable, options: Options) => {
  const { chosen, amounts } = new Hand(table, options);
  return [...chosen, ...amounts.map(({ key }) => `${key} ${options[key]}`)];
};

/** Reads nothing but what the table knows: a misspelt name would otherwise never hold. */
const strict = (table: OptionTable, options: Options): Options => {
  const keys = keysOf(table);
  // Only reads by key are watched, and each goes through `get`. A misspelt name in a condition
  // throws here with the table's name instead of quietly yielding undefined.
  return new Proxy(options, {
    get: (target, key: string) => {
      if (!keys.has(key)) throw new Error(`${table.name} asks for ${key}, which it doesn't have`);
      return target[key];
    },
  });
};

describe.each(optionTables.map((table) => [table.name, table] as const))("%s", (_, table) => {
  const radios = table.rows.filter(({ kind }) => kind === "radio");

  /** What must hold whatever the player does. */
  const check = (options: Options) => {
    const known = strict(table, options);
    for (const row of table.rows)
      for (const choice of row.choices) {
        // The results of these calls are dropped. They run only so that the conditions read their
        // options through the proxy.
        isShown(row, choice, known);
        isOpen(choice, known);
        is(choice.excludes ?? choice.key)(known);
      }
    for (const row of radios) {
      const marks = row.choices.filter((mark) => isShown(row, mark, options));
      const set = marks.filter((mark) => isChosen(mark, options));
      // A row with three visible marks must have exactly one set, and a row with none visible must
      // have none, hence the minimum.
      expect(set.length, `marks in the row ${row.title} ${row.choices[0]!.key}`).toBe(
        Math.min(1, marks.length),
      );
    }
    // Settling must change nothing here: options reached by pressing are already settled.
    expect(settled(table, options)).toEqual(options);
    const { sent } = new Hand(table, options);
    // Whoever reads the room at the table sees what its creator saw, and no dialog offers what a server must refuse.
    expect(picture(table, beginning(table, sent))).toEqual(picture(table, options));
    expect(refusedOption(table, sent)).toBeUndefined();
    // The server reads them again when a room is opened again, and when its replay is watched.
    const read = roomOptions(table, sent);
    // The first reading may still convert or fill in values, but a second one must not alter them.
    expect(roomOptions(table, read)).toEqual(read);
    expect(refusedOption(table, read)).toBeUndefined();
  };

  it("shows whole rules, whatever is pressed", () => {
    // The fixed seed repeats the same presses on each run, so a failure can be reproduced.
    const random = seeded(5);
    const one = <T>(list: readonly T[]) => list[Math.floor(random() * list.length)]!;
    const hand = new Hand(table);
    check(hand.options);
    for (let i = 0; i < 300; i++) {
      const { amounts, choices } = hand;
      // Amounts and choices are fetched anew in each round, since a press can change what there
      // is. With no amounts the move is always a press.
      if (amounts.length && random() < 0.2) hand.step(one(amounts).key, random() < 0.5 ? 1 : -1);
      else hand.pressed(one(choices));
      check(hand.options);
    }
    check(hand.reset().options);
  });

  it("finds the choices of the last time, also those of an older version", () => {
    const { options } = new Hand(table).reset();
    const saved = JSON.parse(JSON.stringify(options));
    expect(beginning(table, saved)).toEqual(options);
    const [gone] = Object.keys(saved);
    // Three kinds of stale data at once: a key without its value, a key that the table lacks, and
    // a count given as text.
    const older = { ...saved, [gone!]: undefined, of_old: 1, count_limit: "99" };
    const found = beginning(table, older);
    check(found);
    expect(found).not.toHaveProperty("of_old");
  });

  it("sends no auto-play as none, and a delay as it was chosen", () => {
    const row = table.rows.find(({ title }) => title === "托管");
    for (const mark of row?.choices ?? []) {
      const { sent } = new Hand(table).pressed(mark);
      // The first mark of the row stands for no auto-play and must send 0; the others must send 1.
      expect(sent.tuo_guan).toBe(Number(mark !== row!.choices[0]));
      if (mark.key === "auto_time") expect(sent.auto_time).toBe(mark.on);
    }
  });
});

it("each game has one table, and each table a name of its own", () => {
  const games = optionTables.flatMap((table) => table.games);
  // A game listed twice shrinks the set: three entries with one repeated give 2 against 3.
  expect(new Set(games).size).toBe(games.length);
  expect(new Set(optionTables.map(({ name }) => name)).size).toBe(optionTables.length);
});
