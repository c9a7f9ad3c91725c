import { type Random, seeded } from "#games/shared/random";
import type { Body } from "#protocol/codec";
import { gameFamilies, gameOf, type MainIDGame, NetId } from "#protocol/const";
import type { Answer, RunningGame, ServerGame } from "../game";
import { answerFor } from "../table/bot-threads";
import type { LiveTable } from "../table/table";
import type { Guest } from "./guest";
import { startServer } from "./server";
import { wish } from "./wishes";

/** Longer than any round. */
const ROUND_MS = 3_600_000;
const SEED = 1;

/**
 * Fields with a card that the rules open to everybody as soon as it's dealt: where a deck was cut, and the banker's last
 * zipai. At Penghu's table that one is the banker's alone.
 */
const openFields = (mainType: MainIDGame, subType: number): readonly string[] =>
  gameOf(mainType, subType)?.table.scene === "PHZ" ? [] : ["relevant_card", "qie_card"];

/** A room for gold, or one whose options somebody has chosen at random; else a friends' room with the usual ones. */
interface Wanted {
  isGold?: boolean;
  seed?: number;
}

/** Two places of the shuffled deck. */
type Places = readonly [number, number];

/** One thing that a seat is told. */
interface Told {
  /** how many answers the players had given by then */
  answers: number;
  /** the message, and the room and each seat as they would be found by who comes back now: JSON texts */
  parts: readonly string[];
}

/**
 * Looks for cards that more than one seat is told of before they are played. The round is played again and again with
 * the same answers, as far as they are possible, and two cards exchanged: only who holds the one or the other may notice
 * it. Gives back what somebody else has heard, or null.
 */
export async function findToldSecret(
  game: ServerGame,
  subType: number,
  exchanges: number,
  room: Wanted = {},
): Promise<string | null> {
  const first = await new Round().play(game, subType, room);
  const random = seeded(SEED);
  const place = () => Math.floor(random() * first.deck.length);
  for (let i = 0; i < exchanges; i++) {
    const places: Places = [place(), place()];
    // Nobody can tell two of a kind apart.
    if (first.deck[places[0]] === first.deck[places[1]]) continue;
    const heard = toldSecret(first, await new Round(places, first).play(game, subType, room), places);
    if (heard) return heard;
  }
  return null;
}

/** A round among bots, and what each seat hears of it. */
class Round {
  /** by chair */
  readonly told = new Map<number, Told[]>();
  readonly answers: { chair: number; answer: Answer }[] = [];
  deck: readonly unknown[] = [];
  #isOver = false;

  constructor(
    private readonly exchanged: Places = [0, 0],
    /** whose answers are given, as long as they are possible */
    private readonly model: Round | null = null,
  ) {}

  async play(game: ServerGame, subType: number, { isGold, seed }: Wanted): Promise<this> {
    const openly = openFields(game.mainType, subType);
    const open = (table: LiveTable) => this.#watch(table, game.open(table), game, openly);
    const watched: ServerGame = Object.create(game, { open: { value: open } });
    const { clock, players } = startServer({ games: [watched], seed: SEED });
    const { createRoom, created, joined } = gameFamilies.find(({ mainID }) => mainID === game.mainType)!;
    const [ann] = (await players("ann")) as [Guest];
    if (isGold) {
      ann.say(NetId.C2S_ROOM_MATCH, { room_type: -1, game_type: game.mainType, sub_type: subType });
      await ann.hear(joined);
    } else {
      const usual = { sub_type: subType, mj_type: subType, total_ju: 1, params: "{}" };
      const request = seed === undefined ? usual : wish(game.mainType, subType, 1, seeded(seed));
      await ann.ask(createRoom, request, created);
    }
    ann.playAlone();
    await clock.until(() => this.#isOver, "the round ends", ROUND_MS);
    return this;
  }

  #watch(table: LiveTable, play: RunningGame, game: ServerGame, openly: readonly string[]): RunningGame {
    const { tell, tellEach, tellOne, endRound, shuffled } = table;
    const note = (chair: number, ...message: [id: string, body: Body]) => {
      if (this.#isOver) return;
      const seats = table.seats().map((seat) => play.seat?.(seat.chair, chair));
      const parts = [message, play.room?.(), play.more?.(chair), ...seats].map(
        (part) => JSON.stringify(part, (field, value) => (openly.includes(field) ? "open" : value)) ?? "",
      );
      if (!this.told.has(chair)) this.told.set(chair, []);
      this.told.get(chair)!.push({ answers: this.answers.length, parts });
    };
    const noteAll = (id: string, version: (chair: number) => Body) => {
      for (const { chair } of table.seats()) note(chair, id, version(chair));
    };
    Object.assign(table, {
      random: this.#think(play, game),
      shuffled: <Card>(cards: readonly Card[]) => this.#exchange(shuffled.call(table, cards) as Card[]),
      tell: (...[id, body]: Parameters<typeof tell>) => {
        noteAll(id, () => body);
        tell.call(table, id, body);
      },
      tellEach: (...[id, version, open]: Parameters<typeof tellEach>) => {
        noteAll(id, version);
        tellEach.call(table, id, version, open);
      },
      tellOne: (...[chair, id, body]: Parameters<typeof tellOne>) => {
        note(chair, id, body);
        tellOne.call(table, chair, id, body);
      },
      endRound: (points: Parameters<typeof endRound>[0]) => {
        this.#isOver = true;
        return endRound.call(table, points);
      },
    });
    return play;
  }

  #exchange<Card>(deck: Card[]): Card[] {
    const [one, other] = this.exchanged;
    this.deck = [...deck];
    [deck[one], deck[other]] = [deck[other]!, deck[one]!];
    return deck;
  }

