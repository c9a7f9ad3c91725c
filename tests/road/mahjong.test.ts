/*
 * Plays mahjong through the client's own interface, against a server that the test commands too:
 * it taps node paths, reads the texts on the screen and moves a clock by hand. Before each test
 * `road` gets a new client and server, and the helpers read that variable when they are called.
 * Friends' rooms are filled with guests who either play alone or say single messages, while gold
 * tables are entered through a match. Where the deal matters, the tiles are stacked before the
 * room is opened or joined. Several tests close the socket in the middle and expect the game to go
 * on from the same state.
 */
import { beforeEach, expect, it } from "vitest";
import { GoldGames } from "#client/hall/gold-room/gold-games";
import { SMessageController } from "#client/messages/s-message-controller";
import { SMessageControllerDelegate } from "#client/messages/s-message-controller-delegate";
import { HallAPI, RoomMatch } from "#client/online/hall-api";
import { LoginAPI } from "#client/online/login-api";
import { GameTable } from "#client/table/game-table";
import { Seats } from "#client/table/seats";
import { director } from "#engine";
import { tiles } from "#games/mahjong/rules/testing";
import mahjong from "#games/mahjong/server";
import { ChoiceBar } from "#games/mahjong/table/choice-bar";
import { MjDice } from "#games/mahjong/table/dice";
import { MjRound } from "#games/mahjong/table/round";
import tips from "#games/mahjong/tips";
import { MahjongSubGame, MainIDGame, NetId } from "#protocol/const";
import type { Guest } from "#server/testing/guest";
import { startClient } from "./client";
import { isThere, leftOn } from "./company";

let road: Awaited<ReturnType<typeof startClient>>;

beforeEach(async () => {
  road = await startClient({ games: [mahjong] });
});

const { ZZMJ, CSMJ, SXTDHMJ, DTGSJMJ } = MahjongSubGame;

/**
 * Tiles are counted from 0, so tile13 is the fourteenth. It is there while Ann has one tile more
 * than a resting hand of thirteen, which makes it the sign that she has to discard.
 */
const DRAWN = "ownRow/hand/tile13";
const HOW = "点两下打出";

const inBar = (path: string) => `choices/${path}`;

/** Ann wins when she can, claims nothing, and discards what stands apart. */
async function playUntil(text: string): Promise<void> {
  const reads = () => road.inspector.texts.some((seen) => seen.includes(text));
  // The order is a preference: a way that is already laid out comes first, then the win, and
  // passing last. Other claims are not looked for, so they end in 过.
  const offer = () => ["ways/row/way0", "buttons/row/胡", "buttons/row/过"].map(inBar).find(isThere);
  for (;;) {
    // Three things can end the wait, and the wanted text is looked for first afterwards. Otherwise
    // a result that comes together with a button would be tapped away.
    await road.clock.until(() => reads() || !!offer() || isThere(DRAWN), `ann's turn or "${text}"`);
    if (reads()) return;
    const choice = offer();
    // A button takes one tap and a tile two, the first to raise it and the second to throw it. The
    // path is looked up again before each tap, since it may have gone in the meantime.
    for (const path of choice ? [choice] : [DRAWN, DRAWN]) if (isThere(path)) await road.tap(path);
    // Gives the move time to take effect. Without it the next pass could find the old button and
    // tap it again.
    await road.clock.run(500);
  }
}

it("is played among friends from the deal to the match's result", async () => {
  const friends = await road.server!.players("bob", "cat", "ann");
  await road.logIn("ann");
  // Ann is left out of the room's company because the client plays her. Bob and Cat go on by
  // themselves from here, so the test has to make only her moves.
  const company = friends.slice(0, 2);
  const options = { count_limit: 3, total_ju: 2, can_dian_pao: 1, ma: 2 };
  const room = await road.server!.openRoom(company, options);
  for (const friend of company) friend.playAlone();
  LoginAPI.joinRoom(room);
  await road.scene("MJ");
  await road.tap("OperationBtnManager0/ready");
  await road.text("余 ");
  await road.clock.run(9000);
  // The connection breaks during the first round. Both rounds' results must still be reached after
  // it.
  SMessageController.getInstance().socket!.close();
  await road.clock.run(3000);
  // With total_ju 2 the first round ends in 继续游戏 and the second in 查看战绩. The same button,
  // btncontinue, leads on from either.
  await playUntil("继续游戏");
  await road.tap("btncontinue");
  await playUntil("查看战绩");
  await road.tap("btncontinue");
  await road.text("大赢家");
});

