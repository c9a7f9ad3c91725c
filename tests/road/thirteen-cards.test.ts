/*
 * Plays the SSS game through the real client against a test server, among friends, for gold and as
 * a replay. Usually ann logs in and reaches the table by a room or a quick match, and the test
 * then waits for the arranger, which is on the screen while she has cards to arrange. Guests speak
 * to the server as the other players. Where a test needs a message at a precise moment, it emits
 * it on the client's delegate, and the server knows nothing of it. Limits in milliseconds refer to
 * road.clock.
 */
import { beforeEach, describe, expect, it, vi } from "vitest";
import { SMessageController } from "#client/messages/s-message-controller";
import { SMessageControllerDelegate } from "#client/messages/s-message-controller-delegate";
import { HallAPI, RoomMatch } from "#client/online/hall-api";
import { LoginAPI } from "#client/online/login-api";
import { GameAPI } from "#client/table/game-api";
import { GameTable } from "#client/table/game-table";
import { Seats } from "#client/table/seats";
import { Button, director } from "#engine";
import { Notice } from "#games/sss/messages";
import { deckFor } from "#games/sss/rules/deck";
import thirteenCards from "#games/sss/server";
import { ChatType, MainIDGame, NetId, PropNo, SSSSubGame } from "#protocol/const";
import type { Guest } from "#server/testing/guest";
import { startClient } from "./client";
import { isThere } from "./company";

let road: Awaited<ReturnType<typeof startClient>>;

beforeEach(async () => {
  // The server is started with this game, which the rooms and quick matches below rely on.
  road = await startClient({ games: [thirteenCards] });
});

it("is played among friends, arranged with one tap, and goes on after a lost connection", async () => {
  const [bob, cat] = await road.server!.players("bob", "cat", "ann");
  await road.logIn("ann");
  const room = await road.server!.openRoom([bob!, cat!], { count_limit: 3, total_ju: 2 });
  for (const friend of [bob!, cat!]) friend.playAlone();
  LoginAPI.joinRoom(room);
  await road.scene("SSS");
  await road.text("十三张");
  for (const round of [1, 2]) {
    await road.clock.until(() => isThere("arranger"), "the cards", 60_000);
    await road.tap("byHand");
    // The connection goes while ann is arranging by hand. Three seconds later the arranger must
    // still accept taps, and the server must still take her cards.
    SMessageController.getInstance().socket!.close();
    await road.clock.run(3000);
    // The cards are still in the hand, where the player wanted them.
    await road.tap("recommended");
    await road.tap("confirm");
    await road.clock.until(() => !isThere("arranger"), "the server takes them", 5000);
    // After the first of two rounds the table asks for readiness, and after the second it names
    // the winner of the match, so the text to wait for depends on the round.
    await road.clock.until(
      () => road.inspector.texts.includes(round < 2 ? "准备" : "大赢家"),
      "the round ends",
      60_000,
    );
    if (round < 2) await road.tap("OperationBtnManager0/ready");
  }
});

