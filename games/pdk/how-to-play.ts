/*
 * Puts together the rule texts of three games from shared sections, keyed by game. Each game adds
 * only what differs, so an edit to a shared section shows in every text that includes it.
 */
import { type HowToPlay, rulesFor } from "#client/hall/rules/how-to-play";
import { AllGameID } from "#protocol/const";
import { RAISING } from "../shared/poker/raising";

const patterns = `【牌型】
从大到小：2、A、K、Q、J、10……4、3，花色不分大小。
单张、对子：最小的牌型。
三带二：三张相同的牌带任意两张。
连对：两对或更多相连的对子，如 5566。
顺子：五张或更多相连的单牌，如 34567；2 不能进顺子和连对。
飞机：两组或更多相连的三张，每组带两张。
炸弹：四张相同的牌，可以管住任何其他牌型。
自己领出最后一手时，三张和飞机可以少带或不带；跟别人的牌不行。`;

const turns = `【出牌】
按逆时针轮流出牌。后出的要与前一手牌型相同、张数相同，而且更大；炸弹随时可以出，大炸弹管小炸弹。
其余玩家都要不起时，最后出牌的人重新领出。
要得起就一定要出；好友房选了“可不要”，可以不出。`;

const scoring = `【输赢】
谁先出完手中的牌，谁就赢下这一局。其他人手中每剩一张输 1 分，只剩一张的不输，一张都没出过的加倍。
炸弹打出去没有被管住，其他每人输 10 分。`;

/**
 * Left out of `PDK_DOUBLE`, which is for two: the rule needs a third player.
 */
const lastCard = `【报单】
三人玩时，下家只剩一张牌，出单张就要出最大的，别人的单张能管也一定要管。不然下家马上走完，放走的人一个人赔所有人的分。`;

/**
 * The names have to match the labels in the option table, where players look for them.
 */
const options = `【房间可选】
黑桃三必出：第一局拿到黑桃 3 的人先出，第一手牌里要有它。
黑桃三先出：第一局拿到黑桃 3 的人先出，出什么都行。
庄先出：第一局房主先出。
赢家为庄：以后每局由赢家先出。
轮庄：以后每局轮流先出。
三带一：三张可以只带一张，飞机每组也可以只带一张。
可四带三：四张相同的牌带任意三张。
三A为炸弹：三张 A 也是炸弹，比四个 K 大。
炸弹可拆：炸弹里的牌可以拆开来打；好友房不选，就不能拆。`;

/**
 * 54 − 2 − 3 − 1 = 48 cards make three hands of 16; three fewer make 45, or three of 15.
 */
const sixteen = `【牌】
一副牌去掉大小王、三张 2 和一张 A，共 48 张，每人 16 张；十五张玩法再去掉两张 A 和一张 K，每人 15 张。`;

/** Nobody has a choice where a game is there for gold only. */
const forGold = (text: string) => rulesFor({ params: {} }, text);

export default {
  [AllGameID.PDK]: `${sixteen}

${patterns}

${turns}

${scoring}

${lastCard}

${RAISING}

${options}`,

  [AllGameID.PDK_DOUBLE]: forGold(`${sixteen}
两个人玩，剩下的一份牌不用。

【先出】
第一局随机一个人先出，以后由赢家先出。

${patterns}

${turns}

${scoring}

${RAISING}`),

  [AllGameID.PDK_WZ]: forGold(`【牌】
一副完整的牌，共 54 张，每人 16 张，剩下 6 张不用。

【先出】
拿到黑桃 3 的人先出。黑桃 3 没有发出来，就由拿到最小一张牌的人先出。

${patterns}
王炸：大王和小王一起出，比所有炸弹都大。

${turns}

${scoring}

${lastCard}

${RAISING}`),
} satisfies HowToPlay;
