import { RoomType } from "#protocol/const";
import { without } from "../../shared/cards";
import { BIG_JOKER, faceOf, pack52, SMALL_JOKER, suitOf } from "../../shared/poker/cards";
import { type Random, shuffled } from "../../shared/random";
import type { SdhParams } from "./params";
import { type SdhVariant, type TrumpChoice, variantOf } from "./variants";

/** What a room plays by: its variant and its options, read once. Everything else in this folder takes it. */
export interface SdhRoom {
  readonly variant: SdhVariant;
  readonly less6: boolean;
  readonly jokers: boolean;
  /** 二七鬼: equal pairs of 7s or 2s may join in a tractor. */
  readonly tan72: boolean;
  /** What can be bid. Each outbids those before it. */
  readonly bids: readonly number[];
  /** 小光: the banker wins double when the others have caught fewer points than this. */
  readonly light: number;
  /** The bids rise, and the banker has to keep the points of theirs. Who is asked first has to bid. */
  readonly rises: boolean;
  /** 打无主, 五色, 四色: what the banker may name besides the four suits. */
  readonly moreTrumps: readonly TrumpChoice[];
  /** 拌禾: whether the banker can give up at all */
  readonly givesUp: boolean;
  /** 副牌不扣底 leaves the bottom alone when the last trick is won with side cards. */
  readonly sideCardsCatch: boolean;
  /** Everybody may bid once. */
  readonly bidsOnce: boolean;
  /** Who opens the bidding of the later rounds: the last winner, or everybody in turn. */
  readonly winnerOpens: boolean;
  /** The seats are drawn before the first round. */
  readonly drawsSeats: boolean;
  /** 牌局分除10 */
  readonly dividedBy: number;
  /** 筷子: what each one is worth, and after how many rounds they are paid; 0 points for none. */
  readonly sticks: { readonly points: number; readonly rounds: number };
  /** 双进单出: a banker who wins gets double. */
  readonly winsDouble: boolean;
  /** From how many points beyond the bid on a defeat counts double, and triple. */
  readonly defeats: (bid: number) => readonly [number, number];
  /** 扣底翻倍: how often the bottom counts more than usual. */
  readonly bottomTimes: number;
  /** 查看底牌: everybody sees the bottom before the banker takes it. */
  readonly opensBottom: boolean;
  /** 叫分加拍: with a low bid a player may double the round. */
  readonly raises: boolean;
  /** 看牌器: players can look at the bottom while they bid, if they have what it takes. */
  readonly peeks: boolean;
  /** Who has passed stays out of the bidding. */
  readonly passesForGood: boolean;
  /** 报副留守: who has no trumps left says which suit they keep. */
  readonly tellsSuits: boolean;
  /** 无机动清光: a banker with nothing but trumps, when nobody else has any, takes the rest. */
  readonly sweeps: boolean;
  /** Which hands oblige their players to bid. */
  readonly duties: Duties;
  /** 比常主: when nobody wants to bank, whoever holds most cards that are always trumps has to. */
  readonly hasHeir: boolean;
  /** 甩牌失败自动出牌: the lowest card of a throw that fails is played. Otherwise its player leads again. */
  readonly playsFailed: boolean;
  /** 不洗牌: the cards lie as a round leaves them, and are only cut. */
  readonly onlyCut: boolean;
  /** How players raise the stakes after the trump is chosen: 0 not at all, 1 up to twice, 2 up to four times. */
  readonly bets: 0 | 1 | 2;
}

/** So many cards that are always trumps, or pairs of them, bind a player to bid once, or to bid the boldest. */
export interface Duties {
  readonly bid: number;
  readonly boldest: number;
  readonly boldestPairs: number;
}

/** They always play the full pack, whatever their options say. */
const FULL_PACK: readonly number[] = [RoomType.gold, RoomType.match];

const LIGHT = 30;
/** So many points beyond the bid are a greater defeat. */
const FAR = 40;
const FARTHEST = 70;
const NEVER = Number.POSITIVE_INFINITY;

