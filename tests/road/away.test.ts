/*
 * Tests what ann reads and where she ends up when her phone was away, her line was lost or the
 * server was restarted during a game. Her client is the one under test, while bob and cat are
 * moved by messages and logins. With `road.server` set to null she reaches nobody until it is put
 * back, and the road's clock runs the time in between. The checks look at the texts and scenes on
 * her screen, and at times at the server's own table.
 */
import { beforeEach, describe, expect, it } from "vitest";
import { SMessageController } from "#client/messages/s-message-controller";
import { HallAPI, RoomMatch } from "#client/online/hall-api";
import { director } from "#engine";
import { ErrNo, NetId } from "#protocol/const";
import { TEST_GAMES, TestGame } from "../family";
import { HighCardId } from "../high-card/messages";
import { isThere, leftOn, OWN_CLOCK, startCompany } from "./company";

/**
 * In milliseconds, as the clock takes them: HOUR / 12 is five minutes.
 */
const HOUR = 3_600_000;

let company: Awaited<ReturnType<typeof startCompany>>;
let road: (typeof company)["road"];

// Each test gets a company of its own, so closed lines and stopped servers don't reach the next
// one.
beforeEach(async () => {
  company = await startCompany();
  road = company.road;
});

/** Everybody puts the phone away for so long, and ann is the first to take hers again. */
async function allGo(ms: number): Promise<void> {
  // Kept here because `road.server` is null while they are away.
  const { server } = road;
  for (const friend of [company.bob, company.cat]) friend.line.close();
  // The server goes before the socket closes, so that an attempt to connect again finds nobody.
  road.server = null;
  SMessageController.getInstance().socket!.close();
  // A phone in a pocket draws nothing.
  director.stop();
  await road.clock.run(ms);
  director.run();
  road.server = server;
}

describe("friends who all put the phone away in the middle of a match", () => {
  /** It's ann's turn in the last of two rounds, and she has thought for a while. */
  async function secondRound(): Promise<void> {
    await company.play({ tuo_guan: 1, auto_time: 15 });
    await road.tap("hand/card0");
    await road.tap("btncontinue");
    await road.text("第 2/");
    await road.clock.until(() => isThere(OWN_CLOCK), "ann's turn");
    // Ann's clock has to have run for a while, so that a turn started afresh would differ from one
    // that was kept.
    await road.clock.run(4000);
  }

  it("find it as it was, and nobody has played for them", async () => {
    await secondRound();
    // Half an hour passes between the two readings, but at most two seconds may be missing from
    // ann's turn.
    const left = leftOn(OWN_CLOCK);
    await allGo(HOUR / 2);
    await road.text("离线");
    // The third chair has neither been switched to automatic play nor missed a turn, although its
    // time would have run out many times over.
    expect(road.server!.tableOf("ann")!.seat(3)).toMatchObject({ auto: false, lapses: 0 });
    expect(left - leftOn(OWN_CLOCK)).toBeLessThanOrEqual(2);
    await road.tap("hand/card0");
    await road.tap("btncontinue");
    await road.text("大赢家");
  });

  it("read for whom they wait when they are back first", async () => {
    await company.deal({ tuo_guan: 1, auto_time: 15 });
    await allGo(HOUR / 12);
    await road.text("等待bob回来");
    await road.server!.guest("bob").logIn();
    await road.clock.run(100);
    // The texts are a list, so this asks for one that is exactly this, without the ending that
    // says he is still to come back.
    expect(road.inspector.texts).toContain("等待bob");
  });

  it("read that it is over when they stay away for hours", async () => {
    await secondRound();
    await allGo(2 * HOUR);
    await road.scene("NewHall");
    await road.text("牌局已结束，打完的局在战绩里");
  });
});

