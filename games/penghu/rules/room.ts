/** Everything that a Penghu room plays by, from its options. */
import type { ParamsOf } from "../../shared/options/table";
import { dahuType } from "../../shared/zipai/codes";
import type { ZipaiPace } from "../../shared/zipai/pace";
import type { RoundTerms } from "../../shared/zipai/round/terms";
import type { ZipaiSeat } from "../../shared/zipai/seat";
import type options from "../options";
import { callPoints, findPenghuHu, PENGHU_RULES, type PenghuTerms } from "./rules";

/** The options of a room. Whatever is missing counts as 0. */
export type Params = Partial<ParamsOf<typeof options>>;

/** 打鸟: what everybody bets on the round. */
export interface Birds {
  /** 围鸟: the same for all, without a choice. */
  readonly fixed: number;
  /** What can be chosen on top. */
  readonly choices: readonly number[];
  /** 有庄有鸟: bets count only between the banker and another. */
  readonly onlyBanker: boolean;
}

export interface PenghuRoom {
  readonly terms: RoundTerms;
  /** 中庄: how often the banker's wins and losses count at most, and whether that grows with every win in a row. */
  readonly streak: { readonly most: number; readonly grows: boolean };
  /** 庄炮: a banker on a streak who plays the winning card pays double again. */
  readonly bankerPaysDouble: boolean;
  readonly birds: Birds | null;
  /** 胡牌提示 */
  readonly hints: boolean;
  readonly pace: ZipaiPace;
}

/** What movements take of their usual time with 快速. */
const FAST = 0.75;

const HAND = 14;
/** 留底: with two players 51, 37 or 23 cards can be drawn. */
const LEFT_OUT = [0, 14, 28];

/** By `zhong_zhuang`: 连中, 中庄x2, 四首相乘, 八首相乘, 不中庄, 新中庄x2. */
const STREAKS: readonly PenghuRoom["streak"][] = [
  { most: Number.POSITIVE_INFINITY, grows: true },
  { most: 2, grows: false },
  { most: 4, grows: true },
  { most: 8, grows: true },
  { most: 1, grows: false },
  { most: 2, grows: false },
];

/** All that can be bet on a round in one room or another. */
export const BIRD_POINTS = [5, 6, 8, 10, 16];
/** By `daniao_type`: 有庄有鸟, 围鸟加鸟, 自由压鸟, 围鸟. */
const BIRDS: readonly Omit<Birds, "fixed">[] = [
  { choices: [5, 6, 10], onlyBanker: true },
  { choices: [8, 10, 16], onlyBanker: false },
  { choices: [5, 6, 10], onlyBanker: false },
  { choices: [], onlyBanker: false },
];
/** 新中庄x2 */
const NEW_STREAK = 5;
/** Those in which everybody bets the fixed points. */
const AROUND = [1, 3];

/** What the room's options and what a seat has declared say of a hu's pay. Bots ask for each card that may come. */
const termsOf = (
  { declared }: ZipaiSeat,
  { qidui_can, dearSiQing }: Pick<PenghuTerms, "qidui_can" | "dearSiQing">,
): PenghuTerms => ({
  qidui_can,
  dearSiQing,
  wuDui: declared?.includes(dahuType.HU_WU_DUI) ?? false,
  wuFu: declared?.includes(dahuType.HU_WU_FU) ?? false,
});

function paceOf({ playSpeed, fa_pai }: Params): ZipaiPace {
  const times = playSpeed === 1 ? FAST : 1;
  // 发牌: two cards at a time. The deck is well shuffled, so that it changes nobody's chances.
  return { times, atOnce: fa_pai === 2 ? 2 : 1, deal: times * 0.04, opening: times, call: times * 0.75 };
}

export function penghuRoom(players: number, params: Params): PenghuRoom {
  const { liu_di = 0, wu_dui, daniao, daniao_type = 0, weiniao = 0, zhong_zhuang = 0 } = params;
  const paid = { qidui_can: params.qidui_can ?? 0, dearSiQing: zhong_zhuang === NEW_STREAK };
  const hasPair = (hand: readonly number[]) => new Set(hand).size < hand.length;
  return {
    terms: {
      rules: PENGHU_RULES,
      players,
      handSize: HAND,
      coversHostCard: true,
      leftOut: players === 2 ? LEFT_OUT[liu_di] : 0,
      hu: (seat, won) => findPenghuHu(seat, termsOf(seat, paid), won),
      pays: (typ, melds) => callPoints(typ, melds, paid),
      mustWin: () => params.qiangzhihu === 1,
      declare: (hand) => (wu_dui === 1 && !hasPair(hand) ? [dahuType.HU_WU_DUI] : []),
    },
    streak: STREAKS[zhong_zhuang] ?? STREAKS[0]!,
    bankerPaysDouble: zhong_zhuang === 1 && params["zhong_zhuang_ex "] === 1,
    birds:
      daniao === 1
        ? { ...(BIRDS[daniao_type] ?? BIRDS[0]!), fixed: AROUND.includes(daniao_type) ? weiniao : 0 }
        : null,
    hints: params.hupaitishi === 1,
    pace: paceOf(params),
  };
}
