// A process that a test can kill: it registers players and lets them play for gold without a pause, and writes the number
// of each round that is kept. Node 20 reads no TypeScript, so Vite loads the server's own code.
import { writeSync } from "node:fs";
import { createServer, createServerModuleRunner } from "vite";

const vite = await createServer({
  server: { middlewareMode: true, ws: false, watch: null },
  optimizeDeps: { noDiscovery: true },
  logLevel: "error",
});
const runner = createServerModuleRunner(vite.environments.ssr, { hmr: false });
const { openDatabase } = await runner.import("/server/data/open-database.ts");
const { Accounts } = await runner.import("/server/accounts/accounts.ts");
const { SystemClock } = await runner.import("/engine/core/clock.ts");

const passwords = { hash: async (password) => password };
const accounts = new Accounts(openDatabase(process.argv[2]), passwords, new SystemClock());
for (let round = 1; ; round++) {
  for (const player of ["a", "b", "c"])
    await accounts.register(`${player}${round}`, "secret", { isOpen: true });
  const last = 100_000 + 3 * round;
  const gains = [20, -5, -15].map((amount, i) => ({ uid: last - i, amount }));
  accounts.endRound(gains, { id: 1, lvl: 0 });
  writeSync(1, `${round}\n`);
}
