/*
 * Plays whole matches of paohuzi through the real client, with ann at the screen and the other
 * seats held by guests who talk to the server directly. Each test gets a fresh client and server
 * in `road`, opens a room or asks for a match, and then taps nodes and reads texts as a player
 * would. Time passes where a test runs `road.clock` or waits for something on it, so every wait is
 * part of the scenario. Where a rare moment is needed, the notices of the server are handed
 * straight to the parts of the table instead of being played for.
 */
import { beforeEach, expect, it } from "vitest";
import { SMessageController } from "#client/messages/s-message-controller";
import { HallAPI, RoomMatch } from "#client/online/hall-api";
import { LoginAPI } from "#client/online/login-api";
import { browser, runOn } from "#client/platform/platform";
import { GameTable } from "#client/table/game-table";
import { Seats } from "#client/table/seats";
import { director, Label, Sprite, TouchInput } from "#engine";
import paohuzi from "#games/paohuzi/server";
import { PaohuziRound } from "#games/paohuzi/table/round";
import { HandPoker } from "#games/shared/poker/table/hand-poker";
import { CardGroupType, OperationType } from "#games/shared/zipai/codes";
import { ZipaiAnswers } from "#games/shared/zipai/table/answers";
import { PHZHandCardManager } from "#games/shared/zipai/table/phz-hand-card-manager";
import { MainIDGame, NetId, PHZSubGame } from "#protocol/const";
import type { Guest } from "#server/testing/guest";
import { startClient } from "./client";
import { isThere } from "./company";

let road: Awaited<ReturnType<typeof startClient>>;

beforeEach(async () => {
  road = await startClient({ games: [paohuzi] });
});

const button = (name: string) => `callButtons/${name}`;
/** What ann does when she can, the best first. */
const CALLS = ["hu", "ti", "pao", "wei", "peng", "chi", "cancel"].map(button);

/** What is shown when there are several ways to chi. */
const CHOOSER = "chi/choices";

/**
 * Looked up anew at each call, because a scene that is loaded later has a hand of its own. It
 * throws or fails where no table is on the screen, so call it after the scene is there.
 */
const hand = () => director.scene!.need("HandCardManager0", PHZHandCardManager);
const fingers = new TouchInput(() => director.scene);

/** Ann taps on her cards until one is chosen: grey ones can't be. */
function chooseCard(): void {
  // A tap is a touch that starts and ends at the same point. A grey card leaves `chosen` at null,
  // and the loop goes on to the next one; hidden cards are passed over, as a touch at their place
  // could hit something else.
  for (const { node } of hand().node.componentsBelow(HandPoker)) {
    if (!node.activeInHierarchy) continue;
    fingers.start(1, node.worldPosition);
    fingers.end(1, node.worldPosition);
    if (hand().chosen !== null) return;
  }
  // Without this the caller would tap on chupai with nothing chosen, and the test would fail much
  // later with a less telling message.
  throw new Error(`No card can be chosen of ${hand().data}`);
}

/** Ann takes whatever is offered, and else plays the first card that she may, until she can read the text. */
async function playUntil(text: string): Promise<void> {
  // A part of a text is enough here, so "是否选择" would also match a longer question.
  const reads = () => road.inspector.texts.some((seen) => seen.includes(text));
  const call = () => CALLS.find(isThere);
  for (;;) {
    // Three things end the wait: the text has come, a call is offered, or ann may play a card. The
    // second argument tells in words what was waited for.
    await road.clock.until(() => reads() || !!call() || hand().enabledOutCard, `ann's turn or "${text}"`);
    // The text goes before any call, so that nothing more is tapped once the awaited result is on
    // the screen.
    if (reads()) return;
    const offered = call();
    if (offered) {
      await road.tap(offered);
      await road.clock.run(50);
      // Chi can ask in several steps. The first way is taken at each: chi01 at level 0, chi11 at
      // level 1, and so on until the chooser is gone. The 50 before each look let it appear or go
      // on to the next step.
      for (let level = 0; isThere(CHOOSER); level++) {
        await road.tap(`chi${level}1`);
        await road.clock.run(50);
      }
    } else {
      chooseCard();
      await road.tap(button("chupai"));
    }
    // Gives the tap time to take effect before the same conditions are read again; otherwise a
    // button that is still there could be answered twice.
    await road.clock.run(500);
  }
}

