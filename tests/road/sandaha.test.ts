/*
 * Plays sandaha with one real client, logged in as ann, against a test server whose guests fill
 * other chairs. A test opens a room, joins it, and then alternates between taps, messages sent for
 * the guests, and steps of the clock. Guests answer by themselves after playAlone and otherwise
 * say just what the test sends for them. Results are read from the texts on the screen, from the
 * cards in the table's hand, and from the last message a guest has heard. Several tests close the
 * socket or restart the server halfway, and then expect the returning client to show the same
 * state.
 */
import { expect, it } from "vitest";
import { SMessageController } from "#client/messages/s-message-controller";
import { HallAPI, RoomMatch } from "#client/online/hall-api";
import { LoginAPI } from "#client/online/login-api";
import { GameSceneController } from "#client/start/game-scene-controller";
import { director, Sprite } from "#engine";
import { sorted } from "#games/sandaha/rules/forms";
import { colourOf, orderOf, TRUMP } from "#games/sandaha/rules/order";
import { packOf, sdhRoom } from "#games/sandaha/rules/room";
import { SDH_Color } from "#games/sandaha/rules/sdh-global";
import { cards } from "#games/sandaha/rules/testing";
import sandaha from "#games/sandaha/server";
import { SDHGameTable } from "#games/sandaha/table/sdh-game-table";
import type { Body } from "#protocol/codec";
import { NetId, SDHSubGame } from "#protocol/const";
import { startClient } from "./client";
import { isThere } from "./company";

/**
 * Looks in the current scene at each call, so it finds the new table after a scene has been loaded
 * again. A hand taken from it earlier belongs to the table of that moment.
 */
const table = () => director.scene!.need("", SDHGameTable);
/**
 * The same path works for tapping, for isThere and for isGrey, so the tests name a button by its
 * last part alone.
 */
const button = (name: string) => `OperationBtnManager0/${name}`;
const isGrey = (name: string) => table().node.need(button(name), Sprite).grey;

it("is played among friends from the deal to the match's result", async () => {
  const road = await startClient({ games: [sandaha] });
  const [bob] = await road.server!.players("bob", "ann");
  await road.logIn("ann");
  const room = await road.server!.openRoom([bob!], { total_ju: 1, sub_type: SDHSubGame.SDH });
  bob!.playAlone();
  LoginAPI.joinRoom(room);
  await road.scene("sandaha");
  // Whoever wants luck has the cards shuffled first, and is ready then.
  await road.tap(button("shuffle"));
  // Looks once and doesn't wait, unlike road.text, which makes it fit for choosing a branch or
  // ending a loop. A part of a text is enough.
  const reads = (text: string) => road.inspector.texts.some((seen) => seen.includes(text));
  /** Ann banks whenever she can, whatever it costs. */
  async function act(): Promise<void> {
    // One call answers at most one question. When nothing matches, for instance while others play,
    // it does nothing and the loop below lets time pass.
    if (reads("继续游戏") || reads("查看战绩")) await road.tap("btncontinue");
    else if (isThere("bids") && reads("坐庄")) await road.tap("bid5");
    else if (reads("请选择主花色")) {
      await road.tap("trump3");
      // The bottom has stood out so far. None of it is chosen yet.
      await road.text("埋牌 0/8");
      expect(isGrey("maipai")).toBe(true);
    } else if (isThere(button("maipai"))) {
      const { hand } = table();
      // The hand is sorted with the best cards in front, so the last eight are the weakest. It has
      // to be eight, as the counter 0/8 says.
      hand.setCheckHandCards(hand.data.slice(-8));
      await road.tap(button("maipai"));
    } else if (isThere(button("chupai"))) {
      const { hand } = table();
      // Asks the hand again at each call, because each tap on the hint changes what is chosen.
      const chosen = () => hand.getAllCheckHandCard().length;
      await road.tap(button("tishi"));
      expect([chosen() > 0, isGrey("chupai")]).toEqual([true, false]);
      // Once more takes it back.
      await road.tap(button("tishi"));
      expect([chosen(), isGrey("chupai")]).toEqual([0, true]);
      // The hint goes to and fro: chosen, taken back, and now chosen again, so that there is
      // something to play.
      await road.tap(button("tishi"));
      await road.tap(button("chupai"));
      // What the hint has chosen may break a tractor. The table then asks first, and the left
      // button plays the cards all the same.
      if (reads("拆拖拉机")) await road.tap("left");
    }
  }
  while (!reads("大赢家")) {
    // While ann isn't asked, act taps nothing, so this step is what brings the game forward.
    await road.clock.run(700);
    await act();
  }
  expect(reads("当庄次数")).toBe(true);
});

