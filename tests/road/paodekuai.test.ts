/*
 * Plays paodekuai through the client's interface, from friends' rooms to gold tables, and looks
 * closely at how the player's own turn behaves. A new client with its server is put into `road`
 * before each test, and the visible play and pass buttons tell when Ann has to move. Guests take
 * the other seats in friends' rooms and may be told to play alone. Besides tapping, the tests
 * reach into the table's hand to choose cards, ask for hints and see what is raised. Lost
 * connections come up repeatedly, since neither the turn nor the chosen cards may suffer from
 * them.
 */
import { beforeEach, expect, it } from "vitest";
import { HallNotice } from "#client/hall/marquee/hall-notice";
import { SMessageController } from "#client/messages/s-message-controller";
import { SMessageControllerDelegate } from "#client/messages/s-message-controller-delegate";
import { HallAPI, RoomMatch } from "#client/online/hall-api";
import { LoginAPI } from "#client/online/login-api";
import { GameTable } from "#client/table/game-table";
import { director, Label, RichText } from "#engine";
import { recordSounds } from "#engine/testing";
import { cardsOf } from "#games/pdk/rules/fixtures";
import paodekuai from "#games/pdk/server";
import { OwnMoves } from "#games/pdk/table/own-moves";
import type { PDKGameTable } from "#games/pdk/table/pdk-game-table";
import { MainIDGame, NetId, PDKSubGame } from "#protocol/const";
import { goldRoomsOf } from "#server/rooms/gold";
import { startClient } from "./client";
import { isThere, leftOn, OWN_CLOCK } from "./company";

let road: Awaited<ReturnType<typeof startClient>>;

beforeEach(async () => {
  road = await startClient({ games: [paodekuai] });
});

/**
 * These two buttons serve as signs as well: if either can be seen, it is Ann's turn.
 */
const PLAY = "OperationBtnManager0/chupai";
const PASS = "OperationBtnManager0/buyao";

/** Ann plays what is advised, or passes, until she can read the text. */
async function playUntil(text: string): Promise<void> {
  const reads = () => road.inspector.texts.some((seen) => seen.includes(text));
  for (;;) {
    // After the wait the text is looked for before any move, so a result that has come up ends the
    // loop instead of being played over.
    await road.clock.until(() => reads() || isThere(PLAY) || isThere(PASS), `ann's turn or "${text}"`);
    if (reads()) return;
    // The hint raises the cards that the play button will send, so it has to come before the tap.
    // Where she can't beat the table there is just the pass button, and the hint changes nothing
    // about that.
    GameTable.instance!.part(OwnMoves).tipsCards();
    await road.tap(isThere(PLAY) ? PLAY : PASS);
    // Lets the buttons of this move go, or the next pass would take them for a new turn.
    await road.clock.run(500);
  }
}

it("is played among friends from the deal to the match's result", async () => {
  const [bob, cat] = await road.server!.players("bob", "cat", "ann");
  await road.logIn("ann");
  const room = await road.server!.openRoom([bob!, cat!], {
    count_limit: 3,
    total_ju: 2,
    sub_type: PDKSubGame.PDK,
  });
  for (const friend of [bob!, cat!]) friend.playAlone();
  // Recording begins before the table is entered, so that the sound at the end of the round can't
  // be missed.
  const sounds = recordSounds();
  LoginAPI.joinRoom(room);
  await road.scene("PDK");
  await road.tap("OperationBtnManager0/ready");
  await playUntil("继续游戏");
  // The connection is lost while the round's result is on the screen. Its button must still lead
  // to the second round afterwards.
  SMessageController.getInstance().socket!.close();
  await road.clock.run(3000);
  await road.tap("btncontinue");
  await playUntil("查看战绩");
  // Either sound will do, because the deal isn't stacked and Ann may win or lose.
  expect(sounds.some((path) => /poker_(win|failue)$/.test(path))).toBe(true);
  // The match's result comes when the last round's has been read.
  expect(road.inspector.texts).not.toContain("大赢家");
  await road.tap("btncontinue");
  await road.text("大赢家");
});