describe("who is away when the room ends", () => {
  /** Ann's phone reaches nobody until `meanwhile` has happened. */
  async function away(meanwhile: () => Promise<unknown>): Promise<void> {
    const { server } = road;
    road.server = null;
    SMessageController.getInstance().socket!.close();
    await meanwhile();
    // Only fills the gap when `meanwhile` has left it null: a server started there must not be
    // replaced by the old one.
    road.server ??= server;
  }

  it("reads that it was dismissed before the first round, but not who has just left it", async () => {
    await company.sitDown();
    await away(async () => {
      company.bob.say(NetId.C2S_LEAVE_ROOM);
      await road.clock.run(1000);
    });
    await road.text("房间已解散");
    await road.scene("NewHall");

    // The second half: now ann leaves by herself, and the line drops before she hears of it. She
    // comes to the lobby, but isn't told of a dismissal.
    await road.clock.run(3000);
    await company.sitDown();
    await road.tap("right/btn_more");
    await road.tap("MoreMenu/content/quit");
    // Only the answer is lost.
    await company.drop();
    await road.scene("NewHall");
    expect(road.inspector.texts).not.toContain("房间已解散");
  });

  it("reads the same when the first round is broken off, and no result without a point", async () => {
    await company.deal();
    // Bob asks to leave and cat agrees while ann is away, so she learns of the end only when she
    // is back.
    await away(async () => {
      company.bob.say(NetId.C2S_LEAVE_ROOM);
      company.cat.say(NetId.C2S_APPLY_JIESAN_AGREE, { typ: 1 });
      await road.clock.run(3000);
    });
    await road.text("房间已解散");
    await road.scene("NewHall");
  });

  it("reads that the match is over, even from a server that knows of neither", async () => {
    await company.deal({ total_ju: 1, tuo_guan: 1 });
    for (const friend of [company.bob, company.cat]) friend.playAlone();
    await away(async () => {
      // Bob's copy of the result shows that the match is over before the server is restarted. Ann
      // then comes back to the new one.
      await road.clock.until(() => company.bob.last(HighCardId.MATCH_END), "the match's result");
      road.restartServer();
    });
    await road.scene("NewHall");
    await road.text("牌局已结束，打完的局在战绩里");
  });

  it("and sees only how its last round has ended goes on to the lobby", async () => {
    await company.play({ total_ju: 1 });
    await road.tap("hand/card0");
    // Ann has to see the points before her line goes, or this would be the case of a player who
    // has missed the end of the round.
    await road.clock.until(() => isThere("gains"), "the points");
    await away(() => road.clock.run(70_000));
    await road.clock.run(5000);
    await road.tap("btncontinue");
    await road.scene("NewHall");
  });
});

it("who is back first after a restart of the server reads for whom they wait", async () => {
  await company.deal();
  // Who was ready is kept by then.
  await road.clock.run(2000);
  // Nobody is logged in at the new server, so each login takes one name off the text until the
  // round shows again.
  road.stopServer();
  road.restartServer();
  await road.text("等待bob、cat回来");
  await road.server!.guest("bob").logIn();
  await road.text("等待cat回来");
  await road.server!.guest("cat").logIn();
  await road.text("第 1/");
  expect(road.inspector.texts.join()).not.toContain("等待");
});

it("who goes on last reads of nobody who is away: for them, the server has gone on", async () => {
  const { bob } = company;
  await company.play({ tuo_guan: 1, auto_time: 15 });
  // Bob switches to automatic play before his line closes, so the round goes on without him and
  // ann has no reason to wait.
  bob.say(NetId.C2S_AUTO_OPERATE, { status: 1 });
  await road.clock.run(100);
  bob.line.close();
  await road.tap("hand/card0");
  await road.text("继续游戏");
  await road.clock.run(7000);
  await road.tap("btncontinue");
  // The answer is still on its way.
  expect(road.inspector.texts.join()).not.toContain("等待");
  await road.text("第 2/");
});