it("a round that somebody has doubled says so to who bids after them, and to who comes back", async () => {
  const road = await startClient({ games: [sandaha] });
  const [bob, cat, dan] = await road.server!.players("bob", "cat", "dan", "ann");
  await road.logIn("ann");
  // The order gives the chairs: bob sits on 1, cat on 2, dan on 3, and ann, who joins last, on 4.
  // That is why bid finds its guest at chair - 1.
  const others = [bob!, cat!, dan!];
  const room = await road.server!.openRoom(others, { jiao_fen_jia_pai: 1, qi_pai_bu_ke_jiao: 1 });
  LoginAPI.joinRoom(room);
  await road.scene("sandaha");
  for (const one of others) one.say(NetId.C2S_READY);
  await road.tap(button("ready"));
  // The chair whose bid the server waits for, as bob heard it last. It's undefined until the
  // bidding begins.
  const asked = () => bob!.last(NetId.S2C_SDH_CALL_SCORE)?.current_call_user;
  const bid = async (chair: number, BrabScore: number, jia_pai = false) => {
    others[chair - 1]!.say(NetId.C2S_SDH_GRAB_BANKER, { BrabScore, jia_pai });
    // Without this wait a caller would still read the old chair from asked and bid twice for the
    // same guest.
    await road.clock.until(() => asked() !== chair, "the next one is asked");
  };
  await road.clock.until(asked, "the bidding begins");
  // The first one to bid is drawn: ann passes on, as long as nobody has doubled the round.
  const first = asked()!;
  // The test needs ann to be asked after the doubling. When she is drawn first, her 80 keeps her
  // in the bidding, so that her turn comes again.
  if (first === 4) {
    await road.tap("bid80");
    await road.clock.until(() => asked() !== 4, "the next one is asked");
  }
  const raiser = asked()!;
  await bid(raiser, 50, true);
  // The guests after the raiser pass with 0. The loop ends at ann's chair, and also when the
  // server names no chair above 0.
  while (asked()! > 0 && asked() !== 4) await bid(asked()!, 0);
  // Five seconds are enough for the client to notice the closed socket and to come back to the
  // table.
  const back = async () => {
    SMessageController.getInstance().socket!.close();
    await road.clock.run(5000);
  };
  const reads = (text: string) => road.inspector.texts.some((seen) => seen.includes(text));
  // The same texts are checked twice: first as the news arrives, with a step that does nothing,
  // and then after a lost connection, when they have to come from what the server tells a
  // returning client.
  for (const come of [async () => {}, back]) {
    await come();
    await road.text("已有人加拍");
    expect(["4倍", "8倍"].map(reads)).toEqual([true, true]);
  }
  // Ann passes too, so the doubled bid of 50 stands. The mark has to show now and again after the
  // next lost connection.
  await road.tap(button("bujiao"));
  await road.text("拍");
  await back();
  await road.text("拍");
  // A bid of 50 counts twice, and 拍 once more.
  expect(reads("4倍")).toBe(true);
});