it("is played among friends from the deal to the match's result", async () => {
  let copied = "";
  // The copied text is kept in a variable instead of a clipboard. The assignment yields the text
  // itself, and `!!` turns it into true, which reports success for any text that isn't empty.
  runOn({ ...browser, setClipboardText: async (text) => !!(copied = text) });
  // The accounts come back in the order of the names. Ann is the third and isn't taken out,
  // because she plays through the client and not as a guest.
  const [bob, cat] = await road.server!.players("bob", "cat", "ann");
  await road.logIn("ann");
  const bopi = { ...paohuzi, subTypes: [PHZSubGame.BOPI] };
  const room = await road.server!.openRoom([bob!, cat!], { count_limit: 3, total_ju: 2 }, bopi);
  for (const friend of [bob!, cat!]) friend.playAlone();
  LoginAPI.joinRoom(room);
  await road.scene("PaoHZ");
  await road.tap("OperationBtnManager0/ready");
  await playUntil("继续游戏");
  // The connection is cut between two rounds. The match has to go on from there to its end, which
  // shows that the client finds its way back to the table.
  SMessageController.getInstance().socket!.close();
  await road.clock.run(3000);
  // The cards are shuffled for luck, and the next round begins.
  await road.tap("bt_luckyxipai");
  await playUntil("查看战绩");
  await road.tap("btncontinue");
  await road.text("大赢家");
  await road.tap("copy");
  // The room was opened with a `total_ju` of 2, so the copied result must name the second round.
  expect(copied).toContain(`房号:${room} 第2局\n`);
});

it("asks for bets before the cards are dealt, and again who comes back", async () => {
  const [bob, cat] = await road.server!.players("bob", "cat", "ann");
  await road.logIn("ann");
  const fpf = { ...paohuzi, subTypes: [PHZSubGame.FPF] };
  const bets = { is_da_niao: 1, da_niao_score: 10 };
  const room = await road.server!.openRoom([bob!, cat!], { count_limit: 3, total_ju: 2, ...bets }, fpf);
  for (const friend of [bob!, cat!]) friend.playAlone();
  LoginAPI.joinRoom(room);
  await road.tap("OperationBtnManager0/ready");
  await road.text("是否选择打鸟");
  // Cut while the question about the bet is still open: it has to be there again after the return,
  // or the next tap finds no button.
  SMessageController.getInstance().socket!.close();
  await road.clock.run(3000);
  await road.tap("OperationBtnManager0/daniao");
  await road.text("胡息");
  expect(director.scene!.need("Head0/bet", Label).string).toBe("打鸟");
  expect(road.inspector.texts).not.toContain("是否选择打鸟");
});

it("leaves the ways to chi open for who is asked again, but not at the next card", async () => {
  const [bob] = await road.server!.players("bob", "ann");
  await road.logIn("ann");
  const bopi = { ...paohuzi, subTypes: [PHZSubGame.BOPI] };
  LoginAPI.joinRoom(await road.server!.openRoom([bob!], { count_limit: 2 }, bopi));
  await road.scene("PaoHZ");
  // Two ways to take card 3: gid 1 gives the cards 1, 2, 3 and gid 2 gives 2, 3, 4. With a single
  // way there would be nothing to choose.
  const groups = [1, 2].map((gid) => ({ gid, typ: CardGroupType.T_JU, cards: [gid, gid + 1, gid + 2] }));
  // The offers differ in `action_flag` alone. The same flag stands for the same question asked
  // again, another one for a new question.
  const offer = (action_flag: number) => ({
    actions: [{ action_id: OperationType.WIK_CHI, relevant_card: 3, groups }],
    action_flag,
    opt_time: 15,
  });
  const answers = GameTable.instance!.part(ZipaiAnswers);
  answers.show(offer(1));
  await road.tap(button("chi"));
  // A finger that comes down twice doesn't close them again.
  await road.tap(button("chi"));
  const isOpen = async (flag: number) => {
    answers.resetUI();
    answers.show(offer(flag));
    await road.clock.run(50);
    return isThere(CHOOSER);
  };
  // The order matters: flag 1 is the one under which the chooser was opened, so it has to be asked
  // again before flag 2 replaces it.
  expect([await isOpen(1), await isOpen(2)]).toEqual([true, false]);
});

