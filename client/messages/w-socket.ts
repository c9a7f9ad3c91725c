import { director, reportError } from "#engine";
import { type Connection, connectionPair } from "#protocol/connection";
import { redact } from "#protocol/redact";

/** The client's end of a connection to the server, from the attempt on. */
export interface WSocket extends Connection {
  /** The server has answered. A close before that means that it can't be reached. */
  onOpen: () => void;
}

/** Begins a connection to an address. Nothing is reported before the caller has returned. */
export type Dial = (address: string) => WSocket;

/** Listeners that hear nothing. */
export const silence = (): Pick<WSocket, "onOpen" | "onMessage" | "onClose"> => ({
  onOpen() {},
  onMessage() {},
  onClose() {},
});

/** A connection over the network, as every browser makes it. */
export const dialServer: Dial = (address) => {
  let web: WebSocket;
  try {
    web = new WebSocket(address);
  } catch (error) {
    // No address, or a plain one on a secure page.
    reportError(`Websocket Addr ${address}`, error);
    const unreachable: WSocket = { ...silence(), send() {}, close() {} };
    director.clock.after(0, () => unreachable.onClose());
    return unreachable;
  }
  const socket: WSocket = {
    ...silence(),
    send: (message) => web.send(message),
    close() {
      if (!web.onclose) return;
      web.close();
      // The browser itself reports the end when the server has confirmed it: on a dead network after minutes.
      end();
    },
  };
  const end = () => {
    web.onopen = web.onmessage = web.onclose = null;
    socket.onClose();
  };
  web.binaryType = "arraybuffer";
  web.onopen = () => socket.onOpen();
  web.onclose = end;
  web.onmessage = ({ data }) => {
    if (data instanceof ArrayBuffer) return socket.onMessage(data);
    console.error("error buff", typeof data, redact(data));
    socket.close();
  };
  return socket;
};

/**
 * A server in the same process, for tests and for games without a network. `accept` gets the server's end of each
 * connection; when it returns false, the server can't be reached. Each message is so many milliseconds on its way.
 */
export const dialLocal =
  (accept: (client: Connection) => unknown, way = 0): Dial =>
  () => {
    const later = (run: () => void) => void director.clock.after(way, run);
    const [client, server] = connectionPair(later);
    const socket = Object.assign(client, { onOpen() {} });
    later(() => (accept(server) === false ? socket.close() : socket.onOpen()));
    return socket;
  };
