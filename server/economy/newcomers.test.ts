import { expect, it } from "vitest";
import { type MessageId, NetId } from "#protocol/const";
import { startServer } from "../testing/server";

const DAY_MS = 86_400_000;
type Town = ReturnType<typeof startServer>;

const bind = (guest: Awaited<ReturnType<Town["players"]>>[number], code: number, invite_type = "ot_code") =>
  guest.ask(
    NetId.C2S_BIND_INVITE,
    { invite_id: 0, invite_good_id: code, invite_type },
    NetId.S2C_BIND_INVITE,
  );

it("friends count once, as long as they are new, and nobody brings who was here before", async () => {
  const town = startServer();
  const [ann, bob, cat] = await town.players("ann", "bob", "cat");
  const said: string[] = [];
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
    ...["邀请码无效", "邀请码无效", "邀请码无效"],
    ...["绑定成功，奖励已发到您的邮箱", "您已经绑定过邀请码了"],
  ]);
  await town.clock.run(8 * DAY_MS);
  expect((await bind(cat!, 100_001)).msg).toBe("注册7天内才能绑定邀请码");
  // Whoever follows a link has asked for nothing, and needs no reproach.
  expect(await bind(cat!, 100_001, "ot_link")).toMatchObject({ msg: "" });
  expect(town.database.all`SELECT uid FROM mails WHERE key = 'invited'`).toEqual([{ uid: 100_002 }]);
});

it("a host is rewarded for each guest once, and for the games that the guest has played", async () => {
  const town = startServer();
  const [ann, bob] = await town.players("ann", "bob");
  await bind(bob!, 100_001);
  const guest = { id: 100_002, rank: 1 };
  const task = { uid: 100_002, node: 1 };
  const claims: [MessageId, object, MessageId][] = [
    [NetId.C2S_INVITE_GET_USER_AWARD, guest, NetId.S2C_INVITE_GET_USER_AWARD],
    [NetId.C2S_INVITE_GET_TASK_AWARD, task, NetId.S2C_INVITE_GET_TASK_AWARD],
  ];
  const claimAll = async () => {
    const codes = [];
    for (const claim of claims) codes.push((await ann!.ask(...claim)).code);
    return codes.map((code) => code === "ok");
  };
  expect(await claimAll()).toEqual([true, false]);
  town.database.run`UPDATE accounts SET win = 4, lose = 6 WHERE uid = 100002`;
  expect(await claimAll()).toEqual([false, true]);
  expect(await claimAll()).toEqual([false, false]);
  expect(ann!.last(NetId.S2C_LOAD_USER_DATA)).toMatchObject({ gold: 32_000, card: 130 });
  // Nobody takes what another's guests bring.
  expect((await bob!.ask(...claims[1]!)).code).not.toBe("ok");
});

it("telling friends brings gold once a day", async () => {
  const town = startServer();
  const [ann] = await town.players("ann");
  const share = async () =>
    (await ann!.ask(NetId.C2S_SHARE_TO_OTHERS, { flag: 1 }, NetId.S2C_SHARE_TO_OTHERS)).code;
  const first = [await share(), await share()];
  await town.clock.run(DAY_MS);
  expect([...first, await share()].map((code) => code === "ok")).toEqual([true, false, true]);
});