it("waits as long as it takes where nobody plays for others", async () => {
  const [bob] = await road.server!.players("bob", "ann");
  await road.logIn("ann");
  // The time of 15 is set although tuo_guan is 0. It must have no effect, however long she thinks.
  const params = { count_limit: 2, total_ju: 1, tuo_guan: 0, auto_time: 15, sub_type: PDKSubGame.PDK };
  const room = await road.server!.openRoom([bob!], params);
  bob!.playAlone();
  LoginAPI.joinRoom(room);
  await road.scene("PDK");
  await road.tap("OperationBtnManager0/ready");
  await road.clock.until(() => isThere(PLAY), "ann's turn");
  const { hand } = GameTable.instance as PDKGameTable;
  // Trying a card is also choosing it: `setCheckHandCards` returns the cards it has raised. The
  // search goes from the end of the hand and stops at the first card that can be raised, which
  // therefore stays raised for the checks below.
  const chosen = hand.data.findLast((card) => hand.setCheckHandCards([card]).length > 0);
  const place = () => director.scene!.need(PLAY).x;
  const before = place();
  // Two minutes in all. The socket is closed at the end of a pass, so the second pass checks the
  // same things after a new connection.
  for (let i = 0; i < 2; i++) {
    await road.clock.run(60_000);
    // The button stays, the clock stands at 0, and there is no alarm, as nothing happens when the
    // time is up.
    expect([isThere(PLAY), isThere(`${OWN_CLOCK}/alarm`), leftOn(OWN_CLOCK)]).toEqual([true, false, 0]);
    // Whoever is about to press a button finds it where it was.
    expect(place()).toBe(before);
    expect(road.inspector.texts).toContain("轮到您了");
    // What she thought of is still there when the connection is.
    expect(hand.getAllCheckHandCard()).toEqual([chosen]);
    SMessageController.getInstance().socket!.close();
  }
  // If she could only pass, she would read that in a line of its own.
  const places = ["advice", "OperationBtnManager0/yourTurn"].map((name) => director.scene!.need(name));
  // Compares heights in world coordinates, because the two lines hang under different parents and
  // their own positions couldn't be compared.
  const [advice, turn] = places.map(({ worldPosition }) => worldPosition.y);
  expect(Math.abs(advice! - turn!)).toBeGreaterThan(30);
});

it("takes a finger that has just missed the play button for a press from above, and else for none", async () => {
  const [bob] = await road.server!.players("bob", "ann");
  await road.logIn("ann");
  const room = await road.server!.openRoom([bob!], { count_limit: 2, total_ju: 1, sub_type: PDKSubGame.PDK });
  bob!.playAlone();
  LoginAPI.joinRoom(room);
  await road.scene("PDK");
  await road.tap("OperationBtnManager0/ready");
  await road.clock.until(() => isThere(PLAY), "ann's turn");
  await road.clock.run(500);
  const { hand } = GameTable.instance as PDKGameTable;
  // Starts from an empty choice, as a hint asked for on top of raised cards could give something
  // else, and returns what the hint has raised.
  const choose = () => {
    hand.unCheckAllHandCard();
    GameTable.instance!.part(OwnMoves).tipsCards();
    return hand.getAllCheckHandCard();
  };
  /** A tap so far from the button's edges, and perhaps lifted elsewhere. */
  const tap = async (right: number, up: number, goal = up) => {
    const { center, width, height } = director.scene!.need(PLAY).worldBox;
    // The distances count from the button's edge on the side of their sign. A 0 has no sign and
    // leaves the finger at the centre of that axis, so (0, -20) is in the middle and 20 below the
    // lower edge, and (20, 0) is 20 beyond the right one.
    const at = (y: number) => ({
      x: center.x + right + (Math.sign(right) * width) / 2,
      y: center.y + y + (Math.sign(y) * height) / 2,
    });
    road.touches.start(1, at(up));
    road.touches.move(1, at(goal));
    road.touches.end(1, at(goal));
    await road.clock.run(300);
  };
  const count = hand.data.length;
  // Near misses that must do nothing: below, to the right, off the upper left corner, and one that
  // starts 20 above but is lifted 90 above. They must neither play the cards nor put them down.
  for (const [right, up, goal] of [
    [0, -20],
    [20, 0],
    [-20, 20],
    [0, 20, 90],
  ] as const) {
    const chosen = choose();
    await tap(right, up, goal);
    expect([hand.getAllCheckHandCard(), isThere(PLAY)], `${right}, ${up}`).toEqual([chosen, true]);
  }
  // Farther away is the table.
  await tap(0, 60);
  // A tap 60 above the button reaches the table, which lowers the raised cards. None of them is
  // played, so the hand keeps its size.
  expect([hand.getAllCheckHandCard(), hand.data.length]).toEqual([[], count]);
  // The cards have just been put down, so a hint raises them again before the tap that counts.
  const played = choose().length;
  await tap(0, 20);
  // From 20 above, and lifted there, the tap is a press: the raised cards have left the hand and
  // the turn is over.
  expect([hand.data.length, isThere(PLAY)]).toEqual([count - played, false]);
  // Where no button is seen any more, there is nothing but the table.
  hand.setCheckHandCards(hand.data.slice(-1));
  // The same spot as before, but the button is gone. The tap now lowers the raised card like any
  // other on the table.
  await tap(0, 20);
  expect(hand.getAllCheckHandCard()).toEqual([]);
});

