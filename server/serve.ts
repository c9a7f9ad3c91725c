import { fileURLToPath } from "node:url";
import type { Clock } from "#engine/core/clock";
import { NoDatabase } from "./data/database";
import { openToAll } from "./http/crowd";
import { homeAddress } from "./http/home-address";
import { listen } from "./http/listen";
import { serveGamePages } from "./http/pages";
import { staticFiles } from "./http/static-files";
import { log, logError } from "./log";
import { openGameServer } from "./open";
import type { Think } from "./table/bot-threads";

/** Of an address that somebody has asked for, as many characters are told in the log. */
const MOST_LOGGED = 200;

/** Serves the page and the game until the process is told to end. */
export function serve(clock: Clock, think: Think): void {
  // Its terminal is closed, or the disk full: nobody can take the log any more, and people play all the same.
  for (const lines of [process.stdout, process.stderr]) lines.on("error", () => {});

  /** The page is built into the folder beside this program's. */
  const serveFile = staticFiles(fileURLToPath(new URL("../client", import.meta.url)), process.env);

  const http = openToAll(async (request, response) => {
    try {
      if (await game.answer(request, response)) return;
      const reads = request.method === "GET" || request.method === "HEAD";
      const home = () => homeAddress(http);
      if (reads && (serveGamePages(request, response, home) || (await serveFile(request, response)))) return;
      response.writeHead(reads ? 404 : 405).end();
    } catch (error) {
      logError(`${request.url?.slice(0, MOST_LOGGED)} can't be served`, error);
      response.destroy();
    }
  });
  const game = openGame(http, clock, think);

  for (const signal of ["SIGINT", "SIGTERM"] as const)
    process.once(signal, () => {
      http.close();
      game.stop();
      process.exit();
    });

  const tell = (address: string) => {
    const home = homeAddress(http);
    log(home ? `${address}, for friends in the house ${home}` : address);
  };
  listen(http, process.env).then(tell, (error: Error) => {
    game.stop();
    giveUp(error.message);
  });
}

function openGame(...how: Parameters<typeof openGameServer>): ReturnType<typeof openGameServer> {
  try {
    return openGameServer(...how);
  } catch (error) {
    if (!(error instanceof NoDatabase)) throw error;
    return giveUp(error.message);
  }
}

/** One line is all that whoever starts it needs. */
function giveUp(why: string): never {
  console.error(why);
  process.exit(1);
}
