/*
 * Seats one client, ann's, with two guests and follows a vote on ending the room from the request
 * to the lobby or the match's result. The guests speak to the server in plain messages, while
 * ann's side mostly goes through taps on the dialogs. The road's clock moves the time, so seconds
 * can be compared exactly. Where a dismissal leads depends on whether a round has begun and
 * whether one has been finished, so the tests first bring the table to that point.
 */
import { beforeEach, describe, expect, it, vi } from "vitest";
import { DialogHelper } from "#client/framework/dialogs/dialog-opener";
import { TextDialog } from "#client/framework/dialogs/text-dialog";
import { openHallDialog } from "#client/hall/hall-dialogs";
import { HallAPI } from "#client/online/hall-api";
import { Dismiss } from "#client/table/dismiss";
import { GameTable } from "#client/table/game-table";
import { Results } from "#client/table/results/results";
import { TotalSummary } from "#client/table/results/total-summary";
import { Seats } from "#client/table/seats";
import { director } from "#engine";
import { NetId } from "#protocol/const";
import type { Guest } from "#server/testing/guest";
import { TestGame, TestRoom } from "../family";
import { isThere, leftOn, OWN_CLOCK, startCompany } from "./company";
import { takeGift } from "./gifts";

let company: Awaited<ReturnType<typeof startCompany>>;
let road: (typeof company)["road"];

beforeEach(async () => {
  company = await startCompany();
  road = company.road;
});

