import type { Clock } from "#engine";
import type { FetchBytes } from "./downloads";

/** So long without a byte, and the request is lost. */
const SILENCE_MS = 15_000;

/** By the device's own network, never from its memory. */
export const fetchBytes =
  (clock: Clock): FetchBytes =>
  async (address, most, heard) => {
    const lost = new AbortController();
    const listen = () => clock.after(SILENCE_MS, () => lost.abort());
    let silence = listen();
    const parts: Uint8Array<ArrayBuffer>[] = [];
    let length = 0;
    try {
      const response = await fetch(address, { cache: "no-store", signal: lost.signal });
      if (!response.ok) throw new Error(`${address} is answered with ${response.status}`);
      const reader = response.body!.getReader();
      for (let part = await reader.read(); !part.done; part = await reader.read()) {
        length += part.value.length;
        if (length > most) throw new Error(`${address} is longer than it may be`);
        parts.push(part.value);
        heard(length);
        silence.stop();
        silence = listen();
      }
    } finally {
      silence.stop();
      // What is not wanted any more need not come.
      lost.abort();
    }
    return new Uint8Array(await new Blob(parts).arrayBuffer());
  };
