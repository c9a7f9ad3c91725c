/*
 * Checks that records survive a restart with their types, and that the login is kept only in
 * sealed form. A second `load` plays the restart: it empties the memory, so that later reads have
 * to come from the store. Sealing runs in the background, so a test that wants the login on the
 * device awaits `sealed` before it restarts. Every test begins with an empty store and a key of
 * its own.
 */
import { beforeEach, describe, expect, it, vi } from "vitest";
import { director, MemoryStore, onError, storage } from "#engine";
import { VirtualClock } from "#engine/core/virtual-clock";
import { ClientRecord, ClientRecordKey } from "./client-record";
import { createKey, type KeyKeeper } from "./sealed-text";

const { LOGIN_LOGININFO } = ClientRecordKey;
/**
 * Account and password are words that can be searched for in what lies on the device.
 */
const LOGIN = JSON.stringify({ account: "xiang", password: "river-8" });

/** Keeps one key, as a device does. */
function newDevice(): KeyKeeper {
  // Made once, outside the returned function. `load` forgets the key and asks again, and a fresh
  // one on each call could not open what was sealed before.
  const key = createKey();
  return () => key;
}

/**
 * Every write to the store, by key. Removals are not followed, so a size of 0 means that nothing
 * was ever written.
 */
let entries: Map<string, string>;

beforeEach(async () => {
  entries = new Map();
  const store = new MemoryStore();
  // Bound before it is replaced, so that the wrapper below calls the original and not itself.
  const set = store.set.bind(store);
  store.set = (key, value) => {
    set(key, value);
    entries.set(key, value);
  };
  storage.use(store);
  // `ClientRecord` is static and outlives a test. The keeper is changed before `load`, which drops
  // the values and the key of the test before.
  ClientRecord.keyKeeper = newDevice();
  await ClientRecord.load();
  onError();
});

describe("records", () => {
  it("keep the types of their values over a restart", async () => {
    const values = {
      text: "5",
      number: 1100,
      no: false,
      games: new Map([[24, 2]]),
      rules: { CDPHZRule: { params: { zhuang: [1, 2], last: new Map([[1, 7]]) } } },
    };
    for (const [key, value] of Object.entries(values)) ClientRecord.saveRecord(key, value);
    // Without this the reads would return the saved objects themselves, and the way through text
    // would go untested. The maps have number keys, which plain JSON objects would turn into
    // strings.
    await ClientRecord.load();
    const read = Object.keys(values).map((key) => [key, ClientRecord.getRecord(key)]);
    expect(Object.fromEntries(read)).toEqual(values);
    expect(ClientRecord.getRecord("never saved")).toBeUndefined();
  });

  it("are the same object on every read, so that changes in place are saved with it", async () => {
    ClientRecord.saveRecord("rules", { PDKRule: { cards: 16 } });
    await ClientRecord.load();
    // Changes the object that the record holds. If reads gave copies, the 15 would be lost and 16
    // would be saved again.
    ClientRecord.getRecord<{ PDKRule: { cards: number } }>("rules")!.PDKRule.cards = 15;
    ClientRecord.saveRecord("rules", ClientRecord.getRecord("rules"));
    await ClientRecord.load();
    expect(ClientRecord.getRecord("rules")).toEqual({ PDKRule: { cards: 15 } });
  });

  it("count as none when the device has damaged them", () => {
    const report = vi.fn();
    onError(report);
    // Written past `ClientRecord`, under the path that it uses for the key `sort`. The text is not
    // complete JSON, so parsing fails on the first read.
    storage.set("record/sort", "[{");
    expect(ClientRecord.getRecord("sort")).toBeUndefined();
    expect(report).toHaveBeenCalledOnce();
  });
});

