import { calls } from "#engine";

const SUITS = { fangkuai: "方块", meihua: "梅花", hongtao: "红桃", heitao: "黑桃" };

const bySuit = (name: (suit: string) => string, words: (suit: string) => string) =>
  Object.fromEntries(Object.entries(SUITS).map(([suit, spoken]) => [name(suit), words(spoken)]));

/** From 90 down to 5, where they rise from 150 up to 200, and in 南县 from 1 to 3. */
const BIDS = [
  1,
  2,
  3,
  ...Array.from({ length: 18 }, (_, i) => 90 - 5 * i),
  ...Array.from({ length: 6 }, (_, i) => 150 + 10 * i),
];

/** What players say of their own bid: the first of the lowest one. */
const SAYINGS = [
  "五分都敢叫，看我的",
  "这个庄我坐定了",
  "牌好，不怕",
  "有胆你再叫",
  "谁也别跟我抢",
  "今天手气不错",
  "底牌归我了",
  "你们可要小心了",
  "拼一把",
  "试试看嘛",
];

/** The words of the Sandaha family, in one player's voice. */
export const sandahaVoices = (voice: "man" | "woman") =>
  calls(voice, {
    ...Object.fromEntries(BIDS.map((bid) => [String(bid), `${bid}分`])),
    ...Object.fromEntries(SAYINGS.map((words, i) => [`xianhua_jiaofen${i}`, words])),
    bujiao: "不叫",
    jiaofen: "请叫分",
    jiaozhu: "请叫主",
    zhuangjiamaipai: "庄家埋牌",
    banhe: "拌禾",
    ...bySuit(
      (suit) => `${suit}z`,
      (words) => `${words}做主`,
    ),
    wuzhu: "打无主",
    wuse: "五色",
    sise: "四色",
    210: "罩",
    zhao: "罩成了",
    ...bySuit(
      (suit) => suit,
      (words) => words,
    ),
    ...bySuit(
      (suit) => `${suit}A`,
      (words) => `${words}尖`,
    ),
    ...bySuit(
      (suit) => `${suit}Double`,
      (words) => `${words}对子`,
    ),
    dawang: "大王",
    xiaowang: "小王",
    diaozhu: "调主",
    zhuDouble: "主牌对子",
    bujiabei: "不加倍",
    jiabei: "加倍",
    chaojijiabei: "超级加倍",
    tuolaji: "拖拉机",
    shuai: "甩牌",
    yasi: "压死",
    dani: "大你",
    dubbing_bile: "毙了",
    dubbing_gaibi: "盖毙",
    koudi: "抠底",
    qingguang: "清光",
    xiaoguang: "小光",
    guozhuang: "过庄",
    kuazhuang: "垮庄",
    xiaodao: "小倒",
    dadao: "大倒",
  });
