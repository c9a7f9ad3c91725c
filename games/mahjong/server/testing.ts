/*
 * Plays mahjong rounds in memory for tests: `DryTable` stands in for the server's table, and
 * helpers below it build answers and deal chosen hands. `begin` resets what belongs to one round
 * and lets the game deal; the game then calls back to ask, tell, pay and schedule. `play` loops
 * until `endRound` sets `isOver`, answering an open question if there is one and otherwise running
 * the next scheduled callback. Randomness comes from one seeded source, so the same seed and
 * answers repeat the same rounds.
 */
import type { Timer } from "#engine/core/clock";
import { noParams } from "#games/shared/options/table";
import { type Random, seeded, shuffled } from "#games/shared/random";
import { type MessageId, NetId, RoomType } from "#protocol/const";
import type { Answer, Points, Question, RunningGame, Seat, Table } from "#server/game";
import { answerFor } from "#server/table/bot-threads";
import type { MjDiscard } from "../messages";
import { MahjongOperationType as Op } from "../rules/operations";
import type { MahjongParams } from "../rules/params";
import { tiles } from "../rules/testing";
import game from "./index";

/** A message, with its body as every chair hears it. */
export interface Heard {
  id: MessageId;
  bodies: readonly unknown[];
}

/** A table without a server, for tests that play many rounds at once. Nothing there takes time. */
export class DryTable implements Table<MahjongParams> {
  readonly id = 1;
  readonly type = RoomType.srf;
  readonly base = 1;
  readonly seconds = 15;
  readonly secondsFromNow = 15;
  readonly matchSecondsLeft = null;
  readonly results: Points[] = [];
  readonly options;
  readonly random: Random;
  round = 0;
  heard: Heard[] = [];
  isOver = false;
  /** The next deck begins with these cards. */
  stack: readonly number[] = [];
  readonly #memory = {};
  readonly #scores: number[];
  readonly #questions = new Map<number, Question>();
  #gains: number[] = [];
  #count = 0;
  #later: (() => void)[] = [];

  secondsToRead(): number {
    return 0;
  }
  readonly seenAt = 0;
  shows(): void {}
  whenSeen(run: () => void): void {
    run();
  }

  /**
   * With the default of 1e9 rounds `isLastRound` stays false in practice; a test of the last round
   * passes a small number.
   */
  constructor(subType: number, players: number, params: MahjongParams = {}, seed = 1, rounds = 1e9) {
    this.options = { subType, players, rounds, params: { ...noParams, ...params } };
    this.random = seeded(seed);
    this.#scores = new Array<number>(players).fill(0);
  }

  /** Plays a round, answering as `answer` says. */
  play(play: RunningGame, answer = (chair: number) => answerFor(chair, play, game, this.random)): void {
    this.begin(play);
    while (!this.isOver) {
      // A Map keeps insertion order, so this is the chair whose question has been open longest.
      // Chairs count from 1, so the value is falsy just when nothing is open.
      const [chair] = [...this.#questions.keys()];
      if (chair) this.say(play, chair, ...answer(chair));
      else if (this.#later.length > 0) this.#later.shift()!();
      else throw new Error("The game has stopped without a question");
    }
  }

  begin(game: RunningGame): void {
    this.round++;
    this.heard = [];
    this.isOver = false;
    // `endRound` puts this very array into `results`, so each round needs a new one; zeroing the
    // old one would wipe the result of the round before.
    this.#gains = this.#scores.map(() => 0);
    game.deal();
  }

  /** A seat answers. What is refused stays open. */
  say(game: RunningGame, chair: number, id: MessageId, request: object): void {
    const question = this.#questions.get(chair);
    if (!question?.moves.includes(id)) throw new Error(`Chair ${chair} isn't asked for ${id}`);
    // Taken away before the move runs, because the move may at once ask the same chair something
    // new, and that question must survive.
    this.#questions.delete(chair);
    try {
      game.moves[id]!(chair, request);
    } catch (error) {
      this.#questions.set(chair, question);
      throw error;
    }
  }

  /** What a replay shows of the last that not everybody has seen whole. */
  recorded: object = {};

  /** What a chair has heard last under this id. */
  last<Body>(id: MessageId, chair = 1): Body {
    // Seats are stored from 0 and chairs count from 1. Without such a message in this round the
    // result is undefined, whatever `Body` says.
    return this.heard.findLast((message) => message.id === id)?.bodies[chair - 1] as Body;
  }

  get isLastRound() {
    return this.round === this.options.rounds;
  }
  /**
   * What is already remembered wins over `initial`, and the same object is returned each time. If
   * a game starts with a count of 0 and raises it to 3, asking again with 0 still gives 3.
   */
  memory: Table["memory"] = (initial) => Object.assign(this.#memory, { ...initial, ...this.#memory });
  shuffled<Card>(deck: readonly Card[]): Card[] {
    const rest = shuffled(deck, this.random);
    const top = this.stack as readonly Card[];
    // Each card on top is taken out of the rest once, so the deck keeps its size and its number of
    // copies. A stack with two of a tile that the deck has four times leaves two below.
    for (const card of top) {
      const at = rest.indexOf(card);
      if (at < 0) throw new Error(`The deck has no such card any more: ${card}`);
      rest.splice(at, 1);
    }
    // The stack holds for one deck; the next is shuffled throughout unless a test sets it again.
    this.stack = [];
    return [...top, ...rest];
  }
  seat(chair: number): Seat {
    const nobody = { uid: chair, name: "", head: "", bot: false, auto: false, offline: false };
    return { ...nobody, chair, score: this.#scores[chair - 1]! };
  }
  seats = (): Seat[] => this.#scores.map((_, i) => this.seat(i + 1));
  ready = () => undefined;
  reseat = () => [];
  record = () => undefined;
  useProp = () => ({ isUsed: false, offer: null });
  endMatch = () => undefined;

  tell: Table["tell"] = (id, body) =>
    this.#hear(
      id,
      this.#scores.map(() => body),
    );
  note(): void {}
  tellOne: Table["tellOne"] = (chair, id, body) =>
    this.#hear(
      id,
      this.#scores.map((_, i) => (i + 1 === chair ? body : undefined)),
    );
  tellEach: Table["tellEach"] = (id, version, open) => {
    if (open) this.recorded = open;
    this.#hear(
      id,
      this.#scores.map((_, i) => version(i + 1)),
    );
  };
  #hear(id: MessageId, bodies: unknown[]) {
    // Copied at the moment of telling, so that tiles which the game moves later don't change what
    // was heard.
    this.heard.push({ id, bodies: structuredClone(bodies) });
  }

