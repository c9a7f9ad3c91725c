/*
 * Plays penghu in the client against a test server and judges the game by the labels a player
 * would read. The deck is stacked or the server seeded before the room is created, so the cards
 * are known and so are the points and words that must follow. From there each test alternates
 * between taps, or messages sent in a player's name, and waiting on the road's clock. The label
 * reader and the fingers look up the current scene at the moment of use, since entering the room
 * replaces the lobby's scene.
 */
import { expect, it } from "vitest";
import { DialogHelper } from "#client/framework/dialogs/dialog-opener";
import { SMessageController } from "#client/messages/s-message-controller";
import { HallAPI } from "#client/online/hall-api";
import { LoginAPI } from "#client/online/login-api";
import { GameTable } from "#client/table/game-table";
import { director, Label, TouchInput } from "#engine";
import penghu from "#games/penghu/server";
import { HandPoker } from "#games/shared/poker/table/hand-poker";
import { PHZHandCardManager } from "#games/shared/zipai/table/phz-hand-card-manager";
import { NetId, PHZSubGame } from "#protocol/const";
import type { Guest } from "#server/testing/guest";
import { startClient } from "./client";

/**
 * Labels are read afresh by path on each call, so the same path can be polled while the text
 * changes.
 */
const textAt = (path: string) => director.scene!.need(path, Label).string;
const fingers = new TouchInput(() => director.scene);

/**
 * Playing takes two gestures: a touch on the card itself, which picks it, and then the button that
 * plays it. The card must be in the hand, as the search result is used without a check.
 */
async function playCard(road: Awaited<ReturnType<typeof startClient>>, card: number): Promise<void> {
  const held = director.scene!.need("HandCardManager0", PHZHandCardManager);
  // Until the manager lets a card out, touching one would not lead to a play.
  await road.clock.until(() => held.enabledOutCard, "her turn");
  const cards = held.node.componentsBelow(HandPoker);
  // Cards that are hidden in the scene are passed over, so the touch lands on one the player can
  // see.
  const { worldPosition } = cards.find(({ data, node }) => data === card && node.activeInHierarchy)!.node;
  fingers.start(1, worldPosition);
  fingers.end(1, worldPosition);
  await road.tap("callButtons/chupai");
}

it("asks for bets and for five groups, pays at once, and counts a banker's wins", async () => {
  const road = await startClient({ games: [penghu] });
  await road.server!.players("ann");
  await road.logIn("ann");
  // Closing the socket leaves the client to connect again by itself, for which the clock gives it
  // three seconds. What it shows afterwards has to come from the server, so the buttons tapped
  // next prove that the open question was asked again.
  const reconnect = async () => {
    SMessageController.getInstance().socket!.close();
    await road.clock.run(3000);
  };

  // Ann lays down four groups, keeps a pair, and waits for its third card. The bot beside her can't use her 7.
  const hand = [1, 1, 1, 3, 3, 3, 5, 5, 5, 8, 8, 8, 26, 26];
  // The first 14 cards are Ann's and the next 14 the bot's. The 7 is the extra card she starts
  // with, and the 26 is the one drawn after she has played it: it turns her pair into the fifth
  // group.
  road.server!.stack(...hand, 17, 19, 21, 24, 2, 4, 6, 9, 17, 19, 21, 24, 18, 23, 7, 26);
  const birds = { daniao: 1, daniao_type: 1, weiniao: 3 };
  // More than one round is needed here, because the count of the banker's wins shows only when the
  // next round begins.
  const params = JSON.stringify({ count_limit: 2, total_ju: 4, fa_pai: 2, ...birds });
  HallAPI.createRoom(NetId.C2S_PHZ_CREATE_ROOM, { room_id: 0, sub_type: PHZSubGame.PHZ, qunzhu: 0, params });
  await road.scene("PHZ");
  // Its players change no cloth, nor that of their other games.
  await road.tap("right/btn_more");
  expect(director.scene!.need("MoreMenu/content/change").active).toBe(false);
  DialogHelper.front!.close();
  for (const button of ["partner", "ready"]) await road.tap(`OperationBtnManager0/${button}`);
  await road.text("请选择鸟分");
  await reconnect();
  await road.tap("OperationBtnManager0/niao10");

  await road.text("是否报五福");
  await reconnect();
  // The 10 she has just chosen and the 3 set by weiniao make 13. The 20 points already stand at
  // her seat although no card has been played yet.
  expect(["Head0/bet", "Head0/xi", "Player0/nickbg/score"].map(textAt)).toEqual(["鸟13分", "本局 +20", "20"]);
  await road.tap("OperationBtnManager0/baojin");
  await road.text("报警后可胡五福，确定报警？");
  await road.tap("TextDialog/content/ly/right");
  // The mark at her head appears after the confirmation, and the 7 is held back until then.
  await road.clock.until(() => textAt("Head0/mark/text") === "五福", "her report is seen");
  await playCard(road, 7);

  // Five groups pay 20, and both bets.
  await road.text("继续游戏");
  expect(road.inspector.texts).toEqual(expect.arrayContaining(["五福", "碰偎跑提 +20　胡牌 +44"]));
  await road.tap("btncontinue");
  await road.text("请选择鸟分");
  // Ann was banker and won, so the second round starts with her at x2.
  expect(textAt("Player0/zhuang/text")).toBe("x2");
});