it("gives everybody ten seconds for what they stake, and takes silence for nothing", async () => {
  const [bob, cat] = (await road.server!.players("bob", "cat", "ann")) as [Guest, Guest, Guest];
  await road.logIn("ann");
  const options = { count_limit: 3, total_ju: 1, piao_fen: 1, tuo_guan: 1 };
  LoginAPI.joinRoom(await road.server!.openRoom([bob, cat], options));
  await road.scene("MJ");
  for (const friend of [bob, cat]) friend.say(NetId.C2S_READY);
  await road.tap("OperationBtnManager0/ready");
  await road.text("不飘");
  // Ann is seat 0 on her own screen. With three players nobody sits opposite, so seat 2 is not
  // looked at.
  const clocks = () => [0, 1, 3].filter((seat) => isThere(`middle/TimeClock${seat}`));
  expect([clocks(), leftOn("middle/TimeClock0")]).toEqual([[0], 10]);
  // Bob and Ann have answered after this, which leaves Cat as the one whose clock still runs.
  bob.say(NetId.C2S_MJ_XIA_PAO, { opt: 2 });
  await road.tap(inBar("buttons/row/飘1"));
  await road.clock.run(100);
  // Cat sits to the left.
  expect(clocks()).toEqual([3]);
  SMessageController.getInstance().socket!.close();
  await road.clock.run(2000);
  // The clock must come back at the same seat after the break, and with less than 10 on it: a new
  // connection doesn't start Cat's time again.
  expect(clocks()).toEqual([3]);
  expect(leftOn("middle/TimeClock3")).toBeLessThan(10);
  // Two seconds have passed since the break, and twelve more exceed Cat's ten. The round then
  // begins without an answer from her.
  await road.clock.run(12_000);
  await road.text("余 ");
  const { playerData } = GameTable.instance!.part(Seats);
  // Although the room was opened with tuo_guan 1, silence about the stake must not mark anybody as
  // played for.
  expect([...playerData.values()].filter(({ tuoguan }) => tuoguan)).toEqual([]);
});

// The stack is dealt by whole hands: the first thirteen tiles, up to w9, are Ann's, the next
// thirteen, with t99 at their end, are Bob's, and the last t9 is what she draws. When she throws
// it, Bob can claim it with his pair.
it("tells that somebody thinks about a tile, but not who", async () => {
  const [bob] = (await road.server!.players("bob", "ann")) as [Guest];
  await road.logIn("ann");
  // Bob has two more of the tile that Ann draws first.
  road.server!.stack(...tiles("w147 b147 t147 w2 b2 t2 w9  w158 b158 t1458 b3 t99  t9"));
  const params = JSON.stringify({ count_limit: 2, total_ju: 1 });
  HallAPI.createRoom(NetId.C2S_MJ_CREATE_ROOM, { room_id: 0, sub_type: ZZMJ, qunzhu: 0, params });
  await road.scene("MJ");
  // The room's number is known from Ann's table, so Bob can't join before her scene has been
  // loaded.
  bob.say(NetId.C2S_JOIN_ROOM, { room_id: GameTable.instance!.room.room_id });
  await road.text("bob");
  bob.say(NetId.C2S_READY);
  await road.tap("OperationBtnManager0/ready");
  await road.clock.until(() => isThere(DRAWN), "ann's turn");
  await road.clock.run(3000);
  for (const _ of [1, 2]) await road.tap(DRAWN);
  const reads = () => road.inspector.texts.some((text) => text.startsWith("等待"));
  // For fourteen seconds nothing is said about waiting, and the notice comes after that.
  await road.clock.run(14_000);
  expect(reads()).toBe(false);
  await road.text("等待牌友选择");
  // With two players the seats are 0 and 2. Neither may be lit, or the light would give away what
  // the notice keeps to itself.
  expect([0, 2].filter((seat) => isThere(`Player${seat}/turn`))).toEqual([]);
  // The advice is already a message's number and its data, so it can be said as it is.
  bob.say(...road.server!.advise("bob")!);
  await road.clock.run(500);
  expect(reads()).toBe(false);
});

/** Ann sits down with others who play for gold. */
async function playForGold(game: number): Promise<void> {
  await road.server!.players("ann");
  await road.logIn("ann");
  HallAPI.roomMatch(RoomMatch.QUICK, MainIDGame.GT_MA_JIANG, game);
  await road.scene("MJ");
}