it.each(["alive", "dead"])("a phone in a pocket, line %s, leaves the account to who plays", async (line) => {
  await company.play();
  const { server } = road;
  // A second device on ann's own account. The server is held in a constant, since the dead line
  // sets `road.server` to null.
  const computer = server!.guest("ann");
  director.inBackground = true;
  if (line === "dead") {
    road.server = null;
    SMessageController.getInstance().socket!.close();
  }
  await computer.logIn();
  await road.clock.run(100);
  road.server = server;
  // In the dead case the socket may be gone already, hence the question mark; in the other it is
  // closed only now, after the computer's login.
  SMessageController.getInstance().socket?.close();
  // The phone has ten seconds to take the account back, which it must not do while in the
  // background: the computer's next request still has to be answered.
  await road.clock.run(10_000);
  // Nobody refuses what is asked there.
  await computer.ask(NetId.C2S_ENTER_HALL, {}, NetId.S2C_GET_DAILY_SHOW);
  director.inBackground = false;
  await road.text("账号已在其它设备上登录，是否重新登入");
  // The question alone changes nothing: the computer's last login still stands, and it is put out
  // only after ann has tapped her answer.
  expect(computer.last(NetId.S2C_LOGIN)?.code).toBe(ErrNo.OK);
  await road.tap("ly/left");
  await road.clock.until(() => computer.last(NetId.S2C_LOGIN)?.code === ErrNo.KICK, "the phone's login");
});

it("a phone in the pocket asks the same in the lobby when the room has ended before", async () => {
  await company.sitDown();
  director.inBackground = true;
  // The room ends and the other device logs in while ann's phone is in the background, so it comes
  // back to the lobby and not to a table.
  company.bob.say(NetId.C2S_LEAVE_ROOM);
  await road.clock.run(100);
  await road.server!.guest("ann").logIn();
  await road.clock.run(100);
  SMessageController.getInstance().socket!.close();
  director.inBackground = false;
  await road.scene("NewHall");
  await road.text("账号已在其它设备上登录，是否重新登入");
});

// The number is how long the clock runs after the first loss of the line, in milliseconds.
it.each([
  ["while its result can still be had", 20_000],
  ["later", 90_000],
])(
  "a phone in the pocket at the end of a game for gold, which loses the line %s, tells what it has brought",
  async (_, ms) => {
    const { server } = road;
    HallAPI.roomMatch(RoomMatch.QUICK, TEST_GAMES, TestGame.HIGH_CARD);
    await road.text("轮到您了");
    director.inBackground = true;
    await road.clock.until(() => !server!.tableOf("ann")!.playing, "the end");
    // It logs in again by itself, which is no sign of her either.
    await road.clock.run(7000);
    SMessageController.getInstance().socket!.close();
    await road.clock.run(ms);
    // A second and longer loss, this time with no server to reach for 90 seconds.
    road.server = null;
    SMessageController.getInstance().socket!.close();
    await road.clock.run(90_000);
    road.server = server;
    // It's there again in the pocket, and once more: nobody has read anything yet.
    await road.clock.run(10_000);
    // One more new connection in the background: news that was counted as read at the one before
    // would be missing at the end.
    SMessageController.getInstance().socket!.close();
    await road.clock.run(10_000);
    director.inBackground = false;
    // Only the beginning of the text is given, as the amount depends on the cards.
    await road.text("您离开的那一局已结束：金币");
  },
);

it("the result of a dismissed match is there again after a lost connection, also for who was ready to go on", async () => {
  const { bob, cat } = company;
  await company.deal({ total_ju: 4 });
  for (const friend of [bob, cat]) {
    // The server's advice is a message with its body, spread into the arguments of `say`. The
    // pause lets the move arrive before the next friend asks for advice.
    friend.say(...road.server!.advise(friend.name)!);
    await road.clock.run(100);
  }
  await road.clock.until(() => isThere(OWN_CLOCK), "ann's turn");
  await road.tap("hand/card0");
  await road.tap("btncontinue");
  // All three have played and ann has tapped to go on, so she is the one who was ready when the
  // match is dismissed.
  await road.text("等待bob、cat准备");
  bob.say(NetId.C2S_LEAVE_ROOM);
  cat.say(NetId.C2S_APPLY_JIESAN_AGREE, { typ: 1 });
  await road.text("大赢家");
  await company.drop();
  await road.clock.run(2000);
  // The result was on the screen before the line dropped, so it is looked for again two seconds
  // later.
  expect(road.inspector.texts).toContain("大赢家");
});
