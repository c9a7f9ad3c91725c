/*
 * Times a bot's first discard in four variants, on hands that a fixed seed makes the same in each
 * run.
 */
import { bench } from "vitest";
import { seeded, shuffled } from "../../shared/random";
import { wallOf } from "../rules/mahjong-rules";
import { mahjongRules } from "../rules/variants";
import { chooseDiscard } from "./bot";
import { Round } from "./round";

const random = seeded(1);
for (const [name, subType] of [
  ["Zhuanzhuan", 1],
  ["Hongzhong", 30],
  ["Changsha", 793],
  ["Koudiandian", 98],
] as const) {
  const rules = mahjongRules(subType, { can_dian_pao: 1, can_qi_xiao_dui: 1 });
  // Dealt before the timing starts; `next` goes round these 200, so that dealing is not measured.
  const rounds = Array.from({ length: 200 }, () => new Round(rules, shuffled(wallOf(rules), random), 4, 0));
  let next = 0;
  bench(`a bot's first discard in ${name} (at most 10 ms)`, () => {
    chooseDiscard(rounds[next++ % rounds.length]!.seenBy(0));
  });
}
