import { bench, describe } from "vitest";
import mahjong from "#games/mahjong/server";
import paohuzi from "#games/paohuzi/server";
import sandaha from "#games/sandaha/server";
import { NetId } from "#protocol/const";
import { startServer } from "../testing/server";

const HOUR = 3_600_000;

// At 3000 tables some sixty rounds end in a second, and all are played on the server's one thread. Bots think on others:
// here nobody does, and each move is the simplest one.
describe("a room for one round among bots, without their thoughts", () => {
  for (const [name, game] of Object.entries({ paohuzi, sandaha, mahjong })) {
    const town = startServer({ games: [game], think: (_game, _sight, done) => done(null) });
    const { clock } = town;
    const players = town.players("ann");
    const playRound = async () => {
      const ann = (await players)[0]!;
      ann.heard = [];
      await town.openRoom([ann], { total_ju: 1 });
      const table = town.tableOf("ann")!;
      for (let i = 1; i < table.options.players; i++) ann.say(NetId.C2S_CALL_PARTNER);
      ann.say(NetId.C2S_READY);
      await clock.until(() => table.playing, "the round begins");
      ann.say(NetId.C2S_AUTO_OPERATE, { status: 1 });
      await clock.until(() => !table.playing, "the round ends", HOUR);
    };
    bench(name, playRound, { warmupTime: 3000, time: 2000 });
  }
});