it("sends the cards once, until they are refused or the table is built anew", async () => {
  await road.server!.players("ann");
  await road.logIn("ann");
  HallAPI.roomMatch(RoomMatch.QUICK, MainIDGame.GT_SSS, SSSSubGame.SSS);
  await road.scene("SSS");
  await road.clock.until(() => isThere("arranger"), "the cards", 60_000);
  await road.clock.run(500);
  // While this stands, nothing is really sent, but the client is told that sending worked. The
  // server never answers, so the arranger stays and can be confirmed again.
  const sent = vi.spyOn(SMessageController.getInstance(), "sendMsg").mockReturnValue(true);
  // Counts the messages that carry cards, because others may pass through the same method.
  const times = () => sent.mock.calls.filter(([id]) => id === NetId.C2S_SHISANSHUI_LI_CARD).length;
  await road.tap("confirm");
  await road.tap("confirm");
  expect(times()).toBe(1);
  const refusal = { notify_type: Notice.REFUSED, msg: "倒水" };
  // The server has received nothing it could refuse, so the refusal is given to the client
  // directly. It allows one more sending: of the next two taps one counts, which makes two in
  // total.
  SMessageControllerDelegate.getInstance().emit(NetId.S2C_SHI_SAN_SHUI_NOTIFY, refusal);
  await road.tap("confirm");
  await road.tap("confirm");
  expect(times()).toBe(2);
  // Real sending must be back before the socket closes, or the cards confirmed after the
  // reconnection would never reach the server.
  sent.mockRestore();
  // The connection is lost with the answer.
  SMessageController.getInstance().socket!.close();
  await road.clock.run(3000);
  // The second sending was never answered. The table built anew must not remember it, or this tap
  // would do nothing and the arranger would stay.
  await road.tap("confirm");
  await road.clock.until(() => !isThere("arranger"), "the server takes them", 5000);
});

it("says why a hand stays face down, who has won, and forgets it before the next deal", async () => {
  const [bob, cat] = await road.server!.players("bob", "cat", "ann");
  await road.logIn("ann");
  const room = { count_limit: 3, total_ju: 2, reward_score: 10, mvp_count: 5 };
  const number = await road.server!.openRoom([bob!, cat!], room);
  // Ann has all thirteen ranks, and the others as little as can be.
  const straight = Array.from({ length: 13 }, (_, i) => ((i % 3) << 4) + i + 1);
  // A card holds its rank in the lower four bits and its suit above them. For i = 4 the straight
  // gets 16 + 5 = 21, and for i = 12 it gets 13. Its cards are taken out of the deck so that none
  // is dealt twice.
  const rest = deckFor(3).filter((card) => !straight.includes(card));
  LoginAPI.joinRoom(number);
  await road.scene("SSS");
  // The first 26 cards are two hands of 13 for bob and cat, and the straight follows for ann, who
  // joined last. This has to happen before the friends begin to play, or the deal could come
  // first.
  road.server!.stack(...rest.slice(0, 26), ...straight);
  for (const friend of [bob!, cat!]) friend.playAlone();
  await road.clock.until(() => isThere("arranger"), "the cards", 60_000);
  await road.tap("confirm");
  const seen = () => road.inspector.texts;
  await road.clock.until(() => seen().includes("开始比牌"), "the comparison", 60_000);
  await road.clock.run(100);
  expect(seen()).toContain("一条龙");
  await road.clock.until(() => isThere("Player0/won"), "the winner", 60_000);
  await road.tap("OperationBtnManager0/ready");
  // Being ready doesn't clear the result yet. It stays until the next deal, after which the last
  // check finds it gone.
  expect(seen()).toContain("总分");
  await road.clock.until(() => seen().includes("开局"), "the next deal", 60_000);
  await road.clock.run(100);
  expect(seen()).not.toContain("总分");
});

it("begins when the owner says so, with two of six", async () => {
  const [bob] = await road.server!.players("bob", "ann");
  await road.logIn("ann");
  const params = JSON.stringify({ count_limit: 6, total_ju: 5, lipai_time: 60 });
  const request = { room_id: 0, sub_type: SSSSubGame.SSS, total_ju: 5, qunzhu: 0, params };
  HallAPI.createRoom(NetId.C2S_SHISANSHUI_CREATE_ROOM, request);
  await road.scene("SSS");
  // One player of six is there, and one more is enough. The chairs needn't be full, which is why
  // the start button takes the place of the ready button.
  await road.text("再来 1 人就能开始");
  expect(isThere("OperationBtnManager0/ready")).toBe(false);
  // It is there from the beginning, so that nobody hits it who calls partners.
  const start = road.inspector.find("OperationBtnManager0/start").need("", Button);
  expect(start.interactable).toBe(false);
  // Ann made this room through the client, so its number is read from her table, not from the
  // server.
  bob!.say(NetId.C2S_JOIN_ROOM, { room_id: GameTable.instance!.room.room_id });
  await road.clock.until(() => start.interactable, "bob", 5000);
  await road.tap("OperationBtnManager0/start");
  await road.clock.until(() => isThere("arranger"), "the cards", 10_000);
  // What she opens lies above her cards.
  await road.tap("right/btn_more");
  // These taps succeed only if the menu and the settings lie above the arranger, which is open the
  // whole time.
  await road.tap("MoreMenu/content/set");
  await road.tap("GameSetting/content/close");
  // The server gives everybody more time.
  const notice = { notify_type: Notice.TIME, opt_time: 99 };
  // Goes to the client alone. The number in the notice must then appear as the time left.
  SMessageControllerDelegate.getInstance().emit(NetId.S2C_SHI_SAN_SHUI_NOTIFY, notice);
  await road.text("99");
});

