import { expect, it, vi } from "vitest";
import { DialogHelper } from "#client/framework/dialogs/dialog-opener";
import { GameTable } from "#client/table/game-table";
import { TotalSummary } from "#client/table/results/total-summary";
import { RoomType } from "#protocol/const";
import { seen } from "./seen";
import { startTable } from "./table";
import { firstVariants, type Variant, variants } from "./variants";

vi.setConfig({ testTimeout: 300_000 });

const tables = process.env.CONTRACT === "whole" ? variants : firstVariants;
const forFriends = tables.filter(({ game }) => game.rooms.includes(RoomType.srf));

/** The first round of a match that has more: some rooms are for one only. */
async function firstRoundOf(variant: Variant) {
  for (let seed = 1; ; seed++) {
    const table = await startTable(variant, seed);
    await table.sitDown(RoomType.srf);
    const room = table.road.server!.tableOf("ann")!;
    await table.play(() => room.round === 1 && !room.playing);
    if (!room.isLastRound) return table;
  }
}

it.each(forFriends)("$name goes on after the server has been started again", async (variant) => {
  const table = await firstRoundOf(variant);
  const { road, clock } = table;
  const room = () => road.server!.tableOf("ann")!;
  // The others are ready for the next round by now, and that is kept.
  await clock.run(5000);
  const before = await seen(clock);
  await table.restart();
  expect(await seen(clock)).toEqual(before);

  table.friendsPlayOn();
  await table.play(() => room().playing);
  await clock.run(5000);
  // This one is dealt again.
  await table.restart();
  table.friendsPlayOn();
  await table.play(() => DialogHelper.find(TotalSummary));
  expect(GameTable.instance!.room.cur_ju).toBe(2);
});
