import { pointsOf } from "../../shared/poker/cards";
import { settled, sidesOf } from "../../shared/poker/rules/sides";
import { type CardLayerData, THLLogicType } from "./groups";
import { type THLOptions, tongHuaOf } from "./room";

/** 喜分 of a group, paid as soon as it is played. */
export function xiOf({ type, cards: { length: size } }: CardLayerData, options: THLOptions): number {
  if (type !== THLLogicType.TONG_HUA) return 0;
  const { tong_hua_suan_fa, tong_hua_chen_fa_jia: last, tong_hua_jia_fen: more } = options;
  const least = tongHuaOf(options);
  if (tong_hua_suan_fa === 1) return more * (size - least + 1);
  return 100 * 2 ** (Math.min(size, last) - least) + more * Math.max(0, size - last);
}

/** A round that is over, by seat. */
export interface RoundEnd {
  /** 抓分: the points in the tricks that each has taken. */
  taken: readonly number[];
  xi: readonly number[];
  /** Who is out, the first one first. */
  order: readonly number[];
  hands: readonly (readonly number[])[];
  /** All others have agreed to stop: the scores stay as they are. */
  surrendered?: boolean;
}

/** What a round brings each seat. The names are those of the result. */
export function scoreRound({ taken, xi, order, hands, surrendered = false }: RoundEnd, options: THLOptions) {
  const players = hands.length;
  const inTeams = players === 4;
  const chen_si_score = hands.map(() => 0);
  const fa_score = hands.map(() => 0);
  for (const [seat, hand] of hands.entries()) {
    // Who is still in pays the first opponent to be out.
    const winner = order.find((other) => !inTeams || other % 2 !== seat % 2);
    if (surrendered || order.includes(seat) || winner === undefined) continue;
    const left = pointsOf(hand);
    const given = options.has_chen_si_fen ? left : Math.floor(left / 2);
    chen_si_score[winner]! += given;
    chen_si_score[seat]! += left - given;
    const fine = players === 2 ? options.jie_suan_reward : 100;
    fa_score[winner]! += fine;
    fa_score[seat]! -= fine;
  }
  const counts = hands.map((_, seat) => taken[seat]! + xi[seat]! + chen_si_score[seat]! + fa_score[seat]!);
  const least = options.is_dao_fu_jie_suan ? Number.NEGATIVE_INFINITY : 0;
  const sides = sidesOf(counts, inTeams).map((count) => Math.max(least, count));
  return { chen_si_score, fa_score, round_score: settled(sides, players) };
}
