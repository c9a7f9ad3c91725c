/*
 * Plays two rounds of a test game to follow one pack of card recorders from purchase to use. In
 * the first, the player is refused, buys the pack, uses one and logs in again before the server
 * closes. A second server then takes over the same database and clock, and its round runs to a
 * result, which is what lowers the stored count.
 */
import { expect, it } from "vitest";
import { NetId, PropNo } from "#protocol/const";
import { TEST_GAMES, TestGame, TestRoom } from "../../tests/family";
import { HighCardId } from "../../tests/high-card/messages";
import type { Guest } from "../testing/guest";
import { startServer } from "../testing/server";

it("takes one card recorder for each round that has a result, and shows it again to who comes back", async () => {
  const town = startServer();
  const { clock, database } = town;
  const [ann] = (await town.players("ann")) as [Guest];
  const { key_data } = await ann.ask(NetId.C2S_SHOP_KEY_DATA, { mtype: 10 }, NetId.S2C_SHOP_KEY_DATA);
  // The pack of 5 stands before the one for 7 days, so `find` gets the counted one.
  const pack = JSON.parse(key_data).value.find(
    ({ prop_id }: { prop_id: number }) => prop_id === PropNo.ePropJPQ,
  );
  const use = () => ann.ask(NetId.C2S_USE_CARD_RECORDER, {}, NetId.S2C_USE_CARD_RECORDER);
  const left = () => ann.last(NetId.S2C_USER_PROP_UPDATE)!.user_prop_data[0]?.prop_count;

  const game = { room_type: -1, game_type: TEST_GAMES, sub_type: TestGame.HIGH_CARD };
  ann.say(NetId.C2S_ROOM_MATCH, game);
  const table = await ann.hear(TestRoom.JOINED);
  ann.say(NetId.C2S_READY);
  await ann.hear(HighCardId.DEAL);
  expect(await use()).toMatchObject({
    code: 0,
    msg: "记牌器不足,请先去商城购买",
    product_id: pack.id,
    prop_num: 5,
  });

  await ann.ask(NetId.C2S_EXCHANGE, { id: pack.id, order: "1" }, NetId.S2C_EXCHANGE);
  expect(left()).toBe(5);
  // The first use marks the chair in `recorders`; the second finds it there and takes nothing, so
  // 5 becomes 4 and not 3.
  for (let i = 0; i < 2; i++) expect(await use()).toMatchObject({ code: 1, msg: "" });
  expect(left()).toBe(4);
  await ann.logIn();
  expect(await ann.hear(TestRoom.REJOINED)).toMatchObject({
    roomInfo: { use_recorder: [table.selfInfo.index] },
  });
  expect(left()).toBe(4);

  // The server ends in the middle of the round: that one is theirs again.
  town.server.close();
  // Uses noted at the table are gone with the old server; the database still holds all 5.
  const next = startServer({ database, clock });
  const back = next.guest("ann");
  await back.logIn();
  const owned = () => database.get`SELECT count FROM goods WHERE prop = ${PropNo.ePropJPQ}`;
  expect(back.last(NetId.S2C_USER_PROP_UPDATE)).toMatchObject({ user_prop_data: [{ prop_count: 5 }] });
  await clock.run(10);
  back.say(NetId.C2S_ROOM_MATCH, game);
  back.playAlone();
  await back.hear(HighCardId.DEAL);
  expect(await back.ask(NetId.C2S_USE_CARD_RECORDER, {}, NetId.S2C_USE_CARD_RECORDER)).toMatchObject({
    code: 1,
  });
  // In use, but still stored as 5: the row changes only with the result.
  expect(owned()).toEqual({ count: 5 });
  await back.hear(HighCardId.ROUND_END);
  expect(owned()).toEqual({ count: 4 });
});
