/*
 * Shows the final result of a match and supplies samples for many games. `TotalSummary` hands its
 * view to `Match` for drawing. `match` builds that view from a shared table of rounds, while
 * `counted` makes rows that list named counts in place of rounds.
 */
import { Match } from "#bundles/game/results/match";
import { seated } from "#client/table/fixtures";
import type { MatchRow, MatchView } from "#client/table/results/result";
import { TotalSummary } from "#client/table/results/total-summary";
import type { Node } from "#engine";

export default (
  <node name="TotalSummary">
    <TotalSummary draw={(view) => <Match {...view} />} />
  </node>
);

const PLAYERS = seated(6).map((player, i) => ({ ...player, master: i === 1 }));
/**
 * One line per player. The columns add up to zero for the first three, four or six lines, so
 * samples of those sizes balance in each round; two players don't.
 */
const ROUNDS = [
  [-12, 4, 57, -9, -6, 23, -4, 18],
  [17, 7, -15, -3, 14, -16, -11, -7],
  [-5, -11, -42, 12, -8, -7, 15, -11],
  [0, 0, 0, 0, 0, 0, 0, 0],
  [11, -4, 0, 5, 12, -20, 3, 9],
  [-11, 4, 0, -5, -12, 20, -3, -9],
];

const RULES = ["16张", "必须管", "黑桃三先出", "赢家为庄", "显示牌数", "炸弹可拆", "15秒托管"];
const MANY_RULES = [
  ...["4红中", "不可捉炮", "可碰", "可抢杠胡", "每局飘分", "159中鸟", "超15秒托管"],
  ...["可吃", "有胡必胡", "庄闲", "可胡七对", "抓鸟数2"],
];

const match =
  (players: number, game = "跑得快", more: Partial<MatchRow> = {}, rules = RULES) =>
  (node: Node) => {
    // The first three players total 71, -14 and -57.
    const totals = ROUNDS.slice(0, players).map((rounds) => rounds.reduce((sum, one) => sum + one));
    // `more` is spread last into all rows alike, after `best` is settled. In the sample `few`
    // everyone therefore has a total of 12, yet just the first player is marked best. Equal
    // highest totals would mark several.
    const rows = totals.map((total, i) => ({
      chair: i + 1,
      player: PLAYERS[i]!,
      own: i === 0,
      total,
      rounds: ROUNDS[i]!,
      best: total === Math.max(...totals),
      remark: `炸弹 ×${(i * 2) % 3}`,
      ...more,
    }));
    const view: MatchView = {
      game,
      players: `${players}人`,
      rounds: "8局",
      copiedRounds: "8局",
      room: 683201,
      time: "2027-01-01 22:19",
      rules,
      rows,
    };
    node.need("", TotalSummary).show(view);
  };

/** Three against one: all three have won as much. */
const threeWinners = (node: Node) => {
  // Here `best` means a total above zero, which marks the three winners; the player's own row is
  // the loser's.
  const rows = [3, 3, 3, -9].map((total, i) => ({
    chair: i + 1,
    player: PLAYERS[i]!,
    own: i === 3,
    total,
    best: total > 0,
    ...counted({ 赢牌次数: i < 3 ? 1 : 0, 当庄次数: i < 3 ? 0 : 1, 拌禾次数: 0 }),
  }));
  const view = {
    game: "三打哈",
    players: "4人",
    rounds: "4局",
    copiedRounds: "4局",
    room: 841513,
    time: "2027-01-02 01:59",
    rules: [
      "80分起叫",
      "打无主",
      "查看底牌",
      "叫分加拍",
      "报副留守",
      "无机动清光",
      "甩牌失败自动出牌",
      "15秒托管",
    ],
    rows,
  };
  node.need("", TotalSummary).show(view);
};

/**
 * Must stand above the constants below, which call it on loading; `threeWinners` may come earlier
 * because it calls it only when run. The empty `rounds` and `remark` override those `match` has
 * filled in.
 */
const counted = (counts: Record<string, number>) => ({
  counts: Object.entries(counts),
  rounds: [],
  remark: "",
});
const COUNTED = counted({ 自摸: 2, 接炮: 1, 点炮: 0, 杠: 3 });
const POINTS = counted({ 积分: 1150, 奖分: 100, 总积分: 1250, 四舍五入: 1300, 喜分: 600 });
const SETS = counted({ 总分: 440, 牌面分: 240, 喜分: 100, 上下游: -100, 其他喜: 1 });

export const samples = {
  two: match(2),
  three: match(3),
  few: match(3, "跑得快", { rounds: [8, -4, 2, 6], total: 12 }),
  settled: match(2, "常德跑胡子", {
    extras: [["翻倍", 24]],
    seal: "鸟",
    title: "炮王",
    remark: "胡 2 次 · 胡息 40",
  }),
  four: match(4, "长沙麻将"),
  counted: match(4, "红中麻将", COUNTED, MANY_RULES),
  points: match(3, "千分", POINTS),
  sets: match(4, "打筒子", SETS),
  // Takes the counts of `SETS` and adds a seal, the same for all four rows.
  teams: (node: Node) => match(4, "衡阳同花", { ...SETS, seal: "B" })(node),
  six: match(6, "十三水", { remark: "胜3 枪2 垒1" }),
  threeWinners,
};
