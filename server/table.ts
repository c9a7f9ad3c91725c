/*
 * Carries a table through its rounds, between the room and the game's own rules. A round starts
 * with the deal; after that the game's code runs either from a player's request or from a timer,
 * and both ways finish by checking whether the round has ended. The game only reports a result,
 * which sets a flag; the round is closed once its code has returned. What the game tells goes to
 * the log, the players and the reminders, and what it pays is gathered until the round's end.
 */
import type { Timer } from "#engine/core/clock";
import type { Random } from "#games/shared/random";
import type { BodyOf } from "#protocol/bodies";
import { type Body, encodeJsonReply } from "#protocol/codec";
import { type MessageId, RoomType } from "#protocol/const";
import type { Gain } from "./accounts";
import { Answers } from "./answers";
import type { Move, Points, Question, RunningGame, Table } from "./game";
import { settle, sum } from "./gold";
import { logError } from "./log";
import { MatchLog } from "./match-log";
import { Refusal } from "./read";
import { Reminders } from "./reminders";
import type { Room } from "./room";
import { replayStart } from "./room-reply";
import type { Sitter } from "./sitter";

/** The rounds at one table, and what the room offers to the game that is played there. */
export class LiveTable implements Table {
  round = 0;
  playing = false;
  readonly log = new MatchLog();
  readonly reminders: Reminders;
  readonly random: Random;
  readonly play: RunningGame;
  readonly answers: Answers;
  /** the chairs that have a card recorder in use */
  readonly recorders = new Set<number>();
  /** what the game carries on from round to round */
  readonly #memory = {};
  /** what the running round has brought so far */
  #gains: Points = [];
  #matchBegan: number | null = null;
  /**
   * Set when the game reports its result, and cleared when the round is closed.
   */
  #roundEnds = false;
  #matchEnds = false;

  constructor(private readonly room: Room) {
    this.random = room.house.random;
    this.reminders = new Reminders(room.clock, room.game.prompts);
    this.answers = new Answers(room, this);
    // The game comes last, because opening it hands over this table, whose random source,
    // reminders and answers must be there by then.
    this.play = room.game.open(this);
  }

