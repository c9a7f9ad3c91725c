import { inflateRawSync } from "node:zlib";
import { describe, expect, it } from "vitest";
import { optionTableOf } from "#games/option-tables";
import { seeded } from "#games/shared/random";
import { type Game, gameFamilies, gameOf, NetId, RoomType } from "#protocol/const";
import { highCard } from "../tests/high-card/server";
import { games, openGames } from "./games";
import type { Guest } from "./testing/guest";
import { sealedCards } from "./testing/sealed-cards";
import { findToldSecret } from "./testing/secrets";
import { seeds } from "./testing/seeds";
import { startServer } from "./testing/server";

const variants = [highCard, sealedCards, ...games].flatMap((game) =>
  game.subTypes.map((subType) => {
    const { name, table } = gameOf(game.mainType, subType)!;
    return { name: `${table.scene} ${name}`, game, subType };
  }),
);
/** Time enough for the longest match, in milliseconds. */
const EVENING = 3 * 3_600_000;
/** `npm run contract` looks at most cards of a deck, and at every variant. */
const isWhole = process.env.CONTRACT === "whole";
const CARDS = isWhole ? 25 : 5;
/** How a vote has ended, as its last message says it. */
const DISMISSED = 3;

describe("what players are offered", () => {
  const offered = openGames.flatMap(({ mainType, subTypes }) =>
    subTypes.map((sub) => gameOf(mainType, sub)!),
  );

  it("has a table: until there is one, `isHidden` keeps a game from players", () => {
    const scenes = Object.keys(import.meta.glob("../bundles/*/scenes/*.tsx"));
    const hasScene = ({ table: { bundle, scene } }: Game) =>
      scenes.includes(`../bundles/${bundle}/scenes/${scene}.tsx`);
    expect(offered.filter((game) => !hasScene(game)).map(({ name }) => name)).toEqual([]);
  });

  it("has options for friends' rooms", () => {
    const forFriends = offered.filter(({ rooms }) => rooms.includes(RoomType.srf));
    expect(forFriends.filter(({ subID }) => !optionTableOf(subID)).map(({ name }) => name)).toEqual([]);
  });
});

