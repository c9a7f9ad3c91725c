/*
 * Plays clients against a server that runs in the test, from registration and login up to floods
 * and broken frames, and checks what each of them hears. `say` only sends, so a `clock.run` has to
 * follow before the outcome can be looked at, while `ask` sends and waits for the named reply.
 * Each guest gathers its replies in `heard`, which a test empties when only the later ones matter.
 * The group on passwords does without a server and works on the hashing and its queue directly.
 */
import { describe, expect, it, vi } from "vitest";
import { VirtualClock } from "#engine/core/virtual-clock";
import { encodeRequest } from "#protocol/codec";
import { type MessageId, NetId } from "#protocol/const";
import { LIMITS } from "../session";
import { readable, startServer } from "../testing/server";
import { type Caller, PasswordQueue } from "./password-queue";
import { type Passwords, scryptPasswords } from "./passwords";

describe("the road to the lobby", () => {
  it("registers, logs in and gets every record in its order", async () => {
    const { guest } = startServer();
    const ann = guest("ann");
    const registered = await ann.ask(
      NetId.C2S_REGISTER,
      { account: "ann", password: "secret" },
      NetId.S2C_REGISTER,
    );
    expect(registered).toMatchObject({ code: "ok" });

    // Without this the reply to the registration would stand first in the exact list below.
    ann.heard = [];
    expect(await ann.logIn()).toEqual({ cmd: NetId.S2C_JOIN_ROOM_NEED, room_id: 0 });
    expect(ann.heard.map(({ netId }) => netId)).toEqual(
      "0012 0500 4067 9005 4061 9007 4085 4084 0333 3035 0332".split(" "),
    );
    const { data } = ann.last(NetId.S2C_LOGIN)!;
    // The reply carries something other than the password that was typed, so a client that stores
    // this field doesn't keep the real one.
    expect(data).toMatchObject({ account: "ann", password: expect.stringMatching(/^device-/) });
    expect(ann.last(NetId.S2C_LOAD_USER_DATA)).toMatchObject({ uid: data.uid, name: "ann", room_id: 0 });
  });

  it.each([
    ["a wrong password", { account: "ann", password: "wrong!" }, "12"],
    ["an unknown account", { account: "bob", password: "secret" }, "11"],
    ["a sign-in by another platform", { account: "", password: "", token: '{"code":"x"}' }, "13"],
    ["no texts at all", { account: 7, password: { length: 6 } }, "e2"],
  ])("refuses %s", async (_, request, code) => {
    const { players, guest } = startServer();
    await players("ann");
    const reply = await guest("").ask(NetId.C2S_LOGIN, request, NetId.S2C_LOGIN);
    expect(reply).toMatchObject({ code, msg: expect.stringMatching(/./) });
  });

  // The invisible letters and the two ligatures all pass the pattern of 2 to 16 letters, so only
  // the further checks in `isNewName` stop them. NFKC turns each ﷺ into 18 signs, so two make 36,
  // where 16 are allowed.
  it.each([
    ["a taken name, whatever its capitals", "ANN", "secret"],
    ["a name with a line break", "a\nb", "secret"],
    ["a short password", "bob", "12345"],
    ["a name that nobody sees", "\u3164\uffa0", "secret"],
    ["a name of two signs that fills the table", "ﷺﷺ", "secret"],
    ["a name that is no text", 7, "secret"],
  ])("does not register %s", async (_, account, password) => {
    const { players, guest } = startServer();
    await players("ann");
    const reply = await guest("").ask(NetId.C2S_REGISTER, { account, password }, NetId.S2C_REGISTER);
    expect(reply).toMatchObject({
      code: expect.stringMatching(/^(20|e2)$/),
      msg: expect.stringMatching(/./),
    });
  });

  it("shows nobody the number of a phone with which somebody has registered", async () => {
    const { guest, players } = startServer();
    const [ann, bob] = await players("13800001111", "13800002222");
    const names = [ann, bob].map((one) => one!.last(NetId.S2C_LOAD_USER_DATA)!.name);
    // Cat hasn't logged in yet.
    const cat = { account: "13800003333", password: "secret" };
    // Registers without logging in, so the name has to be hidden from the account alone. As the
    // third account it gets uid 100003, which the query below relies on.
    await guest("").ask(NetId.C2S_REGISTER, cat, NetId.S2C_REGISTER);
    const found = await ann!.ask(NetId.C2S_QUERY_USER_INFO, { uid: 100_003 }, NetId.S2C_QUERY_USER_INFO);
    names.push(found.info.name);
    expect(names.join()).not.toMatch(/\d/);
    // `publicName` picks by the remainder of the uid by 20, so accounts with neighbouring uids get
    // different names: 100003 leaves 3.
    expect(new Set(names).size).toBe(3);
  });

  it("lets in who has a name from before, and shows no such name of a host", async () => {
    const { database, guest, players, server } = startServer({ paymentKey: "a key" });
    await players("ann");
    // Written straight into the table, because registration refuses such a name. It must have the
    // form that `key` makes, or the login below would not find it.
    database.run`UPDATE logins SET name = ${"\u3164\u3164".normalize("NFKC").toLowerCase()}`;
    await guest("\u3164\u3164").logIn();
    const nameOf = async (name: string) => {
      const token = JSON.stringify({ code: server.trial!.signIn(name, name) });
      const one = guest("");
      await one.ask(NetId.C2S_LOGIN, { account: "", password: "", token }, NetId.S2C_JOIN_ROOM_NEED);
      return one.last(NetId.S2C_LOAD_USER_DATA)!.name;
    };
    expect(await nameOf("小\u3164明")).toBe("小明");
    // Nothing is left once the unseen letters are gone, so `nameFrom` falls back to "_". That
    // counts as no name for `publicName`, which takes a nickname, and those are all in Chinese
    // characters.
    expect(await nameOf("\u3164\u3164")).toMatch(/^\p{Script=Han}+$/u);
    // Three ligatures become 54 signs under NFKC, of which the first 16 stay.
    expect(await nameOf("ﷺﷺﷺ")).toHaveLength(16);
  });

  it("lets only one of two have a name that both want at once", async () => {
    const { clock, guest } = startServer();
    const both = [guest("a"), guest("b")];
    for (const one of both) one.say(NetId.C2S_REGISTER, { account: "ann", password: "secret" });
    await clock.run(10);
    // Sorted, because it doesn't matter which of the two wins, only that exactly one does.
    expect(both.map((one) => one.last(NetId.S2C_REGISTER)?.code).sort()).toEqual(["20", "ok"]);
  });

  it("tells the older connection that the account is used elsewhere, and leaves it open", async () => {
    const { clock, players, guest } = startServer();
    const [old] = await players("ann");
    const newer = guest("ann");
    await newer.logIn();
    expect(old!.last(NetId.S2C_LOGIN)).toMatchObject({ code: "kick" });
    expect(old!.isCut).toBe(false);

    // From here on the older connection must get no answer at all: it's open, but no longer logged
    // in.
    old!.heard = [];
    old!.say(NetId.C2S_BROAD_CLIENT);
    await clock.run(10);
    expect(old!.heard).toEqual([]);
    // The same login again is nothing new.
    await newer.logIn();
    expect(newer.last(NetId.S2C_LOGIN)).toMatchObject({ code: "ok" });
  });

  it("holds up nobody else while a crowd takes one account from each other", async () => {
    const { players, guest } = startServer();
    const [bob] = await players("bob", "ann");
    const crowd = Array.from({ length: 100 }, () => guest("ann", "10.6.6.6"));
    for (const one of crowd) one.say(NetId.C2S_LOGIN, { account: "ann", password: "secret" });
    await bob!.ask(NetId.C2S_HEARTBEAT, {}, NetId.S2C_HEARTBEAT);
    // All hundred logins were sent before Bob's heartbeat. Had the server worked them off first,
    // nearly all would have their answer by now.
    expect(crowd.filter((one) => one.last(NetId.S2C_LOGIN)).length).toBeLessThan(6);
  });

  it("knows its accounts after a restart", async () => {
    const { database, players } = startServer();
    const [ann] = await players("ann", "bob");
    // A second server on the same database stands for the restart. Uids go on from what is stored,
    // so the next account is the third.
    const again = startServer({ database });
    const ann2 = again.guest("ann");
    await ann2.logIn();
    expect(ann2.last(NetId.S2C_LOAD_USER_DATA)!.uid).toBe(ann!.last(NetId.S2C_LOAD_USER_DATA)!.uid);
    const [cat] = await again.players("cat");
    expect(cat!.last(NetId.S2C_LOAD_USER_DATA)!.uid).toBe(100_003);
  });
});

