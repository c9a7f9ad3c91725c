/*
 * Ends rounds between two players and checks that gold, counts and level change together or not at
 * all. A round that fails throws, and the rounds after it start from the untouched 30_000 each.
 */
import { expect, it } from "vitest";
import { VirtualClock } from "#engine/core/virtual-clock";
import { Database } from "../data/database";
import { readable } from "../testing/server";
import { Accounts } from "./accounts";

it("pays all the players of a table or none, and knows it after a restart", async () => {
  const database = new Database();
  const open = () => new Accounts(database, readable, new VirtualClock());
  const accounts = open();
  for (const name of ["ann", "bob"]) await accounts.register(name, "secret", { address: "", isOpen: true });
  const [ann, bob] = [100_001, 100_002].map((uid) => accounts.find(uid)!);

  // The winner comes first, so ann's gain is already booked when the loser's part throws, and the
  // transaction has to take it back.
  const results = (amount: number, loser: number) =>
    [ann!.uid, loser].map((uid, i) => ({ uid, amount: i ? -amount : amount }));
  const level = { id: 330_011, lvl: 0 };
  expect(() => accounts.endRound(results(10, 100_003), level)).toThrow("too little");
  expect(() => accounts.endRound(results(30_001, bob!.uid), level)).toThrow("too little");
  expect([ann, bob]).toMatchObject([{ gold: 30_000 }, { gold: 30_000 }]);

  accounts.endRound(results(30_000, bob!.uid), level);
  // With no level nothing is booked, so bob can lose at 0 gold; `coalesce` keeps the earlier
  // level.
  accounts.endRound(results(1, bob!.uid), null);
  expect(ann).toMatchObject({ gold: 60_000, win: 2, lose: 0, level: level.id });
  expect(bob).toMatchObject({ gold: 0, win: 0, lose: 2, level: level.id });
  expect([100_001, 100_002].map((uid) => open().find(uid))).toEqual([ann, bob]);
});
