/*
 * Checks what inviting friends brings: binding a guest to a host, the host's rewards, which rounds
 * count, the daily limit and the gift for sharing. Players get their numbers in the order they are
 * named, from 100_001, and the tests rely on this to name hosts and guests. Claims go through real
 * requests, while the played counts are mostly written straight into the database and days pass on
 * the town's clock.
 */
import { expect, it } from "vitest";
import { type MessageId, NetId } from "#protocol/const";
import { HighCardId } from "../../tests/high-card/messages";
import type { Guest } from "../testing/guest";
import { startServer } from "../testing/server";

const DAY_MS = 86_400_000;
const RESULT = HighCardId.ROUND_END;
/**
 * The request, its body and the answer to wait for, in the order in which ask takes them.
 */
type Claim = [MessageId, object, MessageId];

const bind = (guest: Guest, code: number, invite_type = "ot_code") =>
  guest.ask(
    NetId.C2S_BIND_INVITE,
    { invite_id: 0, invite_good_id: code, invite_type },
    NetId.S2C_BIND_INVITE,
  );

it("friends say who has brought them once, and whenever they like; nobody brings who was here before", async () => {
  const town = startServer();
  const [ann, bob, cat] = await town.players("ann", "bob", "cat");
  const said: string[] = [];
  // Ann is 100_001 and Bob 100_002. Ann fails with a later player and with herself; Bob fails with
  // a number that nobody has, succeeds with Ann, and fails when he repeats it.
  for (const [guest, host] of [
    ...([
      [ann, 100_002],
      [ann, 100_001],
      [bob, 7],
      [bob, 100_001],
      [bob, 100_001],
    ] as const),
  ])
    said.push((await bind(guest!, host)).msg);
  expect(said).toEqual([
    "您注册得比对方早，不能绑定对方的邀请码",
    "不能绑定自己的邀请码",
    "邀请码无效",
    "绑定成功，奖励已发到您的邮箱",
    "您已经绑定过邀请码了",
  ]);
  // Whoever follows a link has asked for nothing, and needs no reproach.
  expect(await bind(bob!, 100_001, "ot_link")).toMatchObject({ msg: "" });
  // Cat binds a month after joining, which shows that there is no deadline.
  await town.clock.run(30 * DAY_MS);
  expect((await bind(cat!, 100_001)).msg).toContain("绑定成功");
  // Only a successful binding sends the mail: Ann has none, and Bob has one in spite of his
  // further tries.
  expect(town.database.all`SELECT uid FROM mails WHERE key = 'invited'`).toEqual([
    { uid: 100_002 },
    { uid: 100_003 },
  ]);
});

const GUEST = 100_002;
const forComing: Claim = [
  NetId.C2S_INVITE_GET_USER_AWARD,
  { id: GUEST, rank: 1 },
  NetId.S2C_INVITE_GET_USER_AWARD,
];
const forPlaying: Claim = [
  NetId.C2S_INVITE_GET_TASK_AWARD,
  { uid: GUEST, node: 1 },
  NetId.S2C_INVITE_GET_TASK_AWARD,
];

it("a host is rewarded for each guest once, and for the rounds that the guest has played", async () => {
  const town = startServer();
  const [ann, bob] = await town.players("ann", "bob");
  await bind(bob!, 100_001);
  // Claims both rewards in a fixed order, so each pair below reads as coming, then playing.
  const claimAll = async () => {
    const codes = [];
    for (const claim of [forComing, forPlaying]) codes.push((await ann!.ask(...claim)).code === "ok");
    return codes;
  };
  expect(await claimAll()).toEqual([false, false]);
  // Five rounds are enough for the reward for coming but not for the first step of playing, which
  // is reached at ten.
  town.database.run`UPDATE accounts SET played = 5 WHERE uid = ${GUEST}`;
  expect(await claimAll()).toEqual([true, false]);
  town.database.run`UPDATE accounts SET played = 10 WHERE uid = ${GUEST}`;
  // The reward for coming is false again because it was taken in the call before.
  expect(await claimAll()).toEqual([false, true]);
  expect(await claimAll()).toEqual([false, false]);
  // Four rounds of claims have paid each reward once; a second payment would show in these sums.
  expect(ann!.last(NetId.S2C_LOAD_USER_DATA)).toMatchObject({ gold: 32_000, card: 130 });
  // Nobody takes what another's guests bring.
  expect((await bob!.ask(...forPlaying)).code).not.toBe("ok");
});

it("guests count who play against people or for gold, not against the house's bots", async () => {
  const town = startServer();
  const [ann, bob] = (await town.players("ann", "bob")) as [Guest, Guest];
  await bind(bob, 100_001);
  const rounds = async () =>
    (await ann.ask(NetId.C2S_INVITE_GET_USERS, {}, NetId.S2C_INVITE_GET_USERS)).inviters[0];
  bob.playAlone();
  await town.openRoom([bob], { count_limit: 2, total_ju: 4 });
  await town.clock.until(
    () => bob.heard.filter(({ netId }) => netId === RESULT).length === 2,
    "two rounds",
    300_000,
  );
  // Bob has finished two rounds with no other person at the table, and neither count has moved.
  expect(await rounds()).toMatchObject({ games_num: 0, currency_num: 0 });
  await town.clock.run(600_000);
  ann.playAlone();
  await town.openRoom([ann, bob], { count_limit: 2 });
  // Bob has already heard results in the first room. Without this mark the wait would end before a
  // round with Ann was over.
  const before = bob.heard.length;
  await town.clock.until(
    () => bob.heard.slice(before).some(({ netId }) => netId === RESULT),
    "a round",
    300_000,
  );
  await town.clock.run(10);
  expect((await rounds()).games_num).toBeGreaterThan(0);
});

it("a host with a hundred guests is rewarded for a few a day", async () => {
  const town = startServer();
  const names = Array.from({ length: 12 }, (_, i) => `guest${i}`);
  const [host, ...guests] = (await town.players("host", ...names)) as [Guest, ...Guest[]];
  for (const guest of guests) await bind(guest, 100_001);
  // A hundred rounds are well above what the reward for coming needs, so only the daily limit can
  // refuse a claim.
  town.database.run`UPDATE accounts SET played = 100`;
  const claim = async () => {
    const codes = [];
    for (const i of names.keys())
      codes.push((await host.ask(forComing[0], { id: GUEST + i, rank: i }, forComing[2])).code);
    return codes.filter((code) => code === "ok").length;
  };
  // The first pass pays 5 of the 12 guests, and the second pays none although 7 still wait.
  expect([await claim(), await claim()]).toEqual([5, 0]);
  await town.clock.run(DAY_MS);
  // The five from yesterday are refused as taken, so these are five new guests, and two remain.
  expect(await claim()).toBe(5);
});

it("telling friends brings gold once a day", async () => {
  const town = startServer();
  const [ann] = await town.players("ann");
  const share = async () =>
    (await ann!.ask(NetId.C2S_SHARE_TO_OTHERS, { flag: 1 }, NetId.S2C_SHARE_TO_OTHERS)).code;
  const first = [await share(), await share()];
  await town.clock.run(DAY_MS);
  // The second share on the same day is refused, and a day later it pays again.
  expect([...first, await share()].map((code) => code === "ok")).toEqual([true, false, true]);
});