it("takes a finger that comes down twice on a way to chi for one choice", async () => {
  const [bob] = await road.server!.players("bob", "ann");
  await road.logIn("ann");
  const bopi = { ...paohuzi, subTypes: [PHZSubGame.BOPI] };
  LoginAPI.joinRoom(await road.server!.openRoom([bob!], { count_limit: 2 }, bopi));
  await road.scene("PaoHZ");
  const way = (gid: number) => ({ gid, typ: CardGroupType.T_JU, cards: [gid, gid + 1, gid + 2] });
  // Every way holds three further ways, so a first choice leaves the chooser open for a second
  // step, and the second choice closes it.
  const groups = [1, 2, 3].map((gid) => ({ ...way(gid), groups: [1, 2, 3].map(way) }));
  const actions = [{ action_id: OperationType.WIK_CHI, relevant_card: 3, groups }];
  GameTable.instance!.part(ZipaiAnswers).show({ actions, action_flag: 1, opt_time: 15 });
  await road.tap(button("chi"));
  await road.clock.run(500);
  // The place is kept from before the first tap, as the ways shown there change with the step. All
  // three taps land on the same point.
  const { worldPosition } = road.inspector.find("chi03");
  const tap = async () => {
    fingers.start(1, worldPosition);
    fingers.end(1, worldPosition);
    await road.clock.run(100);
  };
  await tap();
  await tap();
  // The second touch came 100 after the first and must not count for the next step. The third
  // comes 500 after the first and is a choice of its own.
  expect(isThere(CHOOSER)).toBe(true);
  await road.clock.run(300);
  await tap();
  expect(isThere(CHOOSER)).toBe(false);
});

it("asks no longer about a card that somebody has taken, while it is on its way", async () => {
  const [bob] = await road.server!.players("bob", "ann");
  await road.logIn("ann");
  const bopi = { ...paohuzi, subTypes: [PHZSubGame.BOPI] };
  LoginAPI.joinRoom(await road.server!.openRoom([bob!], { count_limit: 2 }, bopi));
  await road.scene("PaoHZ");
  const round = GameTable.instance!.part(PaohuziRound);
  // Not awaited, because the notices that follow have to arrive while the drawn card is still
  // moving.
  void round.netDrawCard({ id: 1, relevant_card: 3, left_num: 9 });
  await road.clock.run(300);
  const actions = [{ action_id: OperationType.WIK_PENG, relevant_card: 3 }];
  void round.netOperateNotify({ actions, action_flag: 1, opt_time: 15 });
  await road.clock.run(50);
  const asked = ["callButtons/peng", "clock/TimeClock0"];
  // Makes sure that the question and its clock were there at all; otherwise the empty list at the
  // end would prove nothing. Comparing lists also names the node that is wrong.
  expect(asked.filter(isThere)).toEqual(asked);
  const laid = { index: 1, groups: [], tmp_groups: [], tmp_dels: [], out_xi: 0, outcards: [] };
  // Seat 1 is bob's, so the card goes to him while ann is still being asked about it.
  void round.netOperateResult({
    id: 1,
    action: OperationType.WIK_CHI,
    relevant_card: 3,
    operate_player_cards: laid,
  });
  await road.clock.run(50);
  expect(asked.filter(isThere)).toEqual([]);
});

it("tells that somebody thinks about the dealt cards, but not who", async () => {
  const [bob] = await road.server!.players("bob", "ann");
  await road.logIn("ann");
  const hands = [
    [3, 3, 3, 3, 21, 9, 25, 26, 8, 20, 23, 1, 17, 5, 21, 9, 25, 26, 8],
    [6, 6, 6, 4, 18, 19, 2, 7, 10, 22, 24, 4, 4, 18, 19, 2, 7, 10, 22],
  ];
  // The cards are stacked in a fixed order, 19 for each hand and then 25 and 1, so that the deal
  // brings bob a question every time instead of by luck.
  road.server!.stack(...hands.flat(), 25, 1);
  const waihuzi = { ...paohuzi, subTypes: [PHZSubGame.YYWHZ] };
  LoginAPI.joinRoom(await road.server!.openRoom([bob!], { count_limit: 2, choupai_count: 0 }, waihuzi));
  await road.scene("WHZ");
  bob!.say(NetId.C2S_READY);
  await road.tap("OperationBtnManager0/ready");
  await bob!.hear(NetId.S2C_PHZ_OPERATE_NOTIFY);
  // The whole text must be equal here, not just a part of it. A text with somebody's name in it
  // would not count.
  const reads = () => road.inspector.texts.includes("等待牌友选择");
  // The hint isn't there after 14 000 but is after 20 000 in all, so a quick answer never brings
  // it up.
  await road.clock.run(14_000);
  expect(reads()).toBe(false);
  await road.clock.run(6000);
  expect(reads()).toBe(true);
  // The server's own advice is used as bob's answer, so it fits whatever he was asked.
  bob!.say(...road.server!.advise("bob")!);
  await road.clock.run(1000);
  expect(reads()).toBe(false);
});

