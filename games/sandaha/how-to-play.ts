import type { HowToPlay } from "#client/hall/rules/how-to-play";
import { AllGameID } from "#protocol/const";

/** The trumps from the top, down to those that are trumps in every suit. */
const trumps = (high: string) =>
  `大王、小王、主${high}、副${high}、主2、副2，再到主花色的 A、K、Q……依次变小。王、${high}、2 不管什么花色，永远是主牌。`;

const points = "5 算 5 分，10 和 K 各算 10 分，两副牌一共 200 分。";

const following = `【跟牌】
首家出什么，别人就要跟同样张数、同样花色的牌；主牌算一种花色。
首家出对子，有对子必须出对子；首家出拖拉机，有拖拉机必须出拖拉机，没有就先出对子。
这门花色出完了，可以用主牌来毙，也可以垫别的牌。
谁的牌最大谁赢这一轮，一样大时先出的大，赢的人下一轮先出。

【牌型】
单张、对子：对子是两张一模一样的牌。
拖拉机：两对或更多相连的对子，如 8899。牌里没有的点数和永远做主的点数跳过不算，两边的牌也相连。
甩牌：把同一门里几手最大的牌一次打出。只要别人能大过其中一手，就只能出其中最小的一张。`;

const bottom = (most: number) =>
  `最后一轮被闲家赢下，就是抠底：底牌里的分归闲家，单张抠底算 1 倍，对子 2 倍，拖拉机最高 ${most} 倍。`;

const results = (most: number) => `【输赢】
闲家捡到的分不到庄家叫的分，庄家赢：过庄；闲家只捡到很少的分是小光，一分没有是清光，赢得更多。
闲家捡到的分达到或超过叫分，庄家输：垮庄；超得多了是小倒、大倒，输得更多。
${bottom(most)}
庄家觉得没有希望，可以请求投降。`;

const bidding = `【叫分】
发完牌轮流叫分，越叫越低。没有人再往下叫时，叫分最低的人当庄，一个人对付其他所有人：不能让闲家捡到这么多分。
庄家拿起底牌，选一种花色做主，再埋下同样张数的牌。`;

const game = (cards: string, { high = "7", most = 4 } = {}) => `【牌】
${cards}
${points}

${bidding}

【大小】
${trumps(high)}

${following}

${results(most)}`;

const changsha = game("四个人，两副牌去掉 3 和 4，共 92 张。每人 21 张，底牌 8 张。选了“去6”，每人 19 张。");

const chaling = `【牌】
四个人，两副牌去掉 A、3、4 和 6，共 76 张。每人 17 张，底牌 8 张。
${points}

【叫分】
轮流叫分，越叫越高。叫得最高的人当庄，要拿够自己叫的分。
庄家拿起底牌，选一种花色做主，再埋下 8 张牌。也可以不选花色：五色是只有王、7 和 2 做主，四色是只有王做主，7 和 2 回到自己的花色里。

【大小】
大王、小王、主7、副7、主2、副2，再到主花色的 K、Q、J、10、9、8、5。

${following}
选了“坦克不可正副7正副2”，几对同样大小的 7 或 2 不能连成拖拉机。

【输赢】
庄家拿够叫的分就赢，不够就输；庄家觉得没有希望，可以拌禾认输。
筷子按房间选定的时间另外结算。`;

export default {
  [AllGameID.SDH]: changsha,
  [AllGameID.XTSDH]: game("四个人，两副牌去掉 3、4 和 6，共 84 张。每人 19 张，底牌 8 张。"),
  [AllGameID.HYSDH]: game("四个人，两副牌去掉 3、4 和 6，共 84 张。每人 19 张，底牌 8 张。"),
  [AllGameID.S27K]: `${game("三个人，两副牌去掉 3 和 4，共 92 张。每人 28 张，底牌 8 张。", { most: 8 })}

【冲关】
手里的 2、7 或王特别多，就是冲关牌型：叫分够低并且打成，另外得冲关分。`,
  [AllGameID.YUEYANGSDH]: game(
    "三个人，两副牌去掉 3 和 4，共 92 张。每人 28 张，底牌 8 张。选了“去6”，每人 26 张，底牌 6 张；选了“去大小王”，每人 27 张，底牌 7 张。",
  ),
  [AllGameID.NANXIANMOLIUZI]: game("四个人，两副牌去掉 3 和 4，共 92 张。每人 21 张，底牌 8 张。", {
    high: "10",
  }),
  [AllGameID.ZZEQG]: chaling,
} satisfies HowToPlay;