describe("a vote about the room", () => {
  // Answers for a guest without any dialog. The typ is 1 for yes and 0 for no, the same coding in
  // which ann's own refusal comes back from the server further down.
  const vote = (guest: Guest, agrees: boolean) =>
    guest.say(NetId.C2S_APPLY_JIESAN_AGREE, { typ: Number(agrees) });

  /** What the voters' slips say, in the order of the chairs. */
  const stands = () =>
    director
      .scene!.need("Dismiss/content/voters")
      .children.map((voter) =>
        ["asks", "agrees", "refuses", "thinks", "chooses"].filter((name) => voter.need(name).active).join(),
      );

  /** The round begins, and no clock is about to change its number. */
  const playToMidSecond = async () => {
    await company.play();
    const first = leftOn(OWN_CLOCK);
    // Waiting for the number to fall and then 100 ms more leaves about 0.9 s before the next
    // change, so the short journey of a message doesn't alter a number that a test is going to
    // compare.
    await road.clock.until(() => leftOn(OWN_CLOCK) < first, "the next second");
    await road.clock.run(100);
  };

  it("ends the match when most agree, and gives way to its result", async () => {
    await company.play();
    await road.tap("hand/card0");
    await road.tap("btncontinue");
    await road.text("第 2/2 局");
    await company.choose("Dismiss");
    await road.text("等待其他玩家选择");
    expect(isThere("Dismiss/content/ly/agree")).toBe(false);
    expect(stands()).toEqual(["thinks", "thinks", "asks"]);
    // The chairs run bob, cat, ann. Ann's request and bob's yes are two of three, so the vote ends
    // before cat has chosen, and her slip shows no word.
    vote(company.bob, true);
    await road.text("房间已解散");
    expect(stands()).toEqual(["agrees", "", "asks"]);
    await road.clock.until(() => DialogHelper.front instanceof TotalSummary, "the match's result");
    await road.clock.run(200);
    expect(DialogHelper.find(Dismiss)).toBeNull();
  });

  it("ends in a result as soon as a round has been played, also when nobody has won a point", async () => {
    await company.play();
    const table = GameTable.instance!;
    const chairs = [...table.part(Seats).playerData.keys()];
    await road.tap("hand/card0");
    await road.tap("btncontinue");
    await road.text("第 2/2 局");
    // Rows count their chairs from 1. The check follows without any waiting, so the result has to
    // open within this call.
    table.part(Results).showMatch({ rows: chairs.map((_, i) => ({ chair: i + 1, total: 0 })) });
    expect(DialogHelper.front).toBeInstanceOf(TotalSummary);
  });

  it("leads to the lobby where no round has brought anything yet", async () => {
    await company.play();
    await company.choose("Dismiss");
    // Read while the vote is on. If the number is the same five seconds after the end, ann's turn
    // has not gone on in the dismissed room.
    const left = leftOn(OWN_CLOCK);
    vote(company.bob, true);
    await road.text("房间已解散");
    await road.clock.run(5000);
    // Nobody is to play any more.
    expect(leftOn(OWN_CLOCK)).toBe(left);
    await road.tap("Dismiss/content/ly/sure");
    await road.scene("NewHall");
  });

  it("can still be read when a prize lay over its end", async () => {
    await company.play();
    company.bob.say(NetId.C2S_LEAVE_ROOM);
    await road.text("申请解散房间");
    // The prize covers the vote, and cat's yes then ends it underneath. The dialog has to outlast
    // both waits of five seconds, because ann has had no chance to read it.
    (await openHallDialog("GetAward"))!.initData([{ award_name: "金币", award_num: 100 }]);
    vote(company.cat, true);
    await road.clock.run(5000);
    await takeGift(road);
    await road.clock.run(5000);
    expect(DialogHelper.front).toBeInstanceOf(Dismiss);
    await road.tap("Dismiss/content/ly/sure");
    await road.scene("NewHall");
  });

  it("leaves everything as it was when they refuse, the clocks too", async () => {
    await playToMidSecond();
    const left = leftOn(OWN_CLOCK);
    company.bob.say(NetId.C2S_LEAVE_ROOM);
    await road.text("申请解散房间");
    expect(stands()).toEqual(["asks", "thinks", "chooses"]);
    await road.clock.run(30_000);
    // A vote takes 120 s, so 90 are left 30 s after the request.
    expect(leftOn("Dismiss/content/clock")).toBe(90);
    vote(company.cat, false);
    // Who looks away refuses.
    await road.tap("Dismiss/content/close");
    await road.clock.until(() => company.bob.last(NetId.S2C_APPLY_JIESAN_AGREE)?.index === 3, "ann's vote");
    // Index 3 is ann's chair, and typ 0 is the refusal that closing the dialog has sent for her.
    expect(company.bob.last(NetId.S2C_APPLY_JIESAN_AGREE)).toEqual({ index: 3, typ: 0, result: 2 });
    expect(leftOn(OWN_CLOCK)).toBe(left);
    await road.tap("hand/card0");
    await road.tap("btncontinue");
    await road.text("第 2/2 局");
  });

  it("keeps the time still until everybody has read that they refuse", async () => {
    await playToMidSecond();
    // Pairs the number on ann's screen with the seconds the server still gives her chair, so a
    // clock that stops on one side only is noticed.
    const times = () => [leftOn(OWN_CLOCK), road.server!.tableOf("ann")!.asked(3)!.secondsLeft];
    const before = times();
    company.bob.say(NetId.C2S_LEAVE_ROOM);
    vote(company.cat, false);
    await road.text("申请解散房间");
    await road.clock.run(20_000);
    await road.tap("Dismiss/content/ly/disagree");
    await road.text("解散未通过");
    await road.clock.run(1500);
    expect([DialogHelper.front, times()]).toEqual([expect.any(Dismiss), before]);
    await road.clock.run(1000);
    expect(DialogHelper.front).toBeNull();
    await road.clock.run(3000);
    // With about 0.9 s of the shown second left at the stop, the number falls roughly 0.9, 1.9 and
    // 2.9 s after the clocks go on. That is three times in this run; a fourth would need 3.9 s.
    expect(times()).toEqual(before.map((seconds) => seconds - 3));
  });

  it("can't be asked for again at once by who was refused", async () => {
    await company.play();
    const ask = async () => {
      await company.choose("Dismiss");
      await road.clock.run(100);
    };
    await ask();
    for (const one of [company.bob, company.cat]) vote(one, false);
    await road.tap("Dismiss/content/ly/sure");
    await ask();
    await road.text("牌友刚刚不同意解散，请");
    // Bob was not the one refused, so his request opens a vote at once.
    company.bob.say(NetId.C2S_LEAVE_ROOM);
    await road.text("申请解散房间");
  });

  it("knows how long it still takes when the device was asleep", async () => {
    await company.play();
    company.bob.say(NetId.C2S_LEAVE_ROOM);
    await road.text("申请解散房间");
    // The real method is bound before the spy replaces it, or the replacement would call itself
    // without end. Only 100 ms are run, yet the clock reads 20 s later: 120 - 20 leaves 100, which
    // a count of ticks would miss.
    const now = road.clock.now.bind(road.clock);
    vi.spyOn(road.clock, "now").mockImplementation(() => now() + 20_000);
    await road.clock.run(100);
    expect(leftOn("Dismiss/content/clock")).toBe(100);
  });

  it("is there again after a lost connection, and counts silence as agreement", async () => {
    await company.play();
    company.bob.say(NetId.C2S_LEAVE_ROOM);
    vote(company.cat, false);
    await road.text("申请解散房间");
    await road.clock.run(29_800);
    await company.drop();
    expect(stands()).toEqual(["asks", "refuses", "chooses"]);
    expect(leftOn("Dismiss/content/clock")).toBe(90);
    // Ann never answers. Bob's request and her silence outweigh cat's refusal once the 120 s are
    // over.
    await road.clock.run(85_000);
    await road.text("时间到，房间已解散");
  });

  it("is over with the match", async () => {
    // With a single round, the card played below ends the match while the vote is still open.
    await company.play({ total_ju: 1 });
    company.bob.say(NetId.C2S_LEAVE_ROOM);
    await road.text("申请解散房间");
    // The others play on meanwhile.
    GameTable.instance!.onOperate(null, "play 0");
    await road.text("查看战绩");
    expect(DialogHelper.find(Dismiss)).toBeNull();
    await road.tap("btncontinue");
    await road.text("大赢家");
  });

  const openOwn = async () => {
    const params = JSON.stringify({ count_limit: 2 });
    HallAPI.createRoom(TestRoom.CREATE, { room_id: 0, sub_type: TestGame.HIGH_CARD, total_ju: 2, params });
    await road.scene("HighCard");
  };

  it("isn't needed before the first round, but an owner who sends friends away is asked once", async () => {
    await openOwn();
    company.bob.say(NetId.C2S_JOIN_ROOM, { room_id: GameTable.instance!.room.room_id });
    await road.text("bob");
    await company.choose("Dismiss");
    await road.text("牌友也要离开");
    await road.tap("TextDialog/content/ly/right");
    expect(director.scene!.name).toBe("HighCard");
    await company.choose("Dismiss");
    await road.tap("TextDialog/content/ly/left");
    await road.scene("NewHall");
  });

  it("asks the player once where the others are practice partners", async () => {
    await openOwn();
    for (const button of ["partner", "ready"]) await road.tap(`OperationBtnManager0/${button}`);
    await road.text("第 1/2 局");
    await company.choose("Dismiss");
    await road.text("确定解散房间吗");
    // However long the question stands, no vote may begin before ann has answered it.
    await road.clock.run(3000);
    expect(DialogHelper.find(Dismiss)).toBeNull();
    await road.tap("TextDialog/content/ly/left");
    // The vote takes the question's place: the table isn't seen between them.
    const isCovered = () => !!DialogHelper.find(TextDialog) !== !!DialogHelper.find(Dismiss);
    // True only while exactly one of the two dialogs is there: with neither the table would show.
    expect(isCovered()).toBe(true);
    await road.text("房间已解散");
    expect(isCovered()).toBe(true);
  });

  it("is not needed before the first round: the owner dismisses the room, and everybody reads so", async () => {
    // Nobody has begun a round here, so the message that opens a vote in the other tests dismisses
    // the room directly.
    await company.sitDown();
    company.bob.say(NetId.C2S_LEAVE_ROOM);
    await road.text("房间已解散");
    await road.scene("NewHall");
  });
});