it("plays after 15 seconds for who does nothing, where the players have agreed on it", async () => {
  const [bob] = await road.server!.players("bob", "ann");
  await road.logIn("ann");
  const params = { count_limit: 2, total_ju: 1, tuo_guan: 1, auto_time: 210, first_rule: 2 };
  const room = await road.server!.openRoom([bob!], { ...params, sub_type: PDKSubGame.PDK });
  LoginAPI.joinRoom(room);
  await road.scene("PDK");
  bob!.say(NetId.C2S_READY);
  await road.tap("OperationBtnManager0/ready");
  // Bob is ready by a message of his own before Ann is, and plays alone from here on, so the only
  // one who does nothing is Ann.
  bob!.playAlone();
  await road.clock.until(() => isThere(PLAY) && isThere(OWN_CLOCK), "ann's turn");
  // She must find nearly her whole time at the start of the turn. Eleven seconds later the alarm
  // has to be on, and when the time is up the cover shows that she is played for.
  expect(leftOn(OWN_CLOCK)).toBeGreaterThan(12);
  await road.clock.run(11_000);
  expect(isThere(`${OWN_CLOCK}/alarm`)).toBe(true);
  await road.clock.until(() => isThere("TuoGuan"), "the cover", 18_000);
});

it("leaves what the player has chosen, and lights a bomb that a hint raises", async () => {
  const [bob] = await road.server!.players("bob", "ann");
  await road.logIn("ann");
  const params = { count_limit: 2, total_ju: 1, tuo_guan: 0, first_rule: 2, sub_type: PDKSubGame.PDK };
  const room = await road.server!.openRoom([bob!], params);
  // Sixteen cards each. Bob holds nothing higher than a six, and Ann has four eights, the bomb
  // that the hints have to reach, among pairs.
  road.server!.stack(...cardsOf("3333444455556666"), ...cardsOf("888899TTJJQQKK77"));
  LoginAPI.joinRoom(room);
  await road.scene("PDK");
  // Whoever wants luck has the cards shuffled first.
  await road.tap("OperationBtnManager0/shuffle");
  await road.text("房号");
  bob!.say(NetId.C2S_READY);
  await road.text("第 1/1 局");
  await road.clock.run(2000);
  const { hand } = GameTable.instance as PDKGameTable;
  // Ann raises two kings while it is still Bob's turn. His pair of threes then makes it hers, and
  // no hint may take the place of what she has chosen.
  const kings = hand.setCheckHandCards([0x3d, 0x2d]);
  bob!.say(NetId.C2S_PDK_OUT_CARD, { card_data: [0x33, 0x23] });
  await road.clock.until(() => isThere(PLAY), "ann's turn");
  expect(hand.getAllCheckHandCard()).toEqual(kings);
  // Also what she has put down stays so.
  hand.unCheckAllHandCard();
  SMessageController.getInstance().socket!.close();
  await road.clock.run(3000);
  // She had put everything down, so the new connection must bring back the turn but raise no cards
  // for her.
  expect([isThere(PLAY), hand.getAllCheckHandCard()]).toEqual([true, []]);
  // Hints go through the pairs before they come to the four eights, and nothing may burn until
  // then. The limit of ten ends the loop if no bomb is raised, and the check after it fails.
  for (let hint = 0; hint < 10 && hand.getAllCheckHandCard().length < 4; hint++) {
    expect(isThere("fire")).toBe(false);
    await road.tap("OperationBtnManager0/tishi");
  }
  expect(isThere("fire")).toBe(true);
  await road.tap(PLAY);
  await road.clock.run(100);
  // The fire belongs to the raised cards and goes out once they are played.
  expect(isThere("fire")).toBe(false);
});

it("shows at once what a bomb brings in gold rooms", async () => {
  await road.server!.players("ann");
  await road.logIn("ann");
  HallAPI.roomMatch(RoomMatch.QUICK, MainIDGame.GT_PAO_DE_KUAI, PDKSubGame.PDK);
  await road.scene("PDK");
  await road.clock.until(() => isThere(PLAY), "ann's turn");
  // Seats count from 1 here, and what one player gains the other two pay: 300 - 150 - 150 = 0. The
  // message is emitted inside the client, so no bomb has to be dealt.
  const chiars_score = [300, -150, -150].map((add_score, i) => ({ index: i + 1, add_score }));
  SMessageControllerDelegate.getInstance().emit(NetId.S2C_PDK_BOMB_SCORE, { chiars_score });
  await road.text("+300");
  // Nobody has to wait for it.
  expect(isThere(PLAY)).toBe(true);
});