it.each([ZZMJ, CSMJ, SXTDHMJ, DTGSJMJ])("is played for gold, and then once more: %i", async (game) => {
  await playForGold(game);
  // The tips below are looked up by the usual game, so the one being played is remembered before
  // its round ends.
  GoldGames.remember(GoldGames.byTypes(MainIDGame.GT_MA_JIANG, game)!);
  await playUntil("继续游戏");
  await road.tap("btncontinue");
  await road.text("正在为您匹配牌友");
  // Of Changsha mahjong there is something to know meanwhile.
  const about = tips[GoldGames.usual!.subID] ?? [];
  // A game without tips falls back to an empty list, and `some` on an empty list is false, as
  // expected for the other three games.
  expect(about.length > 0).toBe(game === CSMJ);
  expect(about.some((tip) => road.inspector.texts.includes(tip))).toBe(game === CSMJ);
  // Another server knows nothing of the game that is over, but she still reads its result.
  road.stopServer();
  road.restartServer();
  await road.clock.run(3000);
  await road.tap("btncontinue");
  await road.text("余 ");
});

it("gives a tile back that the server refuses", async () => {
  await playForGold(ZZMJ);
  const pass = inBar("buttons/row/过");
  // A tile can be thrown freely when no claim is on offer, hence the check that 过 is gone.
  await road.clock.until(() => road.inspector.texts.includes(HOW) && !isThere(pass), "ann's turn");
  await road.clock.run(500);
  // Nodes that are no longer valid can still be among the children, and would make the count too
  // high.
  const held = () => director.scene!.need("ownRow/hand").children.filter(({ isValid }) => isValid).length;
  for (const _ of [1, 2]) await road.tap(DRAWN);
  // The tile leaves the hand before the server has agreed. That is why a refusal has to bring it
  // back.
  expect(held()).toBe(13);
  // The refusal names the request it answers. It is emitted inside the client, so the real
  // server's opinion of the tile plays no part.
  const refusal = { netId: NetId.C2S_MJ_OUT_CARD, data: { msg: "这张牌现在不能打" } };
  SMessageControllerDelegate.getInstance().emit(NetId.S2C_ERROR, refusal);
  expect(held()).toBe(14);
  // Who has played one knows how.
  await road.clock.run(100);
  expect(road.inspector.texts).not.toContain(HOW);
});

it("discards by itself what doesn't win, once the hand waits and its player wants that", async () => {
  // The bots sit down first.
  const useless = "w147 b147 t147 w2 b2 t2 w9 ".repeat(3);
  // Each repetition of `useless` is one hand of thirteen, for three bots. Ann's thirteen are w123
  // w456 b345 b678 and a single t5, so she waits for another t5 to make the pair.
  road.server!.stack(...tiles(`${useless} w123456 b345678 t5`));
  await playForGold(ZZMJ);
  await playUntil("自动");
  await road.tap("waits//auto");
  const thrown = () =>
    director.scene!.need("tiles").children.filter(({ name }) => name.startsWith("discards0")).length;
  /** Whether what she draws next goes within a moment. */
  const goes = async (meanwhile?: () => unknown) => {
    await road.clock.until(() => isThere(DRAWN), "ann's next turn");
    const before = thrown();
    // The short run puts `meanwhile` after the draw but before the tile goes by itself. The four
    // seconds that follow are enough for the discard.
    await road.clock.run(200);
    await meanwhile?.();
    await road.clock.run(4000);
    return thrown() > before;
  };
  expect(await goes()).toBe(true);
  // The wish for automatic discards must outlive a lost connection.
  expect(await goes(() => SMessageController.getInstance().socket!.close())).toBe(true);
  // She changes her mind, and her hand waits no more.
  await goes(async () => {
    // She throws a tile of the waiting thirteen and keeps the drawn one. Her own discard counts in
    // `thrown` too, so what `goes` returns here means nothing and is ignored.
    for (const _ of [1, 2]) await road.tap("ownRow/hand/tile0");
  });
  expect(await goes()).toBe(false);
});

