/*
 * Lets four players choose places in reverse, two of them hanging up right after their choice, and
 * checks that the table still settles and seats everybody as chosen.
 */
import { expect, it } from "vitest";
import datongzi from "#games/dtz/server/index";
import { NetId } from "#protocol/const";
import type { Guest } from "#server/testing/guest";
import { startServer } from "#server/testing/server";

it("begins when all four have chosen a place, also for who is gone before the answer", async () => {
  const town = startServer({ games: [datongzi] });
  const players = (await town.players("ann", "bob", "cat", "dan")) as Guest[];
  await town.openRoom(players, { count_limit: 4, jiFuPai: 4 });
  for (const [i, player] of players.entries()) {
    player.say(NetId.C2S_DATONGZI_SELECT_GROUP, { selectIndex: 4 - i });
    await town.clock.run(100);
    // Bob and dan go; dan's choice is the last one, which completes the four.
    if (i % 2) player.line.close();
  }
  await players[0]!.hear(NetId.S2C_DATONGZI_SELECT_GROUP_RESULT);
  const names = town
    .tableOf("ann")!
    .seats()
    .map(({ name }) => name);
  expect(names).toEqual(["dan", "cat", "bob", "ann"]);
});
