import { expect, it } from "vitest";
import { VirtualClock } from "#engine/core/virtual-clock";
import { ServerPath } from "#protocol/const";
import type { Player } from "../player";
import { Voices } from "./voices";

it("a player's many voices push out only their own", async () => {
  const voices = new Voices(
    new VirtualClock(),
    () => ({ line: () => {}, voiceToken: "t" }) as unknown as Player,
  );
  const say = async (uid: number): Promise<string> => {
    const body = new FormData();
    body.set("uid", `${uid}`);
    body.set("token", "t");
    body.set("file", new Blob(["OggS", new Uint8Array(1_900_000)]));
    const request = new Request(`http://server${ServerPath.voice}`, { method: "POST", body });
    return (await (await voices.serve(request, ServerPath.voice))!.json()).url;
  };
  const anns = await say(1);
  const bobs = [];
  for (let i = 0; i < 26; i++) bobs.push(await say(2));
  const kept = bobs.filter((address) => voices.isOf(2, address));
  expect([voices.isOf(1, anns), kept]).toEqual([true, bobs.slice(-3)]);
});
