/*
 * Checks over bare WebSockets that the server outlives the loss of its output: one player stays
 * connected while strangers who send nonsense are cut off.
 */
import { once } from "node:events";
import { it, onTestFinished } from "vitest";
import { WebSocket } from "ws";
import { GameServerProcess } from "./game-page";

it("players stay connected when nobody takes the server's log any more", async () => {
  const server = await GameServerProcess.start();
  onTestFinished(() => server.remove());
  const connect = async () => {
    const line = new WebSocket(`${server.address.replace("http", "ws")}/ws`);
    await once(line, "open");
    return line;
  };
  const player = await connect();
  server.closeLog();
  // It tells in its log whom it cuts off.
  for (const nonsense of ["0123456789", "9876543210"]) {
    const stranger = await connect();
    stranger.send(Buffer.from(nonsense));
    await once(stranger, "close");
  }
  // The pong comes from the server's end, so the process still runs and holds this line.
  player.ping();
  await once(player, "pong");
});
