/*
 * Plays luck at a table through a guest's chat messages and checks what each press costs. One
 * helper presses twice, lets a second pass and gives back the answers heard, the diamonds left and
 * the pieces left. The cases build on each other's balance, so their order matters.
 */
import { expect, it } from "vitest";
import { ChatType, NetId, PropNo, ShopMType } from "#protocol/const";
import type { Guest } from "../testing/guest";
import { startServer } from "../testing/server";

const { ePorppray0, ePorppray1 } = PropNo;

it("luck costs a piece of what the player has, or diamonds, once for each time that it's seen", async () => {
  const town = startServer();
  const [ann] = (await town.players("ann")) as [Guest];
  await town.openRoom([ann]);
  // Counting from the messages heard so far keeps earlier presses out of this one's answers. The
  // pieces are undefined while the player has no goods.
  const pray = async (motion: number) => {
    const told = ann.heard.length;
    const msg_value = JSON.stringify({ motion });
    // A second press comes too soon to be seen.
    for (let press = 0; press < 2; press++)
      ann.say(NetId.C2S_ROOM_CHAT, { msg_type: ChatType.Prop, msg_value });
    await town.clock.run(1000);
    const answers = ann.heard.slice(told).filter(({ netId }) => netId === NetId.S2C_ROOM_CHAT);
    const left = ann.last(NetId.S2C_USER_PROP_UPDATE)?.user_prop_data[0]?.prop_count;
    return [answers.length, ann.last(NetId.S2C_LOAD_USER_DATA)!.card, left];
  };
  expect(await pray(ePorppray0)).toEqual([1, 100, undefined]);
  expect(await pray(ePorppray1)).toEqual([1, 98, undefined]);

  const mtype = ShopMType.eShoppray;
  const { key_data } = await ann.ask(NetId.C2S_SHOP_KEY_DATA, { mtype }, NetId.S2C_SHOP_KEY_DATA);
  const [pieces] = JSON.parse(key_data).value;
  await ann.ask(NetId.C2S_EXCHANGE, { id: pieces.id, order: "1" }, NetId.S2C_EXCHANGE);
  // Ten pieces cost 10 diamonds, 98 - 10 = 88, and the press then takes a piece instead of
  // diamonds.
  expect(await pray(ePorppray1)).toEqual([1, 88, 9]);

  town.database.run`UPDATE goods SET count = 0`;
  town.database.run`UPDATE accounts SET card = 1`;
  const [seen] = await pray(ePorppray1);
  // With no pieces and one diamond against a price of 2, the press is refused.
  expect([seen, ann.last(NetId.S2C_CHAT_COST)]).toEqual([0, { code: "N1", msg: "钻石不足", cmd: "0416" }]);
});