it("whoever wants to double the round still does so after a lost connection", async () => {
  const road = await startClient({ games: [sandaha] });
  const others = await road.server!.players("bob", "cat", "dan");
  await road.server!.players("ann");
  await road.logIn("ann");
  LoginAPI.joinRoom(await road.server!.openRoom(others, { jiao_fen_jia_pai: 1 }));
  await road.scene("sandaha");
  await road.tap(button("ready"));
  for (const one of others) one.say(NetId.C2S_READY);
  // Who is asked first isn't fixed, so a pass is sent for all three guests twice a second until
  // ann's own turn brings the button.
  while (!isThere(button("pai"))) {
    for (const one of others) one.say(NetId.C2S_SDH_GRAB_BANKER, { BrabScore: 0, jia_pai: false });
    await road.clock.run(500);
  }
  // She has chosen to double but hasn't bid yet. The tick has to be there again after the
  // connection was lost in between.
  await road.tap(button("pai"));
  SMessageController.getInstance().socket!.close();
  await road.clock.run(5000);
  await road.text("加拍 ✓");
});

it("what has to be played is chosen already, and stays down after a lost connection when it was put down", async () => {
  const road = await startClient({ games: [sandaha] });
  const others = await road.server!.players("bob", "cat", "dan");
  await road.server!.players("ann");
  await road.logIn("ann");
  LoginAPI.joinRoom(await road.server!.openRoom(others));
  await road.scene("sandaha");
  await road.tap(button("ready"));
  for (const one of others) one.playAlone();
  const raised = () => table().hand.getAllCheckHandCard();
  const drop = async () => {
    SMessageController.getInstance().socket!.close();
    await road.clock.run(2000);
  };
  // Ann follows the server's advice until the table raises cards by itself, which it does when she
  // has no choice. The limit of 200 steps keeps the loop from running forever.
  for (let i = 0; i < 200 && !raised().length; i++) {
    const answer = road.server!.advise("ann");
    // Her table shows the turn a little later.
    await road.clock.run(1000);
    // Checked again after the wait, because the table may have raised the cards meanwhile. Sending
    // the advice then would play the very cards the test wants to look at.
    if (answer && !raised().length) LoginAPI.sendMsg(...answer);
  }
  const forced = raised();
  await drop();
  expect(raised()).toEqual(forced);
  // From here on the player has decided against the raised cards. After the next lost connection
  // it's still her turn, as the button shows, but the hand must stay down.
  table().hand.unCheckAllHandCard();
  await drop();
  expect([isThere(button("chupai")), raised()]).toEqual([true, []]);
});

/** Ann banks among friends with nearly all trumps, if spades are. She has buried. */
async function bank(trump: string, params: Body) {
  const road = await startClient({ games: [sandaha] });
  const others = await road.server!.players("bob", "cat", "dan");
  await road.server!.players("ann");
  await road.logIn("ann");
  const room = sdhRoom(SDHSubGame.SDH);
  // The order is made for spades as trump before anybody has bid, because the pack has to be
  // stacked before the room is opened.
  const order = orderOf(room, SDH_Color.SDH_BLACK_COLOR_VALUE);
  const pack = sorted(order, packOf(room));
  const isTrump = (card: number) => colourOf(order, card) === TRUMP;
  const trumps = pack.filter(isTrump);
  const sides = pack.filter((card) => !isTrump(card));
  // The others have three trumps each. All better ones are in ann's hand, on the last chair, and in the bottom.
  const weak = trumps.splice(-9);
  // Deals by turns: positions 0, 3, 6 and so on go to the first guest. The nine weak trumps come
  // first, so they fill positions 0 to 8 and each guest gets three of them.
  const hands = others.map((_, i) => [...weak, ...sides].filter((_, at) => at % 3 === i));
  // The pack is stacked chair by chair, so the guests' hands come first and the trumps that are
  // left come last. The nine weak ones were spliced out of trumps above, so no card is stacked
  // twice.
  road.server!.stack(...hands.flat(), ...trumps);
  LoginAPI.joinRoom(await road.server!.openRoom(others, params));
  await road.scene("sandaha");
  await road.tap(button("ready"));
  // Nobody says ready for the guests here: playing alone includes that, and passing when ann bids.
  for (const one of others) one.playAlone();
  await road.tap("bid80");
  await road.tap(trump);
  await road.text("埋牌 0/8");
  const { hand } = table();
  hand.setCheckHandCards(hand.data.slice(-8));
  await road.tap(button("maipai"));
  // The bottom has just been buried, and her turn to lead may not have come yet. Tests that play a
  // card therefore wait for the button first.
  return road;
}

