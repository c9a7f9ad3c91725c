/*
 * Checks who gets a tile that several seats want, without a table or a round. A row names the
 * case, says whether several may win, and lists the offers by seat, the answers in the order they
 * come in, and the seats granted in the end. `undefined` means that an answer is still awaited, an
 * empty list that nobody takes the tile.
 */
import { expect, it } from "vitest";
import { MahjongOperationType } from "../rules/operations";
import { Claims } from "./claims";

type Kind = "CHI_HU" | "PENG" | "LEFT" | "GANG_MING";
/**
 * The tile is the same throughout, since claims are ranked by action and seat alone.
 */
const offer = (kind: Kind) => ({ action_id: MahjongOperationType[`WIK_${kind}`], relevant_card: 5 });

/** Seat 2 has given the tile to three others: 3 comes next, then 0 and 1. */
it.each<[string, boolean, Record<number, Kind[]>, [number, Kind | null][], number[] | undefined]>([
  ["a peng comes before a run", true, { 3: ["LEFT"], 1: ["PENG"] }, [[3, "LEFT"]], undefined],
  ["a peng needs no run's answer", true, { 3: ["LEFT"], 1: ["PENG"] }, [[1, "PENG"]], [1]],
  [
    "a run waits for the others",
    true,
    { 3: ["LEFT"], 1: ["PENG"] },
    [
      [3, "LEFT"],
      [1, null],
    ],
    [3],
  ],
  [
    "nobody wants it",
    true,
    { 3: ["LEFT"], 1: ["PENG"] },
    [
      [3, null],
      [1, null],
    ],
    [],
  ],
  ["a win waits for other wins", true, { 3: ["CHI_HU"], 1: ["CHI_HU"] }, [[3, "CHI_HU"]], undefined],
  [
    "all wins stand",
    true,
    { 3: ["CHI_HU"], 1: ["CHI_HU"] },
    [
      [1, "CHI_HU"],
      [3, "CHI_HU"],
    ],
    [3, 1],
  ],
  ["the next one's win stands", false, { 3: ["CHI_HU"], 1: ["CHI_HU"] }, [[3, "CHI_HU"]], [3]],
  [
    "a later win waits for the next one's",
    false,
    { 3: ["CHI_HU"], 1: ["CHI_HU"] },
    [[1, "CHI_HU"]],
    undefined,
  ],
  ["a win needs no gang's answer", true, { 0: ["CHI_HU", "PENG"], 1: ["GANG_MING"] }, [[0, "CHI_HU"]], [0]],
  ["who could win but takes a peng", true, { 0: ["CHI_HU", "PENG"] }, [[0, "PENG"]], [0]],
])("%s", (_, severalWin, wanted, answers, granted) => {
  const offers = new Map(Object.entries(wanted).map(([seat, kinds]) => [Number(seat), kinds.map(offer)]));
  // With four players a peng by seat 1 ranks 2 * 4 - 3 = 5 and a run by seat 3 ranks 4 - 1 = 3, so
  // distance never outweighs the kind.
  const claims = new Claims(offers, 2, 4, severalWin);
  for (const [seat, kind] of answers) claims.answer(seat, kind && offer(kind));
  expect(claims.granted?.map(({ seat }) => seat)).toEqual(granted);
});
