import { availableParallelism } from "node:os";
import { fileURLToPath } from "node:url";
import { parentPort, Worker } from "node:worker_threads";
import { SystemClock } from "#engine/core/clock";
import { openGames } from "./games";
import { serve } from "./serve";
import { BotThreads, thinkFor } from "./table/bot-threads";

// Without an await at this level the build puts all in one file, which finds the page beside its folder. The threads on
// which bots think run that file, too.
if (parentPort) thinkFor(openGames, parentPort);
else {
  const clock = new SystemClock();
  const start = () => new Worker(fileURLToPath(import.meta.url));
  serve(clock, new BotThreads(clock, start, Math.max(1, availableParallelism() - 1)).think);
}
