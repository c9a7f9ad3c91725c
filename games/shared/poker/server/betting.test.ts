/*
 * Runs a gold room against a simulated clock with a single guest, who is advised in everything
 * except the bet. Her silence has to count as a bet of 1 and must not put her on auto-play, so
 * that her first turn still waits for her.
 */
import { expect, it } from "vitest";
import paodekuai from "#games/pdk/server";
import sandaha from "#games/sandaha/server";
import { NetId, RoomType } from "#protocol/const";
import { LEVELS } from "#server/rooms/gold";
import type { Guest } from "#server/testing/guest";
import { startServer } from "#server/testing/server";

/** The lowest level at which players bet. */
const LEVEL = 2;

it.each([
  { name: "跑得快", game: paodekuai, bets: NetId.C2S_PDK_BET, told: NetId.S2C_PDK_BET },
  { name: "三打哈", game: sandaha, bets: NetId.C2S_SDH_BET, told: NetId.S2C_SDH_BET },
])("who doesn't answer a bet in time has not raised, and plays on, in $name", async (one) => {
  const { game, bets, told } = one;
  const { clock, database, players, advise, tableOf } = startServer({ games: [game] });
  const [ann] = (await players("ann")) as [Guest];
  // Gives her exactly the least gold that the level asks for.
  database.run`UPDATE accounts SET gold = ${LEVELS[LEVEL]!.min}`;
  await ann.logIn();
  const kind = { game_type: game.mainType, sub_type: game.subTypes[0] };
  const { data } = await ann.ask(NetId.C2S_GOLD_ROOM_CNF, kind, NetId.S2C_GOLD_ROOM_CNF);
  ann.say(NetId.C2S_ROOM_MATCH, { ...kind, room_type: data[LEVEL].cnf_id });
  const own = () =>
    tableOf("ann")!
      .seats()
      .find((seat) => seat.name === "ann")!;
  const isAsked = () => tableOf("ann")?.asked(own().chair)?.moves.includes(bets);
  // Sends the advised answer, if there is one, and moves the clock on by half a second until the
  // condition holds. While the bet is asked nothing is sent, so its time runs out.
  const play = async (reached: () => unknown) => {
    while (!reached()) {
      const answer = !isAsked() && advise("ann");
      if (answer) ann.say(...answer);
      await clock.run(500);
    }
  };
  await play(isAsked);
  expect(tableOf("ann")!.type).toBe(RoomType.gold);
  await play(() => !isAsked());
  expect(ann.heard.findLast(({ netId, data }) => netId === told && data?.bet)!.data).toMatchObject({
    bet: 1,
  });
  expect(own().auto).toBe(false);
  // The first play waits for her.
  await play(() => tableOf("ann")!.asked(own().chair));
});
