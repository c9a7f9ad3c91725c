import { randomInt } from "node:crypto";
import type { Server } from "node:http";
import { hostname } from "node:os";
import type { Clock } from "#engine/core/clock";
import { openDatabase } from "./data/open-database";
import type { Purchase } from "./economy/payments";
import { GameServer } from "./game-server";
import { openGames } from "./games";
import { answerWith, type HttpHandler } from "./http/service";
import { listenToSockets } from "./http/websocket";
import { logError } from "./log";
import type { Think } from "./table/bot-threads";

/** Cards must not be foreseen, so they are not dealt with `Math.random`. */
const STEPS = 2 ** 47;
const random = () => randomInt(STEPS) / STEPS;

/** Whoever advertises the game pays by purchases. One that doesn't get there is lost, and the player has theirs. */
const reportTo = (address: string) => (purchase: Purchase) =>
  void fetch(address, { method: "POST", body: JSON.stringify(purchase) }).catch((error) =>
    logError("A purchase can't be reported", error),
  );

/**
 * Opens the game server on an HTTP server's WebSockets. What it keeps lies in `data/`, or where `DATA` says: in another
 * folder, or on a libSQL server that knows `DATA_TOKEN`. `TRIAL_PAYMENTS` is a key that signs orders: with it players can
 * try what costs money, and hosts that sign them in. `PURCHASE_REPORTS` is an address that hears of each purchase.
 */
export function openGameServer(
  http: Pick<Server, "on" | "off">,
  clock: Clock,
  think?: Think,
): { stop(): void; answer: HttpHandler } {
  const { DATA = "data", DATA_TOKEN, TRIAL_PAYMENTS: paymentKey, HOST = "", PORT = "" } = process.env;
  const database = openDatabase(DATA, DATA_TOKEN);
  // Nobody else can listen at the same port of the same address.
  const name = database.isShared ? `${hostname()} ${HOST} ${PORT}` : "";
  const { PURCHASE_REPORTS: reports } = process.env;
  const report = reports ? reportTo(reports) : undefined;
  const server = new GameServer({
    clock,
    random,
    database,
    games: openGames,
    think,
    paymentKey,
    report,
    name,
  });
  const stopListening = listenToSockets(http, clock, server.accept);
  const stop = () => {
    server.close();
    stopListening();
    database.close();
  };
  return { stop, answer: answerWith(server.serve, clock) };
}
