import type { Timer } from "#engine/core/clock";
import type { Random } from "#games/shared/random";
import type { BodyOf } from "#protocol/bodies";
import type { SeatRecord } from "#protocol/bodies/rooms";
import { type Body, encodeJsonReply } from "#protocol/codec";
import { type MessageId, NetId, RoomType } from "#protocol/const";
import type { Gain } from "../accounts/accounts";
import type { Move, Points, PropUse, Question, RunningGame, Table } from "../game";
import { logError } from "../log";
import { Refusal } from "../read";
import { mostWin, settle, sum } from "../rooms/gold";
import type { Room } from "../rooms/room";
import { replayStart, seatRecord } from "../rooms/room-reply";
import type { Sitter } from "../rooms/sitter";
import { Answers } from "./answers";
import { MatchLog } from "./match-log";
import { Reminders, type Told } from "./reminders";
import { type Look, lookOf, type Snapshot, snapshotOf } from "./snapshot";

/** What a match needs to go on at the next deal. */
export interface KeptMatch {
  round: number;
  /** what the game carries on */
  memory: object;
  /** of every round that was played to its end */
  results: Points[];
  /** by chair */
  totals: Points;
  /** how long it has been played */
  ms: number;
  /** what is seen until the next deal, and told again to whoever comes back: nothing before the first one */
  still: Snapshot | null;
  told: Record<number, Told[]>;
}

const NOTHING: KeptMatch = {
  round: 0,
  memory: {},
  results: [],
  totals: [],
  ms: 0,
  still: null,
  told: {},
};

/** The rounds at one table, and what the room offers to the game that is played there. */
export class LiveTable implements Table {
  round: number;
  playing = false;
  /** The match as the last round has left it, as JSON text: all that outlives the server. */
  kept: string;
  /** What each chair had won in all when the last round ended. */
  readonly totals: Points;
  readonly log: MatchLog;
  readonly reminders: Reminders;
  readonly random: Random;
  readonly play: RunningGame;
  readonly answers: Answers;
  /** the chairs that have a card recorder in use */
  readonly recorders = new Set<number>();
  /** the props that players have one less of when the round ends */
  usedUp: { uid: number; prop: number }[] = [];
  /** what the game carries on from round to round */
  readonly #memory: object;
  /** the table after a round; null while one is played */
  #snapshot: Snapshot | null;
  /** What is told of a round's end waits here until the round is kept. */
  #unsaid: (() => void)[] | null = null;
  /** what the running round has brought so far */
  #gains: Points = [];
  #matchBegan: number | null;
  #roundEnds = false;
  #matchEnds = false;
  /** when they have shown what they were told, the last time that this took them long */
  #seenAt = 0;

