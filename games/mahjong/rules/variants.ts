import type { Shape } from "./complete";
import { MahjongHuType as Hu } from "./hu-types";
import { MahjongOperationType as Op } from "./operations";
import { choice, type MahjongParams, option, ticked } from "./params";
import { DRAGONS, MahjongTileCode, SUIT_TILES, WINDS } from "./tiles";

/** A permission that can hang on the hand: some rooms give it only to a seat without wildcards. */
export type When = "never" | "always" | "without laizi";

/** The kinds under which one sort of gang is offered and laid down. */
export interface GangKinds {
  /** Three in the hand and the tile that another seat discards. */
  ming: Op;
  /** Four in the hand. */
  an: Op;
  /** The fourth tile to an own peng. */
  peng: Op;
  /** Only for a seat that waits for its winning tile afterwards; its hand is fixed from then on. */
  opens?: boolean;
}

/** Everything in which the variants differ, for one round. */
export interface MahjongRules {
  /** The kinds of tiles in the wall with their numbers. */
  tiles: ReadonlyMap<number, number>;
  /** Tiles that count as any tile in this round. */
  laizi: readonly number[];
  /** Where the wildcard changes from round to round: the tiles of which one is turned up (see `forRound`). */
  laiziFrom: readonly number[];
  /** The shape of an ordinary hand. */
  shape: Shape;
  /** The special hands that the variant knows. */
  hands: readonly Hu[];
  chi: boolean;
  peng: When;
  gangs: readonly GangKinds[];
  /** Winning on a discard. */
  dianPao: When;
  /** Winning on the tile that another seat adds to its peng. */
  qiangGang: When;
  /** Hands that score without winning, before the first discard and, for the last two kinds, later too. */
  startHands: readonly Op[];
  /** A winning hand must lack a suit (缺一门). */
  lacksSuit?: boolean;
  /** Only a seat that has declared that it waits can win (报听). */
  mustDeclare?: boolean;
  /** A seat with a fixed hand makes no gang that changes what it waits for. */
  keepsWaits?: boolean;
  /** A seat that can win must (有胡必胡). */
  mustHu?: boolean;
  /** Wildcards may not be discarded. */
  keepsLaizi?: boolean;
  /** How long a seat that let a win pass wins by its own draw only: until it draws, or all round. */
  guoHu: "turn" | "round";
  /** A gang that was let pass cannot be made later. */
  guoGang?: boolean;
  /** Tiles of the wall that nobody draws (留牌). */
  keepsBack?: number;
}

const GANG: GangKinds = { ming: Op.WIK_GANG_MING, an: Op.WIK_GANG_AN, peng: Op.WIK_GANG_PENG };
const BU: GangKinds = { ming: Op.WIK_BU_MING_GANG, an: Op.WIK_BU_AN_GANG, peng: Op.WIK_BU_PENG_GANG };
const KAI: GangKinds = {
  ming: Op.WIK_KAI_MING_GANG,
  an: Op.WIK_KAI_AN_GANG,
  peng: Op.WIK_KAI_PENG_GANG,
  opens: true,
};

const fourOf = (...kinds: (readonly number[])[]) => new Map(kinds.flat().map((tile) => [tile, 4]));

const PLAIN: MahjongRules = {
  tiles: fourOf(SUIT_TILES),
  laizi: [],
  laiziFrom: [],
  shape: {},
  hands: [Hu.HU_QIANG_GANG],
  chi: false,
  peng: "always",
  gangs: [GANG],
  dianPao: "always",
  qiangGang: "always",
  startHands: [],
  guoHu: "turn",
};

const when = (params: MahjongParams, key: string, usual: number): When =>
  (["never", "always", "without laizi"] as const)[option(params, key, usual)] ?? "never";

const QI_DUI = [Hu.HU_QI_DUI, Hu.HU_HAO_HUA_QI_DUI];

function changsha(params: MahjongParams): MahjongRules {
  return {
    ...PLAIN,
    shape: { pair258: option(params, "jia_jiang_hu") !== 1 },
    hands: [
      ...[...QI_DUI, Hu.HU_PENG_PENG, Hu.HU_JIANG_JIANG, Hu.HU_QING_YI_SE, Hu.HU_QUAN_QIU_REN],
      ...[Hu.HU_GANG_SHANG_HUA, Hu.HU_GANG_SHANG_PAO, Hu.HU_QIANG_GANG],
      ...[Hu.HU_HAI_DI_LAO_YUE, Hu.HU_HAI_DI_PAO],
      ...ticked(params, { can_men_qing: [Hu.HU_MEN_QING], tiandi_hu: [Hu.HU_TIAN, Hu.HU_DI] }).flat(),
    ],
    chi: true,
    gangs: [BU, KAI],
    startHands: ticked(params, {
      play_lls: Op.WIK_LIU_LIU_SHUN,
      play_qys: Op.WIK_QUE_YI_SE,
      play_bbh: Op.WIK_BAN_BAN,
      play_sx: Op.WIK_SI_XI,
      play_jjg: Op.WIK_JIE_JIE_GAO,
      play_st: Op.WIK_SAN_TONG,
      play_yzn: Op.WIK_YI_ZHI_NIAO,
      play_jtyn: Op.WIK_JTYV,
      play_yzh: Op.WIK_YI_ZHI_HUA,
      play_mhsn: Op.WIK_MHSN,
      play_ztlls: Op.WIK_ZTLLS,
      play_ztsx: Op.WIK_ZTSX,
    }),
  };
}

