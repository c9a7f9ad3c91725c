/*
 * Plays rounds between two registered players on one database and checks that a payment which
 * can't be met in full changes nobody's gold. The steps build on each other: the totals at the end
 * are those of the one payment that went through. Fresh `Accounts` on the same database must then
 * find equal players.
 */
import { expect, it, vi } from "vitest";
import { VirtualClock } from "#engine/core/virtual-clock";
import { Accounts } from "./accounts";
import { Database } from "./database";
import { readable } from "./testing/server";

it("pays all the players of a table or none, and knows it after a restart", async () => {
  const logged = vi.spyOn(console, "error").mockImplementation(() => {});
  const database = new Database();
  const open = () => new Accounts(database, readable, new VirtualClock());
  const accounts = open();
  for (const name of ["ann", "bob"]) await accounts.register(name, "secret", { address: "", isOpen: true });
  const [ann, bob] = [100_001, 100_002].map((uid) => accounts.find(uid)!);

  const results = (amount: number, loser: number) =>
    [ann!.uid, loser].map((uid, i) => ({ uid, amount: i ? -amount : amount }));
  // Nobody has registered as 100_003, so ann must not get her 10 either.
  accounts.pay(results(10, 100_003), 0);
  accounts.pay(results(30_001, bob!.uid), 0);
  expect(logged).toHaveBeenCalledTimes(2);
  expect([ann, bob]).toMatchObject([{ gold: 30_000 }, { gold: 30_000 }]);

  accounts.pay(results(30_000, bob!.uid), 0);
  accounts.countRound(results(30_000, bob!.uid), 330_011);
  // Without a level the round still counts as won and lost, and 330_011 stays.
  accounts.countRound(results(1, bob!.uid), null);
  expect(ann).toMatchObject({ gold: 60_000, win: 2, lose: 0, level: 330_011 });
  expect(bob).toMatchObject({ gold: 0, win: 0, lose: 2, level: 330_011 });
  expect([100_001, 100_002].map((uid) => open().find(uid))).toEqual([ann, bob]);
});