it("goes on round after round for gold", async () => {
  await road.server!.players("ann");
  await road.logIn("ann");
  HallAPI.roomMatch(RoomMatch.QUICK, MainIDGame.GT_SSS, SSSSubGame.SSS);
  await road.scene("SSS");
  // There is no count of rounds to reach for gold. Each result offers leaving and continuing, and
  // continuing must bring new cards, here three times.
  for (let round = 0; round < 3; round++) {
    await road.clock.until(() => isThere("arranger"), "the cards", 60_000);
    await road.tap("confirm");
    await road.clock.until(() => !isThere("arranger"), "the server takes them", 5000);
    await road.text("离开");
    await road.tap("btncontinue");
  }
});

it("compares the rows in front of who took too long, too", async () => {
  await road.server!.players("ann");
  await road.logIn("ann");
  HallAPI.roomMatch(RoomMatch.QUICK, MainIDGame.GT_SSS, SSSSubGame.SSS);
  await road.scene("SSS");
  await road.clock.until(() => isThere("arranger"), "the cards", 60_000);
  // Nobody confirms, so the arranger can go only because her time has run out.
  await road.clock.until(() => !isThere("arranger"), "the end of her time", 60_000);
  await road.clock.run(1500);
  expect(GameTable.instance!.part(Seats).self.tuoguan).toBe(true);
  // At 1500 ms after that she is on auto-play, but neither its overlay nor the continue button may
  // be there yet, since both would lie in front of the rows being compared.
  expect([isThere("btncontinue"), isThere("TuoGuan")]).toEqual([false, false]);
});

it("shows how a round has ended also to who is on auto-play, and has lost the connection", async () => {
  const [bob] = await road.server!.players("bob", "ann");
  await road.logIn("ann");
  const room = await road.server!.openRoom([bob!], { count_limit: 2, total_ju: 2, tuo_guan: 1 });
  LoginAPI.joinRoom(room);
  await road.scene("SSS");
  bob!.playAlone();
  await road.tap("OperationBtnManager0/ready");
  await road.clock.until(() => isThere("arranger"), "the cards");
  GameAPI.autoOperate(true);
  // The server is asked, not the screen, so that the socket closes as soon as the round is over
  // there, whatever the client is showing.
  await road.clock.until(() => !road.server!.tableOf("ann")!.playing, "the end of the round");
  SMessageController.getInstance().socket!.close();
  await road.clock.run(500);
  // Auto-play is still on after the reconnection. The check is that its overlay nevertheless stays
  // away from the result.
  expect(GameTable.instance!.part(Seats).self.tuoguan).toBe(true);
  expect(isThere("TuoGuan")).toBe(false);
});

