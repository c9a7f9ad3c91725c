/*
 * Plays rounds with stacked cards and a clock moved by hand, then checks which guests' marquees
 * got a line. The steps build on each other: a lost round, a won one, a purchase, the server's
 * end.
 */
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
  const [ann, bob, cat, dan, eve] = (await town.players("ann", "bob", "cat", "dan", "eve")) as [
    Guest,
    Guest,
    Guest,
    Guest,
    Guest,
  ];
  town.database.run`UPDATE accounts SET gold = 9000000`;
  const sitDown = (guest: Guest) => {
    const game = { room_type: -1, game_type: TEST_GAMES, sub_type: TestGame.HIGH_CARD };
    return guest.ask(NetId.C2S_ROOM_MATCH, game, TestRoom.JOINED);
  };
  /** One plays with two practice partners; another sits at the next table. */
  const play = async (guest: Guest, hasWon: boolean, other: Guest) => {
    const { selfInfo } = await sitDown(guest);
    // The other guest sits down only after this wait, to get another table: News.won leaves out
    // the winner's own.
    await town.clock.run(5000);
    await sitDown(other);
    // When the guest is not to win, the next chair does: 1 gives 2, and 3 gives 1.
    const winner = hasWon ? selfInfo.index : (selfInfo.index % 3) + 1;
    // Chair 1 gets 3, 2, 1, chair 2 gets 6, 5, 4 and chair 3 gets 9, 8, 7; the winner's three are
    // each 0x30 higher, so no card comes twice.
    const hand = (chair: number) => [0, 1, 2].map((n) => (chair === winner ? 0x30 : 0) + 3 * chair - n);
    town.stack(...[1, 2, 3].flatMap(hand));
    guest.playAlone();
    await guest.hear(HighCardId.ROUND_END);
    await town.clock.run(100);
  };
  await play(dan, false, eve);
  // A practice partner's win is no news. It doesn't start the pause between two wins either, so
  // Ann's can be told right after.
  expect(news(eve)).toEqual([]);
  await play(ann, true, bob);
  expect(news(bob)).toMatchObject([{ type: 2, username: "ann", room_name: "大师场" }]);
  expect(news(bob)[0].gold).toBeGreaterThanOrEqual(10_000);
  // Ann sits at the winning table and Cat at none.
  expect([...news(ann), ...news(cat)]).toEqual([]);

  const catalogue = await cat.ask(NetId.C2S_SHOP_KEY_DATA, { mtype: 6 }, NetId.S2C_SHOP_KEY_DATA);
  const [card] = JSON.parse(catalogue.key_data).value;
  const buy = { product_id: card.id, exchange_id: 0 };
  const { order } = await cat.ask(NetId.C2S_SHOP_ORDER, buy, NetId.S2C_SHOP_ORDER);
  town.pay(order);
  await cat.ask(NetId.C2S_CHARGE_EXCHANGE, { order }, NetId.S2C_CHARGE_EXCHANGE as MessageId);
  // The first line Ann ever hears, as checked above; the usual ones follow it in the same message.
  expect(news(ann)[0]).toMatchObject({ type: 4, username: "cat", moon_card: card.name });

  town.server.close();
  await town.clock.run(10);
  // Cat already has lines of type 1 from the purchase, so only the text shows that this one is
  // about the end.
  expect(news(cat).some(({ type, text }) => type === 1 && text.includes("维护"))).toBe(true);
});
