import { VirtualClock } from "#engine/core/virtual-clock";
import { optionTables } from "#games/option-tables";
import { beginning, keysOf } from "#games/shared/options/choosing";
import { sentParams } from "#games/shared/options/sending";
import { type Random, seeded, shuffled } from "#games/shared/random";
import type { Body } from "#protocol/codec";
import { gameFamilies, NetId, RoomType } from "#protocol/const";
import { highCard } from "../../tests/high-card/server";
import type { Passwords } from "../accounts/passwords";
import { Database } from "../data/database";
import type { Answer, Question, ServerGame } from "../game";
import { GameServer } from "../game-server";
import { answerFor, type Think } from "../table/bot-threads";
import type { LiveTable } from "../table/table";
import { Guest } from "./guest";
import { sealedCards } from "./sealed-cards";

/** Whatever any game's dialog may send. */
const knownOptions = () =>
  new Set(
    optionTables.flatMap((table) => [...keysOf(table), ...Object.keys(sentParams(table, beginning(table)))]),
  );

/** No server sees the same time twice. */
export const DRIFT_MS = 1e-6;

/** Takes no time. */
export const readable: Passwords = {
  hash: async (password) => `<${password}>`,
  fits: async (password, hash) => hash === `<${password}>`,
};

/**
 * A server with the test games, or others, on a clock that the test turns. The same `database` makes it a restarted one,
 * the same `seed` deals the same cards.
 */
export function startServer({
  database = new Database(),
  clock = Object.assign(new VirtualClock(), { drift: DRIFT_MS }),
  games = [highCard, sealedCards] as readonly ServerGame[],
  seed = 7,
  random = seeded(seed),
  paymentKey = "",
  passwords = readable,
  think = undefined as Think | undefined,
  name = "",
  /** New players are shown around. */
  novices = false,
} = {}) {
  /** Weakly: a room that is gone leaves nothing behind. */
  const tables: WeakRef<LiveTable>[] = [];
  const gameAt = new WeakMap<LiveTable, ServerGame>();
  const watched = games.map((game): ServerGame => {
    const open = (table: LiveTable) => {
      tables.push(new WeakRef(table));
      gameAt.set(table, game);
      return game.open(table);
    };
    return Object.create(game, { open: { value: open } });
  });
  const stacks: unknown[][] = [];
  const shuffle = <Card>(deck: readonly Card[], random: Random) =>
    onTop((stacks.shift() ?? []) as Card[], shuffled(deck, random));
  const server = new GameServer({
    clock,
    random,
    shuffle,
    database,
    games: watched,
    think,
    passwords,
    paymentKey,
    name,
  });

  const tableOf = (name: string): LiveTable | undefined => {
    const sitsAt = (one: WeakRef<LiveTable>) =>
      one
        .deref()
        ?.seats()
        .some((seat) => seat.name === name);
    return tables.findLast(sitsAt)?.deref();
  };
  const asked = (name: string): Question | null => {
    const table = tableOf(name);
    const seat = table?.seats().find((one) => one.name === name);
    return seat ? table!.asked(seat.chair) : null;
  };
  const advise = (name: string): Answer | null => {
    const table = tableOf(name);
    const seat = table?.seats().find((one) => one.name === name);
    if (!table || !seat) return null;
    if (table.playing)
      return table.asked(seat.chair) && answerFor(seat.chair, table.play, gameAt.get(table)!, random);
    const waits = table.type === RoomType.srf && !table.round;
    if (waits && table.seats().length < table.options.players) return [NetId.C2S_CALL_PARTNER, {}];
    return seat.ready ? null : [NetId.C2S_READY, { niu: 0 }];
  };
  const guest = (name: string, address?: string) => new Guest(server, clock, name, advise, address);

  return {
    clock,
    server,
    database,
    /** Where somebody sits, or sat last. */
    tableOf,
    /** What somebody is asked, while the server waits for it. */
    asked,
    /** What the game itself would do in the player's place. */
    advise,
    guest,
    /** Pays an order in the stand-in store. The price is in it. Gives back the receipt. */
    pay: (order: string): string => server.trial!.pay(order, Number.parseInt(order.split("_")[3] ?? "", 36)),
    /** Registers players under these names and logs them in. They have been here before, if they are no novices. */
    async players(...names: string[]): Promise<Guest[]> {
      const players = await Promise.all(names.map((name) => guest(name).register()));
      if (!novices) database.run`UPDATE accounts SET novice = 0`;
      return players;
    },
    /** The next deck to be shuffled begins with these cards. */
    stack: (...cards: unknown[]) => void stacks.push(cards),
    /** A private room that the first of the players opens and the others enter. Gives back its number. */
    async openRoom(players: readonly Guest[], params: Body = {}, game = games[0]!): Promise<number> {
      const misspelt = Object.keys(params).filter((key) => !knownOptions().has(key));
      if (misspelt.length) throw new Error(`No game has an option ${misspelt}`);
      const { createRoom, created, joined } = gameFamilies.find(({ mainID }) => mainID === game.mainType)!;
      const [owner, ...others] = players;
      const request = { room_id: 0, sub_type: game.subTypes[0], qunzhu: 0, params: JSON.stringify(params) };
      const { room_id } = (await owner!.ask(createRoom, request, created)).roomInfo;
      for (const one of others) await one.ask(NetId.C2S_JOIN_ROOM, { room_id }, joined);
      return room_id;
    },
  };
}

/** Moves the cards to the top of the deck, in this order. */
function onTop<Card>(cards: readonly Card[], deck: readonly Card[]): Card[] {
  const rest = [...deck];
  for (const card of cards) {
    const at = rest.indexOf(card);
    if (at < 0) throw new Error(`The deck has no card ${card} for its top`);
    rest.splice(at, 1);
  }
  return [...cards, ...rest];
}