it("tells that somebody thinks about a card, but not who", async () => {
  const road = await startClient({ games: [penghu] });
  const [, bob] = (await road.server!.players("ann", "bob")) as [Guest, Guest];
  await road.logIn("ann");
  // Bob has the other two of Ann's last card.
  const hands = [
    1, 2, 3, 4, 5, 6, 8, 9, 10, 17, 18, 19, 20, 21, 7, 7, 1, 3, 5, 9, 18, 20, 22, 24, 26, 2, 4, 25,
  ];
  // Ann gets the first 14 numbers, Bob the 14 that start with 7, 7, and the last 7 is Ann's extra
  // card. When she plays it, Bob's pair gives him a choice to make, and the game stands still
  // until he answers.
  road.server!.stack(...hands, 7);
  const params = JSON.stringify({ count_limit: 2, total_ju: 1, fa_pai: 2 });
  HallAPI.createRoom(NetId.C2S_PHZ_CREATE_ROOM, { room_id: 0, sub_type: PHZSubGame.PHZ, qunzhu: 0, params });
  await road.scene("PHZ");
  bob.say(NetId.C2S_JOIN_ROOM, { room_id: GameTable.instance!.room.room_id });
  await road.text("bob");
  bob.say(NetId.C2S_READY);
  await road.tap("OperationBtnManager0/ready");
  await playCard(road, 7);
  await road.text("您打出");
  // The longer text has to come between 14 and 16 seconds. Both comparisons are with the whole
  // label, so a name added to it would fail the test.
  await road.clock.run(14_000);
  expect(textAt("bringer")).toBe("您打出");
  await road.clock.run(2000);
  expect(textAt("bringer")).toBe("您打出，等待牌友选择");
  // Who comes back doesn't wait for that again.
  SMessageController.getInstance().socket!.close();
  await road.clock.run(3000);
  // Three seconds after the loss the longer text is back, far sooner than the 14 seconds it took
  // the first time.
  expect(textAt("bringer")).toBe("您打出，等待牌友选择");
  // The server's own advice serves as Bob's answer, which ends the wait whatever he chooses.
  bob.say(...road.server!.advise("bob")!);
  await road.clock.until(() => textAt("bringer") !== "您打出，等待牌友选择", "the game goes on");
});

it("has a word for a round that nobody wins", async () => {
  // With these cards, and as the bots play, the deck runs out.
  const road = await startClient({ games: [penghu], seed: 8 });
  await road.server!.players("ann");
  await road.logIn("ann");
  const params = JSON.stringify({ count_limit: 2, total_ju: 1, liu_di: 2 });
  HallAPI.createRoom(NetId.C2S_PHZ_CREATE_ROOM, { room_id: 0, sub_type: PHZSubGame.PHZ, qunzhu: 0, params });
  await road.scene("PHZ");
  for (const button of ["partner", "ready"]) await road.tap(`OperationBtnManager0/${button}`);
  const reads = (text: string) => road.inspector.texts.includes(text);
  // The second text ends the loop too. Should the round have a winner, the match result is offered
  // without the first text, and the test fails below instead of running on forever.
  while (!reads("臭庄") && !reads("查看战绩")) {
    // There is advice only while Ann has something to decide; otherwise the clock just moves on by
    // half a second.
    const answer = road.server!.advise("ann");
    if (answer) LoginAPI.sendMsg(...answer);
    await road.clock.run(500);
  }
  expect(reads("臭庄")).toBe(true);
  await road.text("查看战绩");
  // Groups were paid, but that makes nobody a winner.
  await road.text("流局");
});