describe("the saved login", () => {
  it("is read at once, lies sealed on the device, and survives a restart", async () => {
    ClientRecord.saveRecord(LOGIN_LOGININFO, LOGIN);
    expect(ClientRecord.getRecord(LOGIN_LOGININFO)).toBe(LOGIN);
    await ClientRecord.sealed;
    const onDevice = [...entries.values()].join();
    // The sealed text is base64, so it is searched decoded as well: a login that was merely
    // encoded would show up there.
    expect([onDevice, atob(onDevice)].join()).not.toMatch(/xiang|river/);
    await ClientRecord.load();
    expect(ClientRecord.getRecord(LOGIN_LOGININFO)).toBe(LOGIN);
  });

  it("is gone at once when it is cleared, also while it is still being sealed", async () => {
    ClientRecord.saveRecord(LOGIN_LOGININFO, LOGIN);
    // An empty value removes the record right away. The sealing that is still running then finds
    // another value than the one it began with and writes nothing.
    ClientRecord.saveRecord(LOGIN_LOGININFO, "");
    // Gives that sealing time to end, so that a late write would be noticed.
    await new Promise((resolve) => setTimeout(resolve, 20));
    await ClientRecord.load();
    expect([entries.size, ClientRecord.getRecord(LOGIN_LOGININFO)]).toEqual([0, undefined]);
  });

  it("counts as none on another device", async () => {
    const report = vi.fn();
    onError(report);
    ClientRecord.saveRecord(LOGIN_LOGININFO, LOGIN);
    await ClientRecord.sealed;
    ClientRecord.keyKeeper = newDevice();
    await ClientRecord.load();
    expect(ClientRecord.getRecord(LOGIN_LOGININFO)).toBeUndefined();
    expect(report).toHaveBeenCalledOnce();
  });

  // What happens while the key is awaited: nothing, a logout, or a new login.
  it.each([undefined, "", "{}"])(
    "that comes late is not waited for, and doesn't replace %j",
    async (newer) => {
      ClientRecord.saveRecord(LOGIN_LOGININFO, LOGIN);
      await ClientRecord.sealed;
      // Fetched before the keeper is replaced, since only this key opens the login sealed above.
      const key = await ClientRecord.keyKeeper();
      let answer = (_: CryptoKey) => {};
      // Stays open until the test calls `answer`, like a database that doesn't respond.
      ClientRecord.keyKeeper = () => new Promise((resolve) => (answer = resolve));
      const clock = new VirtualClock();
      director.clock = clock;
      // Both run together, because `load` gives up after 3 seconds of the virtual clock, and the
      // clock moves only while it is run. The 5000 milliseconds pass that limit without a real
      // wait.
      await Promise.all([ClientRecord.load(), clock.run(5000)]);
      expect(ClientRecord.getRecord(LOGIN_LOGININFO)).toBeUndefined();
      if (newer !== undefined) ClientRecord.saveRecord(LOGIN_LOGININFO, newer);
      // Decryption runs outside the virtual clock, so the test needs its promise to know when it
      // is done. The run after it lets the value reach the record.
      const opened = vi.spyOn(crypto.subtle, "decrypt");
      answer(key);
      await clock.run(0);
      await opened.mock.results[0]?.value;
      await clock.run(0);
      // `??` keeps the empty text: after a logout the late login must not come back. Only when
      // nothing was saved does `LOGIN` appear.
      expect(ClientRecord.getRecord(LOGIN_LOGININFO)).toBe(newer ?? LOGIN);
      opened.mockRestore();
    },
  );

  it("holds until the page is closed where no key can be kept", async () => {
    const warn = vi.spyOn(console, "warn").mockReturnValue();
    ClientRecord.keyKeeper = async () => Promise.reject(new Error("no database"));
    await ClientRecord.load();
    ClientRecord.saveRecord(LOGIN_LOGININFO, LOGIN);
    // The warning comes once sealing has failed, so the store is looked at only after the attempt
    // is over. The login is still in memory then.
    await vi.waitFor(() => expect(warn).toHaveBeenCalledOnce());
    expect([entries.size, ClientRecord.getRecord(LOGIN_LOGININFO)]).toEqual([0, LOGIN]);
  });
});
