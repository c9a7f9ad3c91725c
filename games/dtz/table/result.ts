import type { MatchRow, RoundResult, RoundRow } from "#client/table/results/result";
import type { DtzMatch, DtzResult } from "../messages";
import { DTZLogicType } from "../rules/plays";
import { rewardOf } from "../rules/scoring";

/** How a round has ended for a player. Partners have the same points. */
export interface DtzRow extends RoundRow {
  /** out as the first, the second ... */
  rank: number;
  /** 0 or 1; null where everybody plays alone */
  team: number | null;
  /** What the points are made of: each kind of card that counts, each kind of set, the place. */
  parts: readonly Part[];
  /** how many cards the player still had */
  left: number;
  /** what was not dealt */
  stock: readonly number[];
}

export interface Part {
  name: string;
  points: number;
  /** how many of them there were */
  count?: number;
}

interface Sets {
  /** what their points are called */
  name: string;
  /** where the messages count which of them */
  counts: readonly (readonly [name: string, list: "tongzi" | "xi", places: readonly number[]])[];
}

/** What sets there are, by `jiFuPai`. */
const SETS: Readonly<Record<number, Sets>> = {
  3: {
    name: "筒/地炸分",
    counts: [
      ["K筒", "tongzi", [0]],
      ["A筒", "tongzi", [1]],
      ["2筒", "tongzi", [2]],
      ["地炸", "xi", [6]],
    ],
  },
  4: {
    name: "喜分",
    counts: [
      ["大王喜", "xi", [5]],
      ["小王喜", "xi", [4]],
      ["其他喜", "xi", [0, 1, 2, 3]],
    ],
  },
  5: {
    name: "筒喜分",
    counts: [
      ["KA2筒", "tongzi", [0, 1, 2]],
      ["5~Q喜", "xi", [0]],
      ["KA2喜", "xi", [1, 2, 3]],
    ],
  },
};

interface Room {
  jiFuPai: number;
  areTeams: boolean;
  isGold: boolean;
}

const sum = (counts: readonly number[]) => counts.reduce((all, count) => all + count, 0);

/** What a player's points are made of. A gold room tells each 筒子 apart, and the sum, for which gold is paid. */
function partsOf(result: DtzResult, i: number, { jiFuPai, isGold }: Room): readonly Part[] {
  const { cap5FenCount: fives, cap10FenCount: tens, capKFenCount: kings } = result.player_info[i]!;
  const { cap_score, ex_score, preScore } = result.group_score[i]!;
  const tongzi = result.tongzicount_group_round[i]!;
  const [xi, xiFen, wangXiFen] = [result.xizicount_group_round[i]!, result.xiZiFen[i]!, result.wangXiFen[i]!];
  const dizha = { name: "地炸", count: xi[6]!, points: xiFen };
  const place = { name: "上下游", points: ex_score };
  if (isGold)
    return [
      ...tongzi.map((count, rank) => ({
        name: `${"KA2"[rank]}筒`,
        count,
        points: count * rewardOf({ kind: DTZLogicType.TONGZI, rank: 13 + rank }, { jiFuPai }),
      })),
      dizha,
      { name: "牌面分", points: cap_score },
      place,
      { name: "合计", points: preScore },
    ];
  const sets = { name: "筒子", count: sum(tongzi), points: result.tongZiFen[i]! };
  const ofCards = { name: "喜牌", count: sum(xi.slice(0, 4)), points: xiFen - wangXiFen };
  const ofJokers = { name: "王喜", count: sum(xi.slice(4, 6)), points: wangXiFen };
  return [
    { name: "5", count: fives, points: 5 * fives },
    { name: "10", count: tens, points: 10 * tens },
    { name: "K", count: kings, points: 10 * kings },
    ...(jiFuPai === 3 ? [sets, dizha] : jiFuPai === 4 ? [ofCards, ofJokers] : [sets, ofCards]),
    place,
  ];
}

/** How a round has ended, seen from a chair. Whoever was out first stands on top; of two teams, the better one. */
export function roundResult(result: DtzResult, own: number, room: Room): RoundResult<DtzRow> {
  const { areTeams } = room;
  const { group_score, player_info, paiDunLeftCards: stock } = result;
  const best = Math.max(...group_score.map(({ preScore }) => preScore));
  const isBest = (chair: number) => group_score[chair - 1]!.preScore === best;
  return {
    verdict: isBest(own) ? "won" : "lost",
    isLast: result.is_last,
    rows: player_info.map(({ rank, round_score, total_score, leftCards }, i) => ({
      chair: i + 1,
      rank,
      gain: round_score,
      total: total_score,
      won: isBest(i + 1),
      place: areTeams && !isBest(i + 1) ? rank + player_info.length : rank,
      team: areTeams ? i % 2 : null,
      parts: partsOf(result, i, room),
      left: leftCards.length,
      stock,
    })),
  };
}

/** What the match has brought. The difference to the others decides, which players also count in hundreds. */
export function matchRows(match: DtzMatch, { jiFuPai, areTeams }: Omit<Room, "isGold">): MatchRow[] {
  const { tongzicount_group_total: tongzi, xizicount_group_total: xi, winJiangLiFenGroupIndex } = match;
  const { name, counts } = SETS[jiFuPai]!;
  const sides = areTeams ? 2 : match.shengFuFen.length;
  return match.shengFuFen.map((total, i) => {
    const isWinner = (i % sides) + 1 === winJiangLiFenGroupIndex;
    const reward = isWinner ? match.jiangLiFen : 0;
    const [cards, sets, all] = [match.paiMianFen[i]!, match.otherFen[i]!, match.zongFen[i]!];
    const level = Math.round(total / 100);
    const lists = { tongzi: tongzi[i]!, xi: xi[i]! };
    return {
      chair: i + 1,
      total,
      remark: `${total < 0 ? "负" : "正"}(${level})级`,
      counts: [
        ["总分", all],
        ["牌面分", cards],
        [name, sets],
        ["上下游", all - cards - sets - reward],
        ...(reward ? [["奖励", reward] as const] : []),
        ...counts
          .map(([set, list, places]) => [set, sum(places.map((place) => lists[list][place]!))] as const)
          .filter(([, times]) => times > 0),
      ],
    };
  });
}
