import { createServerModuleRunner, type Plugin } from "vite";

/** What of the game server's modules this plugin calls. */
type Opening = typeof import("../../server/open");
type Pages = typeof import("../../server/http/pages");
type Time = typeof import("../../engine/core/clock");

/**
 * While you work, the game server runs inside Vite's own, so the page finds it at the same address as later. A change to
 * its sources starts it anew; the clients come back by themselves.
 */
export function gameServer(): Plugin {
  return {
    name: "game-server",
    apply: "serve",
    configureServer(vite) {
      const { httpServer, config, watcher, environments, middlewares } = vite;
      // Tests and tools use Vite without a port.
      if (!httpServer) return;

      const runner = createServerModuleRunner(environments.ssr, { hmr: false });
      let pages: Pages | undefined;
      let game: ReturnType<Opening["openGameServer"]> | undefined;
      let work = Promise.resolve();

      const restart = () => {
        work = work.then(async () => {
          game?.stop();
          game = undefined;
          runner.clearCache();
          try {
            const { SystemClock } = await runner.import<Time>("/engine/core/clock.ts");
            const { openGameServer } = await runner.import<Opening>("/server/open.ts");
            pages = await runner.import<Pages>("/server/http/pages.ts");
            game = openGameServer(httpServer as Parameters<Opening["openGameServer"]>[0], new SystemClock());
          } catch (error) {
            config.logger.error(`The game server can't start: ${(error as Error).stack}`);
          }
        });
      };
      httpServer.once("listening", restart);
      httpServer.once("close", () => game?.stop());
      watcher.on("change", (file) => {
        if (environments.ssr.moduleGraph.getModulesByFile(file)?.size) restart();
      });
      middlewares.use(async (request, response, next) => {
        try {
          if (await game?.answer(request, response)) return;
          if (!pages?.serveGamePages(request, response)) next();
        } catch (error) {
          next(error);
        }
      });
    },
  };
}