it("a banker who gives up while all can read of one another's trumps reads how the round has ended", async () => {
  const road = await bank("trump4", { Iswuzhu: 1 });
  // What they have read goes while they see how it ends.
  await road.clock.run(2200);
  // The first tap asks whether she really gives up, and the left button confirms it.
  await road.tap(button("banhe"));
  await road.tap("left");
  await road.text("继续游戏");
});

it("whoever breaks a tractor can think it over, also while all still read of one another's trumps", async () => {
  const road = await bank("trump4", { Iswuzhu: 1 });
  const { hand } = table();
  await road.clock.until(() => isThere(button("chupai")), "she leads");
  const [joker] = cards("王");
  hand.setCheckHandCards([joker!]);
  await road.tap(button("chupai"));
  await road.text("拆拖拉机");
  // Counted while the question is open, so the difference at the end shows that just the joker has
  // left the hand.
  const count = hand.data.length;
  // She thinks for three and a half seconds. The question must still be there after that, and its
  // answer must still count.
  await road.clock.run(3500);
  await road.tap("left");
  await road.clock.run(300);
  expect(hand.data.length).toBe(count - 1);
});

it("the suits to keep take fingers down to their lower edge, right above the buttons", async () => {
  const road = await bank("trump3", {});
  await road.clock.until(() => isThere(button("chupai")), "she leads");
  // The question is put to the table directly, so the game needn't reach it. The values matter
  // little; what counts is where the four buttons lie.
  const suits = [3, 2, 1, 0].map((suit) => ({ suit, name: "", cards: 1, pairs: 0 }));
  table().showTrumps({ question: "", operation: "keep", suits });
  await road.clock.run(500);
  const reached = suits.map(({ suit }) => {
    // The box starts at its lower edge, so y + 1 is the lowest strip of the button, where the row
    // of buttons below could take the finger instead.
    const { center, y } = road.inspector.find(`keep${suit}`).worldBox;
    return road.touches.targetAt({ x: center.x, y: y + 1 })?.name;
  });
  expect(reached).toEqual(["keep3", "keep2", "keep1", "keep0"]);
});

it("a banker who takes the rest lays down what is left, before the result", async () => {
  const road = await bank("trump3", { wu_ji_dong_qing_guang: 1 });
  const { hand, laidDown } = table();
  // Ends as soon as cards are laid down. The question about a tractor comes before the button in
  // the loop, so an open question is answered before another card is chosen.
  while (!laidDown.data.length) {
    // She leads her best card, whatever it breaks.
    if (road.inspector.texts.some((seen) => seen.includes("拆拖拉机"))) await road.tap("left");
    else if (isThere(button("chupai"))) {
      hand.setCheckHandCards(hand.data.slice(0, 1));
      await road.tap(button("chupai"));
    }
    // Short steps, because the cards lie there just until the result is shown, and a long one
    // could pass over them.
    await road.clock.run(200);
  }
  // The whole rest of 18 cards has moved from the hand to the table at once.
  expect([laidDown.data.length, hand.data.length]).toEqual([18, 0]);
  await road.text("清光");
  await road.text("继续游戏");
  expect(laidDown.data).toEqual([]);
});

