/*
 * Checks how a scene answers server messages that lead into a room, and how the records after a
 * login are stored. Each case puts a message straight into the delegate with `hear`, then reads
 * the session records, the pause flag or the texts on the stage. The setup has to let the scene's
 * listener start first, because its handlers are registered only then.
 */
import loaders from "virtual:bundles";
import { beforeEach, describe, expect, it } from "vitest";
import { HostConfig } from "#client/config/host-config";
import { startMessages } from "#client/messages/testing";
import { LoginInfo } from "#client/session/login-info";
import { PropInfo } from "#client/session/prop-info";
import { RoomDoor } from "#client/start/room-door";
import { bundles, TextWidget } from "#engine";
import { startStage } from "#engine/testing";
import { MainIDGame, type MessageId, NetId } from "#protocol/const";
import { PlayerNews } from "./player-news";
import { type PartClass, SceneListener } from "./scene-listener";

class Listener extends SceneListener {
  /**
   * PlayerNews declares no join answers, so the room cases below depend on RoomDoor being in this
   * list.
   */
  static override readonly parts: readonly PartClass[] = [PlayerNews, RoomDoor];
}

let stage: ReturnType<typeof startStage>;
let messages: ReturnType<typeof startMessages>;
const hear = (id: MessageId, body: object) => messages.delegate.emit(id, body);

beforeEach(async () => {
  bundles.register({ resources: loaders.resources! });
  await bundles.load("resources");
  stage = startStage();
  messages = startMessages(stage.clock);
  // These records belong to no stage, so they are cleared here lest one case's values reach the
  // next.
  HostConfig.forget();
  LoginInfo.forgetPlayer();
  stage.scene.addComponent(Listener);
  stage.clock.advance(20);
});

const texts = () => stage.scene.componentsBelow(TextWidget).map(({ string }) => string);

describe("an answer that leads to a room", () => {
  it("says why a player is refused, and changes nothing else", async () => {
    LoginInfo.wx_roomid = 123456;
    hear(NetId.S2C_PDK_JOIN_ROOM, { code: "r2", msg: "房间不存在" });
    await stage.clock.until(() => texts().includes("房间不存在"));
    expect([LoginInfo.roomInfo, LoginInfo.wx_roomid]).toEqual([null, 123456]);
    expect(messages.controller.pauseDispatchMessage).toBe(false);
  });

  // The first two replies carry 6 outside and another type inside; the DDZ text that each case
  // waits for shows that the inner type wins. The third has no inner object, so its own type
  // counts.
  it.each([
    ["the room's", { roomInfo: { main_type: MainIDGame.GT_DOU_DI_ZHU, sub_type: 1 }, main_type: 6 }],
    ["the gold room's", { cnf: { game_type: MainIDGame.GT_DOU_DI_ZHU, sub_type: 1 }, main_type: 6 }],
    ["its own", { main_type: MainIDGame.GT_DOU_DI_ZHU, sub_type: 1 }],
  ])("goes to the game by %s types; a game that can't be loaded lets messages go on", async (_, reply) => {
    hear(NetId.S2C_DDZ_JOIN_ROOM, reply);
    expect(LoginInfo.roomInfo).toBe(reply);
    // Dispatch is already held when `hear` returns. The failed load has to release it and drop the
    // room again, or later messages would keep waiting.
    expect(messages.controller.pauseDispatchMessage).toBe(true);
    await stage.clock.until(() => texts().includes("网络连接失败，请退出重试......DDZ"));
    expect(messages.controller.pauseDispatchMessage).toBe(false);
    expect(LoginInfo.roomInfo).toBeNull();
  });
});

describe("the records of a login", () => {
  it("come from the channel's configuration as far as it says something", () => {
    // A 0 in the configuration counts as nothing said, so this 10 survives it.
    LoginInfo.game_continue_time = 10;
    hear(NetId.S2C_CHANNEL_ROOM_CNF, {
      game_continue_time: 0,
      relief_cfg: { relief_limit: 3000 },
      invite_award: { bind_gift: [{ award_num: 5, award_name: "钻石" }] },
    });
    expect([LoginInfo.game_continue_time, HostConfig.pochanGold, LoginInfo.inviteAward]).toEqual([
      10,
      3000,
      "5钻石",
    ]);
    // Both awards are present: the gift is stored first, then the currency's 8 replaces it.
    hear(NetId.S2C_CHANNEL_ROOM_CNF, {
      invite_award: { bind_gift: [{ award_num: 5, award_name: "钻石" }] },
      ot_bind_config: { currencies: [{ max: 8, currency_id: 2 }] },
    });
    expect([LoginInfo.inviteAward, LoginInfo.currency_id]).toEqual([8, 2]);
  });

  it("keep the chosen skins when the player's record has none that can be read", () => {
    const user = { uid: 1, sex: 1, card: 0, gold: 0, invite_id: 0, novice: 0 };
    hear(NetId.S2C_LOAD_USER_DATA, { ...user, skin: '{"bg":2301}' });
    // The lone brace is no valid JSON. Gold still becomes 7, because the record is stored before
    // its skins are parsed.
    hear(NetId.S2C_LOAD_USER_DATA, { ...user, gold: 7, skin: "{" });
    expect([LoginInfo.userData?.gold, PropInfo.propSkin?.bg]).toEqual([7, 2301]);
  });
});
