import type { Timer } from "#engine/core/clock";
import { NetId } from "#protocol/const";
import type { Answer, Table } from "#server/game";
import { Refusal } from "#server/read";
import { pointsOf } from "../../shared/poker/cards";
import type { SdhVote } from "../messages";
import { Grade } from "../rules/scoring";
import { SDH_Global } from "../rules/sdh-global";
import type { Finish } from "./result";
import type { Tricks } from "./tricks";

const MOST_REQUESTS = 2;
/** So many of the others have to agree. */
const NEEDED = 2;
const SECONDS = 15;
/** For answers on their way. */
const GRACE_SECONDS = 1;
/** For practice partners, after the last of the people. */
const PARTNER_SECONDS = 3;

/** In all packs of the family. */
const ALL_POINTS = 200;

/** The banker asks the others to end the round. The game rests until they have answered. */
export class Surrender {
  requests = 0;
  #answers = new Map<number, boolean>();
  #others: readonly number[];
  #end: Timer | null = null;

  constructor(
    private readonly table: Table,
    private readonly tricks: Tricks,
    private readonly end: (finish: Finish) => void,
  ) {
    const { banker } = tricks.round;
    this.#others = table.seats().flatMap(({ chair }) => (chair === banker + 1 ? [] : [chair]));
  }

  get isRunning(): boolean {
    return this.#end !== null;
  }
  get mayAsk(): boolean {
    return !this.isRunning && this.requests < MOST_REQUESTS;
  }

  get vote(): SdhVote {
    const asked = this.#asked;
    return {
      agree_count: this.#count(true),
      total_count: this.#others.length,
      asked,
      timeout: Math.max(0, ...asked.map((chair) => this.table.asked(chair)!.secondsLeft)),
    };
  }

  get #asked(): readonly number[] {
    return this.#others.filter((chair) => this.table.asked(chair));
  }

  ask(): void {
    const { table } = this;
    this.requests++;
    this.#answers.clear();
    table.stopAsking();
    for (const chair of this.#others)
      table.tellOne(chair, NetId.S2C_SDH_REQUEST_SURRENDER, { timeout: SECONDS });
    this.#askNext();
    table.tell(NetId.S2C_SDH_SURRENDER_RESULT, this.vote);
  }

  /** The people decide first: practice partners answer what they leave open. */
  #askNext(): void {
    const { table } = this;
    const silent = this.#others.filter((chair) => !this.#answers.has(chair));
    const people = silent.filter((chair) => !table.seat(chair).bot);
    const seconds = people.length ? SECONDS : PARTNER_SECONDS;
    for (const chair of people.length ? people : silent)
      table.ask(chair, { moves: [NetId.C2S_SDH_SURRENDER_RESULT], seconds });
    this.#end?.stop();
    this.#end = table.after((this.vote.timeout + GRACE_SECONDS) * 1000, () => this.#timeIsUp());
  }

  answer(chair: number, isAgreed: boolean): void {
    if (!this.isRunning || this.#answers.has(chair)) throw new Refusal();
    this.#answers.set(chair, isAgreed);
    this.#goOn();
  }

  /** Who says nothing is against it. */
  #timeIsUp(): void {
    for (const chair of this.#asked) this.#answers.set(chair, false);
    this.table.stopAsking();
    this.#goOn();
  }

  #goOn(): void {
    const isAgreed = this.#count(true) >= NEEDED;
    const isOver = isAgreed || this.#others.length - this.#count(false) < NEEDED;
    if (!isOver && !this.#asked.length) this.#askNext();
    this.table.tell(NetId.S2C_SDH_SURRENDER_RESULT, this.vote);
    if (isOver) this.#over(isAgreed);
  }

  #over(isAgreed: boolean): void {
    this.stop();
    this.table.stopAsking();
    if (isAgreed) this.end({ end_type: SDH_Global.END_TYPE_APPLY_SURRENDER, grade: this.#grade });
    else {
      this.table.tell(NetId.S2C_SDH_SURRENDER_REFUSE, {});
      this.tricks.ask();
    }
  }

  /** How the round ends for a banker who is let off. */
  get #grade(): number {
    return Math.min(Grade.垮庄, this.tricks.grade());
  }

  stop(): void {
    this.#end?.stop();
    this.#end = null;
  }

  #count(answer: boolean): number {
    return [...this.#answers.values()].filter((one) => one === answer).length;
  }

  /** A bot agrees when the others can hardly get more out of the round. */
  choose(): Answer {
    const { caught, round } = this.tricks;
    const played = [...round.tricks.flatMap(({ plays }) => plays.flat()), ...round.plays.flat()];
    const left = ALL_POINTS - pointsOf(played);
    const agreed = this.tricks.grade(caught + left / 2) >= this.#grade;
    return [NetId.C2S_SDH_SURRENDER_RESULT, { agreed }];
  }
}