it("asks nobody to play a card for whom the server plays", async () => {
  const [bob] = await road.server!.players("bob", "ann");
  await road.logIn("ann");
  const bopi = { ...paohuzi, subTypes: [PHZSubGame.BOPI] };
  LoginAPI.joinRoom(await road.server!.openRoom([bob!], { count_limit: 2 }, bopi));
  await road.scene("PaoHZ");
  const table = GameTable.instance!;
  await table.part(PaohuziRound).netOutCardNotify({ id: 2, opt_time: 15 });
  // No time passes between the changes, so the line has to follow the seat's state at once: gone
  // while `tuoguan` is true, and back when it is false again.
  const seen = [false, true, false].map((tuoguan) => {
    table.part(Seats).change(2, { tuoguan });
    return isThere("outCardLine");
  });
  expect(seen).toEqual([true, false, true]);
});

it("tells in the result who of four has rested", async () => {
  const friends = await road.server!.players("bob", "cat", "dan", "ann");
  await road.logIn("ann");
  const bopi = { ...paohuzi, subTypes: [PHZSubGame.BOPI] };
  const room = await road.server!.openRoom(friends.slice(0, 3), { count_limit: 4, total_ju: 2 }, bopi);
  for (const friend of friends.slice(0, 3)) friend.playAlone();
  LoginAPI.joinRoom(room);
  await road.scene("PaoHZ");
  // That is what friends are told who are invited.
  expect(GameTable.instance!.matchLength).toBe("4人");
  await road.tap("OperationBtnManager0/ready");
  await playUntil("继续游戏");
  const rows = director.scene!.need("RoundSummary").componentsBelow(Label);
  // One label exactly: a second would mean that two of the four are shown as resting.
  expect(rows.filter(({ string }) => string === "休息")).toHaveLength(1);
});

it("has 常德全名堂 on the cloth where 常德跑胡子 is played so", async () => {
  const [bob] = await road.server!.players("bob", "ann");
  await road.logIn("ann");
  const cdphz = { ...paohuzi, subTypes: [PHZSubGame.CDPHZ] };
  LoginAPI.joinRoom(await road.server!.openRoom([bob!], { count_limit: 2, wanfa_model: 6 }, cdphz));
  await road.scene("PaoHZ");
  const cloth = () =>
    director
      .scene!.need("logo")
      .componentsBelow(Label)
      .map(({ string }) => string);
  expect(cloth()).toContain("常德全名堂");
  expect(GameTable.instance!.getGameName()).toBe("常德跑胡子");
});

it("is played for gold, by rules that can be read", async () => {
  await road.server!.players("ann");
  await road.logIn("ann");
  // Friends don't play it: it has the options of its neighbour.
  HallAPI.roomMatch(RoomMatch.QUICK, MainIDGame.GT_PAOHUZI, PHZSubGame.HSSHK);
  await road.scene("PaoHZ");
  await road.tap("right/btn_wanfa");
  await road.text("翻醒");
  // Labels of options that don't apply can still be in the tree, so those that are hidden are left
  // out before the texts are compared.
  const rules = road.inspector.find("GameParams").componentsBelow(Label);
  const texts = rules.filter(({ node }) => node.activeInHierarchy).map(({ string }) => string);
  expect(texts).toEqual(expect.arrayContaining(["3人", "不可放炮", "首局庄家随机"]));
  // These belong to other choices, such as 8 rounds or 2 players. Filtering instead of a plain yes
  // or no lets a failure show which one has slipped in.
  expect(texts.filter((text) => ["8局", "2人", "随醒", "不托管"].includes(text))).toEqual([]);
  await road.tap("GameParams/content/rules/content/corner/more");
  await road.text("衡山的名堂");
  await road.tap("GameRule/content/close");
  await road.tap("GameParams/content/close");
  await playUntil("继续游戏");
  expect(road.inspector.texts.some((text) => text.startsWith("余牌"))).toBe(true);
});

