import { beforeEach, describe, expect, it } from "vitest";
import { LoginAPI } from "#client/online/login-api";
import { GameTable } from "#client/table/game-table";
import { Seats } from "#client/table/seats";
import { director } from "#engine";
import { startClient } from "./client";

let road: Awaited<ReturnType<typeof startClient>>;

beforeEach(async () => {
  road = await startClient();
  const [bob] = await road.server!.players("bob", "ann");
  await road.logIn("ann");
  const room = await road.server!.openRoom([bob!], { count_limit: 2, total_ju: 2 });
  bob!.playAlone();
  LoginAPI.joinRoom(room);
  await road.scene("HighCard");
});

/** Who sits at which seat, with their points. */
const seats = () =>
  [...GameTable.instance!.part(Seats).playerData].map(([seat, { nick, score }]) => [seat, nick, score]);

describe("a table", () => {
  it("leads through a match", async () => {
    await road.text("未开局");
    expect(seats()).toEqual([
      [0, "ann", 0],
      [2, "bob", 0],
    ]);
    for (let round = 1; round <= 2; round++) {
      await road.tap(round === 1 ? "OperationBtnManager0/ready" : "btncontinue");
      await road.text(`第 ${round}/2 局`);
      await road.clock.until(() => director.scene!.need("Player0/turn").active, "the turn");
      await road.tap("hand/card0");
      await road.text(round === 1 ? "继续游戏" : "查看战绩");
    }
  });
});