it("lets a friend watch who comes in the middle of a round, and deals to them next time", async () => {
  const [bob, cat] = await road.server!.players("bob", "cat", "ann");
  await road.logIn("ann");
  const room = await road.server!.openRoom([bob!, cat!], { count_limit: 3, total_ju: 5 });
  bob!.say(NetId.C2S_SHISANSHUI_START_GAME);
  // Waiting until bob has his cards makes sure that ann joins after the deal and not before it.
  await bob!.hear(NetId.S2C_SHI_SAN_SHUI_DEAL);
  LoginAPI.joinRoom(room);
  await road.scene("SSS");
  await road.text("理牌中");
  await road.text("下一局加入");
  expect(isThere("arranger")).toBe(false);
  // The friends start playing by themselves only now. Until here nobody arranges for them, so the
  // round can't end before ann has been seen watching.
  for (const friend of [bob!, cat!]) friend.playAlone();
  await road.clock.until(() => isThere("OperationBtnManager0/ready"), "the round ends", 60_000);
  // With cards she can't just go any more, and the menu must not say so.
  await road.tap("right/btn_more");
  expect(isThere("MoreMenu/content/quit")).toBe(true);
  // Called directly and not tapped, because the menu is still open. The deal that follows has to
  // close it.
  GameTable.instance!.onOperate(null, "ready");
  await road.clock.until(() => isThere("arranger"), "the cards", 10_000);
  expect(isThere("MoreMenu")).toBe(false);
});

it("asks nobody to be ready because a friend comes in the middle of a round", async () => {
  const [bob, dan] = await road.server!.players("bob", "dan", "ann");
  await road.logIn("ann");
  const room = await road.server!.openRoom([bob!], { count_limit: 3, total_ju: 5, is_join: 1 });
  LoginAPI.joinRoom(room);
  await road.scene("SSS");
  await road.clock.run(500);
  // Two of three chairs are taken, and bob starts anyway, which leaves one for dan to take during
  // the round. Bob never sends his cards, so the round is still going when dan arrives.
  bob!.say(NetId.C2S_SHISANSHUI_START_GAME);
  await road.tap("confirm");
  await road.clock.until(() => !isThere("arranger"), "the server takes them", 5000);
  dan!.say(NetId.C2S_JOIN_ROOM, { room_id: room });
  await road.text("dan");
  expect(isThere("OperationBtnManager0/ready")).toBe(false);
  // Shuffled cards are for the next round.
  const hear = SMessageControllerDelegate.getInstance();
  const msg_value = JSON.stringify({ motion: PropNo.ePropXiPai });
  // Reaches the client alone, as if the player with index 2 had used the prop. The value is JSON
  // within the message, so it is turned into a string first.
  hear.emit(NetId.S2C_ROOM_CHAT, { index: 2, msg_type: ChatType.Prop, msg_value });
  await road.clock.run(4000);
  // After four seconds for the prop to play, it must not have made ann ready, neither now nor for
  // the next round.
  expect(GameTable.instance!.part(Seats).self.ready).toBe(false);
  // He has no cards yet, and goes in the middle of a vote: nobody waits for his.
  bob!.say(NetId.C2S_LEAVE_ROOM);
  await road.text("申请解散房间");
  // Inactive children remain in the list as nodes, so just the active ones stand for a voter.
  const voters = () => road.inspector.find("Dismiss/content/voters").children.filter(({ active }) => active);
  expect(voters()).toHaveLength(3);
  dan!.say(NetId.C2S_LEAVE_ROOM);
  // Dan counted as the third voter while he sat there. His leaving must take him off the list
  // within a second, and ann's refusal then settles the vote.
  await road.clock.until(() => voters().length === 2, "he is gone", 1000);
  await road.tap("Dismiss/content/ly/disagree");
  await road.text("解散未通过");
});

