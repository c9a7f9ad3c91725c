import { MahjongHuReason, MahjongHuType } from "./hu-types";
import { MahjongOperationType } from "./operations";
import { isSuited, MahjongTileCode, rankOf } from "./tiles";

export { MahjongHuReason, MahjongHuType, MahjongOperationType };

/** Where a round stands, as the server tells a player who comes back to the table. */
const PlayStatus = {
  MJ_PlayStatus_Init: 1,
  MJ_PlayStatus_game_start: 2,
  MJ_PlayStatus_zhua_pai: 3,
  MJ_PlayStatus_chu_pai: 4,
  MJ_PlayStatus_pass: 5,
  MJ_PlayStatus_chi: 6,
  MJ_PlayStatus_peng: 7,
  MJ_PlayStatus_gang: 8,
  MJ_PlayStatus_hu: 9,
  MJ_PlayStatus_bu_zhang: 11,
  MJ_PlayStatus_jie_san: 12,
  MJ_PlayStatus_xia_pao: 13,
  MJ_PlayStatus_judge_qs_hu: 14,
  MJ_PlayStatus_qs_hu: 15,
  MJ_PlayStatus_tian_hu: 16,
  MJ_PlayStatus_kai_gang: 17,
  MJ_PlayStatus_gang_hua: 18,
  MJ_PlayStatus_gang_pao: 18,
  MJ_PlayStatus_zhong_tu_hu: 19,
  MJ_PlayStatus_hai_di: 20,
  MJ_PlayStatus_hai_di_pao: 21,
} as const;

/** Kinds of steps in the server's record of a round. */
const LogType = {
  OPERATE_NULL: 1,
  OPERATE_DRAW_CARD: 2,
  OPERATE_OUT_CARD: 3,
  OPERATE_OPER_CARD: 4,
  OPERATE_KAN_BAO: 5,
  OPERATE_NOTIFY: 6,
  OPERATE_KAI_GANG: 7,
} as const;

/** What a search step returns: whether it found a way to use up all tiles. */
const Step = { success: 0, failure: 1 } as const;
type Step = (typeof Step)[keyof typeof Step];

/** A tile of a group: the code that it counts as and, where a wildcard stands in, that wildcard. */
export interface GroupTile {
  value: number;
  laizi?: number;
}

/** The groups of a whole hand; the pair comes last. */
export type Decomposition = GroupTile[][];

type CountMap = Map<number, number>;

/**
 * Finds every way to read a hand with wildcards as one pair and groups of three. It tells *how* a hand is complete;
 * for *whether* it is, and for what it waits, `complete.ts` is far quicker.
 *
 * The search takes the smallest tile left and tries it in three of a kind, then in a run. As nothing smaller is
 * left, wildcards fill a run from below only where the suit ends above it.
 */
export default class MahjongLogic {
  static readonly MahjongHuReason = MahjongHuReason;
  static readonly OperationType = MahjongOperationType;
  static readonly PlayStatus = PlayStatus;
  static readonly HuType = MahjongHuType;
  static readonly LogType = LogType;

  /** The hand to read. */
  data: number[] = [];
  /** The codes that count as any tile. */
  laizi = new Set<number>([MahjongTileCode.HZ]);