it("can be watched again, with everybody's cards", async () => {
  const players = (await road.server!.players("bob", "cat", "ann")) as [Guest, Guest, Guest];
  const bopi = { ...paohuzi, subTypes: [PHZSubGame.BOPI] };
  await road.server!.openRoom(players, { count_limit: 3, total_ju: 1 }, bopi);
  // Ann's seat is played by a guest as well, and the client logs in after the round. What it shows
  // then can't come from having sat at the table.
  for (const one of players) one.playAlone();
  await road.clock.until(() => players[0].last(NetId.S2C_PHZ_HU), "the round's end");
  await road.clock.run(70_000);
  await road.logIn("ann");
  HallAPI.RoundGameLog(1, 1);
  await road.scene("PaoHZ");
  await road.clock.run(500);
  // The smaller of the two counts is compared, so both sides need at least 20 sprites; one full
  // hand can't make up for an empty one.
  const others = [1, 3].map((seat) => director.scene!.need(`Side${seat}`).componentsBelow(Sprite).length);
  expect(Math.min(...others)).toBeGreaterThanOrEqual(20);
  await road.clock.until(() => road.inspector.texts.includes("关闭"), "the result", 300_000);
});

it("asks for a bet before the cards are dealt, and shows at the seats who has made it", async () => {
  const [bob] = await road.server!.players("bob", "ann");
  await road.logIn("ann");
  const anhua = { ...paohuzi, subTypes: [PHZSubGame.AHPHZ] };
  const params = { count_limit: 2, total_ju: 4, is_piao: 1, piao_score: 5 };
  const room = await road.server!.openRoom([bob!], params, anhua);
  LoginAPI.joinRoom(room);
  await road.scene("PaoHZ");
  await road.tap("OperationBtnManager0/ready");
  bob!.say(NetId.C2S_READY);
  await road.text("是否选择飘 5 分");
  // The question is on the screen and the hand still empty, so the bet does come before the deal.
  expect(hand().data).toEqual([]);
  // The first clock is ann's, the second bob's. Each runs until its player has answered, which
  // gives true, true and then false, true.
  const clocks = () => ["clock/TimeClock0", "Head1/clock/TimeClock1"].map(isThere);
  expect(clocks()).toEqual([true, true]);
  await road.tap("OperationBtnManager0/piao");
  // She sees for whom she waits, also when she comes back.
  expect(clocks()).toEqual([false, true]);
  SMessageController.getInstance().socket!.close();
  await road.clock.run(3000);
  expect(clocks()).toEqual([false, true]);
  // Bob has been silent so far to keep the question open. From here he plays by himself, but this
  // first answer is said for him.
  bob!.playAlone().say(...road.server!.advise("bob")!);
  await road.clock.until(() => hand().data.length > 0, "the deal");
  // Seat 0 is ann, who tapped piao with a score of 5; seat 1 is bob, whose advised answer was a
  // no.
  const bets = [0, 1].map((seat) => director.scene!.need(`Head${seat}/bet`, Label).string);
  expect(bets).toEqual(["飘5分", "不飘"]);
  expect(road.inspector.texts).not.toContain("是否选择飘 5 分");
});

it.each([
  ["打鸟", PHZSubGame.FPF, { is_da_niao: 1, da_niao_score: 10, tuo_guan: 1, auto_time: 60 }],
  ["飘", PHZSubGame.AHPHZ, { is_piao: 1, piao_score: 5, tuo_guan: 0 }],
])(
  "takes silence about %s for a no, and the player has all the time for the first card",
  async (_, subType, bets) => {
    const friends = await road.server!.players("bob", "cat", "ann");
    await road.logIn("ann");
    const game = { ...paohuzi, subTypes: [subType] };
    const params = { count_limit: 3, total_ju: 2, ...bets };
    const room = await road.server!.openRoom(friends.slice(0, 2), params, game);
    for (const friend of friends.slice(0, 2)) friend.playAlone();
    LoginAPI.joinRoom(room);
    await road.tap("OperationBtnManager0/ready");
    await road.text("是否选择");
    // Nobody answers for ann. The deal has to come within 20 000 all the same.
    await road.clock.until(() => hand().data.length > 0, "the deal", 20_000);
    const table = road.server!.tableOf("ann")!;
    // Ann sits third, after bob and cat. Her silence about the bet must neither hand her seat to
    // the server nor count as a lapse.
    expect(table.seat(3)).toMatchObject({ auto: false, lapses: 0 });
    await road.clock.until(() => table.asked(3), "a question to ann");
    // The time spent on the bet isn't taken from her first turn: she starts it with at least the
    // full `table.seconds`.
    expect(table.asked(3)!.secondsLeft).toBeGreaterThanOrEqual(table.seconds);
  },
);
