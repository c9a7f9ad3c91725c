/*
 * Exports the summary of a round and the samples that fill it. `round` builds rows from the gains
 * of the players, `forGold` replaces those rows with ones for a gold room, and `matching` goes on
 * from there to show the sign of a search.
 */
import { roundSummary } from "#bundles/game/results/round";
import { MatchSign } from "#client/hall/gold-room/match-sign";
import { FRIENDS_ROUND, seated } from "#client/table/fixtures";
import type { RoundView } from "#client/table/results/result";
import { RoundSummary } from "#client/table/results/round-summary";
import type { Node } from "#engine";

export default roundSummary();

const PLAYERS = seated(6).map((player, i) => ({ ...player, zhuang: i === 2 }));

const round =
  (gains: readonly number[], view: Partial<RoundView> = {}) =>
  (node: Node) => {
    // Being the highest is not enough to win: with gains of 0, 0, 0, 0 nobody does. The verdict
    // isn't worked out from the gains, so a sample in which the first player loses must pass its
    // own.
    const most = Math.max(...gains);
    const rows = gains.map((gain, i) => ({
      chair: i + 1,
      player: PLAYERS[i]!,
      own: i === 0,
      gain,
      total: gain * 3 - 5,
      won: gain === most && gain > 0,
      bankrupt: false,
      remark: `炸弹 ×${(i * 2) % 3}`,
    }));
    node.need("", RoundSummary).show({
      ...FRIENDS_ROUND,
      game: "跑得快",
      round: "第3局",
      verdict: "won",
      rows,
      ...view,
    });
  };

const forGold = (gains: readonly number[], offer: number): ((node: Node) => void) => {
  const verdict = gains[0]! > 0 ? "won" : "lost";
  // The totals are listed for three players, so `gains` must not be longer.
  const rows = gains.map((gain, i) => ({
    chair: i + 1,
    player: PLAYERS[i]!,
    own: i === 0,
    gain,
    total: [283_000, 94_000, 0][i]!,
    won: gain > 0,
    bankrupt: i === 2,
    tags: gain > 0 ? ["赢牌 21 张"] : [],
  }));
  // No gains are needed, as `rows` in the view overrides the empty list made by `round`.
  return round([], { verdict, rows, forGold: true, round: "", offer });
};

const matching = (node: Node) => {
  // The summary is shown first; its sign is then found and switched on by hand.
  forGold([-3000, 12_600, -9600], 1)(node);
  const { sign, tip } = node.componentsBelow(MatchSign)[0]!;
  sign.active = true;
  tip.string = "数到谁的鸟，谁的输赢就变大";
};

export const samples = {
  matching,
  won: round([57, -15, -42]),
  two: round([-7, 7], { verdict: "lost", isLast: true }),
  four: round([0, 0, 0, 0], { verdict: "drawn", game: "长沙麻将" }),
  six: round([-8, 12, 30, -4, -10, -20], { verdict: "lost", ends: 12_000 }),
  goldLost: forGold([-3000, 12_600, -9600], 1),
  goldWon: forGold([12_600_000, -3000, -9600], 2),
};