describe("passwords", () => {
  // A sixteenth of the usual N and a fifth of the usual p: 80 times less work for each hash. N
  // must stay a power of two for scrypt.
  const cheap = { N: 2 ** 10, r: 8, p: 1 };
  const home = { address: "10.0.0.1", isOpen: true };

  it("are kept as salted hashes", async () => {
    const passwords = scryptPasswords(new VirtualClock(), cheap);
    const [one, two] = await Promise.all(["ann", "bob"].map((name) => passwords.hash("secret", name, home)));
    // The same password twice; only the random salt makes the results differ.
    expect(one).not.toBe(two);
    expect(one).not.toContain("secret");
    const fits = (password: string) => passwords.fits(password, one!, "ann", home);
    expect(await Promise.all(["secret", "secret", "Secret", ""].map(fits))).toEqual([
      true,
      true,
      false,
      false,
    ]);
    // This instance has the full cost, yet the hash was made with the cheap one. It fits because
    // `fits` reads N, r and p from the hash itself, so the cost can change without locking out
    // older accounts.
    expect(await scryptPasswords(new VirtualClock()).fits("secret", two!, "bob", home)).toBe(true);
  });

  it.each([
    ["one place", () => home],
    ["a hundred places", (i: number) => ({ address: `10.0.1.${i}`, isOpen: true })],
  ])("that are guessed from %s make nobody else wait", async (_, from) => {
    const passwords = scryptPasswords(new VirtualClock(), cheap);
    const hash = await passwords.hash("secret", "ann", home);
    let judged = 0;
    // Nothing is awaited here, so all guesses are in the queue before Bob: two run, 98 wait.
    for (let i = 0; i < 100; i++)
      passwords.fits("guess!", hash, "ann", from(i)).then(
        () => judged++,
        () => {},
      );
    // Bob comes last but goes next. From one place, a waiting guess has 3 turns for "ann" and 3
    // for the address, 6 in all, against Bob's 0 and 3. From a hundred places it's 3 against 1.
    await passwords.hash("secret", "bob", home);
    expect(judged).toBeLessThan(6);
  });

  it("that are asked for again keep their place, on a new connection too", async () => {
    const queue = new PasswordQueue(new VirtualClock(), 1);
    const done: string[] = [];
    const ask = (account: string, caller: Caller) =>
      queue.take(account, caller, async () => void done.push(account)).catch(() => {});
    // An object of its own, so that closing it leaves `home` open.
    const gone = { ...home, isOpen: true };
    const asked = [ask("first", home), ask("ann", gone), ask("bob", home)];
    // Still in the same step as the calls above: "first" holds the only turn and the other two
    // wait. The new request for Ann finds the closed one under the same account and address, takes
    // its place and makes it fail.
    gone.isOpen = false;
    await Promise.all([...asked, ask("ann", home)]);
    expect(done).toEqual(["first", "ann", "bob"]);
  });

  it("of clients that are gone take nobody's time", async () => {
    const passwords = scryptPasswords(new VirtualClock(), cheap);
    // A turn is free here, but `take` looks at `isOpen` before it runs the work, so nothing is
    // hashed.
    await expect(passwords.hash("secret", "ann", { ...home, isOpen: false })).rejects.toThrow();
  });
});