  ask: Table["ask"] = (chair, { moves = [], seconds: secondsLeft = 15 } = {}) => {
    // A second question to the same chair replaces the first. The seconds are noted, but nothing
    // counts them down.
    this.#questions.set(chair, { number: ++this.#count, moves, isForced: false, secondsLeft });
    return this.#count;
  };
  asked = (chair: number) => this.#questions.get(chair) ?? null;
  stopAsking = () => this.#questions.clear();
  /**
   * The delay is ignored: `play` runs callbacks in the order they were queued, and not before all
   * questions are answered.
   */
  after = (_: number, run: () => void) => {
    this.#later.push(run);
    return {} as Timer;
  };

  pay(points: Points): Points {
    for (const [i, point] of points.entries()) {
      this.#scores[i]! += point;
      this.#gains[i]! += point;
    }
    return points;
  }
  endRound(points: Points): Points {
    // The last points join what `pay` has booked during the round. After an earlier [3, -3],
    // ending with [2, -2] gives gains of [5, -5].
    this.pay(points);
    this.results.push(this.#gains);
    this.isOver = true;
    this.stopAsking();
    return this.#gains;
  }
}

const OUT = NetId.C2S_MJ_OUT_CARD;
const DO = NetId.C2S_MJ_OPERATE_REQUEST;
export const out = (tile: string): Answer => [OUT, { relevant_card: tiles(tile)[0] }];
/**
 * These kinds are sent with 0 for the tile, whatever tile is passed to `act`.
 */
const WITHOUT_TILE: readonly string[] = ["WIK_NULL", "WIK_NEED"];
export const act = (kind: keyof typeof Op, tile = "w1"): Answer => [
  DO,
  { action: Op[kind], relevant_card: WITHOUT_TILE.includes(kind) ? 0 : tiles(tile)[0] },
];

/** A round in which these hands are dealt, seat by seat; the banker's last tile and the draws follow. */
export function dealt(subType: number, params: MahjongParams, hands: readonly string[], wall = "") {
  const table = new DryTable(subType, hands.length, params);
  const play = game.open(table);
  table.stack = [...hands.flatMap(tiles), ...tiles(wall)];
  table.begin(play);
  const say = (chair: number, [id, request]: Answer) => table.say(play, chair, id, request);
  const last = <Body>(id: Parameters<typeof table.last>[0], chair = 1) => table.last<Body>(id, chair);
  const actions = (chair: number) => {
    // Finds the latest message that carried a notify for chair 1, then reads the asked chair's own
    // version of it.
    const { notify } = table.heard.findLast(({ bodies }) => (bodies[0] as { notify?: object }).notify)!
      .bodies[chair - 1] as MjDiscard;
    return notify.actions.map(({ action_id }) => action_id);
  };
  return { table, play, say, last, actions, scores: () => table.seats().map(({ score }) => score) };
}