  /** Every reading of the hand, pair by pair in the order of the hand; the same groups may come in several orders. */
  match(): Decomposition[] {
    if (this.data.length % 3 !== 2) return [];
    return this.#pairs().flatMap((pair) => {
      const rest = [...this.data];
      for (const { value, laizi } of pair) this.removeMahjongSetElement(rest, laizi ?? value);
      const { analyseMap, mahjongSet, allLai } = this.getAnalyseData(rest, this.laizi);
      return this.getHu(analyseMap, mahjongSet, allLai).map((groups) => [...groups, pair]);
    });
  }

  /** The readings of the tiles as groups of three alone. Wildcards left over beside no real tile need no group. */
  getHu(counts: CountMap, values: number[], wild: number[]): Decomposition[] {
    if (counts.size === 0) return [[]];
    const found: Decomposition[] = [];
    this.groupData(counts, values, wild, found);
    return found;
  }

  /** Goes on from a partial reading both ways and adds every complete one to `found`. */
  groupData(
    counts: CountMap,
    values: number[],
    wild: number[],
    found: Decomposition[],
    done: Decomposition = [],
  ): Step {
    const peng = this.groupPeng(counts, wild, done, values, found);
    const ju = this.groupJu(counts, wild, done, values, found);
    return peng === Step.success || ju === Step.success ? Step.success : Step.failure;
  }

  /** Takes three of a kind of the smallest tile and goes on. */
  groupPeng(
    counts: CountMap,
    wild: number[],
    done: Decomposition,
    values: number[],
    found: Decomposition[],
  ): Step {
    const lowest = values[0]!;
    return this.#take([lowest, lowest, lowest], counts, wild, done, values, found);
  }

  /** Takes a run with the smallest tile and goes on. */
  groupJu(
    counts: CountMap,
    wild: number[],
    done: Decomposition,
    values: number[],
    found: Decomposition[],
  ): Step {
    const lowest = values[0]!;
    if (!isSuited(lowest)) return Step.failure;
    const first = lowest - Math.max(0, rankOf(lowest) - 7);
    return this.#take([first, first + 1, first + 2], counts, wild, done, values, found);
  }

  /** Counts the tiles that are no wildcards, in order of appearance, and lists their codes and the wildcards. */
  getAnalyseData(
    tiles: readonly number[],
    laizi: ReadonlySet<number>,
  ): { analyseMap: CountMap; mahjongSet: number[]; allLai: number[] } {
    const analyseMap: CountMap = new Map();
    const allLai = tiles.filter((tile) => laizi.has(tile));
    for (const tile of tiles) if (!laizi.has(tile)) analyseMap.set(tile, (analyseMap.get(tile) ?? 0) + 1);
    const mahjongSet = [...analyseMap.keys()];
    this.sortData(mahjongSet);
    return { analyseMap, mahjongSet, allLai };
  }

  analyseMapIsEmpty(counts: CountMap): boolean {
    return ![...counts.values()].some((count) => count > 0);
  }

  /** Takes the first occurrence of a value out of the list. */
  removeMahjongSetElement(list: number[], value: number): void {
    const at = list.indexOf(value);
    if (at >= 0) list.splice(at, 1);
  }

  /** Sorts the list in place. */
  sortData(list: number[], descending = false): void {
    list.sort((a, b) => (descending ? b - a : a - b));
  }

  /** A tile with its twin or, when it is alone, with a wildcard. Two wildcards pair only where no tile is left to. */
  #pairs(): GroupTile[][] {
    const { analyseMap, allLai } = this.getAnalyseData(this.data, this.laizi);
    const [first, second] = allLai;
    if (analyseMap.size === 0) {
      return [
        [
          { value: first!, laizi: first! },
          { value: first!, laizi: second! },
        ],
      ];
    }
    return [...analyseMap].flatMap(([value, count]) => {
      if (count > 1) return [[{ value }, { value }]];
      return first === undefined ? [] : [[{ value }, { value, laizi: first }]];
    });
  }

  /** Fills one group, each place with its real tile or else with the next wildcard, and searches on behind it. */
  #take(
    group: number[],
    counts: CountMap,
    wild: number[],
    done: Decomposition,
    values: number[],
    found: Decomposition[],
  ): Step {
    const [restCounts, restWild, restValues] = [new Map(counts), [...wild], [...values]];
    const filled: GroupTile[] = [];
    for (const value of group) {
      const count = restCounts.get(value) ?? 0;
      if (count > 0) {
        restCounts.set(value, count - 1);
        if (count === 1) this.removeMahjongSetElement(restValues, value);
        filled.push({ value });
      } else {
        const laizi = restWild.shift();
        if (laizi === undefined) return Step.failure;
        filled.push({ value, laizi });
      }
    }
    const next = [...done, filled];
    if (!this.analyseMapIsEmpty(restCounts))
      return this.groupData(restCounts, restValues, restWild, found, next);

    if (restWild.length % 3 !== 0) return Step.failure;
    for (let i = 0; i < restWild.length; i += 3)
      next.push(restWild.slice(i, i + 3).map((laizi) => ({ value: laizi, laizi })));
    found.push(next);
    return Step.success;
  }
}