describe("a bad client", () => {
  // The filled frame keeps its first 12 bytes, so only what follows them is spoilt. In the last
  // one the account alone has as many letters as a message may have.
  const hostile: [string, Uint8Array<ArrayBuffer>][] = [
    ["noise", new Uint8Array([1, 2, 3])],
    ["nothing", new Uint8Array()],
    ["a text that is no JSON", encodeRequest(NetId.C2S_LOGIN).fill(123, 12)],
    ["a message that is too long", encodeRequest(NetId.C2S_LOGIN, { account: "x".repeat(LIMITS.message) })],
  ];

  it.each(hostile)("is cut off for %s, and nobody else notices", async (_, frame) => {
    vi.spyOn(console, "info").mockImplementation(() => {});
    const { clock, players, guest } = startServer();
    const [ann] = await players("ann");
    const bad = guest("bad");
    bad.line.send(frame);
    await clock.run(10);
    expect(bad.isCut).toBe(true);
    expect(await ann!.ask(NetId.C2S_HEARTBEAT, {}, NetId.S2C_HEARTBEAT)).toEqual({});
  });

  it("is cut off when it floods the server; a busy one is not", async () => {
    vi.spyOn(console, "info").mockImplementation(() => {});
    const { clock, guest } = startServer();
    const [busy, bad] = [guest("busy"), guest("bad")];
    for (let second = 0; second < 30; second++) {
      for (let i = 0; i < LIMITS.rate; i++) busy.say(NetId.C2S_HEARTBEAT);
      await clock.run(1000);
    }
    expect(busy.heard).toHaveLength(30 * LIMITS.rate);
    // One more than the burst, with no time passing in between.
    for (let i = 0; i <= LIMITS.burst; i++) bad.say(NetId.C2S_HEARTBEAT);
    await clock.run(10);
    expect([busy.isCut, bad.isCut]).toEqual([false, true]);
  });

  it("is cut off when it floods the server by new logins", async () => {
    vi.spyOn(console, "info").mockImplementation(() => {});
    const { clock, players, guest } = startServer();
    await players("ann");
    const logins = [guest("ann"), guest("ann")];
    for (const one of logins) {
      await one.logIn();
      for (let i = 0; i < 100; i++) one.say(NetId.C2S_HEARTBEAT);
      await clock.run(10);
    }
    // Both send the same amount, yet only the second is cut off: what was said on the first
    // connection still counts after a new login.
    expect(logins.map(({ isCut }) => isCut)).toEqual([false, true]);
  });

  it("is cut off when it lets the server keep too much; one that says a lot at once is not", async () => {
    vi.spyOn(console, "info").mockImplementation(() => {});
    // The registration never ends, so whatever the client says after it has to be kept by the
    // server.
    const passwords: Passwords = { ...readable, hash: () => new Promise(() => {}) };
    const { clock, guest } = startServer({ passwords });
    const [busy, bad] = [guest("busy"), guest("bad")];
    // Both send 60 messages, so their number can't make the difference: it's 30,000 letters
    // against 120,000.
    for (const one of [busy, bad]) {
      one.say(NetId.C2S_REGISTER, { account: one.name, password: "secret" });
      for (let i = 0; i < 60; i++)
        one.say(NetId.C2S_FEEDBACK, { text: "x".repeat(one === bad ? 2000 : 500) });
    }
    await clock.run(10);
    expect([busy.isCut, bad.isCut]).toEqual([false, true]);
  });

  it("gets no answer without a login, and a refusal for nonsense after it", async () => {
    const { clock, players, guest } = startServer();
    const stranger = guest("");
    const ids: MessageId[] = [NetId.C2S_ENTER_HALL, NetId.C2S_JOIN_ROOM, NetId.C2S_ROOM_LOG];
    for (const id of ids) stranger.say(id);
    await clock.run(10);
    expect(stranger.heard).toEqual([]);

    const [ann] = await players("ann");
    // Each is wrong in another way: a text for a number, a list that is far too long, a number
    // beyond all exact integers, an object that throws when made into a text, and a boolean.
    const wrong: [MessageId, object][] = [
      [NetId.C2S_ROOM_LOG, { uid: "me" }],
      [NetId.C2S_TOTAL_ONLINE_NUM, { game_list: Array(1000).fill({}) }],
      [NetId.C2S_GOLD_ROOM_CNF, { game_type: 1e99 }],
      [NetId.C2S_QUERY_USER_INFO, { uid: { toString: 1 } }],
      [NetId.C2S_PLAY_GAME_LOG, { log_data_id: true }],
    ];
    for (const [id, body] of wrong) {
      const error = await ann!.ask(id, body, NetId.S2C_ERROR);
      // The text is the same for all, so `netId` must name the request that was refused.
      expect(error).toEqual({ netId: id, data: { msg: "操作无效" } });
    }
  });
});