  get id() {
    return this.room.id;
  }
  get options() {
    return this.room.options;
  }
  get type(): RoomType {
    return this.room.level ? RoomType.gold : RoomType.srf;
  }
  get base(): number {
    return this.room.level?.base ?? 1;
  }
  get isLastRound(): boolean {
    return this.#matchEnds || this.round === this.options.rounds;
  }
  get results(): readonly Points[] {
    return this.log.points;
  }
  get matchSecondsLeft(): number | null {
    const { minutes } = this.options;
    if (!minutes) return null;
    const now = this.room.clock.elapsed();
    // Rounded up, so 0 means that the time is really over: of 10 minutes, 90.5 seconds after the
    // start, 510 are left. Before the first round it is the full time.
    return Math.max(0, Math.ceil(minutes * 60 - (now - (this.#matchBegan ?? now)) / 1000));
  }
  get seconds(): number {
    return this.answers.seconds;
  }

  memory<Fields extends object>(initial: Fields): Fields {
    // What is stored wins over the initial values: with { a: 2 } stored, { a: 1, b: 0 } gives { a:
    // 2, b: 0 }. The stored object itself is returned, so changes to it last into the next round.
    return Object.assign(this.#memory, { ...initial, ...this.#memory });
  }
  shuffled<Card>(deck: readonly Card[]): Card[] {
    return this.room.house.shuffle(deck, this.random);
  }
  seat(chair: number): Sitter {
    return this.room.sitter(chair);
  }
  seats(): Sitter[] {
    return this.room.sitters;
  }
  ready(chair: number): void {
    this.room.intermission.ready(this.seat(chair));
  }

  // Telling

  tell<Id extends MessageId>(id: Id, body: BodyOf<Id>): void {
    this.log.add(id, body);
    this.room.send(encodeJsonReply(id, body));
    for (const { chair, bot } of this.seats()) if (!bot) this.reminders.add(chair, id, body);
  }

  tellOne<Id extends MessageId>(chair: number, id: Id, body: BodyOf<Id>): void {
    this.seat(chair).player?.sendJson(id, body);
    this.reminders.add(chair, id, body);
  }

  /**
   * Each player gets a version of their own, and none of these is logged; the log has only the
   * open one, if there is one.
   */
  tellEach<Id extends MessageId>(id: Id, version: (chair: number) => BodyOf<Id>, open?: BodyOf<Id>): void {
    if (open) this.log.add(id, open);
    for (const { chair, bot } of this.seats()) if (!bot) this.tellOne(chair, id, version(chair));
  }

  // Asking

  ask(chair: number, { moves, seconds }: Parameters<Table["ask"]>[1] = {}): number {
    return this.answers.ask(chair, moves, seconds);
  }
  asked(chair: number): Question | null {
    return this.answers.asked(chair);
  }
  stopAsking(): void {
    // Whose reminder goes depends on who is still asked, so this comes before the questions are
    // ended.
    for (const { chair } of this.seats()) if (this.asked(chair)) this.reminders.forget(chair);
    this.answers.stopAsking();
  }
  after(ms: number, run: () => void): Timer {
    // Through run, so that a round which ends in a timer is closed too.
    return this.room.clock.after(ms, () => this.run(run));
  }

  /** A player's request that is the game's business. What comes when the round is over comes too late. */
  request(chair: number, id: string, body: Body): void {
    const { moves, anytime, between } = this.play;
    const free = find(this.playing ? anytime : between, id);
    const isAnswer = this.playing && find(moves, id) !== null;
    // A move that isn't free counts only during a round and in time; anything else is dropped
    // without a word.
    if (!free && (!isAnswer || this.answers.isTooLate(chair, body))) return;
    try {
      if (free) free(chair, body);
      else this.answers.answer(chair, id, body);
    } catch (error) {
      // A game that can handle refusals gets them itself; every other error goes on to the caller.
      if (!(error instanceof Refusal && this.play.refused)) throw error;
      this.play.refused(chair, id, error.message);
    }
    this.#endRound();
  }

  // Rounds

  /** Everybody is ready. */
  startRound(): void {
    const { clock, house } = this.room;
    this.round++;
    this.playing = true;
    // Only the first round starts the clock of the match.
    this.#matchBegan ??= clock.elapsed();
    this.#gains = [];
    this.recorders.clear();
    this.reminders.roundBegins();
    this.log.startRound(house.clock.now());
    for (const seat of this.seats()) {
      Object.assign(seat, { ready: false, lapses: 0 });
      // The server goes on playing for those who are away.
      if (!seat.offline) this.answers.setAuto(seat, false);
    }
    this.run(() => this.play.deal());
  }

  record(): void {
    this.log.startReplay(replayStart(this.room));
  }

  pay(points: Points): Points {
    const chairs = this.room.chairs;
    // An empty chair, or one without points, owes 0.
    const owed = chairs.map((seat, i) => (seat && points[i]) || 0);
    const purses = chairs.map((seat) => seat?.profile.gold ?? 0);
    const gains = this.room.level ? settle(owed, this.base, purses) : owed;
    for (const [i, seat] of chairs.entries()) seat?.gain(gains[i]!);
    if (this.room.level) this.room.house.accounts.pay(this.#ofPlayers(gains), this.room.level.lvl);
    // A game may pay several times in a round: 5 and then 10 make 15 here, while each call returns
    // only its own gains.
    this.#gains = gains.map((gain, i) => sum(gain, this.#gains[i] ?? 0));
    return gains;
  }

  endRound(points: Points): Points {
    this.pay(points);
    // Read after paying, which puts a new array in its place; it holds the whole round, not just
    // the last payment.
    const gains = this.#gains;
    for (const seat of this.seats()) seat.countRound(gains[seat.chair - 1]!);
    this.room.house.accounts.countRound(this.#ofPlayers(gains), this.room.level?.id ?? null);
    this.log.endRound(gains);
    // The game's code is still running here, so the round is only marked; request or run closes it
    // afterwards.
    this.#roundEnds = true;
    // Without a time limit this is null, which never equals 0.
    if (this.matchSecondsLeft === 0) this.endMatch();
    this.reminders.resultBegins();
    return gains;
  }

  endMatch(): void {
    this.#matchEnds = true;
  }

  /** The players have dismissed the room. */
  dismiss(): void {
    // Play stops first, so the game tells its result with no question open. If that fails, the
    // error is logged and the caller goes on.
    this.stop();
    this.reminders.resultBegins();
    try {
      this.play.dismissed();
    } catch (error) {
      logError(`The result of room ${this.id} has failed`, error);
    }
  }

  /** Nothing happens here any more. */
  stop(): void {
    this.playing = false;
    this.stopAsking();
    this.room.clock.clear();
  }

  /** Runs a part of the game that no player's request began. */
  run(part: () => void): void {
    this.room.attempt(() => {
      part();
      this.#endRound();
    });
  }

  /** Bots have no account. */
  #ofPlayers(gains: Points): Gain[] {
    // Chairs count from 1, gains from 0.
    return this.seats().flatMap(({ chair, player }) =>
      player ? [{ uid: player.uid, amount: gains[chair - 1]! }] : [],
    );
  }

  /** Closes the round after the game has told its result. */
  #endRound(): void {
    if (!this.#roundEnds) return;
    // Cleared first, so that the round is closed once, even if something below leads back here.
    this.#roundEnds = false;
    this.reminders.resultEnds();
    // This clears the room's clock; after roundOver it would also wipe whatever that had set
    // there.
    this.stop();
    this.room.roundOver(this.isLastRound);
  }
}

/**
 * Only the game's own entries count: an id such as "toString", which every object inherits, finds
 * no move.
 */
const find = (moves: Readonly<Record<string, Move>> | undefined, id: string): Move | null =>
  moves && Object.hasOwn(moves, id) ? moves[id]! : null;
