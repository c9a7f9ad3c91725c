import type { Clock, Timer } from "#engine/core/clock";
import type { Random } from "#games/shared/random";
import type { BodyOf } from "#protocol/bodies";
import { type Body, encodeJsonReply, encodeReply } from "#protocol/codec";
import { type MessageId, NetId, RoomType } from "#protocol/const";
import type { Move, Play, Table } from "./game";
import { settle } from "./gold";
import { MatchLog } from "./match-log";
import { Questions } from "./questions";
import { option, Refusal } from "./read";
import type { Room } from "./room";
import type { Sitter } from "./sitter";

/** How long answers take, in milliseconds if not said otherwise. */
const TIMES = {
  /** seconds for a usual answer at a gold table, and what the clocks show where there is no limit */
  answerSeconds: 15,
  /** on top of a limit, for the way to the player and the animations there */
  grace: 3000,
  /** how long a bot thinks, and how much longer at most */
  thinking: 800,
  hesitating: 900,
  /** before the server answers for a player on auto-play */
  auto: 1000,
};
/** Seconds that a private room may give for an answer. */
const LIMITS = { least: 5, most: 300 };
/** Who was put on auto-play more often than this in a round stays there. */
const MOST_LAPSES = 2;

/** `status` of the auto-play message. */
const Auto = { OFF: 0, ON: 1, STAYS_ON: 2 } as const;

/** The rounds at one table, and what the room offers to the game that is played there. */
export class LiveTable implements Table {
  round = 0;
  playing = false;
  readonly log = new MatchLog();
  readonly play: Play;
  /** Seconds after which the server answers for a player; null when the room has no limit. */
  readonly limit: number | null;
  #roundEnds = false;
  #matchEnds = false;
  #timers = new Set<Timer>();
  #questions: Questions;

  constructor(
    private readonly room: Room,
    private readonly clock: Clock,
    readonly random: Random,
  ) {
    const { tuo_guan, auto_time } = room.options.params;
    if (room.level) this.limit = TIMES.answerSeconds;
    else if (option(tuo_guan) !== 1) this.limit = null;
    else this.limit = Math.min(LIMITS.most, Math.max(LIMITS.least, option(auto_time) || TIMES.answerSeconds));
    this.#questions = new Questions(
      clock,
      (chair, seconds) => this.#patience(chair, seconds),
      (chair) => this.#late(chair),
    );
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
    return this.#matchEnds || this.room.level !== null || this.round === this.options.rounds;
  }
  get seconds(): number {
    return this.limit ?? TIMES.answerSeconds;
  }

  seat(chair: number): Sitter {
    return this.room.sitter(chair);
  }
  seats(): Sitter[] {
    return this.room.sitters;
  }

  tell<Id extends MessageId>(id: Id, body: BodyOf<Id>): void {
    this.log.add(id, body);
    this.room.send(encodeJsonReply(id, body));
  }

  tellOne<Id extends MessageId>(chair: number, id: Id, body: BodyOf<Id>): void {
    this.seat(chair).player?.sendJson(id, body);
  }

  tellEach<Id extends MessageId>(id: Id, version: (chair: number) => BodyOf<Id>, open?: BodyOf<Id>): void {
    if (open) this.log.add(id, open);
    for (const { chair, player } of this.seats()) player?.sendJson(id, version(chair));
  }

  ask(chair: number, seconds = this.seconds): void {
    this.#questions.ask(chair, seconds);
  }
  stopAsking(): void {
    this.#questions.closeAll();
  }
  isAsked(chair: number): boolean {
    return this.#questions.has(chair);
  }

  after(ms: number, run: () => void): Timer {
    const timer = this.clock.after(ms, () => {
      this.#timers.delete(timer);
      this.#unasked(run);
    });
    this.#timers.add(timer);
    return timer;
  }

  record(): void {
    this.log.startReplay(this.room.replayStart());
  }

  endRound(points: readonly number[]): readonly number[] {
    const seats = this.seats();
    const gold = seats.map(({ profile }) => profile.gold);
    const gains = this.room.level ? settle(points, this.base, gold) : points;
    for (const [i, seat] of seats.entries()) seat.gain(gains[i]!);
    this.log.endRound(gains);
    this.#roundEnds = true;
    return gains;
  }

  endMatch(): void {
    this.#matchEnds = true;
  }

  /** Everybody is ready. */
  startRound(): void {
    this.round++;
    this.playing = true;
    this.log.startRound(this.clock.now());
    for (const seat of this.seats()) Object.assign(seat, { ready: false, auto: false, lapses: 0 });
    this.#unasked(() => this.play.deal());
  }

  /** A player's request that is the game's business. What comes when the round is over comes too late. */
  request(chair: number, id: string, body: Body): void {
    if (!this.playing) return;
    const find = (moves: Readonly<Record<string, Move>> = {}) =>
      Object.hasOwn(moves, id) ? moves[id] : null;
    const [free, answer] = [find(this.play.anytime), find(this.play.moves)];
    if (!free && !answer) return;
    try {
      if (free) free(chair, body);
      else {
        if (!this.isAsked(chair)) throw new Refusal("还没轮到您");
        this.#questions.answer(chair, () => answer!(chair, body));
      }
    } catch (error) {
      if (!(error instanceof Refusal && this.play.refused)) throw error;
      this.play.refused(chair, id, error.message);
    }
    this.#endRound();
  }

  /** The player switches auto-play. */
  setAuto(seat: Sitter, on: boolean): void {
    if (!this.playing || seat.auto === on) return;
    if (!on && seat.lapses > MOST_LAPSES) {
      seat.player?.send(NetId.S2C_AUTO_OPERATE, { index: seat.chair, status: Auto.STAYS_ON });
      return;
    }
    seat.auto = on;
    const status = on ? Auto.ON : Auto.OFF;
    this.room.send(encodeReply(NetId.S2C_AUTO_OPERATE, { index: seat.chair, status }));
    this.#questions.askAgain(seat.chair);
  }

  /** Nothing happens here any more. */
  stop(): void {
    this.playing = false;
    this.#questions.closeAll();
    for (const timer of this.#timers) timer.stop();
    this.#timers.clear();
  }

  #patience(chair: number, seconds: number): number | null {
    const seat = this.seat(chair);
    if (seat.bot) return TIMES.thinking + this.random() * TIMES.hesitating;
    if (seat.auto) return TIMES.auto;
    return this.limit === null ? null : seconds * 1000 + TIMES.grace;
  }

  /** The seat's time is up: the server answers. */
  #late(chair: number): void {
    const seat = this.seat(chair);
    if (!seat.bot && !seat.auto) {
      seat.lapses++;
      this.setAuto(seat, true);
    }
    this.#unasked(() => {
      const [id, body] = this.play.choose(chair);
      this.#questions.answer(chair, () => this.play.moves[id]!(chair, body));
    });
  }

  /** Runs a part of the game that no player's request began. */
  #unasked(run: () => void): void {
    this.room.attempt(() => {
      run();
      this.#endRound();
    });
  }

  /** Closes the round after the game has told its result. */
  #endRound(): void {
    if (!this.#roundEnds) return;
    this.#roundEnds = false;
    this.stop();
    this.room.roundOver(this.isLastRound);
  }
}