  /**
   * Has the players answer as in the model. The round is over for us when that is impossible. Gives the table's luck:
   * whoever thinks has some of their own, so that nothing else depends on whether they had to.
   */
  #think(play: RunningGame, game: ServerGame): Random {
    const [luck, thoughts] = [seeded(SEED), seeded(SEED)];
    let isThinking = false;
    const own = { choose: play.choose.bind(play) } as RunningGame;
    const choose = (chair: number) => answerFor(chair, own, game, thoughts);
    play.choose = (chair) => {
      const next = this.model?.answers[this.answers.length];
      if (this.model && next?.chair !== chair) this.#isOver = true;
      isThinking = true;
      const answer = this.#isOver ? choose(chair) : (next?.answer ?? choose(chair));
      isThinking = false;
      this.answers.push({ chair, answer });
      return answer;
    };
    const moves = play.moves as Record<string, RunningGame["moves"][string]>;
    for (const [id, move] of Object.entries(moves))
      moves[id] = (chair, request) => {
        try {
          move(chair, request);
        } catch (refusal) {
          this.#isOver = true;
          throw refusal;
        }
      };
    return () => (isThinking ? thoughts : luck)();
  }
}

/** What more than one seat has heard of a card in the one round, and of another card in its place in the other. */
function toldSecret(here: Round, there: Round, places: Places): string | null {
  const [card, other] = places.map((place) => String(here.deck[place]));
  const all = [...here.told.keys()].flatMap((chair) => noticed(here, there, chair));
  const found = [`${card} ${other}`, `${other} ${card}`].map((exchange) =>
    all.filter((notice) => notice.exchange === exchange),
  );
  // A card of the stock may be turned up as soon as the round is on.
  const areDealt = found.every((notices) => notices.some(({ answers }) => !answers));
  for (const notices of found) {
    const early = notices.filter(({ answers }) => areDealt || !answers);
    if (new Set(early.map(({ chair }) => chair)).size > 1)
      return early
        .map(({ chair, part }) => `Chair ${chair} hears of ${card} or ${other}: ${part}`)
        .join("\n");
  }
  return null;
}

/**
 * The first that tells a seat in which of the two rounds it is: one card stands in the place of another. Other differences
 * say that the rounds have gone different ways.
 */
function noticed(here: Round, there: Round, chair: number) {
  const [these, those] = [here.told.get(chair)!, there.told.get(chair) ?? []];
  const i = these.findIndex(({ parts }, i) => parts.some((part, k) => part !== those[i]?.parts[k]));
  const [one, two] = [these[i], those[i]];
  if (!one || !two || one.answers !== two.answers) return [];
  const changed = one.parts.flatMap((part, k) =>
    part === two.parts[k] ? [] : [[part, two.parts[k] ?? ""] as const],
  );
  const notices = changed.map(([part, instead]) => ({
    chair,
    part,
    answers: one.answers,
    exchange: [...without(part, instead), ...without(instead, part)].join(" "),
  }));
  return notices.every(({ exchange }) => exchange.split(" ").length === 2) ? notices : [];
}

/** The words of a JSON text that the other one lacks. */
function without(text: string, other: string): string[] {
  const left = wordsOf(other);
  return wordsOf(text).filter((word) => {
    const at = left.indexOf(word);
    if (at >= 0) left.splice(at, 1);
    return at < 0;
  });
}
const wordsOf = (text: string): string[] => text.match(/[\w.-]+/g) ?? [];
