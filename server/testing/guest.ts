import type { VirtualClock } from "#engine/core/virtual-clock";
import { type Body, decodeReply, encodeRequest, type NetMessage } from "#protocol/codec";
import { type Connection, connectionPair } from "#protocol/connection";
import { ErrNo, type MessageId, NetId } from "#protocol/const";
import type { Answer } from "../game";
import type { GameServer } from "../game-server";

/** Slower than any bot. */
const THINKING_MS = 2000;

/** Why the server doesn't do what it was asked for. */
function refusalIn({ netId, data }: NetMessage): string | null {
  if (netId === NetId.S2C_ERROR) return JSON.stringify(data);
  const { code, msg } = data ?? {};
  return typeof code === "string" && code !== ErrNo.OK && msg ? msg : null;
}

/** A client without a screen: says what it's told to say and remembers what it hears. */
export class Guest {
  heard: NetMessage[] = [];
  isCut = false;
  readonly line: Connection;

  constructor(
    server: GameServer,
    private readonly clock: VirtualClock,
    readonly name = "",
    private readonly advise: (name: string) => Answer | null = () => null,
    /** where the guest calls from */
    address = "",
  ) {
    const [here, there] = connectionPair((run) => void clock.after(0, run));
    this.line = here;
    here.onMessage = (frame) => void this.heard.push(decodeReply(frame));
    here.onClose = () => void (this.isCut = true);
    server.accept(there, address);
  }

  say(id: MessageId, body: Body = {}): void {
    this.line.send(encodeRequest(id, body));
  }

  /** From now on the guest plays alone: gets ready for each round, and answers whatever the table asks. */
  playAlone(): this {
    this.clock.every(THINKING_MS, () => {
      const answer = this.advise(this.name);
      if (answer) this.say(...answer);
    });
    return this;
  }

  /** From now on the guest's device tells that it's awake, as every client does. */
  stayAwake(): this {
    this.clock.every(4000, () => this.say(NetId.C2S_HEARTBEAT));
    return this;
  }

  /** The body of the last message with this id. */
  last(id: MessageId): Body | undefined {
    return this.heard.findLast(({ netId }) => netId === id)?.data ?? undefined;
  }

  /** Says something and waits for the answer. */
  async ask(id: MessageId, body: Body, answer: MessageId): Promise<Body> {
    const before = this.heard.length;
    this.say(id, body);
    return this.#wait(answer, before, before);
  }

  /** Waits for a message that may have come already. */
  hear(id: MessageId): Promise<Body> {
    return this.#wait(id, 0, this.heard.length);
  }

  /** A refusal ends the wait: its text says more than that nothing else has come. */
  async #wait(id: MessageId, from: number, refusedFrom: number): Promise<Body> {
    const found = () => this.heard.findLast(({ netId }, i) => i >= from && netId === id);
    const refusal = () => this.heard.slice(refusedFrom).map(refusalIn).find(Boolean);
    await this.clock.until(() => found() ?? refusal(), `${this.name} hears ${id}`);
    // What belongs to a refusal comes with it.
    if (!found()) await this.clock.run(10);
    const answer = found();
    if (!answer) throw new Error(`${this.name} is refused before hearing ${id}: ${refusal()}`);
    return answer.data ?? {};
  }

  async logIn(password = "secret"): Promise<Body> {
    const body = { account: this.name, password, token: "", channel: "", lon: 112.9, lat: 28.2 };
    return this.ask(NetId.C2S_LOGIN, body, NetId.S2C_JOIN_ROOM_NEED);
  }

  async register(password = "secret"): Promise<this> {
    await this.ask(NetId.C2S_REGISTER, { account: this.name, password }, NetId.S2C_REGISTER);
    await this.logIn(password);
    return this;
  }
}
