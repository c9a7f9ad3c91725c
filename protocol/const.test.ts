import { afterEach, describe, expect, it, vi } from "vitest";
import { allGameDef, getGameNameWithType, getGameSceneNameWithType, NetId } from "./const";
import { netIdName } from "./net-id-name";

afterEach(() => vi.restoreAllMocks());

describe("message ids", () => {
  it.each([
    ["0333", "C2S_TEMP_LEAVE"],
    ["6013", "S2C_MATCH_SYNC"],
    ["0811", "S2C_SSS_SHOW_CARD_RESULT"],
    ["5300", "C2S_DATONGZI_CREATE_ROOM"],
    ["lgs2", "S2C_ROUND_GAME_LOG"],
    ["601", "C2S_RANK"],
    ["0601", undefined],
    ["9999", undefined],
  ])("%s is called %s", (id, name) => expect(netIdName(id)).toBe(name));

  it("gives two names to the ids that have always had them, and to no other", () => {
    const ids = Object.values(NetId);
    expect([ids.length, new Set(ids).size]).toEqual([1370, 1309]);
    expect(ids.filter((id) => !netIdName(id))).toEqual([]);
  });
});

describe("games", () => {
  it.each([
    [18, 33, "PHZ", "碰胡子"],
    [18, 19, "PaoHZ", "常德跑胡子"],
    [18, 9, "WHZ", "益阳歪胡子"],
    [24, 4, "sandaha", "二七王"],
    ["6", "5", "PDK", "二人跑得快十五张"],
    [2, 793, "MJ", "长沙麻将"],
  ])("%s, %s plays in %s and is called %s", (main, sub, scene, name) => {
    expect([getGameSceneNameWithType(main, sub), getGameNameWithType(main, sub)]).toEqual([scene, name]);
  });

  it("says so when a game has no scene", () => {
    const error = vi.spyOn(console, "error").mockReturnValue();
    expect([getGameSceneNameWithType(7, 4), getGameNameWithType(18, 7)]).toEqual([null, ""]);
    expect(error.mock.calls).toEqual([
      ["请在Const中配置GameIDSceneNameConfig 配置场景名字", 7, 4],
      ["请在Const中配置GameIDSceneNameConfig 中配置游戏名字", 18, 7],
    ]);
  });

  it("offers each game once as a friends' room and once for gold, with its own numbers", () => {
    expect(new Set(allGameDef.map((game) => [game.subID, game.room_type].join())).size).toBe(77);
    expect(allGameDef[44]).toEqual({
      ...{ name: "茶陵二七鬼", netID: "2498", mainID: 24, subID: 1112, sub_type: 112 },
      ...{ room_type: 2, sortID: 0, state: 1 },
    });
    expect(allGameDef[63 - 1]).toMatchObject({ name: "碰胡", netID: "4900", subID: 2004, sub_type: 13 });
  });
});
