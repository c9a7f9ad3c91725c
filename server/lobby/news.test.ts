import { expect, it } from "vitest";
import { type MessageId, NetId } from "#protocol/const";
import { TEST_GAMES, TestGame, TestRoom } from "../../tests/family";
import { HighCardId } from "../../tests/high-card/messages";
import type { Guest } from "../testing/guest";
import { startServer } from "../testing/server";

const news = ({ heard }: Guest) =>
  heard.filter(({ netId }) => netId === NetId.S2C_BROADCAST).flatMap(({ data }) => data!.broadcfg);

it("tells other gold tables who has won a lot, everybody who has bought a month card, and that the server ends", async () => {
  const town = startServer({ paymentKey: "a key" });
  const [ann, bob, cat] = (await town.players("ann", "bob", "cat")) as [Guest, Guest, Guest];
  town.database.run`UPDATE accounts SET gold = 9000000`;
  const sitDown = async (guest: Guest) => {
    const game = { room_type: -1, game_type: TEST_GAMES, sub_type: TestGame.HIGH_CARD };
    await guest.ask(NetId.C2S_ROOM_MATCH, game, TestRoom.JOINED);
  };
  await sitDown(ann);
  await town.clock.run(5000);
  await sitDown(bob);
  // Somebody wins every round; some of the winners win little.
  ann.playAlone();
  await ann.hear(HighCardId.ROUND_END);
  await town.clock.run(100);
  expect(news(bob)).toMatchObject([{ type: 2, room_name: "大师场" }]);
  expect(news(bob)[0].gold).toBeGreaterThanOrEqual(10_000);
  expect([...news(ann), ...news(cat)]).toEqual([]);

  const catalogue = await cat.ask(NetId.C2S_SHOP_KEY_DATA, { mtype: 6 }, NetId.S2C_SHOP_KEY_DATA);
  const [card] = JSON.parse(catalogue.key_data).value;
  const buy = { product_id: card.id, exchange_id: 0 };
  const { order } = await cat.ask(NetId.C2S_SHOP_ORDER, buy, NetId.S2C_SHOP_ORDER);
  town.pay(order);
  await cat.ask(NetId.C2S_CHARGE_EXCHANGE, { order }, NetId.S2C_CHARGE_EXCHANGE as MessageId);
  expect(news(ann)[0]).toMatchObject({ type: 4, username: "cat", moon_card: card.name });

  town.server.close();
  await town.clock.run(10);
  expect(news(cat).some(({ type, text }) => type === 1 && text.includes("维护"))).toBe(true);
});
