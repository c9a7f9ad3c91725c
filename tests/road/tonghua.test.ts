/*
 * Plays tonghua in the client as ann while bob, a guest on the test server, is steered by the
 * tests or left to play alone. Each test opens a room with bob in it, lets ann join, and then
 * brings the game to the situation it needs, either by calling the table directly or by sending
 * the server's own advice as moves. Time passes by running the road's clock in steps, so a loop
 * that waits for a turn must run it on each pass. The tests then look at the table node, the texts
 * and the buttons that ann sees.
 */
import { expect, it, vi } from "vitest";
import { SMessageController } from "#client/messages/s-message-controller";
import { LoginAPI } from "#client/online/login-api";
import { browser } from "#client/platform/platform";
import { GameTable } from "#client/table/game-table";
import { Seats } from "#client/table/seats";
import { director } from "#engine";
import { PokerHandCardManager } from "#games/shared/poker/table/poker-hand-card-manager";
import { THLLogicType } from "#games/thl/rules/groups";
import tonghua from "#games/thl/server/index";
import type { THLGameTable } from "#games/thl/table/thl-game-table";
import { NetId } from "#protocol/const";
import type { Guest } from "#server/testing/guest";
import { startClient } from "./client";
import { isThere } from "./company";

it("shakes the table for many cards of one suit, where the device can shake, and leaves it where it was", async () => {
  const vibrate = vi.fn();
  const road = await startClient({ games: [tonghua], host: { ...browser, vibrate } });
  const [bob] = (await road.server!.players("bob", "ann")) as [Guest];
  await road.logIn("ann");
  LoginAPI.joinRoom(await road.server!.openRoom([bob], { count_limit: 2 }));
  await road.text("准备");
  const table = GameTable.instance as THLGameTable;
  // Taken before anything shakes, since the distance and the final place are both measured from
  // here.
  const { x, y } = table.node;
  const play = (length: number, times = 1) => {
    const cards = Array<number>(length).fill(0x13);
    for (let i = 0; i < times; i++) table.calls.announce(0, { kind: THLLogicType.TONG_HUA, cards });
  };
  play(8);
  expect(vibrate).not.toHaveBeenCalled();
  // Nine cards are enough where eight were not. Both announcements come with no time between them,
  // so they overlap: the device must still vibrate once, and the second must not take a shaken
  // position for the table's resting place.
  play(9, 2);
  // Nine samples, 20 ms apart, each the larger of the two distances along x and y. A single sample
  // could fall on a moment when the table passes through its place, so only the greatest one is
  // judged.
  const reach: number[] = [];
  for (let ms = 0; ms < 180; ms += 20) {
    await road.clock.run(20);
    reach.push(Math.max(Math.abs(table.node.x - x), Math.abs(table.node.y - y)));
  }
  expect(Math.max(...reach)).toBeGreaterThan(0);
  expect(Math.max(...reach)).toBeLessThanOrEqual(15);
  // By now 280 ms have run since the announcements, and the table must be back exactly, not just
  // nearly.
  await road.clock.run(100);
  expect([table.node.x, table.node.y]).toEqual([x, y]);
  expect(vibrate).toHaveBeenCalledTimes(1);
});

it("asks whether the round may end, also who comes back meanwhile", async () => {
  const road = await startClient({ games: [tonghua], seed: 2 });
  const [bob] = (await road.server!.players("bob", "ann")) as [Guest];
  await road.logIn("ann");
  const options = { count_limit: 2, ji_fu_pai: 16, can_tou_xiang: 1 };
  LoginAPI.joinRoom(await road.server!.openRoom([bob], options));
  await road.text("准备");
  bob.say(NetId.C2S_READY);
  await road.tap("OperationBtnManager0/ready");
  // They play until it's bob's turn after the first trick.
  const turn = () => bob.last(NetId.S2C_TONGHUALE_OUT_CARD_NOTIFY);
  await road.clock.until(turn, "the first turn");
  // Ends only when the turn is bob's, at index 1, and the server lets him surrender. The loop has
  // no limit of its own, so the game must come to such a turn.
  while (turn()!.index !== 1 || !turn()!.can_surrender) {
    const isBobs = turn()!.index === 1;
    const answer = road.server!.advise(isBobs ? "bob" : "ann");
    if (answer && isBobs) bob.say(...answer);
    else if (answer) LoginAPI.sendMsg(...answer);
    // Lets the move arrive and the next notice come; otherwise the loop would look at the same
    // turn again.
    await road.clock.run(500);
  }
  bob.say(NetId.C2S_TONGHUALE_SURRENDER_START);
  await road.text("bob 请求投降");
  // Ann has not answered yet when her connection breaks. After five seconds the question must
  // stand there with its buttons, and her consent must still count and end the round.
  SMessageController.getInstance().socket!.close();
  await road.clock.run(5000);
  await road.text("bob 请求投降");
  expect(isThere("OperationBtnManager0/butongyi")).toBe(true);
  await road.tap("OperationBtnManager0/tongyi");
  await road.text("按住看桌面");
});

it("advises to leave a partner's trick alone, and shows what beats it to who asks again", async () => {
  const road = await startClient({ games: [tonghua], seed: 2 });
  const [bob] = (await road.server!.players("bob", "ann")) as [Guest];
  await road.logIn("ann");
  LoginAPI.joinRoom(await road.server!.openRoom([bob], { count_limit: 4, ji_fu_pai: 16 }));
  await road.text("选队友");
  bob.playAlone();
  // The server finds a place for her.
  LoginAPI.sendMsg(NetId.C2S_READY, { niu: 0 });
  const turn = () => bob.last(NetId.S2C_TONGHUALE_OUT_CARD_NOTIFY);
  await road.clock.until(turn, "the first turn");
  const own = GameTable.instance!.part(Seats).self.chairID;
  // The latest play that holds cards. Passes carry no card group and are skipped, so this is the
  // play that has to be beaten.
  const best = () =>
    bob.heard.findLast(({ netId, data }) => netId === NetId.S2C_TONGHUALE_OUT_CARD && data?.card_group)?.data;
  // Partners sit two chairs apart, so their difference is even: from chair 1, chair 3 gives 2 % 2
  // = 0, while chair 0 gives -1 % 2 = -1. Whoever opens a trick has nothing to beat, so `first` is
  // ruled out before `best()` is read.
  const isPartners = () => turn()!.index === own && !turn()!.first && (best()!.index - own) % 2 === 0;
  const raised = () =>
    director.scene!.need("HandCardManager0", PokerHandCardManager).getAllCheckHandCard().length;
  // The notice may come before the buttons are shown, so the loop waits for both.
  while (!isPartners() || !isThere("OperationBtnManager0/tishi")) {
    // Only ann's moves are sent from here; the other seats play without the test.
    const answer = turn()!.index === own && road.server!.advise("ann");
    if (answer) LoginAPI.sendMsg(...answer);
    await road.clock.run(500);
  }
  // Nothing may be raised beforehand, or the counts after the two taps would prove nothing. The
  // first tap gives only the advice to pass, the second one raises cards.
  expect(raised()).toBe(0);
  await road.tap("OperationBtnManager0/tishi");
  await road.text("队友最大，可以不出");
  expect(raised()).toBe(0);
  await road.tap("OperationBtnManager0/tishi");
  expect(raised()).toBeGreaterThan(0);
});