it("can be seen again, with all hands open as soon as they are arranged", async () => {
  const friends = await road.server!.players("ann", "bob");
  await road.server!.openRoom(friends, { count_limit: 2, total_ju: 1 });
  for (const friend of friends) friend.playAlone();
  // Ann is a guest here at first, not the client's player. Both guests play the single round to
  // its end, and only then does she log in to see it.
  await road.clock.run(150_000);
  await road.logIn("ann");
  HallAPI.RoundGameLog(1, 1);
  await road.scene("SSS");
  await road.text("理牌中");
  // The replay shows the phase of arranging, but there is nothing for the viewer to arrange.
  expect(isThere("arranger")).toBe(false);
  await road.clock.until(() => !road.inspector.texts.includes("理牌中"), "the hands", 10_000);
  await road.clock.until(
    () => isThere("sums") && road.inspector.texts.includes("总分"),
    "the comparison",
    10_000,
  );
  await road.clock.run(20_000);
  // In a replay the hands lie open once they are arranged, so no player may still carry the mark
  // for being done.
  expect(road.inspector.texts.filter((text) => text === "理好了")).toEqual([]);
});

describe("a friend who comes in the middle of the match", () => {
  /** Bob and cat play. Ann comes in their first round, to a free chair or to that of a practice partner. */
  async function comeLater(params: { count_limit: number; partners?: number }) {
    // The number of partners is no option of a room, so it is split off before the rest goes to
    // openRoom.
    const { partners = 0, ...options } = params;
    const [bob, cat] = (await road.server!.players("bob", "cat", "ann")) as [Guest, Guest, Guest];
    await road.logIn("ann");
    const room = await road.server!.openRoom([bob, cat], { total_ju: 5, ...options });
    // Partners take their chairs before the start. With three chairs, bob, cat and one partner
    // fill the table, so ann can only come in the partner's place. With none, the third chair is
    // free.
    for (let i = 0; i < partners; i++) bob.say(NetId.C2S_CALL_PARTNER);
    bob.say(NetId.C2S_SHISANSHUI_START_GAME);
    await bob.hear(NetId.S2C_SHI_SAN_SHUI_DEAL);
    LoginAPI.joinRoom(room);
    await road.scene("SSS");
    await road.tap("right/btn_more");
    // The menu is left open and gets 400 ms to appear, so that the tests can look at its entries
    // right away.
    await road.clock.run(400);
    return { bob, cat };
  }
  const isInMenu = (entry: string) => isThere(`MoreMenu/content/${entry}`);

  it("leaves without a vote before having had cards, and the others play on", async () => {
    const { bob, cat } = await comeLater({ count_limit: 3 });
    expect([isInMenu("quit"), isInMenu("Dismiss")]).toEqual([true, false]);
    await road.tap("MoreMenu/content/quit");
    await road.scene("NewHall");
    // The friends aren't playing by themselves here, so the server's advice for each is sent in
    // their name. The round can then end without ann.
    for (const friend of [bob, cat]) friend.say(...road.server!.advise(friend.name)!);
    await cat.hear(NetId.S2C_SHI_SAN_SHUI_GAME_ROUND_END);
    // Bob never having heard of a request to dissolve the room shows that her leaving started no
    // vote.
    expect(bob.last(NetId.S2C_APPLY_JIESAN)).toBeUndefined();
  });

  it("is asked for a vote in the place of a practice partner, whose cards and points they have", async () => {
    await comeLater({ count_limit: 3, partners: 1 });
    // The reverse of the test above: whoever takes over a partner's cards is part of the round and
    // can't simply leave.
    expect([isInMenu("quit"), isInMenu("Dismiss")]).toEqual([false, true]);
  });
});

it("shows its end to who has looked away in the middle of a comparison", async () => {
  await road.server!.players("ann");
  await road.logIn("ann");
  HallAPI.roomMatch(RoomMatch.QUICK, MainIDGame.GT_SSS, SSSSubGame.SSS);
  await road.scene("SSS");
  await road.tap("confirm");
  await road.text("开始比牌");
  director.stop();
  director.inBackground = true;
  await road.clock.run(2000);
  director.run();
  director.inBackground = false;
  // The comparison was interrupted for two seconds. After the return, the result has to show
  // within four, although no picture was drawn in between.
  await road.clock.until(() => road.inspector.texts.includes("离开"), "the result", 4000);
});
