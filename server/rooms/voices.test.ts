import { expect, it } from "vitest";
import { VirtualClock } from "#engine/core/virtual-clock";
import { ServerPath } from "#protocol/const";
import type { Player } from "../player";
import { Voices } from "./voices";

it.each([
  ["long", 1_900_000, 26, 3],
  ["short", 100, 60, 50],
])("a player's many %s voices push out only their own", async (_, length, said, left) => {
  const voices = new Voices(
    new VirtualClock(),
    () => ({ line: () => {}, voiceToken: "t" }) as unknown as Player,
  );
  const say = async (uid: number): Promise<string> => {
    const body = new FormData();
    body.set("uid", `${uid}`);
    body.set("token", "t");
    body.set("file", new Blob(["OggS", new Uint8Array(length)]));
    const request = new Request(`http://server${ServerPath.voice}`, { method: "POST", body });
    return (await (await voices.serve(request, ServerPath.voice))!.json()).url;
  };
  const anns = await say(1);
  const bobs = [];
  for (let i = 0; i < said; i++) bobs.push(await say(2));
  const kept = bobs.filter((address) => voices.isOf(2, address));
  expect([voices.isOf(1, anns), kept]).toEqual([true, bobs.slice(-left)]);
});
