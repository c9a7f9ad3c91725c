/*
 * Logs in through the server's messages, first with a typed password and then with the secret that
 * the reply carries in its `password` field. The secret has to work without the password check,
 * for one account and for a limited time. Time passes only where a test runs the town's clock, and
 * a restart is a second server on the same database.
 */
import { expect, it, vi } from "vitest";
import { NetId } from "#protocol/const";
import { readable, startServer } from "../testing/server";
import type { Passwords } from "./passwords";

const DAY_MS = 86_400_000;
type Town = ReturnType<typeof startServer>;

async function logIn({ guest }: Town, account: string, password: string, address = "") {
  const { code, msg, data } = await guest("", address).ask(
    NetId.C2S_LOGIN,
    { account, password },
    NetId.S2C_LOGIN,
  );
  // A reply without data leaves `secret` undefined.
  return { code, msg, secret: data?.password as string };
}

it("a device gets back in at once after a restart, from anywhere, whatever strangers try", async () => {
  const before = startServer();
  await before.players("ann");
  const { secret } = await logIn(before, "ann", "secret", "10.0.0.1");
  expect(secret).not.toContain("secret");
  // The table holds a SHA-256 hash, so the secret itself must not turn up in it.
  expect(JSON.stringify(before.database.all`SELECT * FROM devices`)).not.toContain(secret);

  // This check never finishes, so a login that needs it hangs. A known device's secret skips it.
  const busy: Passwords = { ...readable, fits: () => new Promise(() => {}) };
  const town = startServer({ database: before.database, passwords: busy });
  for (let i = 0; i < 40; i++) {
    const stranger = town.guest("", `10.6.6.${i}`);
    stranger.say(NetId.C2S_LOGIN, { account: "ann", password: "guess!" });
  }
  await town.clock.run(10);
  for (const address of ["10.0.0.1", "10.9.9.9"])
    expect(await logIn(town, "ann", secret, address)).toMatchObject({ code: "ok", secret });
});

it("each device has its own secret, for its account only, until 30 days after its last use", async () => {
  const town = startServer();
  await town.players("ann", "bob");
  const phone = await logIn(town, "ann", "secret");
  const tablet = await logIn(town, "ann", "secret");
  expect(tablet.secret).not.toBe(phone.secret);
  const ended = { code: "12", msg: "登录已过期，请重新输入密码" };
  // The text has the form of a secret, so bob is told that his login has expired, and no password
  // is compared.
  expect(await logIn(town, "bob", phone.secret)).toMatchObject(ended);
  await town.clock.run(20 * DAY_MS);
  expect(await logIn(town, "ann", phone.secret)).toMatchObject(phone);
  // On day 40 the phone was last used 20 days ago, on day 20, and is still known. The tablet was
  // last used on day 0, past the 30 days.
  await town.clock.run(20 * DAY_MS);
  expect(await logIn(town, "ann", phone.secret)).toMatchObject(phone);
  expect(await logIn(town, "ann", tablet.secret)).toMatchObject(ended);
  expect(await logIn(town, "ann", "secret")).toMatchObject({ code: "ok" });
});

it("nobody gets a new account whose password is a device's secret", async () => {
  const town = startServer();
  await town.players("ann");
  const { secret: password } = await logIn(town, "ann", "secret");
  const reply = await town
    .guest("")
    .ask(NetId.C2S_REGISTER, { account: "bob", password }, NetId.S2C_REGISTER);
  expect(reply).toMatchObject({ code: "20", msg: "请为新账号输入密码" });
});

it("where nothing can be kept, the password stays good", async () => {
  vi.spyOn(console, "error").mockReturnValue();
  const town = startServer();
  await town.players("ann");
  // The failing insert undoes the whole note of the login, and the reply hands back the password
  // that was typed.
  town.database.run`CREATE TRIGGER full BEFORE INSERT ON devices BEGIN SELECT raise(ABORT, 'disk full'); END`;
  expect(await logIn(town, "ann", "secret")).toMatchObject({ code: "ok", secret: "secret" });
  vi.restoreAllMocks();
});
