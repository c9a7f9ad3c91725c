/** For tests: a message layer that begins anew, with a server that the test plays. */
import { director } from "#engine";
import { VirtualClock } from "#engine/core/virtual-clock";
import { decodeRequest, encodeJsonReply, type NetMessage } from "#protocol/codec";
import type { Connection } from "#protocol/connection";
import type { MessageId } from "#protocol/const";
import { SMessageController } from "./s-message-controller";
import { SMessageControllerDelegate } from "./s-message-controller-delegate";
import { surroundings } from "./surroundings";
import { dialLocal } from "./w-socket";

export class TestServer {
  /** False: nobody can connect. */
  up = true;
  /** The server's end of the last connection. */
  client: Connection | null = null;
  readonly received: NetMessage[] = [];

  /**
   * Sends the body as a JSON reply from the server's end. Somebody must have connected first:
   * until `accept` has let a client in, `client` is null and this throws.
   */
  send(netId: MessageId, body: object = {}): void {
    this.client!.send(encodeJsonReply(netId, body));
  }

  /**
   * An arrow function, because dialLocal gets it detached and calls it without the object. A new
   * connection replaces `client`, while `received` goes on growing across connections.
   */
  accept = (client: Connection): boolean => {
    if (!this.up) return false;
    client.onMessage = (frame) => this.received.push(decodeRequest(frame));
    this.client = client;
    return true;
  };
}

export function startMessages(clock = new VirtualClock()) {
  director.clock = clock;
  director.inBackground = false;
  // Has to come before getInstance, which would otherwise hand back the controller of the test
  // before.
  SMessageController.forget();
  const server = new TestServer();
  // Looked up at each attempt to connect, so it must be in place before the test calls `conn` or
  // `prepare`.
  surroundings.dial = dialLocal(server.accept);
  const controller = SMessageController.getInstance();
  return { clock, server, controller, delegate: SMessageControllerDelegate.getInstance() };
}