function zhuanzhuan(params: MahjongParams): MahjongRules {
  const dianPao = when(params, "can_dian_pao", 0);
  return {
    ...PLAIN,
    hands: [Hu.HU_QIANG_GANG, ...ticked(params, { can_qi_xiao_dui: Hu.HU_QI_DUI })],
    dianPao,
    qiangGang: dianPao,
  };
}

/** The short table of options: Zhuanzhuan with four red dragons as wildcards. */
function hongzhong(params: MahjongParams): MahjongRules {
  return {
    ...zhuanzhuan(params),
    tiles: fourOf(SUIT_TILES).set(MahjongTileCode.HZ, choice(params, "hong_zhong_count", [4, 6, 8])),
    laizi: [MahjongTileCode.HZ],
  };
}

function hongzhongFull(params: MahjongParams): MahjongRules {
  return {
    ...hongzhong(params),
    chi: option(params, "can_chi", 1) === 1,
    peng: when(params, "can_peng", 1),
    qiangGang: when(params, "can_qiang_gang_hu", 1),
    mustHu: option(params, "you_hu_bi_hu", 1) === 1,
    keepsLaizi: option(params, "bu_ke_chu_hong_zhong") === 1,
  };
}

const TUIDAOHU_HANDS = [...PLAIN.hands, ...QI_DUI, Hu.HU_QING_YI_SE, Hu.HU_YI_TIAO_LONG];

function tuidaohu(params: MahjongParams): MahjongRules {
  const noHonours = option(params, "no_feng_pai") === 1 || option(params, "no_fen_pai") === 1;
  const dianPao = when(params, "can_dian_pao", 0);
  return {
    ...PLAIN,
    tiles: noHonours ? PLAIN.tiles : fourOf(SUIT_TILES, WINDS, DRAGONS),
    shape: { dragonRuns: option(params, "zhong_fa_bai_shun_zi") === 1 },
    hands: [...TUIDAOHU_HANDS, ...ticked(params, { can_shi_san_yao: Hu.HU_SHI_SAN_YAO })],
    dianPao,
    qiangGang: dianPao,
  };
}

/** 推倒胡 as the lobby offers it: a wildcard (耗子) turned up for each round, and declared waits. */
function shanxiTuidaohu(params: MahjongParams): MahjongRules {
  const honours = option(params, "daifeng") === 1;
  const tiles = honours ? fourOf(SUIT_TILES, WINDS, DRAGONS) : PLAIN.tiles;
  const laiziFrom = [[...tiles.keys()], [...WINDS, ...DRAGONS], [MahjongTileCode.HZ], []];
  const dianPao = option(params, "zhikezimo") === 1 ? "never" : "always";
  return {
    ...PLAIN,
    tiles,
    laiziFrom: (laiziFrom[option(params, "haozi")] ?? []).filter((tile) => tiles.has(tile)),
    hands: [...TUIDAOHU_HANDS, Hu.HU_SHI_SAN_YAO],
    dianPao,
    qiangGang: dianPao,
    lacksSuit: option(params, "queyimen") === 1,
    mustDeclare: option(params, "baoting") === 1,
    keepsWaits: option(params, "gaitingbukegang") === 1,
    guoHu: option(params, "guohuzhizimo") === 1 ? "round" : "turn",
    guoGang: option(params, "guogangbukegang") === 1,
  };
}

function guaisanjiao(params: MahjongParams): MahjongRules {
  return {
    ...PLAIN,
    tiles: fourOf(SUIT_TILES, WINDS, DRAGONS),
    hands: [
      ...[...PLAIN.hands, Hu.HU_QING_YI_SE, Hu.HU_YI_TIAO_LONG],
      ...ticked(params, { qi_dui: QI_DUI, shi_san_yao: [Hu.HU_SHI_SAN_YAO] }).flat(),
    ],
    guoHu: option(params, "lou_hu") === 1 ? "round" : "turn",
    keepsBack: option(params, "liu_pai") === 1 ? 0 : 14,
  };
}

/** By the server's sub type of the room. */
const VARIANTS: Readonly<Record<number, (params: MahjongParams) => MahjongRules>> = {
  1: zhuanzhuan,
  10: tuidaohu,
  30: hongzhong,
  97: shanxiTuidaohu,
  99: guaisanjiao,
  301: hongzhongFull,
  793: changsha,
  794: changsha,
};

/** The rules of a room. Options that the room does not name have their usual values. */
export function mahjongRules(subType: number, params: MahjongParams = {}): MahjongRules {
  const variant = VARIANTS[subType];
  if (!variant) throw new RangeError(`no rules for mahjong sub type ${subType}`);
  return variant(params);
}

/** The rules of the next round, with its wildcard turned up by `random` where the variant has a changing one. */
export function forRound(rules: MahjongRules, random: () => number): MahjongRules {
  const { laiziFrom } = rules;
  return laiziFrom.length === 0
    ? rules
    : { ...rules, laizi: [laiziFrom[Math.floor(random() * laiziFrom.length)]!] };
}

/** The wall in order, to be shuffled. */
export const wallOf = (rules: MahjongRules): number[] =>
  [...rules.tiles].flatMap(([tile, count]) => new Array<number>(count).fill(tile));
