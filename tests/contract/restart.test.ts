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

/** A table with one round behind it. Where points decide how long a match lasts, it may be over then. */
async function afterOneRound(variant: Variant, seed = 1): ReturnType<typeof startTable> {
  const table = await startTable(variant, seed);
  const room = () => table.road.server!.tableOf("ann")!;
  await table.sitDown(RoomType.srf);
  await table.play(() => room().round === 1 && !room().playing);
  return room().isLastRound ? afterOneRound(variant, seed + 1) : table;
}

it.each(forFriends)("$name goes on after the server has been started again", async (variant) => {
  const table = await afterOneRound(variant);
  const { road, clock } = table;
  const room = () => road.server!.tableOf("ann")!;
  // The others are ready for the next round by now, and that is kept.
  await clock.run(5000);
  const before = await seen(clock);
  await table.restart();
  expect(await seen(clock)).toEqual(before);

  table.bobPlaysOn();
  await table.play(() => room().playing);
  await clock.run(5000);
  // This one is dealt again.
  await table.restart();
  table.bobPlaysOn();
  await table.play(() => DialogHelper.find(TotalSummary));
  expect(GameTable.instance!.room.cur_ju).toBe(2);
});
