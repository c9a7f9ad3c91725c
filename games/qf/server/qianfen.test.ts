/*
 * Runs the game on a test server with three players and checks the messages that they hear. One
 * test covers the cut before the deal, the other a whole match up to its settlement. The second
 * leans on sums that must hold whatever is dealt, so it needs no particular cards.
 */
import { expect, it } from "vitest";
import { NetId } from "#protocol/const";
import { startServer } from "#server/testing/server";
import game from "./index";

const HOUR_MS = 3_600_000;

const sum = (numbers: readonly number[]) => numbers.reduce((all, one) => all + one, 0);

it("cuts the deck in the middle when nobody does, and refuses a cut beside it", async () => {
  const town = startServer({ games: [game], seed: 4 });
  const players = await town.players("ann", "bob", "cat");
  await town.openRoom(players);
  for (const player of players) player.say(NetId.C2S_READY);
  const { qiepai_index } = await players[0]!.hear(NetId.S2C_YJ_QIANFEN_QIEPAI_NOTIFY);
  // Chairs count from one and the list from zero: with chair 3 to cut, players[2] is the cutter
  // and players[0] the next player. The cutter's 100 and the other's 7 must both go unheeded,
  // which leaves the cut at 50.
  players[qiepai_index - 1]!.say(NetId.C2S_YJ_QIANFEN_QIEPAI_OPRATE, { qie_count: 100 });
  players[qiepai_index % 3]!.say(NetId.C2S_YJ_QIANFEN_QIEPAI_OPRATE, { qie_count: 7 });
  const { qie_count, outcard_index } = await players[0]!.hear(NetId.S2C_YJ_QIANFEN_QIEPAI_OVER);
  expect(qie_count).toBe(50);
  const deal = await players[0]!.hear(NetId.S2C_YJ_QIANFEN_GAME_START);
  expect([deal.host_id, deal.cards.length]).toEqual([outcard_index, 44]);
});

it("plays until somebody has a thousand, and settles the match", async () => {
  const town = startServer({ games: [game] });
  const players = await town.players("ann", "bob", "cat");
  await town.openRoom(players, { is_liu67: 0, jiFuPai: 200, rank_reward: 2 });
  for (const player of players) player.playAlone();
  const [ann] = players;
  await town.clock.until(() => ann!.last(NetId.S2C_YJ_QIANFEN_GAME_TOTAL_END), "the match ends", 5 * HOUR_MS);

  const rounds = ann!.heard.filter(({ netId }) => netId === NetId.S2C_YJ_QIANFEN_GAME_ROUND_END);
  const totals = rounds.map(({ data }) =>
    data!.player_info.map((one: { total_score: number }) => one.total_score),
  );
  // All points of three packs are somebody's in every round, and the places add nothing.
  expect(totals.map(sum)).toEqual(rounds.map((_, i) => 300 * (i + 1)));
  // The highest total after each round. The last one must reach 1000 and no earlier one may, or
  // the match would have run on past its end.
  const most = totals.map((all) => Math.max(...all));
  expect([most.at(-1)! >= 1000, most.slice(0, -1).some((points) => points >= 1000)]).toEqual([true, false]);

  // The last trick tells what everybody has by then; only what nobody has played is missing.
  const lasts = ann!.heard.flatMap(({ netId, data }, i) => {
    if (netId !== NetId.S2C_YJ_QIANFEN_GAME_ROUND_END_DI_CARDS) return [];
    // The search goes back from this message, so it finds the last trick of the same round and not
    // one of a later round.
    const trick = ann!.heard
      .slice(0, i)
      .findLast((told) => told.netId === NetId.S2C_YJ_QIANFEN_OUT_CARD_ROUND_END);
    const taken = trick!.data!.group_score.map(({ round }: { round: number }) => round);
    return [sum(taken) + data!.diCardScore];
  });
  expect(lasts).toEqual(rounds.map(() => 300));

  const { jifen, jiangfen, score } = ann!.last(NetId.S2C_YJ_QIANFEN_GAME_TOTAL_END)!;
  // The shares of jiangfen add up to the 200 set as jiFuPai, and the final scores cancel out
  // across the seats.
  expect([jifen, sum(jiangfen), sum(score)]).toEqual([totals.at(-1), 200, 0]);
  // That is what the records keep.
  expect(
    town
      .tableOf("ann")!
      .seats()
      .map((seat) => seat.score),
  ).toEqual(score);
});
