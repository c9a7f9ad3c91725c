import { VirtualClock } from "#engine/core/virtual-clock";
import { seeded } from "#games/shared/random";
import { type Files, memoryFiles } from "../files";
import { GameServer } from "../game-server";
import type { Passwords } from "../passwords";
import { Guest } from "./guest";
import { highCard } from "./high-card";

/** Takes no time. */
const readable: Passwords = {
  hash: async (password) => `<${password}>`,
  fits: async (password, hash) => hash === `<${password}>`,
};

/** A server with the test game, on a clock that the test turns. The same `files` make it a restarted one. */
export function startServer(files: Files = memoryFiles(), clock = new VirtualClock()) {
  const server = new GameServer({ clock, random: seeded(7), files, games: [highCard], passwords: readable });
  const guest = (name: string) => new Guest(server, clock, name);
  return {
    clock,
    server,
    files,
    guest,
    /** Registers players under these names and logs them in. */
    players: (...names: string[]) => Promise.all(names.map((name) => guest(name).register())),
  };
}