it("is played for gold", async () => {
  await road.server!.players("ann");
  await road.logIn("ann");
  HallAPI.roomMatch(RoomMatch.QUICK, MainIDGame.GT_PAO_DE_KUAI, PDKSubGame.PDK);
  await road.scene("PDK");
  expect(HallNotice.atGoldTable).toBe(true);
  await road.tap("right/btn_wanfa");
  await road.text("游戏规则");
  const rules = director.scene!.need("GameRule/content/rules/txt_content", RichText).string;
  expect(rules).toContain("黑桃三先出：");
  // The rules must speak of a gold table: these expressions belong to options that friends choose
  // for their own room.
  expect(rules).not.toMatch(/黑桃三必出|好友房|选了/);
  await road.tap("GameRule/content/close");
  await playUntil("继续游戏");
  // The round's result also tells how many cards were left.
  expect(road.inspector.texts.some((text) => text.startsWith("余牌"))).toBe(true);
});

it("has no buttons for moves while the server plays", async () => {
  await road.server!.players("ann");
  await road.logIn("ann");
  HallAPI.roomMatch(RoomMatch.QUICK, MainIDGame.GT_PAO_DE_KUAI, PDKSubGame.PDK);
  await road.scene("PDK");
  // Either button means that she is asked, since it depends on the deal whether she can play or
  // has to pass.
  const isAsked = () => isThere(PLAY) || isThere(PASS);
  await road.clock.until(isAsked, "ann's turn");
  await road.tap("right/btn_more");
  await road.tap("MoreMenu/content/tuoguan");
  await road.clock.until(() => isThere("TuoGuan"), "the cover");
  // The cover alone isn't enough: a button left beneath it would offer a move that the server
  // makes.
  expect(isAsked()).toBe(false);
  await road.tap("TuoGuan/btn_cancel");
  // After cancelling she must be asked again, in this turn or a later one.
  await road.clock.until(isAsked, "ann's turn");
});

it("counts the cards that are still out, also after a lost connection", async () => {
  await road.server!.players("ann");
  // A card recorder for ever.
  road.server!.database.run`INSERT INTO goods SELECT uid, 0, 2, 1, 0, 0 FROM accounts WHERE account = 'ann'`;
  await road.logIn("ann");
  HallAPI.roomMatch(RoomMatch.QUICK, MainIDGame.GT_PAO_DE_KUAI, PDKSubGame.PDK);
  await road.scene("PDK");
  // Reads the figures under a node from labels called `count` or `text`, and leaves others out. "余
  // 12" becomes 12, and a bare figure is taken as it is.
  const numbers = (path: string) =>
    director
      .scene!.need(path)
      .componentsBelow(Label)
      .filter(({ node }) => node.name === "count" || node.name === "text")
      .map(({ string }) => Number(string.replace("余 ", "")));
  const sum = (list: readonly number[]) => list.reduce((all, one) => all + one, 0);
  for (let turn = 0; turn < 3; turn++) {
    await road.clock.until(() => isThere(PLAY), "ann's turn");
    await road.clock.run(100);
    expect(isThere("GameCountCard/strip/content")).toBe(true);
    const counted = numbers("GameCountCard");
    // What the recorder holds to be out must be just what the two others have in their hands,
    // whichever ranks these are.
    expect(sum(counted)).toBe(sum([...numbers("Side1/left"), ...numbers("Side2/left")]));
    SMessageController.getInstance().socket!.close();
    await road.clock.run(3000);
    // The counts have to be the same after the break, figure by figure and not merely in their
    // sum.
    expect(numbers("GameCountCard")).toEqual(counted);
    // Ann plays at the end of each pass, so the next one compares counts that have changed.
    GameTable.instance!.part(OwnMoves).tipsCards();
    await road.tap(PLAY);
    await road.clock.run(500);
  }
});

it("lets the players of higher levels choose what a point counts", async () => {
  await road.server!.players("ann");
  // Written before the login, so that the client knows from the start that she has enough gold for
  // the third room of the list.
  road.server!.database.run`UPDATE accounts SET gold = 100000 WHERE account = 'ann'`;
  await road.logIn("ann");
  const sounds = recordSounds();
  HallAPI.roomMatch(goldRoomsOf(MainIDGame.GT_PAO_DE_KUAI, PDKSubGame.PDK)[2]!.id);
  await road.scene("PDK");
  await road.clock.until(() => isThere("OperationBtnManager0/jiabei"), "the bets");
  // Four times is for the highest stakes.
  expect(isThere("OperationBtnManager0/chaojijiabei")).toBe(false);
  await road.tap("OperationBtnManager0/jiabei");
  // Doubling must show in the multiplier at the table, and be heard as well.
  await road.text("倍数：x2");
  expect(sounds.filter((path) => path.endsWith("/jiabei")).length).toBeGreaterThan(0);
});
