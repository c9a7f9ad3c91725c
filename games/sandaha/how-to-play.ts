/*
 * Puts together the rule texts of the Sandaha games, one for each game id. `game` fills a common
 * frame with what is particular to a variant, and `chaling` has a frame of its own that shares
 * some of the sections. Raising, room options and the note on shuffling are appended as blocks
 * that begin with their own blank line. The constants are built while the module loads, so each
 * must stand above the first text that uses it.
 */
import { type HowToPlay, rulesFor } from "#client/hall/rules/how-to-play";
import { AllGameID, SDHSubGame } from "#protocol/const";
import { RAISING } from "../shared/poker/raising";
import sdh from "./options/sdh";
import { goldParams } from "./rules/room";

/** The trumps from the top, down to those that are trumps in every suit. */
const trumps = (high: string) =>
  `大王、小王、主${high}、副${high}、主2、副2，再到主花色的 A、K、Q……依次变小。王、${high}、2 不管什么花色，永远是主牌。`;

/**
 * Eight 5s make 40, eight 10s and eight kings 80 each, together 200. No variant here takes these
 * ranks out, so the sentence fits them all.
 */
const points = "5 算 5 分，10 和 K 各算 10 分，两副牌一共 200 分。";

/**
 * Shared by `game` and `chaling`: a change here shows in every variant.
 */
const following = `【跟牌】
首家出什么，别人就要跟同样张数、同样花色的牌；主牌算一种花色。
首家出对子，有对子必须出对子；首家出拖拉机，有拖拉机必须出拖拉机，没有就先出对子。
这门花色出完了，可以用主牌来毙，也可以垫别的牌。
谁的牌最大谁赢这一轮，一样大时先出的大，赢的人下一轮先出。

【牌型】
单张、对子：对子是两张一模一样的牌。
拖拉机：两对或更多相连的对子，如 8899。牌里没有的点数和永远做主的点数跳过不算，两边的牌也相连。
甩牌：把几手最大的主牌一次打出，副牌不能甩。只要别人能大过其中一手，甩牌就失败；选了“甩牌失败自动出牌”，自动出其中最小的一张；没选“甩牌失败自动出牌”，要重新出牌，同一手失败五次以后，再失败也自动出最小的一张。`;

/**
 * `game` passes 4 unless told otherwise, `king27` 8.
 */
const bottom = (most: number) =>
  `最后一轮被闲家赢下，就是抠底：底牌里的分归闲家，单张抠底算 1 倍，对子 2 倍，拖拉机最高 ${most} 倍。`;

const bidding = `【叫分】
发完牌轮流叫分，越叫越低。没有人再往下叫时，叫分最低的人当庄，一个人对付其他所有人：不能让闲家捡到这么多分。
金币场里，不叫的人这一局不能再叫。
庄家拿起底牌，选一种花色做主，再埋下同样张数的牌。`;

/**
 * Here the bid itself is the multiplier, so the game that uses this passes an empty `worth`.
 */
const oneToThree = `【叫分】
发完牌轮流叫 1 分、2 分或 3 分，叫得最高的人当庄，一个人对付其他所有人。叫几分，输赢就算几倍。
叫 1 分，不能让闲家捡到 80 分；2 分是 75 分，3 分是 70 分。
庄家拿起底牌，选一种花色做主，再埋下同样张数的牌。`;

/** What sets a game apart. */
interface Particulars {
  /** always trumps, beside the 2s */
  high?: string;
  /**
   * The whole section with its heading, in place of `bidding`.
   */
  bids?: string;
  /** what a bid multiplies */
  worth?: string;
  /** from which points on a defeat counts more */
  defeats?: string;
  /** the most that the bottom counts */
  most?: number;
  /** until when the banker can give up */
  givingUp?: string;
}

/**
 * Defaults only stand in for what is left out. An empty `worth` is kept and drops its line
 * together with the line break, so pass "" to leave that paragraph out. Line breaks in the
 * template are part of the text.
 */
