import { beforeEach, describe, expect, it } from "vitest";
import { GameTable } from "#client/table/game-table";
import { TextWidget } from "#engine";
import { NetId } from "#protocol/const";
import { startClient } from "./client";

let road: Awaited<ReturnType<typeof startClient>>;
/** The player's friend, who has the number of the room. */
let bob: Awaited<ReturnType<NonNullable<typeof road.server>["players"]>>[number];

/** Presses what can be read among the rules. */
const choose = async (...texts: readonly string[]) => {
  for (const text of texts) {
    const found = road.inspector
      .find("content/rules")
      .componentsBelow(TextWidget)
      .find(({ node, string }) => node.activeInHierarchy && string === text);
    await road.tap(found!.node.path.split("/").slice(1).join("/"));
  }
};

beforeEach(async () => {
  road = await startClient();
  [bob] = (await road.server!.players("bob", "ann")) as [typeof bob];
  await road.logIn("ann");
  await road.tap("rooms/CreateRoom");
  await road.clock.run(500);
});

describe("creating a room", () => {
  it("leads to its table, where a friend comes in by the number and both read what was chosen", async () => {
    await choose("3人", "16副牌");
    await road.tap("CreateRoom/content/create");
    await road.scene("THL");
    const { room_id } = GameTable.instance!.room;
    for (const text of ["1局", "3人", "16副牌", "不用8"]) await road.text(text);
    const { roomInfo } = await bob.ask(NetId.C2S_JOIN_ROOM, { room_id }, NetId.S2C_TONGHUALE_JOIN_ROOM);
    expect(roomInfo).toMatchObject({ count_limit: 3, total_ju: 1, params: { ji_fu_pai: 16 } });
    await road.text("bob");
    await road.tap("right/btn_wanfa");
    await road.text("玩 法");
    const before = GameTable.instance!.params.ji_fu_pai;
    await choose("21副牌");
    expect(GameTable.instance!.params.ji_fu_pai).toBe(before);
  });
});
