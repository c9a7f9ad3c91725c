import { calls } from "#engine";

/** What players say about cards, by the rank of the card: 3 to 13 by face, then ace, two and the jokers. */
const RANKS: Readonly<Record<number, string>> = {
  3: "三",
  4: "四",
  5: "五",
  6: "六",
  7: "七",
  8: "八",
  9: "九",
  10: "十",
  11: "勾",
  12: "圈",
  13: "老K",
  14: "尖",
  15: "二",
  16: "小王",
  17: "大王",
};

export const byRank = (name: string, words: (rank: string) => string) =>
  Object.fromEntries(Object.entries(RANKS).map(([value, rank]) => [`${name}_${value}`, words(rank)]));

/** Straights below the ace, by their lowest card and their highest. */
const straights = Object.fromEntries(
  Object.entries(RANKS).flatMap(([low, from]) =>
    Object.entries(RANKS)
      .filter(([high]) => Number(high) >= Number(low) + 4 && Number(high) < 14)
      .map(([high, to]) => [`lord_v_straight_${low}_${high}`, `${from}到${to}，顺子`]),
  ),
);

/** How many cards a bomb may have, with four packs. */
const BOMBS = Array.from({ length: 13 }, (_, i) => i + 4);

/** The words of all poker games that shed their cards, in one player's voice. */
export const pokerVoices = (voice: "man" | "woman") =>
  calls(voice, {
    lord_v_pass_2: "不要",
    lord_v_pass_3: "过",
    lord_v_pass_4: "要不起",
    ...byRank("lord_v_1card", (rank) => rank),
    ...byRank("lord_v_2card", (rank) => `对${rank}`),
    ...byRank("lord_v_3card", (rank) => `三个${rank}`),
    lord_v_3with2: "三带二",
    lord_v_straight: "顺子",
    ...straights,
    lord_v_top_straight: "通天顺",
    liandui: "连对",
    pairs: "超长连对",
    lord_v_plane_1: "飞机",
    lord_v_plane_2: "航天飞机",
    lord_v_4_3: "四带三",
    lord_v_bomb: "炸弹",
    ...byRank("lord_v_bomb_by_value", (rank) => `炸弹${rank}`),
    ...Object.fromEntries(BOMBS.map((count) => [`boom_${count}`, `${counted(count)}张炸弹`])),
    ...byRank("tongzi", (rank) => `筒子${rank}`),
    ...byRank("xi", (rank) => `四喜${rank}`),
    dizha: "地炸",
    lord_v_rocket1: "王炸",
    lord_v_remain_voice_1: "我只剩一张牌了",
    lord_v_remain_voice_2: "我只剩两张牌了",
    bujiabei: "不加倍",
    jiabei: "加倍",
    chaojijiabei: "超级加倍",
  });

/** What players say with one press: the packs have it under "voice" and its key. */
export const phraseCalls = (voice: "man" | "woman", phrases: Readonly<Record<string, string>>) =>
  calls(voice, Object.fromEntries(Object.entries(phrases).map(([key, words]) => [`voice${key}`, words])));

const DIGITS = "零一二三四五六七八九";

/** A count below a hundred, as it is said of things: 两, 十二, 二十. */
function counted(count: number): string {
  if (count === 2) return "两";
  const [tens, ones] = [Math.floor(count / 10), count % 10];
  return `${tens > 1 ? DIGITS[tens]! : ""}${tens ? "十" : ""}${ones || !tens ? DIGITS[ones]! : ""}`;
}

/** For Tonghua, with 21 packs: every play is so many cards of one rank. */
export const groupVoices = (voice: "man" | "woman") => {
  const counts = Array.from({ length: 21 * 4 }, (_, i) => i + 1);
  return calls(voice, {
    buyao: "不要",
    ...Object.fromEntries(counts.map((count) => [`zhangshu_${count}`, `${counted(count)}张`])),
    ...Object.fromEntries(counts.map((count) => [`tonghua_${count}`, `${counted(count)}张同花`])),
  });
};