const game = (
  cards: string,
  {
    high = "7",
    bids = bidding,
    worth = `叫得越低，底分越高：叫 55 分以上算 1 倍，50 到 35 分 2 倍，30 分以下 4 倍。拌禾也是叫得越低输得越多。
25分小光：不到 25 分才是小光，叫 25 分以下才算 4 倍。`,
    defeats = "比叫分多 40 分是小倒，2 倍；多 70 分是大倒，3 倍。",
    most = 4,
    givingUp = "出第一张牌前可以拌禾认输",
  }: Particulars = {},
) => `【牌】
${cards}
${points}

${bids}

【大小】
${trumps(high)}

${following}

【输赢】
闲家捡到的分不到庄家叫的分，庄家赢：过庄算 1 倍；不到 30 分是小光，2 倍；一分没有是清光，3 倍。
闲家捡到的分达到或超过叫分，庄家输：垮庄算 1 倍；${defeats}
${bottom(most)}
庄家觉得没有希望，${givingUp}；打起来以后可以请求投降。${worth && `\n${worth}`}`;

/** What a room can choose, where the word alone doesn't say it. */
const OPTIONS = {
  打无主: "庄家可以不选花色，这一局只有王、7 和 2 是主牌。出牌前，大家都要报自己有几张主牌、几对。",
  不洗牌: "牌没有洗匀，容易一门牌特别多，对子也多。",
  双进单出: "庄家赢了得双倍，输了只输单倍。",
  庄家双进单出: "赢了得双倍，输了只输单倍。",
  查看底牌: "庄家拿底牌时，大家都能看到。",
  叫分加拍: "叫 50 分或更低时可以加拍，这一局输赢加倍。不叫的人这一局不能再叫。",
  报副留守: "没有主牌的闲家是报副，下一次出牌时要说出自己留哪门花色；庄家也要报还有几张副牌。",
  无机动清光: "轮到庄家先出，手里全是主牌，别人都没有主牌了，剩下的牌就都归庄家。",
  六机动必踩: "机动就是永远做主的牌。手里有六张，第一次就不能不叫。",
  扣底翻倍: "抠底时，底牌里的分再翻一倍。",
  比常主: "没有人叫分，就由王、7、2 最多的人坐庄。",
  "2对机主必叫3分": "机主就是永远做主的牌。手里有两对，就要叫 3 分。",
  七卡八摸: "手里有七张机主，不能不叫；有八张，要叫 3 分。",
} as const;

/**
 * The names are keys of `OPTIONS`, so a misspelt one doesn't compile. They are listed in the order
 * given, each with its explanation after a colon.
 */
const options = (...names: (keyof typeof OPTIONS)[]) => `

【房间可选】
${names.map((name) => `${name}：${OPTIONS[name]}`).join("\n")}`;

/** In some gold rooms the cards aren't mixed well. */
const unshuffled = (text: string) => `${text}

【洗牌】
${OPTIONS.不洗牌}`;

/**
 * The blank line in front lets it follow a text that ends without a line break.
 */
const raising = `

${RAISING}`;

const fourPlayers =
  raising +
  options("打无主", "不洗牌", "双进单出", "查看底牌", "叫分加拍", "报副留守", "无机动清光", "六机动必踩");

/**
 * The numbers have to add up: 4 × 21 + 8 = 92, without the 6s 4 × 19 + 8 = 84, without jokers too
 * 4 × 18 + 8 = 80, and without jokers alone 4 × 20 + 8 = 88.
 */
const changsha =
  game(
    "四个人，两副牌去掉 3 和 4，共 92 张。每人 21 张，底牌 8 张。选了“去6”，每人 19 张，再去大小王就是 18 张。选了“去大小王”，每人 20 张。",
  ) + fourPlayers;

/** 湘潭 and 衡阳 are for gold only. */
const withoutSixes = (subType: number, particulars?: Particulars) =>
  rulesFor(
    { table: sdh, params: { ...goldParams(subType) } },
    game("四个人，两副牌去掉 3、4 和 6，共 84 张。每人 19 张，底牌 8 张。", particulars) + fourPlayers,
  );
const xiangtan = withoutSixes(SDHSubGame.XTSDH);

/**
 * 3 × 28 + 8 = 92. Raising and options come after the section on 冲关, which only this game has.
 */
