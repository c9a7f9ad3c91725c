import { expect, it } from "vitest";
import { noParams, type OptionTable } from "./shared/options/table";
import { Hand } from "./shared/options/testing/hand";
import { seeded } from "./shared/random";

/** What the server plays by itself, whatever the game is. */
const COMMON: readonly string[] = [...Object.keys(noParams), "total_ju", "count_limit"];

const tables = import.meta.glob<OptionTable>(["./*/options.ts", "./*/options/*.ts", "!./shared/**"], {
  eager: true,
  import: "default",
});
const code = import.meta.glob<string>(["./*/{rules,server,table}/*.ts", "!./**/*.test.ts"], {
  eager: true,
  import: "default",
  query: "?raw",
});

/** What a game's server and table say. */
const codeBeside = (path: string): string =>
  Object.keys(code)
    .filter((file) => file.split("/")[1] === path.split("/")[1])
    .map((file) => code[file])
    .join("\n")
    // To declare an option, or to say what is usual, is not yet to play by it.
    .replace(/^\s*\w+\??: (number;|-?\d+,)$/gm, "");

const played = Object.entries(tables)
  .map(([path, table]) => [table.name, table, codeBeside(path)] as const)
  .filter(([, , text]) => text);

it.each(played)("%s offers nothing that its game doesn't know", (_, table, text) => {
  const isKnown = (key: string) => COMMON.includes(key) || new RegExp(`\\b${key.trim()}\\b`).test(text);
  const random = seeded(5);
  const one = <T>(list: readonly T[]) => list[Math.floor(random() * list.length)]!;
  const [known, unknown] = [new Set<string>(), new Set<string>()];
  const hand = new Hand(table);
  for (let i = 0; i < 500; i++) {
    const before = hand.sent;
    const thing = one([...hand.choices, ...hand.amounts]);
    if ("on" in thing) hand.pressed(thing);
    else hand.step(thing.key, one([-1, 1]));
    // Some choices decide by what is sent in their place.
    const changed = Object.entries(hand.sent).filter(([key, value]) => value !== before[key]);
    if (changed.length) (changed.some(([key]) => isKnown(key)) ? known : unknown).add(thing.key);
  }
  expect([...unknown].filter((key) => !known.has(key))).toEqual([]);
});
