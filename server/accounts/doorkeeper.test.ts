/*
 * Counts how many wrong passwords and new accounts the server takes before it answers `TOO_OFTEN`.
 * Guesses are limited for one account from one address, for one account from everywhere, and for
 * one address over many accounts. An address from which the player has been in before is spared
 * the last two, and the tests check after each limit that such a player still gets in.
 */
import { describe, expect, it } from "vitest";
import { VirtualClock } from "#engine/core/virtual-clock";
import { NetId } from "#protocol/const";
import { startServer } from "../testing/server";

const HOME = "10.0.0.1";
const [IN, WRONG, TOO_OFTEN] = ["ok", "12", "e2"];

/** Ann has logged in from home before, and the server has been started again since. */
async function annIsOut() {
  const { database, guest } = startServer();
  await guest("ann", HOME).register();
  // The second server shares only the database, so that is where it must learn that ann knows
  // `HOME`.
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
    // Once the ten guesses are used up, even the right password is refused at that address, until
    // five minutes have passed.
    expect([await logIn("secret", "10.6.6.6"), await logIn("secret", HOME)]).toEqual([TOO_OFTEN, IN]);
    await clock.run(300_000);
    expect(await logIn("secret", "10.6.6.6")).toBe(IN);
  });

  it("can't be guessed from a hundred places either, and its owner gets in all the while", async () => {
    const { clock, logIn } = await annIsOut();
    // All hundred guesses are under way at once, each from its own address, so the limit for one
    // address never applies. The account's own limit lets 30 through.
    const codes = await Promise.all(Array.from({ length: 100 }, (_, i) => logIn("guess!", `10.6.6.${i}`)));
    expect(codes.filter((code) => code === WRONG)).toHaveLength(30);
    expect([await logIn("secret", "10.7.7.7"), await logIn("secret", HOME)]).toEqual([TOO_OFTEN, IN]);
    await clock.run(300_000);
    expect(await logIn("secret", "10.7.7.7")).toBe(IN);
  });

  it("that many people have can't be tried on all of them; who has been there before still gets in", async () => {
    const { guest, players } = startServer({ clock: new VirtualClock() });
    const [CAFE, SCHOOL] = ["10.6.6.6", "10.0.0.2"];
    const logIn = async (account: string, password: string, address: string) =>
      (await guest("", address).ask(NetId.C2S_LOGIN, { account, password }, NetId.S2C_LOGIN)).code;
    const names = Array.from({ length: 160 }, (_, i) => `p${i}`);
    await players(...names);
    await guest("ann", CAFE).register();

    const guesses = await Promise.all(names.map((name) => logIn(name, "123456", CAFE)));
    // Each account is tried only once, so it is the address that runs out, after 100 wrong
    // guesses.
    expect(guesses.filter((code) => code === WRONG)).toHaveLength(100);
    expect(await logIn("p159", "secret", CAFE)).toBe(TOO_OFTEN);
    expect(await logIn("ann", "secret", CAFE)).toBe(IN);
    // So does who registers there meanwhile. It's no help against the others.
    expect((await guest("bob", CAFE).register()).last(NetId.S2C_LOGIN)).toMatchObject({ code: IN });
    // p158 has never been in from the café, so bob's success there changes nothing for them.
    expect(await logIn("p158", "secret", CAFE)).toBe(TOO_OFTEN);

    // A whole class comes to a new place, and some need six attempts.
    const pupils = names.slice(0, 60).map(async (name, i) => {
      // Pupils 0, 10, 20, 30, 40 and 50 mistype five times each. That makes 30 wrong passwords
      // from the school, below its 100, and five for an account, below its ten.
      for (let slip = 0; slip < (i % 10 ? 0 : 5); slip++) await logIn(name, "sercet", SCHOOL);
      return logIn(name, "secret", SCHOOL);
    });
    expect(await Promise.all(pupils)).toEqual(Array(60).fill(IN));
  });

  it("that is right can be used as often as a bad line wants", async () => {
    const { logIn } = await annIsOut();
    // Twenty logins from each address are more than the ten wrong guesses allowed there, so right
    // passwords must not use up the limit.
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
  // `a0` to `a101` are 102 new names, of which the last two are refused. The 102 repeats of `a0`
  // fail as taken before a newcomer is counted.
  expect(codes.filter((code) => code === IN)).toHaveLength(100);
  expect(await register("bob", "10.0.0.2")).toBe(IN);
  // After an hour the address may register again.
  await clock.run(3_600_000);
  expect(await register("cat", HOME)).toBe(IN);
});
