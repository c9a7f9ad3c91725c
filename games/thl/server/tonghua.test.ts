/*
 * Runs a real server with three guests to test the vote on ending a round early. `secondTrick`
 * brings a room to an open vote, checking two refusals on the way. The tests then answer the vote
 * and look at the notices and at the result or the next turn.
 */
import { expect, it } from "vitest";
import { NetId } from "#protocol/const";
import type { Guest } from "#server/testing/guest";
import { startServer } from "#server/testing/server";
import game from "./index";

const { S2C_TONGHUALE_SURRENDER_NOTIFY: NOTIFY, S2C_TONGHUALE_OUT_CARD_NOTIFY: TURN } = NetId;

/** Three friends in the second trick. Whoever leads may ask for the end of the round. */
async function secondTrick() {
  const town = startServer({ games: [game], seed: 3 });
  const players = (await town.players("ann", "bob", "cat")) as Guest[];
  await town.openRoom(players, { count_limit: 3, ji_fu_pai: 16, can_tou_xiang: 1, jie_suan_reward: 0 });
  for (const player of players) player.say(NetId.C2S_READY);
  const turn = () => players[0]!.last(TURN)!;
  await town.clock.until(turn, "the first turn");
  // Messages count chairs from 1, the list of players from 0.
  const first = players[turn().index - 1]!;
  const { hand_groups } = first.last(NetId.S2C_TONGHUALE_DEAL)!;
  // Nobody has taken a trick yet, so this request must be refused; the next one waits for that
  // refusal.
  first.say(NetId.C2S_TONGHUALE_SURRENDER_START);
  await first.hear(NetId.S2C_TONGHUALE_SURRENDER_START);
  first.say(NetId.C2S_TONGHUALE_OUT_CARD, { group_id: 999 });
  expect((await first.hear(NetId.S2C_TONGHUALE_OUT_CARD)).msg).toBeTruthy();
  first.say(NetId.C2S_TONGHUALE_OUT_CARD, { group_id: hand_groups[0]!.id });
  // Without a `group_id` the message is a pass. Once both others have passed, the trick goes to
  // its leader, and asking becomes possible.
  for (let i = 0; i < 2; i++) {
    await town.clock.run(100);
    players[turn().index - 1]!.say(NetId.C2S_TONGHUALE_OUT_CARD);
  }
  await town.clock.until(() => turn().first && turn().can_surrender, "the second trick");
  const asker = players[turn().index - 1]!;
  const others = players.filter((player) => player !== asker);
  asker.say(NetId.C2S_TONGHUALE_SURRENDER_START);
  await asker.hear(NOTIFY);
  return { ...town, asker, others, turn };
}

it("ends a round that all others give up with the scores as they are", async () => {
  const { clock, asker, others } = await secondTrick();
  others[0]!.say(NetId.C2S_TONGHUALE_SURRENDER, { is_agree: true });
  await clock.run(100);
  // The one who asks counts as agreeing, so one more voice makes two of three.
  expect(asker.last(NOTIFY)).toMatchObject({ agree_indexs: [expect.anything(), expect.anything()] });
  others[1]!.say(NetId.C2S_TONGHUALE_SURRENDER, { is_agree: true });
  const { chair_infos } = await asker.hear(NetId.S2C_TONGHUALE_GAME_ROUND_END);
  expect(asker.last(NOTIFY)).toMatchObject({ is_success: true });
  expect(chair_infos).toEqual(Array(3).fill(expect.objectContaining({ chen_si_score: 0, fa_score: 0 })));
});

it.each([
  ["refuses", { is_agree: false }],
  ["says nothing", null],
])("goes on with the same turn when somebody %s", async (_, answer) => {
  const { clock, asker, others, turn } = await secondTrick();
  others[0]!.say(NetId.C2S_TONGHUALE_SURRENDER, { is_agree: true });
  if (answer) others[1]!.say(NetId.C2S_TONGHUALE_SURRENDER, answer);
  const { index } = turn();
  // The closing notice has no `index`, which tells it from the running vote. Silence lasts the
  // full 30 seconds of the vote, so the limit has to be longer.
  await clock.until(() => asker.last(NOTIFY)?.index === undefined, "the vote is over", 40_000);
  await clock.run(100);
  expect(asker.last(NOTIFY)).toMatchObject({ is_success: false });
  // Once a round is enough.
  expect(turn()).toMatchObject({ index, first: true, can_surrender: 0 });
});
