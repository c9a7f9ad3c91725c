/*
 * Describes the game to the server: the rooms it allows, how a room's parameters become the
 * server's options, and what answers for a player and runs a table.
 */
import { MainIDGame, SSSSubGame } from "#protocol/const";
import type { ServerGame } from "#server/game";
import type { SssParams } from "../rules/room";
import { bestAnswer } from "./stand-in";
import { ThirteenCards } from "./thirteen-cards";

const BY_THE_CLOCK = 2;

const game: ServerGame<SssParams> = {
  mainType: MainIDGame.GT_SSS,
  subTypes: Object.values(SSSSubGame),
  players: [4, 2, 3, 5, 6],
  fewest: 2,
  prompts: { messages: [], seconds: "opt_time" },
  check(options) {
    const { params } = options;
    // The clock ends such a match, not a number of rounds.
    if (params.game_model === BY_THE_CLOCK) {
      options.minutes = params.total_time;
      options.rounds = 0;
    }
    // With 120 seconds to arrange and auto-play after 60, the limit is 60.
    const arranging = params.lipai_time;
    // On auto-play, the server arranges for whoever takes longer than either of the two.
    options.seconds = params.tuo_guan ? Math.min(arranging, params.auto_time) : arranging;
    options.closes = !params.is_join;
  },
  gold: () => ({ players: 4, seconds: 30, params: {} }),
  think: bestAnswer,
  open: (table) => new ThirteenCards(table),
};

export default game;
