import type { ParamsOf } from "../../shared/options/table";
import { faceOf, pack52 } from "../../shared/poker/cards";
import type options from "../options";

/** The jokers of this game carry their own codes, in the hand, in messages and as picture names alike. */
export const SMALL_JOKER = 0x41;
export const BIG_JOKER = 0x42;

/** All options of a room. */
export type DtzParams = ParamsOf<typeof options>;

/** Those that change how it is played or scored, under the names that travel. */
export interface DTZOptions {
  /** 牌数: 3 or 4 packs, or 5 for 四喜玩法, which are four packs without jokers. */
  jiFuPai: number;
  /** 可带牌: threes may take other cards along. */
  keDaiPai: number;
  /** 扣底牌: of four players' cards, eight are not dealt. */
  kouDiPai: number;
  /** 各自为队: four play without teams. */
  geZiWeiDui: number;
  /** 分数: the match ends with as many points; -1 after one round. */
  fengDingJieSanFen: number;
  /** 奖励: what the winner of the match gets on top. */
  jiangLiFen: number;
  /** 有牌必打: who can beat may not pass. */
  youPaiBiDa: number;
  /** 随机为庄: the first leader is drawn every round. */
  suiJiZhuang: number;
  /** 显示余牌: everybody sees how many cards the others hold. */
  xianShiYuPai: number;
}

/** Four play in teams from four packs on, if they don't want to be alone. */
export const inTeams = (
  players: number,
  { jiFuPai, geZiWeiDui }: Pick<DTZOptions, "jiFuPai" | "geZiWeiDui">,
) => players === 4 && jiFuPai > 3 && !geZiWeiDui;

/** The deck of a room, and how many cards each player gets: the table has room for two rows of 23. */
export function dealOf(players: number, { jiFuPai, kouDiPai }: Pick<DTZOptions, "jiFuPai" | "kouDiPai">) {
  const packs = Math.min(jiFuPai, 4);
  const jokers = jiFuPai === 4 ? [SMALL_JOKER, BIG_JOKER] : [];
  const pack = [...pack52().filter((card) => faceOf(card) !== 3 && faceOf(card) !== 4), ...jokers];
  const deck = Array.from({ length: packs }, () => pack).flat();
  const quarter = deck.length / 4;
  const handSize = players < 4 ? (packs === 3 ? 41 : quarter) : quarter - (kouDiPai ? 2 : 0);
  return { deck, handSize };
}

/** How gold rooms are played, by three. */
export const goldOptions: DTZOptions = {
  jiFuPai: 3,
  keDaiPai: 1,
  kouDiPai: 0,
  geZiWeiDui: 0,
  fengDingJieSanFen: -1,
  jiangLiFen: 0,
  youPaiBiDa: 0,
  suiJiZhuang: 0,
  xianShiYuPai: 1,
};
