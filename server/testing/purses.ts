import type { Database } from "../data/database";

/** Players whose purse isn't what the ledger says, or who owe something. */
export const wrongPurses = (database: Database): readonly object[] => database.all`
  SELECT a.uid, a.gold, a.card FROM accounts a LEFT JOIN ledger l ON l.uid = a.uid GROUP BY a.uid
  HAVING total(l.gold) <> a.gold OR total(l.card) <> a.card OR a.gold < 0 OR a.card < 0`;
