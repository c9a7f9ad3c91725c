import { beforeEach, describe, expect, it } from "vitest";
import { UserConfig } from "#client/config/user-config";
import { SMessageControllerDelegate } from "#client/messages/s-message-controller-delegate";
import { LoginAPI } from "#client/online/login-api";
import { LoginInfo } from "#client/session/login-info";
import { GameTable } from "#client/table/game-table";
import { Seats } from "#client/table/seats";
import { director } from "#engine";
import { recordSounds } from "#engine/testing";
import { NetId } from "#protocol/const";
import type { Guest } from "#server/testing/guest";
import { startClient } from "./client";

let road: Awaited<ReturnType<typeof startClient>>;
let bob: Guest;
let sounds: string[];

beforeEach(async () => {
  road = await startClient();
  [bob] = (await road.server!.players("bob", "ann")) as [Guest, Guest];
  await road.logIn("ann");
  const room = await road.server!.openRoom([bob], { count_limit: 2, total_ju: 1 });
  LoginAPI.joinRoom(room);
  await road.scene("THL");
  await road.text("bob");
  sounds = recordSounds();
});

const reads = (text: string) => road.inspector.texts.some((seen) => seen.includes(text));
/** What is shown above the table, and what that leaves behind. */
const shown = () => director.scene!.need("EffectNode").children.map(({ name }) => name);
const say = async (msg_type: number, msg_value: string) => {
  bob.say(NetId.C2S_ROOM_CHAT, { msg_type, msg_value });
  await road.clock.run(200);
};

describe("players at a table", () => {
  it("say a phrase, which all hear at the speaker's seat, and show a face", async () => {
    await road.tap("right/chat/btn_n_news");
    await road.tap("Chat/content/words/content/2");
    await road.clock.run(100);
    expect(bob.last(NetId.S2C_ROOM_CHAT)).toEqual({ index: 2, msg_type: 0, msg_value: "2" });
    expect([reads("你的牌打的太好了"), shown(), sounds.at(-1)]).toEqual([
      true,
      ["words Player0"],
      "game/res/sounds/quickchat/w/2",
    ]);
    await road.tap("right/chat/btn_n_news");
    await road.tap("Chat/content/tabs/faces");
    await road.tap("Chat/content/faces/07");
    await say(1, "16");
    expect(shown()).toEqual(["words Player0", "face Player0", "face Player2"]);
    await road.clock.run(2000);
    expect(shown()).toEqual([]);
  });
});
