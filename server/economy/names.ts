/*
 * Gives props their Chinese names and a line about their use. Most names come from word lists in
 * which a word's place is its distance from the first prop of that kind, and the exported arrays
 * count off one prop for each word. New words therefore belong at the end, since one put in the
 * middle would rename all props after it.
 */
import { getPropType, PROP_NTYPE, PropNo } from "#protocol/const";

/** By their numbers, from the first that is not everybody's. */
const FRAMES = "翠叶 灯火 冰雪 莲心 皇冠 烈焰 雏菊 晶钻 樱花 星光 红枫 祥龙".split(" ");
/**
 * Place 4, for example, is 幸运草, so ePropClock1 + 4 is called 幸运草闹钟.
 */
const CLOCKS = [
  ..."枫叶 草莓 蝴蝶 企鹅 幸运草 火箭 西瓜 雪花 木槿 青蛙 蜜桃 葡萄 樱花 小虎".split(" "),
  ..."向日葵 星星 狐狸 玉兔 皇冠 柠檬 熊猫 荷花 猫咪 小龙 小狗 雪糕 蛋糕".split(" "),
];

const TOOLS: Readonly<Record<number, string>> = {
  [PropNo.ePropJPQ]: "记牌器",
  [PropNo.ePropKPQ]: "看牌器",
};
const CARDS: Readonly<Record<number, string>> = {
  [PropNo.ePropMonthCard1]: "超值月卡",
  [PropNo.ePropMonthCard2]: "尊享月卡",
};
const LUCK = "洗手 财神 烧香 抽签".split(" ");
const CLOTHS = "碧波 祥云 竹影 梅香 金钱 龟甲".split(" ");
const VIEWS = "晨雾 星夜 红枫 雪江 春江".split(" ");

/** What players call a prop that the server gives or sells. */
export function nameOf(prop: number): string {
  // Tools and month cards are looked up by their exact number, before the kinds that count from a
  // first prop.
  if (TOOLS[prop]) return TOOLS[prop];
  if (CARDS[prop]) return CARDS[prop];
  const kind = getPropType(prop);
  if (kind === PROP_NTYPE.PROP_PRAY) return LUCK[prop - PropNo.ePorppray0]!;
  if (kind === PROP_NTYPE.PROP_HEAD) return `${FRAMES[prop - PropNo.ePropHead1]}头像框`;
  if (kind === PROP_NTYPE.PROP_CLOCK) return `${CLOCKS[prop - PropNo.ePropClock1]}闹钟`;
  if (kind === PROP_NTYPE.PROP_GAMEBG) return `${CLOTHS[prop - PropNo.ePropGameBg1]}桌布`;
  if (kind === PROP_NTYPE.PROP_HALLBG) return `${VIEWS[prop - PropNo.ePropHallBg1]}风景`;
  // The shop's charms and month cards are named while their modules load, so a nameless prop there
  // fails at once.
  throw new Error(`The prop ${prop} has no name`);
}

/** What a prop is for. */
export function useOf(prop: number): string {
  if (prop === PropNo.ePropJPQ) return "看还剩哪些牌";
  if (prop === PropNo.ePropKPQ) return "叫分前看底牌";
  const kind = getPropType(prop);
  if (kind === PROP_NTYPE.PROP_PRAY) return "在牌桌上求个好运";
  if (kind === PROP_NTYPE.PROP_GAMEBG) return "铺在您玩的每张牌桌上";
  // Unlike nameOf, this never throws: whatever is left, such as frames and clocks, gets the last
  // text.
  return kind === PROP_NTYPE.PROP_HALLBG ? "换一种大厅的风景" : "牌桌上人人看得见";
}

export const frames = FRAMES.map((_, n) => PropNo.ePropHead1 + n);
export const clocks = CLOCKS.map((_, n) => PropNo.ePropClock1 + n);
export const cloths = CLOTHS.map((_, n) => PropNo.ePropGameBg1 + n);
export const views = VIEWS.map((_, n) => PropNo.ePropHallBg1 + n);