/** What the options of a room mean. Those that its variant doesn't know are off. */
export function sdhRoom(subType: number, params: SdhParams = {}, roomType = 1): SdhRoom {
  const variant = variantOf(subType);
  const ownPack = !FULL_PACK.includes(roomType);
  const isOn = (option: keyof SdhParams) => params[option] === 1;
  const { bet_type: bets, xiaoDaoLimite: fixed } = params;
  const { moreTrumps } = variant;
  const rises = variant.bids.step > 0;
  return {
    variant,
    less6: variant.less6 === "option" ? ownPack && isOn("less_6") : variant.less6,
    jokers: !(ownPack && isOn("DaXiaoWang")),
    tan72: isOn("tan72"),
    bids: bidsOf(variant, rises ? params.MinScore : params.MaxScore),
    light: params.xiao_guang_score || params.xiaoGuangLimite || LIGHT,
    rises,
    moreTrumps: moreTrumps && isOn(moreTrumps.option) ? moreTrumps.choices : [],
    givesUp: !isOn("bu_ke_ban_he"),
    sideCardsCatch: params.fu_pai_kou_di !== 0,
    bidsOnce: isOn("jiao_fen"),
    winnerOpens: rises && !isOn("xu_ju_shou_jiao"),
    drawsSeats: isOn("random_seat"),
    dividedBy: isOn("pai_ju_fen_chu_10") ? 10 : 1,
    sticks: {
      points: params.kuai_zi_fen ?? 0,
      rounds: isOn("kuai_zi_jie_suan") ? 1 : 4,
    },
    winsDouble: isOn("DanjinShuangchu"),
    defeats: (bid) => (fixed ? [fixed, fixed + 30] : [bid + FAR, bid + FARTHEST]),
    bottomTimes: isOn("koudiDouble") ? 2 : 1,
    opensBottom: isOn("kandipai"),
    peeks: variant.peeks && roomType === RoomType.gold,
    raises: isOn("jiao_fen_jia_pai"),
    passesForGood: rises || isOn("qi_pai_bu_ke_jiao"),
    tellsSuits: isOn("bao_fu_liu_shou") || isOn("baoFuLiuShou"),
    sweeps: isOn("wu_ji_dong_qing_guang"),
    duties: {
      bid: isOn("liu_ji_dong_bi_cai") ? 6 : isOn("qikabamo") ? 7 : NEVER,
      boldest: isOn("qikabamo") ? 8 : NEVER,
      boldestPairs: isOn("jizhu2") ? 2 : NEVER,
    },
    hasHeir: isOn("biChangZhu"),
    playsFailed: isOn("auto_out_card_on_out_failed"),
    onlyCut: !variant.shuffled || isOn("no_shuffle_mode"),
    bets: bets === 1 || bets === 2 ? bets : 0,
  };
}

/** How the gold rooms of a variant are played, if it has any. In some of them a banker who wins gets double. */
export function goldParams(subType: number): SdhParams | null {
  const { family } = variantOf(subType);
  if (family === "nanxian") return null;
  const all = { auto_out_card_on_out_failed: 1 };
  if (family === "chaling")
    return { ...all, wu_si_se: 1, pai_ju_fen_chu_10: 1, MinScore: 150, jiao_fen: 0, tan72: 0 };
  const DanjinShuangchu = Number(family === "changsha" || family === "xiangtan");
  // Friends have the two options only together.
  const bidding = { qi_pai_bu_ke_jiao: 1, jiao_fen_jia_pai: 0 };
  return { ...all, ...bidding, DanjinShuangchu, Iswuzhu: 1, xiaoGuangLimite: LIGHT };
}

/** A room may begin with a later one than usual. */
function bidsOf({ bids: { first, last, step } }: SdhVariant, agreed = 0): number[] {
  const all = Array.from({ length: (last - first) / step + 1 }, (_, i) => first + i * step);
  return all.slice(Math.max(0, all.indexOf(agreed)));
}

/** All cards of a room, in order: two packs without what the room leaves out. */
export function packOf({ variant, less6, jokers }: SdhRoom): number[] {
  const values = [...variant.plain, ...variant.always].filter((value) => !(less6 && value === 6));
  const pack = pack52().filter((card) => values.includes(faceOf(card)));
  if (jokers) pack.push(SMALL_JOKER, BIG_JOKER);
  return [...pack, ...pack];
}

/**
 * 不洗牌: shuffled cards lie as a round leaves them, a trick of one suit after the other, and are cut. It's no round that was
 * played: who remembers it would know from their own hand what everybody holds.
 */
export function asPlayed(room: SdhRoom, mixed: readonly number[], random: Random): number[] {
  const deck: number[] = [];
  const jokers = suitOf(BIG_JOKER);
  // They are played with the trumps. By themselves they would be a trick, and nearly always lie in one hand.
  const trumps = suitOf(mixed.find((card) => suitOf(card) !== jokers)!);
  const suitIn = (card: number) => (suitOf(card) === jokers ? trumps : suitOf(card));
  let left = [...mixed];
  while (left.length) {
    const [led] = left;
    const suit = left.filter((card) => suitIn(card) === suitIn(led!));
    const trick = suit.sort((a, b) => Number(b === led) - Number(a === led)).slice(0, 4);
    deck.push(...trick);
    left = without(left, trick)!;
  }
  const cut = Math.floor(random() * deck.length);
  deck.push(...deck.splice(0, cut));
  const { hand, bottom } = dealOf(room);
  // The bottom lies between any two hands: who sits beside it always would always lose a little to the others.
  const before = Math.floor(random() * room.variant.players);
  deck.push(...deck.splice(before * hand, bottom));
  // Each hand is mixed: its first and last card would tell what its neighbours hold of their tricks.
  return deck.flatMap((_, i) => (i % hand ? [] : shuffled(deck.slice(i, i + hand), random)));
}

/** How many cards everybody gets and how many lie at the bottom: at most 8, and the rest divides evenly. */
export function dealOf(room: SdhRoom): { hand: number; bottom: number } {
  const { players } = room.variant;
  const cards = packOf(room).length;
  const hand = Math.ceil((cards - 8) / players);
  return { hand, bottom: cards - hand * players };
}
