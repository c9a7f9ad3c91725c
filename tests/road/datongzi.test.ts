import { expect, it } from "vitest";
import { LoginAPI } from "#client/online/login-api";
import { Button, director } from "#engine";
import { dealOf } from "#games/dtz/rules/room";
import datongzi from "#games/dtz/server/index";
import { without } from "#games/shared/cards";
import { PokerHandCardManager } from "#games/shared/poker/table/poker-hand-card-manager";
import { NetId } from "#protocol/const";
import type { Guest } from "#server/testing/guest";
import { startClient } from "./client";
import { isThere, OWN_CLOCK } from "./company";

const FIVE = 0x05;

const ownHand = () => director.scene!.need("HandCardManager0", PokerHandCardManager);

it("four friends choose with whom they play, and sit down opposite each other", async () => {
  const road = await startClient({ games: [datongzi] });
  const players = (await road.server!.players("bob", "cat", "dan", "ann")) as Guest[];
  await road.logIn("ann");
  const choose = (guest: Guest, selectIndex: number) =>
    guest.ask(NetId.C2S_DATONGZI_SELECT_GROUP, { selectIndex }, NetId.S2C_DATONGZI_SELECT_GROUP);
  const chosen = () => road.inspector.texts.filter((text) => text === "已选组").length;

  const [one, two] = players as [Guest, Guest];
  const room = await road.server!.openRoom([one, two], { count_limit: 4, jiFuPai: 4 }, datongzi);
  LoginAPI.joinRoom(room);
  await road.text("选队友");
  // Bob takes the second place, and nobody else can have it.
  await choose(one, 2);
  two.say(NetId.C2S_DATONGZI_SELECT_GROUP, { selectIndex: 2 });
  // Ann changes her mind, and then plays with him.
  await road.tap("Player0/joinTeam");
  await road.tap("Player3/joinTeam");
  await road.clock.run(2000);
  expect(two.last(NetId.S2C_DATONGZI_SELECT_GROUP)!.choose_group).toEqual([-1, 1, -1, 3]);

  two.line.close();
  await road.text("离线");

  // What they have chosen outlives the server, and who comes later finds it.
  road.stopServer();
  road.restartServer();
  const back = ["bob", "cat", "dan"].map((name) => road.server!.guest(name));
  for (const guest of back) await guest.logIn();
  const [bob, cat, dan] = back as [Guest, Guest, Guest];
  await road.clock.until(() => chosen() === 2, "ann sees the choice again");
  await dan.ask(NetId.C2S_JOIN_ROOM, { room_id: room }, NetId.S2C_DATONGZI_JOIN_ROOM);
  await choose(cat, 1);
  await road.clock.until(() => chosen() === 3, "cat has chosen");
  // Dan doesn't care.
  for (const guest of [bob, cat, dan]) guest.say(NetId.C2S_READY);
  await road.text("第 1 局");
  const table = road.server!.tableOf("ann")!;
  expect(table.seats().map(({ name }) => name)).toEqual(["cat", "bob", "dan", "ann"]);
  // Ann sees her partner at the other side.
  await road.clock.until(() => isThere("Player2/team1") && isThere("Player1/team0"), "their seals");
  // Her cards come to the chair that she has now.
  await road.clock.run(5000);
  expect(ownHand().data).toHaveLength(46);
});

/** Ann sits with bob, whose hand comes first when the deck is dealt. */
async function besideBob(seed: number) {
  const road = await startClient({ games: [datongzi], seed });
  const [bob] = (await road.server!.players("bob", "ann")) as [Guest];
  await road.logIn("ann");
  const options = { jiFuPai: 3, kouDiPai: 0 };
  LoginAPI.joinRoom(await road.server!.openRoom([bob], { count_limit: 2, ...options }));
  await road.text("准备");
  return { road, bob, ...dealOf(2, options) };
}

it("asks before a set is torn", async () => {
  const { road, bob, deck, handSize } = await besideBob(5);
  // Bob's hand comes first; ann's begins with a tongzi of fives.
  const others = deck.filter((card) => card !== FIVE);
  road.server!.stack(...others.slice(0, handSize), FIVE, FIVE, FIVE);
  bob.say(NetId.C2S_READY);
  await road.tap("OperationBtnManager0/ready");
  await road.clock.until(() => isThere("OperationBtnManager0/chupai"), "ann leads");
  await road.text(`未发 ${deck.length - 2 * handSize} 张`);

  const hand = ownHand();
  const pick = (...cards: number[]) => {
    hand.setCheckHandCards(cards);
    hand.selected.emit(cards);
  };
  const isLit = () => director.scene!.need("OperationBtnManager0/chupai", Button).interactable;
  expect(isLit()).toBe(false);
  pick(FIVE);
  expect(isLit()).toBe(true);
  await road.tap("chupai");
  await road.text("你确定要拆散炸弹吗？");
  await road.tap("TextDialog/content/ly/right");
  expect(hand.getAllCheckHandCard()).toEqual([FIVE]);
  // The whole set goes without a question. A tap right after the last one would count for the dialog that is gone.
  pick(FIVE, FIVE, FIVE);
  await road.clock.run(300);
  expect(isThere(OWN_CLOCK)).toBe(true);
  road.inspector.tap("chupai");
  // The cards lie where the clock was, before the server has answered.
  expect(isThere(OWN_CLOCK)).toBe(false);
  await road.clock.until(() => bob.last(NetId.S2C_DATONGZI_OUT_CARD)?.cards?.length === 3, "bob sees it");
});

it("raises no bomb for who may pass", async () => {
  const { road, bob, deck, handSize } = await besideBob(3);
  // Ann has four of nearly every rank, and nothing else.
  const bombs = [...new Set(deck)].slice(0, handSize);
  const others = without(deck, bombs)!;
  road.server!.stack(...others.slice(0, handSize), ...bombs);
  bob.say(NetId.C2S_READY);
  await road.tap("OperationBtnManager0/ready");
  await road.clock.until(() => bob.last(NetId.S2C_DATONGZI_OUT_CARD_NOTIFY)?.index === 1, "bob leads");
  const pair = others
    .slice(0, handSize)
    .filter((card) => (card & 15) === 6)
    .slice(0, 2);
  bob.say(NetId.C2S_DATONGZI_OUT_CARD, { cards: pair });
  await road.clock.until(() => isThere("OperationBtnManager0/tishi"), "ann's turn");
  expect(ownHand().getAllCheckHandCard()).toEqual([]);
  await road.tap("tishi");
  expect(ownHand().getAllCheckHandCard()).toHaveLength(4);
});
