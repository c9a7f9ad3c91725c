/*
 * Runs both ends of a `connectionPair` against a hand-driven queue, so that the test decides when
 * anything travels. Both ends write to one shared `heard`, which shows order across the two sides.
 */
import { describe, expect, it } from "vitest";
import { type Connection, connectionPair } from "./connection";

describe("a connection in one process", () => {
  it("carries messages in order until it is closed, and tells both ends once", () => {
    // Stands in for the clock: `later` only queues, and `arrive` runs the queue first in, first
    // out, including what is queued meanwhile.
    const underWay: (() => void)[] = [];
    const arrive = () => {
      while (underWay.length) underWay.shift()!();
    };
    const heard: string[] = [];
    const [client, server] = connectionPair((run) => underWay.push(run));
    const listen = (name: string, end: Connection) => {
      end.onMessage = (message) => heard.push(`${name} ${message}`);
      end.onClose = () => heard.push(`${name} closed`);
    };
    listen("client", client);
    listen("server", server);

    client.send(Uint8Array.of(1));
    client.send(Uint8Array.of(2));
    expect(heard).toEqual([]);
    arrive();
    server.send(Uint8Array.of(3));
    client.send(Uint8Array.of(4));
    client.close();
    client.send(Uint8Array.of(5));
    server.close();
    client.close();
    arrive();
    server.send(Uint8Array.of(6));
    arrive();
    // Messages 3 and 4 were under way when both ends closed, so neither is heard.
    expect(heard).toEqual(["server 1", "server 2", "client closed", "server closed"]);

    heard.length = 0;
    const [one, two] = connectionPair((run) => underWay.push(run));
    listen("one", one);
    listen("two", two);
    one.send(Uint8Array.of(7));
    one.close();
    // Message 7 was queued before the close, so it still reaches the open end first.
    arrive();
    expect(heard).toEqual(["one closed", "two 7", "two closed"]);
  });
});
