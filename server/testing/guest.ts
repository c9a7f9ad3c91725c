import type { VirtualClock } from "#engine/core/virtual-clock";
import { type Body, decodeReply, encodeRequest, type NetMessage } from "#protocol/codec";
import { type Connection, connectionPair } from "#protocol/connection";
import { type MessageId, NetId } from "#protocol/const";
import type { Answer } from "../game";
import type { GameServer } from "../game-server";

/** Slower than any bot. */
const THINKING_MS = 2000;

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

  /** The body of the last message with this id. */
  last(id: MessageId): Body | undefined {
    return this.heard.findLast(({ netId }) => netId === id)?.data ?? undefined;
  }

  /** Says something and waits for the answer. */
  async ask(id: MessageId, body: Body, answer: MessageId): Promise<Body> {
    const before = this.heard.length;
    const found = () => this.heard.slice(before).find(({ netId }) => netId === answer);
    this.say(id, body);
    await this.clock.until(found, `${this.name} hears ${answer}`);
    return found()!.data ?? {};
  }

  /** Waits for a message that may have come already. */
  async hear(id: MessageId): Promise<Body> {
    await this.clock.until(() => this.last(id), `${this.name} hears ${id}`);
    return this.last(id)!;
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