it("shows in a replay whose turn it is, also when that player can win", async () => {
  const friends = (await road.server!.players("bob", "ann")) as [Guest, Guest];
  // Bob throws what he doesn't need, Ann draws, and Bob wins with what he draws.
  road.server!.stack(...tiles("w23456 b345678 t55  b147 t147 b2 t2 w99 w8 b1 t1  t9 t9 w1"));
  // Thirteen tiles are Bob's and thirteen Ann's. Then Bob draws t9, Ann t9 and Bob w1, which
  // completes w123 w456 b345 b678 t55.
  await road.server!.openRoom(friends, { count_limit: 2, total_ju: 1 });
  for (const one of friends) one.playAlone();
  // The replay needs a finished round, so the guests play it to its end before Ann's client logs
  // in.
  await road.clock.run(70_000);
  await road.logIn("ann");
  HallAPI.RoundGameLog(1, 1);
  await road.scene("MJ");
  const lit: number[] = [];
  // Looks ten times a second and notes a seat when it differs from the last one noted. Moments
  // without a light are skipped, so the same seat lit twice in a row counts once.
  road.clock.every(100, () => {
    const seat = [0, 2].find((one) => isThere(`Player${one}/turn`));
    if (seat !== undefined && seat !== lit.at(-1)) lit.push(seat);
  });
  await road.text("自摸");
  // Seat 2 is Bob and 0 is Ann: his discard, hers, and then his win, for which his light must come
  // on as well.
  expect(lit).toEqual([2, 0, 2]);
});

it("leaves the ways to chi open for who taps twice, or is asked again", async () => {
  await playForGold(ZZMJ);
  await road.clock.until(() => road.inspector.texts.includes(HOW), "ann's turn");
  await road.clock.run(500);
  const bar = director.scene!.need("choices", ChoiceBar);
  // Two ways, 1-2-3 and 2-3-4, so that there is something to choose between. No way is tapped, so
  // the request in them isn't sent.
  const ways = [1, 2].map((tile) => ({
    tiles: [tile, tile + 1, tile + 2],
    request: [NetId.C2S_READY, {}] as const,
  }));
  // Empties the bar and asks anew, as a repeated question from the server would, then tells
  // whether the ways lie open without another tap.
  const isOpen = async (text: string) => {
    bar.show([], "");
    bar.show([{ text, ways }], "");
    await road.clock.run(50);
    return isThere(inBar("ways/row/way0"));
  };
  expect(await isOpen("吃")).toBe(false);
  const { center } = director.scene!.need(inBar("buttons/row/吃")).worldBox;
  // Both fingers come down on the same spot with no time between them. The second must not close
  // what the first has opened.
  for (const finger of [1, 2]) {
    road.touches.start(finger, center);
    road.touches.end(finger, center);
  }
  // The choice stays open for the same question, 吃, but is not carried over to 碰.
  expect([await isOpen("吃"), await isOpen("碰")]).toEqual([true, false]);
});

it("shows the last tile to everybody before it is drawn", async () => {
  await playForGold(MahjongSubGame.HZMJ);
  await road.clock.until(() => isThere(DRAWN), "ann's turn");
  // Not awaited, because the text has to be seen while the tile is still being shown.
  void GameTable.instance!.part(MjRound).netLastTile({ id: 2, card: [0x11] });
  expect(road.inspector.texts).toContain("海底");
  await road.clock.run(2000);
  expect(road.inspector.texts).not.toContain("海底");
});

it("shows the table from above when the player wants that, but doesn't turn it under rolling dice", async () => {
  await playForGold(ZZMJ);
  // Leaning tiles have a skew, and tiles seen from above have none.
  const lean = () => director.scene!.need("tiles/hand1.0.0").skewX;
  await road.clock.until(() => isThere("tiles/hand1.0.0"), "the deal");
  await road.clock.run(2000);
  const settings = async () => {
    await road.tap("right/btn_more");
    await road.tap("MoreMenu/content/set");
  };
  await settings();
  // The roll is started and left running, so that the tap on 2D falls into it and is turned down.
  director.scene!.need("dice", MjDice).roll([2, 3]);
  await road.tap("2D");
  await road.text("切换背景失败，请稍后重试!");
  expect(lean()).not.toBe(0);
  // The dice come to rest. The dialog stayed open after the refusal, so 2D can be tapped again at
  // once.
  await road.clock.run(2000);
  await road.tap("2D");
  await road.clock.run(500);
  expect(lean()).toBeCloseTo(0);
  // A change that succeeds closes the dialog, which is why the settings are opened once more for
  // 3D.
  expect(isThere("GameSetting")).toBe(false);
  await settings();
  await road.tap("3D");
  await road.clock.run(500);
  expect(lean()).not.toBe(0);
});
