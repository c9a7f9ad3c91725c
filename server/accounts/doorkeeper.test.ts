import { describe, expect, it } from "vitest";
import { NetId } from "#protocol/const";
import { startServer } from "../testing/server";

const HOME = "10.0.0.1";
const [IN, WRONG, TOO_OFTEN] = ["ok", "12", "e2"];

/** Ann has logged in from home before, and the server has been started again since. */
async function annIsOut() {
  const { database, guest } = startServer();
  await guest("ann", HOME).register();
  const town = startServer({ database });
  const logIn = async (password: string, address: string) =>
    (await town.guest("ann", address).ask(NetId.C2S_LOGIN, { account: "ann", password }, NetId.S2C_LOGIN))
      .code;
  return { ...town, logIn };
}

describe("a password", () => {
  it("can be guessed a few times from one place, and is no help there any more", async () => {
    const { clock, logIn } = await annIsOut();
    const codes = [];
    for (let i = 0; i < 12; i++) codes.push(await logIn("guess!", "10.6.6.6"));
    expect(codes).toEqual([...Array(10).fill(WRONG), TOO_OFTEN, TOO_OFTEN]);
    expect([await logIn("secret", "10.6.6.6"), await logIn("secret", HOME)]).toEqual([TOO_OFTEN, IN]);
    await clock.run(300_000);
    expect(await logIn("secret", "10.6.6.6")).toBe(IN);
  });

  it("can't be guessed from a hundred places either, and its owner gets in all the while", async () => {
    const { clock, logIn } = await annIsOut();
    const codes = await Promise.all(Array.from({ length: 100 }, (_, i) => logIn("guess!", `10.6.6.${i}`)));
    expect(codes.filter((code) => code === WRONG)).toHaveLength(30);
    expect([await logIn("secret", "10.7.7.7"), await logIn("secret", HOME)]).toEqual([TOO_OFTEN, IN]);
    await clock.run(300_000);
    expect(await logIn("secret", "10.7.7.7")).toBe(IN);
  });

  it("that is right can be used as often as a bad line wants", async () => {
    const { logIn } = await annIsOut();
    for (let i = 0; i < 40; i++) expect(await logIn("secret", `10.1.1.${i % 2}`)).toBe(IN);
  });
});

it("one place can't register accounts without end", async () => {
  const { clock, guest } = startServer();
  const register = async (account: string, address: string) => {
    const { code } = await guest("", address).ask(
      NetId.C2S_REGISTER,
      { account, password: "secret" },
      NetId.S2C_REGISTER,
    );
    return code;
  };
  const codes = [];
  // Names that are taken count for nothing.
  for (let i = 0; i < 102; i++) codes.push(await register(`a${i}`, HOME), await register("a0", HOME));
  expect(codes.filter((code) => code === IN)).toHaveLength(100);
  expect(await register("bob", "10.0.0.2")).toBe(IN);
  await clock.run(3_600_000);
  expect(await register("cat", HOME)).toBe(IN);
});
