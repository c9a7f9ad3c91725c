import { beforeEach, describe, expect, it } from "vitest";
import { SMessageController } from "#client/messages/s-message-controller";
import { director } from "#engine";
import { NetId } from "#protocol/const";
import { isThere, leftOn, OWN_CLOCK, startCompany } from "./company";

const HOUR = 3_600_000;

let company: Awaited<ReturnType<typeof startCompany>>;
let road: (typeof company)["road"];

beforeEach(async () => {
  company = await startCompany();
  road = company.road;
});

/** Everybody puts the phone away for so long, and ann is the first to take hers again. */
async function allGo(ms: number): Promise<void> {
  const { server } = road;
  for (const friend of [company.bob, company.cat]) friend.line.close();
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
    await road.clock.run(4000);
  }

  it("find it as it was, and nobody has played for them", async () => {
    await secondRound();
    const left = leftOn(OWN_CLOCK);
    await allGo(HOUR / 2);
    await road.text("离线");
    expect(road.server!.tableOf("ann")!.seat(3)).toMatchObject({ auto: false, lapses: 0 });
    expect(left - leftOn(OWN_CLOCK)).toBeLessThanOrEqual(2);
    await road.tap("hand/card0");
    await road.tap("btncontinue");
    await road.text("大赢家");
  });

  it("read that it is over when they stay away for hours", async () => {
    await secondRound();
    await allGo(2 * HOUR);
    await road.scene("NewHall");
    await road.text("牌局已结束，打完的局在战绩里");
  });
});

it("the result of a dismissed match is there again after a lost connection, also for who was ready to go on", async () => {
  const { bob, cat } = company;
  await company.deal({ total_ju: 4 });
  for (const friend of [bob, cat]) {
    friend.say(...road.server!.advise(friend.name)!);
    await road.clock.run(100);
  }
  await road.clock.until(() => isThere(OWN_CLOCK), "ann's turn");
  await road.tap("hand/card0");
  await road.tap("btncontinue");
  await road.text("等待bob、cat准备");
  bob.say(NetId.C2S_LEAVE_ROOM);
  cat.say(NetId.C2S_APPLY_JIESAN_AGREE, { typ: 1 });
  await road.text("大赢家");
  await company.drop();
  await road.clock.run(2000);
  expect(road.inspector.texts).toContain("大赢家");
});
