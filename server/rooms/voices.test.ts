/*
 * Puts the voice service through real requests, under a virtual clock and with one fake player who
 * is connected whatever the number asked for. Each test starts a fresh service, posts clips
 * through a helper that gives back their address, and fetches or looks them up by it. Between them
 * they cover content, the time a bad form takes, which clips are pushed out, and the memory they
 * leave.
 */
import { expect, it } from "vitest";
import { VirtualClock } from "#engine/core/virtual-clock";
import { collectGarbage } from "#engine/testing";
import { ServerPath } from "#protocol/const";
import type { Player } from "../player";
import { Voices } from "./voices";

function start() {
  const voices = new Voices(
    new VirtualClock(),
    () => ({ line: () => {}, voiceToken: "t" }) as unknown as Player,
  );
  const serve = async (path: string, init?: RequestInit): Promise<Response> =>
    (await voices.serve(new Request(`http://server${path}`, init), path))!;
  const say = async (uid: number, said: number | string): Promise<string> => {
    const body = new FormData();
    body.set("uid", `${uid}`);
    body.set("token", "t");
    // A number stands for so many zero bytes after the four letters by which the service knows an
    // Ogg file.
    body.set("file", new Blob(["OggS", typeof said === "string" ? said : new Uint8Array(said)]));
    return (await (await serve(ServerPath.voice, { method: "POST", body })).json()).url;
  };
  return { voices, serve, say };
}

it("a voice is taken whatever is in it", async () => {
  const { serve, say } = start();
  const said = "\r\n\r\n--\r\n".repeat(1000);
  const heard = await serve(await say(1, said));
  expect(await heard.text()).toBe(`OggS${said}`);
});

const field = (more: string) => `Content-Disposition: form-data; name=""${more}\r\n`;

it.each([
  ["empty files", "-", `\r\n\r\n---\r\n${field('; filename=""')}`],
  ["lines before a field", "-", "a:\r\n"],
  ["what is nearly its boundary", "a".repeat(8000), `\r\n${"a".repeat(7999)}`],
])("a form full of %s holds up nobody", async (_, boundary, filling) => {
  const { serve } = start();
  // repeat drops the fraction: 1,900,000 / 8001 gives 237 fillings.
  const content = field("") + filling.repeat(1_900_000 / filling.length);
  const body = `--${boundary}\r\n${content}\r\n\r\n--${boundary}--\r\n`;
  const headers = { "Content-Type": `multipart/form-data; boundary=${boundary}` };
  const times = [];
  for (let i = 0; i < 3; i++) {
    const began = performance.now();
    await serve(ServerPath.voice, { method: "POST", headers, body }).catch(() => {});
    times.push(performance.now() - began);
  }
  // On a busy machine each may take long by chance.
  expect(Math.min(...times)).toBeLessThan(100);
});

/** What is over goes bit by bit. */
async function memory(): Promise<number> {
  for (let i = 0; i < 3; i++) await collectGarbage();
  return process.memoryUsage().arrayBuffers;
}

// Three clips of 1,900,004 bytes fit into a player's 6,000,000, four don't; short ones stop at 50
// clips. Without the limit for each player, 27 long clips would pass 50,000,000 in all and push
// out the first player's.
it.each([
  ["long", 1_900_000, 26, 3],
  ["short", 100, 60, 50],
])("a player's many %s voices push out only their own", async (_, length, said, left) => {
  const { voices, say } = start();
  const anns = await say(1, length);
  const bobs = [];
  for (let i = 0; i < said; i++) bobs.push(await say(2, length));
  const kept = bobs.filter((address) => voices.isOf(2, address));
  expect([voices.isOf(1, anns), kept]).toEqual([true, bobs.slice(-left)]);
});

it("a voice that is pushed out takes no memory, even where somebody reads it, who doesn't take half for all", async () => {
  const { serve, say } = start();
  const readers = [];
  const before = await memory();
  for (let i = 0; i < 20; i++) {
    const reader = (await serve(await say(1, 1_900_000))).body!.getReader();
    await reader.read();
    readers.push(reader);
  }
  // Twenty clips are 38 MB, the three that may stay 5.7 MB.
  expect((await memory()) - before).toBeLessThan(10_000_000);
  await expect(readers[0]!.read()).rejects.toThrow();
});