describe.each(variants.map((variant) => [variant.name, variant] as const))("%s", (_, { game, subType }) => {
  const family = gameFamilies.find(({ mainID }) => mainID === game.mainType)!;

  async function alone(seed: number) {
    const town = startServer({ games: [game], seed });
    const [ann] = (await town.players("ann")) as [Guest];
    const isOver = (guest: Guest) => guest.last(NetId.S2C_LOAD_USER_DATA)?.room_id === 0;
    return { ...town, ann, isOver };
  }
  /** For families that call the variant by either name. */
  const identity = { sub_type: subType, mj_type: subType };

  it.each(game.players)("is played to the end by one person and bots, %i together", async (count) => {
    const { clock, ann, isOver } = await alone(count);
    const params = JSON.stringify({ count_limit: count, total_ju: 3 });
    await ann.ask(family.createRoom, { ...identity, total_ju: 3, params }, family.created);
    ann.heard = [];
    ann.playAlone();
    await clock.until(() => isOver(ann), "the match ends", EVENING);
    // A game that fails sends everybody away.
    expect(ann.last(NetId.S2C_JOIN_ROOM_RECV)).toBeUndefined();
  });

  it("goes on for a player who changes devices all the time", async () => {
    const { clock, guest, ann, isOver } = await alone(1);
    await ann.ask(family.createRoom, { ...identity, total_ju: 2, params: '{"total_ju":2}' }, family.created);
    let device = ann;
    const end = clock.elapsed() + EVENING;
    do {
      device = guest("ann");
      await device.logIn();
      expect(device.last(family.rejoined)).toMatchObject({ selfInfo: { name: "ann" } });
      device.heard = [];
      device.playAlone();
      await clock.run(2500);
    } while (!isOver(device) && clock.elapsed() < end);
    expect(isOver(device)).toBe(true);
    expect(device.last(NetId.S2C_JOIN_ROOM_RECV)).toBeUndefined();
  });

  it.runIf(game.gold?.(subType))("is played for gold", async () => {
    const { clock, ann, isOver } = await alone(2);
    const request = { room_type: -1, game_type: game.mainType, sub_type: subType };
    ann.say(NetId.C2S_ROOM_MATCH, request);
    await ann.hear(family.joined);
    ann.heard = [];
    ann.playAlone();
    await clock.until(() => isOver(ann), "the match ends", EVENING);
    expect(ann.last(NetId.S2C_JOIN_ROOM_RECV)).toBeUndefined();
  });

  const isForFriends = gameOf(game.mainType, subType)!.rooms.includes(RoomType.srf);
  it.runIf(isForFriends)("keeps what players have paid in a round that they dismiss", async () => {
    const { clock, ann, tableOf, database } = await alone(3);
    const params = '{"total_ju":3}';
    await ann.ask(family.createRoom, { ...identity, total_ju: 3, params }, family.created);
    ann.heard = [];
    ann.playAlone();
    const table = tableOf("ann")!;
    const scores = () => table.seats().map(({ score }) => score);
    // Most games pay when the round is over.
    await clock.until(() => table.results.length || scores().some(Boolean), "somebody pays", EVENING);
    const rounds = table.results.length;
    ann.say(NetId.C2S_LEAVE_ROOM);
    await clock.until(() => ann.last(NetId.S2C_APPLY_JIESAN_AGREE)?.result === DISMISSED, "all agree");
    const kept = database.all<{ points: string }>`SELECT points FROM rounds`;
    expect(kept).toHaveLength(Math.max(1, rounds));
    if (rounds) return;
    expect(JSON.parse(kept[0]!.points)).toEqual(scores());
    expect(ann.heard.findLast(({ netId }) => netId === NetId.S2C_JOIN_ROOM_RECV)).toBeUndefined();
  });

  const isFirst = subType === game.subTypes[0];
  /** All that a match of three rounds says. The server may end after each of them. */
  async function replays(restarts: boolean): Promise<unknown[]> {
    let luck = seeded(0);
    const kind = { games: [game], random: () => luck() };
    let town = startServer(kind);
    const { clock, database } = town;
    const names = ["ann", "bob", "cat", "dan"].slice(0, game.players[0]);
    let players = await town.players(...names);
    const params = { count_limit: names.length, total_ju: 3 };
    const request = { ...identity, total_ju: 3, params: JSON.stringify(params) };
    const { room_id, count_limit } = (await players[0]!.ask(family.createRoom, request, family.created))
      .roomInfo;
    // Some variants are only played by three.
    players = players.slice(0, count_limit);
    for (const one of players.slice(1)) await one.ask(NetId.C2S_JOIN_ROOM, { room_id }, family.joined);
    const kept = () =>
      database.all<{ points: string; replay: Uint8Array }>`SELECT points, replay FROM rounds`;
    for (let round = 1; round <= 3; round++) {
      luck = seeded(round);
      while (kept().length < round) {
        for (const one of players) {
          const answer = town.advise(one.name);
          if (answer) one.say(...answer);
          await clock.run(10);
        }
        await clock.run(1000);
      }
      if (!restarts) continue;
      town.server.close();
      town = startServer({ ...kind, database, clock });
      players = players.map((one) => town.guest(one.name));
      for (const one of players) await one.logIn();
    }
    // Questions are numbered anew.
    const number = new RegExp(`"${game.prompts?.number}":\\d+`, "g");
    return kept().map(({ points, replay }) => [
      points,
      inflateRawSync(replay).toString().replace(number, ""),
    ]);
  }

  it.runIf(isWhole || isFirst)(
    "forgets nothing when the server is started again between two rounds",
    async () => {
      expect(await replays(true)).toEqual(await replays(false));
    },
  );

  const rooms = [
    ["among friends", {}],
    ...(game.gold?.(subType) ? [["for gold", { isGold: true }] as const] : []),
    ...seeds.map((seed) => [`with options of its own (${seed})`, { seed }] as const),
  ] as const;
  it.runIf(isWhole || isFirst).each(rooms)(
    "tells nobody of cards that are not theirs to see, %s",
    async (_, room) => {
      expect(await findToldSecret(game, subType, CARDS, room)).toBeNull();
    },
  );
});
