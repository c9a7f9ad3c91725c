/*
 * Plays a round on a started server and checks that a state carried forward message by message
 * equals the one that readRoom builds from the record sent to a returning player. Bob's first
 * reply gives the starting state, and afterDeal, afterLaid, afterComparison and afterEnd move it
 * on in the order of the round. After each step another guest logs in as bob and the two states
 * are compared without their clocks. The second test follows the match clock over the first deal.
 */
import { expect, it } from "vitest";
import { NetId } from "#protocol/const";
import type { Guest } from "#server/testing/guest";
import { startServer } from "#server/testing/server";
import type { SSSComparison, SSSDeal, SSSLaid, SSSRoomReply } from "../messages";
import game from "../server";
import { afterComparison, afterDeal, afterEnd, afterLaid, readRoom, type SSSState } from "./state";

/** Without its clocks, which go on. */
const seen = ({ turn, match, ...state }: SSSState) => ({ ...state, thinking: turn.chairs });

it("is the same for who comes back as for who has been there all the time", async () => {
  const { players, guest, openRoom, clock } = startServer({ games: [game] });
  const [ann, bob] = (await players("ann", "bob")) as [Guest, Guest];
  await openRoom([ann, bob], { count_limit: 2, total_ju: 5, reward_score: 10, mvp_count: 3 });
  let state = readRoom(bob.last(NetId.S2C_SHISANSHUI_JOIN_ROOM) as SSSRoomReply);
  const compare = async () => {
    const back = guest("bob");
    await back.logIn();
    expect(seen(readRoom(back.last(NetId.S2C_SHISANSHUI_JOIN_ROOM_AGAIN) as SSSRoomReply))).toEqual(
      seen(state),
    );
    // The returned guest replaces the earlier one: the next messages for bob are heard on it.
    return back;
  };
  const arrange = (one: Guest, { hand_groups: [cards_groups] }: SSSDeal) =>
    one.ask(NetId.C2S_SHISANSHUI_LI_CARD, { cards_groups }, NetId.S2C_SHISANSHUI_LI_CARD);

  ann.say(NetId.C2S_SHISANSHUI_START_GAME);
  const deal = (await bob.hear(NetId.S2C_SHI_SAN_SHUI_DEAL)) as SSSDeal;
  state = afterDeal(state, deal, [1, 2]);
  expect(state.turn.chairs).toEqual([1, 2]);
  let back = await compare();

  // Not awaited here, since the next line waits until bob's side hears of it. Ann's chair 1 then
  // drops out and leaves [2].
  arrange(ann, (await ann.hear(NetId.S2C_SHI_SAN_SHUI_DEAL)) as SSSDeal);
  state = afterLaid(state, (await back.hear(NetId.S2C_SHISANSHUI_LI_CARD)) as SSSLaid);
  expect(state.turn.chairs).toEqual([2]);
  back = await compare();

  await arrange(back, deal);
  // Bob is the last to arrange, so the comparison is applied without an afterLaid for him;
  // afterComparison marks everybody as done by itself.
  state = afterComparison(state, (await back.hear(NetId.S2C_SHISANSHUI_COMPARE_CARD)) as SSSComparison);
  expect(state.seats.every(({ rows }) => rows?.length === 3)).toBe(true);
  back = await compare();

  for (const one of [ann, back]) one.say(NetId.C2S_SHISANSHUI_COMPARE_OVER);
  await clock.until(() => ann.last(NetId.S2C_SHI_SAN_SHUI_GAME_ROUND_END), "the round ends", 60_000);
  // Sums, result and open rows stay after the end, so the record has to bring the comparison
  // again, while its own phase wins over "comparing".
  state = { ...afterEnd(state, 0), turn: { ...state.turn, chairs: [] } };
  await compare();
});

it("counts the minutes of a match from its first deal", async () => {
  const { players, openRoom } = startServer({ games: [game] });
  const [ann, bob] = (await players("ann", "bob")) as [Guest, Guest];
  await openRoom([ann, bob], { count_limit: 2, game_model: 2, total_time: 5 });
  const before = readRoom(bob.last(NetId.S2C_SHISANSHUI_JOIN_ROOM) as SSSRoomReply);
  // Five minutes are 300 seconds. Before the first deal the end is infinite, so nothing runs out
  // while the players wait.
  expect(before.match).toMatchObject({ seconds: 300, ends: Number.POSITIVE_INFINITY });
  ann.say(NetId.C2S_SHISANSHUI_START_GAME);
  const deal = (await bob.hear(NetId.S2C_SHI_SAN_SHUI_DEAL)) as SSSDeal;
  const { match } = afterDeal(before, deal, [1, 2]);
  expect([match.seconds, Number.isFinite(match.ends)]).toEqual([300, true]);
});