const king27 = `${game("三个人，两副牌去掉 3 和 4，共 92 张。每人 28 张，底牌 8 张。", {
  most: 8,
  worth:
    "叫得越低，底分越高：叫 65 分以上算 1 倍，60 到 45 分 2 倍，40 分以下 4 倍。拌禾也是叫得越低输得越多。",
  givingUp: "选主花色时可以拌禾认输，选定以后就不行了",
})}

【冲关】
六张 2、六张 7 或三张王，就是冲关牌型，再多一张多冲一关：叫到 65 分或更低（不止一关要 60 分或更低）并且打成，另外得冲关分。${raising}${options("扣底翻倍", "查看底牌")}`;

/**
 * Here the bottom shrinks with the deck: 3 × 26 + 6 = 84 without the 6s, 3 × 27 + 7 = 88 without
 * jokers.
 */
const yueyang =
  game(
    "三个人，两副牌去掉 3 和 4，共 92 张。每人 28 张，底牌 8 张。选了“去6”，每人 26 张，底牌 6 张；选了“去大小王”，每人 27 张，底牌 7 张。",
  ) +
  raising +
  options("打无主", "双进单出", "比常主", "报副留守", "查看底牌");

/** `tanks` tells how equal pairs of 7s or 2s stand to tractors. */
const chaling = (tanks: string) => `【牌】
四个人，两副牌去掉 A、3、4 和 6，共 76 张。每人 17 张，底牌 8 张。
${points}

【叫分】
轮流叫分，越叫越高，第一个人一定要叫。叫得最高的人当庄，要拿够自己叫的分。最高可以叫罩：一轮都不能输。
庄家拿起底牌，选一种花色做主，再埋下 8 张牌。也可以不选花色：五色是只有王、7 和 2 做主，四色是只有王做主，7 和 2 回到自己的花色里。

【大小】
大王、小王、主7、副7、主2、副2，再到主花色的 K、Q、J、10、9、8、5。

${following}
坦克就是拖拉机。选了“坦克不可正副7正副2”，${tanks}

【输赢】
庄家拿够叫的分就赢，不够就输。输赢是叫的分减去 100：叫 180 分，每个闲家和庄家算 80 分。差 50 分或更多，庄家输双倍。
罩算 200 分，打四色的罩算 400 分。
${bottom(4)}
没选“不可拌禾”，庄家觉得没有希望，可以拌禾认输，只输一倍；叫了罩不能拌禾。${raising}

【房间可选】
副牌不扣底：最后一轮用副牌赢下，不算抠底。
牌局分除10：输赢的分都除以 10。
好友房可以选筷子分：庄家赢一局得一根筷子，每四局或每局结算一次，每根由另外三家各付筷子分。`;

/**
 * Has no full stop, as one of its two users goes on with another clause.
 */
const noTanks = "几对同样大小的 7 或 2 不能连成拖拉机";

/**
 * `satisfies` checks the table against `HowToPlay` but keeps its own exact type. Where an id has a
 * twin in `_NS`, both share one text, and the twin adds the section on shuffling.
 */
export default {
  [AllGameID.SDH]: changsha,
  [AllGameID.SDH_NS]: unshuffled(changsha),
  [AllGameID.XTSDH]: xiangtan,
  [AllGameID.XTSDH_NS]: unshuffled(xiangtan),
  [AllGameID.HYSDH]: withoutSixes(SDHSubGame.HYSDH, { worth: "" }),
  [AllGameID.S27K]: king27,
  [AllGameID.S27K_NS]: unshuffled(king27),
  [AllGameID.YUEYANGSDH]: yueyang,
  [AllGameID.YUEYANGSDH_NS]: unshuffled(yueyang),
  [AllGameID.NANXIANMOLIUZI]:
    game("四个人，两副牌去掉 3 和 4，共 92 张。每人 21 张，底牌 8 张。", {
      high: "10",
      bids: oneToThree,
      worth: "",
      defeats: "捡到 130 分是小倒，2 倍；160 分是大倒，3 倍。选了“125-155”，小倒 125 分，大倒 155 分。",
    }) + options("2对机主必叫3分", "七卡八摸", "庄家双进单出", "查看底牌"),
  [AllGameID.ZZEQG]: chaling(`${noTanks}，跟拖拉机时也只要出对子。`),
  // For gold, who has a tractor has to follow with it.
  [AllGameID.ZZEQGEX]: chaling(`${noTanks}。`),
} satisfies HowToPlay;