it("the server starts again while the bottom is turned over: whoever is asked in the new round can bid", async () => {
  const road = await startClient({ games: [sandaha] });
  const others = await road.server!.players("bob", "cat", "dan");
  await road.server!.players("ann");
  await road.logIn("ann");
  LoginAPI.joinRoom(await road.server!.openRoom(others, { kandipai: 1 }));
  await road.scene("sandaha");
  for (const one of others) one.playAlone();
  await road.tap(button("ready"));
  const [bob] = others;
  // Bob's news tells when the bottom is turned over. Ann plays by the server's advice until then,
  // in steps short enough to stop right at that moment.
  while (!bob!.last(NetId.S2C_SDH_BANKER_INFO)) {
    const answer = road.server!.advise("ann");
    if (answer) LoginAPI.sendMsg(...answer);
    await road.clock.run(100);
  }
  road.stopServer();
  road.restartServer();
  // The restarted server needs its guests anew: each is fetched by name, logs in and plays alone.
  // Ann's client has to find its way back by itself.
  for (const { name } of others) {
    const one = road.server!.guest(name);
    await one.logIn();
    one.playAlone();
  }
  // First the server has to wait for chair 4, which is ann's. Then the screen must offer her the
  // bid, so a failure shows which side is at fault.
  await road.clock.until(() => road.server!.tableOf("ann")?.asked(4), "ann is asked");
  await road.text("坐庄");
});

it("for gold, whoever has nothing to look at the bottom with buys it, and sees the bottom at once", async () => {
  const road = await startClient({ games: [sandaha] });
  await road.server!.players("ann");
  await road.logIn("ann");
  HallAPI.roomMatch(RoomMatch.QUICK, sandaha.mainType, SDHSubGame.SDH);
  await road.scene("sandaha");
  await road.tap("peek");
  await road.text("看牌器不足,是否用");
  await road.text("【40钻石】购买【5看牌器】");
  // The left button buys and uses one at once: the bottom appears without a second tap on peek,
  // and the button goes.
  await road.tap("left");
  await road.text("底\n牌");
  expect(isThere("peek")).toBe(false);
});

it("for gold, whoever has no card recorder buys some at the table, and one counts at once", async () => {
  const road = await startClient({ games: [sandaha] });
  await road.server!.players("ann");
  await road.logIn("ann");
  HallAPI.roomMatch(RoomMatch.QUICK, sandaha.mainType, SDHSubGame.SDH);
  await road.scene("sandaha");
  // The recorder isn't offered from the start, so ann plays along by the server's advice until it
  // is.
  while (!isThere("GameCountCard/recorder")) {
    const answer = road.server!.advise("ann");
    if (answer) LoginAPI.sendMsg(...answer);
    await road.clock.run(500);
  }
  await road.tap("GameCountCard/recorder");
  await road.text("记牌器不足,是否用");
  await road.tap("left");
  // The strip has content without another tap on the recorder, so buying has also switched it on.
  await road.clock.until(() => isThere("GameCountCard/strip/content"), "the recorder counts");
});

it.each([
  ["the bids", NetId.S2C_SDH_CALL_SCORE],
  ["the bottom", NetId.S2C_SDH_BANKER_INFO],
  ["the trump", NetId.S2C_SDH_SET_TRUMP_CARD],
  ["a play", NetId.S2C_SDH_OUT_CARD],
  ["the points of a trick", NetId.S2C_SDH_ADD_SCORE],
  ["how the round has ended", NetId.S2C_SDH_GAME_OVER],
] as const)("whoever leaves while %s can be seen leaves nothing unfinished behind", async (_, news) => {
  const road = await startClient({ games: [sandaha] });
  const [bob] = await road.server!.players("bob", "ann");
  await road.logIn("ann");
  const room = await road.server!.openRoom([bob!], { total_ju: 1 });
  bob!.playAlone();
  LoginAPI.joinRoom(room);
  await road.scene("sandaha");
  await road.tap(button("ready"));
  // Each row names the message that sets the moment. With steps of 100, ann leaves at most a tenth
  // of a second after bob has heard it, while her table is still showing it.
  while (!bob!.last(news)) {
    const answer = road.server!.advise("ann");
    if (answer) LoginAPI.sendMsg(...answer);
    await road.clock.run(100);
  }
  // Not awaited, since the clock has to run for the scene to change. The five seconds also let
  // whatever the table had started come to its end, where it would fail if it still reached for
  // the old scene.
  void GameSceneController.toHall();
  await road.clock.run(5000);
  expect(director.scene!.name).toBe("NewHall");
});