  /** `kept` is the match before a restart. */
  constructor(
    private readonly room: Room,
    kept = JSON.stringify(NOTHING),
  ) {
    const { round, memory, results, totals, ms, still, told }: KeptMatch = JSON.parse(kept);
    this.kept = kept;
    this.round = round;
    this.totals = totals;
    this.random = room.server.random;
    this.log = new MatchLog(results);
    this.#memory = memory;
    this.#snapshot = still;
    this.#matchBegan = round ? room.clock.elapsed() - ms : null;
    this.reminders = new Reminders(room.clock, room.game.prompts, told);
    this.answers = new Answers(room, this);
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
    return this.log.results;
  }
  get matchSecondsLeft(): number | null {
    const { minutes } = this.options;
    return minutes ? Math.max(0, Math.ceil(minutes * 60 - this.#played / 1000)) : null;
  }
  /** For so many milliseconds the match has been played. */
  get #played(): number {
    const now = this.room.clock.elapsed();
    return now - (this.#matchBegan ?? now);
  }
  get look(): Look {
    return lookOf(this.play, this.#snapshot);
  }
  get seconds(): number {
    return this.answers.seconds;
  }
  get secondsFromNow(): number {
    return this.fromNow(this.seconds);
  }
  /** So many seconds for an answer, and the time until its question can be seen. Clocks count whole seconds. */
  fromNow(seconds: number): number {
    // Between two looks at the clock a trifle of it has gone.
    return seconds + Math.floor(Math.round(this.unseen) / 1000);
  }

  secondsToRead(chair: number): number {
    return this.isLastRound ? 0 : this.room.intermission.secondsFor(this.seat(chair));
  }

  memory<Fields extends object>(initial: Fields): Fields {
    return Object.assign(this.#memory, { ...initial, ...this.#memory });
  }
  shuffled<Card>(deck: readonly Card[]): Card[] {
    return this.room.server.shuffle(deck, this.random);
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

  reseat(from: readonly number[]): readonly SeatRecord[] {
    this.room.reseat(from);
    return this.seats().map(({ chair }) => seatRecord(this.room, chair, 0));
  }
  useProp(chair: number, prop: number): PropUse {
    const { player } = this.seat(chair);
    return player ? this.room.server.useProp(player, prop) : { isUsed: false, offer: null };
  }
  readied(chair: number): void {
    if (!this.play.readied) return;
    this.room.attempt(() => this.play.readied!(chair));
    this.#keepMemory();
  }

  // Telling

  tell<Id extends MessageId>(id: Id, body: BodyOf<Id>): void {
    this.log.add(id, body);
    if (this.seats().some(({ player }) => player?.line)) {
      const frame = encodeJsonReply(id, body);
      this.#say(() => this.room.send(frame));
    }
    for (const { chair, bot } of this.seats()) if (!bot) this.reminders.add(chair, id, body);
  }

  tellOne<Id extends MessageId>(chair: number, id: Id, body: BodyOf<Id>): void {
    const { player } = this.seat(chair);
    if (player?.line) {
      const frame = encodeJsonReply(id, body);
      this.#say(() => player.line?.(frame));
    }
    this.reminders.add(chair, id, body);
  }

  tellEach<Id extends MessageId>(id: Id, version: (chair: number) => BodyOf<Id>, open?: BodyOf<Id>): void {
    if (open) this.log.add(id, open);
    // Versions take work: what a hand waits for, or what to play. Nobody needs those of bots and of who isn't here.
    for (const { chair, player } of this.seats())
      if (player?.line || (player && this.reminders.keeps(id))) this.tellOne(chair, id, version(chair));
  }

  note<Id extends MessageId>(id: Id, body: BodyOf<Id>): void {
    this.log.add(id, body);
  }

  #say(say: () => void): void {
    if (this.#unsaid) this.#unsaid.push(say);
    else say();
  }

  /** Nobody has to wait any more for what is told of the end. */
  #sayAll(): void {
    const unsaid = this.#unsaid ?? [];
    this.#unsaid = null;
    for (const say of unsaid) say();
  }

  // Asking

  ask(chair: number, question: Parameters<Table["ask"]>[1] = {}): number {
    return this.answers.ask(chair, question);
  }
  asked(chair: number): Question | null {
    return this.answers.asked(chair);
  }
  stopAsking(): void {
    for (const { chair } of this.seats()) if (this.asked(chair)) this.reminders.forget(chair);
    this.answers.stopAsking();
  }
  after(ms: number, run: () => void): Timer {
    return this.room.clock.after(ms, () => this.run(run));
  }

  // What the players' tables show

  shows(seconds: number): void {
    this.#seenAt = this.seenAt + seconds * 1000;
  }
  get seenAt(): number {
    return Math.max(this.#seenAt, this.room.clock.elapsed());
  }
  /** For so many milliseconds they still show what they were told. */
  get unseen(): number {
    return this.seenAt - this.room.clock.elapsed();
  }
  whenSeen(run: () => void): void {
    if (this.unseen > 0) this.after(this.unseen, run);
    else run();
  }

  /** A player's request that is the game's business. What comes when the round is over comes too late. */
  request(chair: number, id: string, body: Body): void {
    const { moves, anytime, between } = this.play;
    const free = find(this.playing ? anytime : between, id);
    const isAnswer = this.playing && find(moves, id) !== null;
    if (!free && (!isAnswer || this.answers.isTooLate(chair, body))) return;
    try {
      if (free) {
        free(chair, body);
        if (!this.playing) this.#keepMemory();
      } else this.answers.answer(chair, id, body);
    } catch (error) {
      // Half a result helps nobody, and nothing would follow it.
      if (this.#roundEnds) {
        this.room.fail(error);
        return;
      }
      if (!(error instanceof Refusal && this.play.refused)) throw error;
      this.play.refused(chair, id, error.message);
    }
    this.#closeRound();
  }

  // Rounds

  /** Everybody is ready. */
  startRound(): void {
    const { clock, server } = this.room;
    this.round++;
    this.playing = true;
    this.#matchBegan ??= clock.elapsed();
    this.#gains = [];
    this.#snapshot = null;
    this.recorders.clear();
    this.usedUp = [];
    this.reminders.roundBegins();
    this.log.startRound(server.clock.now());
    for (const seat of this.seats()) {
      Object.assign(seat, { ready: false, lapses: 0, isNew: false });
      seat.begun ??= server.clock.elapsed();
      // The server goes on playing for those who are away.
      if (!seat.isAway) this.answers.setAuto(seat, false);
    }
    this.run(() => this.play.deal());
  }

  record(): void {
    // Of games for gold nobody keeps a record.
    if (!this.room.level) this.log.startReplay(replayStart(this.room));
  }

  pay(points: Points): Points {
    const chairs = this.room.chairs;
    const owed = chairs.map((seat, i) => (seat && points[i]) || 0);
    const purses = chairs.map((seat) => seat?.score ?? 0);
    const most = chairs.map((seat) => (seat ? mostWin(seat.profile.gold, this.base) - seat.won : 0));
    const gains = this.room.level ? settle(owed, this.base, purses, most) : owed;
    for (const [i, seat] of chairs.entries()) seat?.gain(gains[i]!);
    this.#gains = gains.map((gain, i) => sum(gain, this.#gains[i] ?? 0));
    return gains;
  }

  endRound(points: Points): Points {
    this.pay(points);
    const gains = this.#gains;
    this.log.endRound(gains);
    this.#roundEnds = true;
    this.#unsaid ??= [];
    if (this.matchSecondsLeft === 0) this.endMatch();
    this.reminders.resultBegins();
    if (this.room.level) this.#offerAdverts(gains);
    return gains;
  }

  /** The result will show them. */
  #offerAdverts(gains: Points): void {
    for (const { chair, player } of this.seats()) {
      const offer = player && this.room.server.offerAfterGame(player.uid, gains[chair - 1]!);
      if (offer) this.tellOne(chair, NetId.S2C_ADD_GOLD_ADHU, offer);
    }
  }

  endMatch(): void {
    this.#matchEnds = true;
  }

  /** The players have dismissed the room. */
  dismiss(): void {
    const { playing } = this;
    this.stop();
    this.reminders.resultBegins();
    try {
      if (playing) this.#breakOff();
      this.play.dismissed();
      if (this.#roundEnds) this.#keepRound(true);
    } catch (error) {
      logError(`The result of room ${this.id} has failed`, error);
    }
    this.#sayAll();
  }

  /** What players have paid one another counts, though nobody has won the round. */
  #breakOff(): void {
    const unpaid = this.play.unpaid?.() ?? [];
    if (this.#gains.length || unpaid.some((points) => points !== 0)) this.endRound(unpaid);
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
      this.#closeRound();
    });
  }

  /** What players have decided between the rounds outlives the server, too. */
  #keepMemory(): void {
    this.kept = JSON.stringify({ ...JSON.parse(this.kept), memory: this.#memory });
    this.room.server.keptRooms.changed(this.room);
  }

  /** Closes the round after the game has told its result. Nobody reads it before it is kept. */
  #closeRound(): void {
    if (!this.#roundEnds) return;
    this.reminders.resultEnds();
    this.stop();
    this.room.attempt(() => {
      if (this.#keepRound(this.isLastRound)) {
        this.#sayAll();
        this.room.roundOver(this.isLastRound);
      } else this.room.takeBack();
    });
  }

  /** Keeps what the round has brought, all at once. False when that is impossible. */
  #keepRound(matchIsOver: boolean): boolean {
    this.#roundEnds = false;
    const seats = this.seats();
    const { results } = this.log;
    const points = results.at(-1)!;
    const snapshot = snapshotOf(
      this.play,
      seats.map(({ chair }) => chair),
    );
    const match: KeptMatch = {
      round: this.round,
      memory: this.#memory,
      results,
      ms: this.#played,
      still: snapshot,
      totals: this.room.chairs.map((seat) => seat?.points ?? 0),
      told: this.reminders.results,
    };
    const kept = JSON.stringify(match);
    const gains = seats.flatMap(({ chair, player, won }): Gain[] =>
      player ? [{ uid: player.uid, amount: this.room.level ? won : points[chair - 1]! }] : [],
    );
    try {
      this.room.server.keptRooms.keepRound(this.room, { round: this.log.take(), gains, kept, matchIsOver });
    } catch (error) {
      logError(`A round in room ${this.id} can't be kept`, error);
      return false;
    }
    this.kept = kept;
    this.#snapshot = snapshot;
    this.usedUp = [];
    for (const seat of seats) seat.roundKept(points[seat.chair - 1]!);
    return true;
  }
}

const find = (moves: Readonly<Record<string, Move>> | undefined, id: string): Move | null =>
  moves && Object.hasOwn(moves, id) ? moves[id]! : null;
