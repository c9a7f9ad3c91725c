import { randomInt } from "node:crypto";
import type { Server } from "node:http";
import type { Clock } from "#engine/core/clock";
import { diskFiles } from "./files";
import { GameServer } from "./game-server";
import { games } from "./games";
import { listenToSockets } from "./websocket";

/** Cards must not be foreseen, so they are not dealt with `Math.random`. */
const STEPS = 2 ** 47;
const random = () => randomInt(STEPS) / STEPS;

/**
 * Opens the game server on an HTTP server's WebSockets. Accounts and records lie in `data/`, or where `DATA` says. Gives
 * back how to stop, which completes when everything is saved.
 */
export function openGameServer(http: Pick<Server, "on" | "off">, clock: Clock): () => Promise<void> {
  const files = diskFiles(process.env.DATA ?? "data");
  const server = new GameServer({ clock, random, files, games });
  const stopListening = listenToSockets(http, clock, server.accept);
  return async () => {
    server.close();
    stopListening();
    await files.settled();
  };
}
