import type { Body } from "#protocol/codec";
import type { MessageId } from "#protocol/const";
import type { Prompts } from "../game";
import type { RoomClock } from "../rooms/room-clock";

/** A message as it was told. Kept as a text: the game goes on changing what it was made of. */
export interface Told {
  id: MessageId;
  text: string;
  at: number;
}

/** What players must be told again when they come back: what they were asked, and how the last round has ended. */
export class Reminders {
  #prompts = new Map<number, Told>();
  /** by chair */
  results: Record<number, Told[]> = {};
  #isResult = false;

  /** `results` are those that were told before a restart. Their clocks begin anew. */
  constructor(
    private readonly clock: RoomClock,
    private readonly prompts: Prompts | undefined,
    results: Record<number, Told[]>,
  ) {
    const at = clock.elapsed();
    for (const [chair, told] of Object.entries(results))
      this.results[Number(chair)] = told.map((one) => ({ ...one, at }));
  }

  /** What is told from now on, up to `resultEnds`, is a result. */
  resultBegins(): void {
    this.results = {};
    this.#isResult = true;
  }
  resultEnds(): void {
    this.#isResult = false;
  }
  roundBegins(): void {
    this.#prompts.clear();
    this.results = {};
  }

  #isPrompt(id: MessageId): boolean {
    return this.prompts?.messages.includes(id) ?? false;
  }

  /** Whether who comes back is told such a message again. */
  keeps(id: MessageId): boolean {
    return this.#isResult || this.#isPrompt(id);
  }

  add(chair: number, id: MessageId, body: Body): void {
    if (!this.keeps(id)) return;
    const told: Told = { id, text: JSON.stringify(body), at: this.clock.elapsed() };
    if (this.#isPrompt(id)) this.#prompts.set(chair, told);
    if (this.#isResult) this.results[chair] = [...(this.results[chair] ?? []), told];
  }

  /** What the seat was asked last. */
  last(chair: number): Told | undefined {
    return this.#prompts.get(chair);
  }

  /** The seat is no longer asked. */
  forget(chair: number): void {
    this.#prompts.delete(chair);
  }

  /** The last prompt that waits for the seat, as the seat records have it. */
  prompt(chair: number): Body | null {
    const told = this.#prompts.get(chair);
    return told ? { ...this.#again(told), cmd: told.id } : null;
  }

  result(chair: number): [MessageId, Body][] {
    return (this.results[chair] ?? []).map((told) => [told.id, this.#again(told, 1)]);
  }

  /**
   * What was told, with the time that is left now: at least so many seconds, if there were any. A result without time to
   * read it would be the last one.
   */
  #again({ text, at }: Told, least = 0): Body {
    const body: Body = JSON.parse(text);
    const seconds = this.prompts?.seconds;
    const passed = (this.clock.elapsed() - at) / 1000;
    if (seconds && body[seconds] > 0) body[seconds] = Math.max(least, Math.ceil(body[seconds] - passed));
    return body;
  }
}
