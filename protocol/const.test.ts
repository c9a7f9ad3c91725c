/*
 * Checks the tables that the constants module gathers: names of message ids, the declared games,
 * and the links between games, families, scenes and bundles. Most checks walk the real
 * declarations, so a new game or family is covered without a new case here.
 */
import { afterEach, describe, expect, it, vi } from "vitest";
import { allGameDef, gameByID, gameOf, getGameNameWithType, NetId } from "./const";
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
    // Each further name of an id adds one to this difference, so a new id that repeats an old
    // value by mistake changes the count.
    expect(ids.length - new Set(ids).size).toBe(61);
    expect(ids.filter((id) => !netIdName(id))).toEqual([]);
  });
});

describe("games", () => {
  it.each([
    [18, 33, "PHZ", "碰胡"],
    [18, 19, "PaoHZ", "常德跑胡子"],
    [18, 9, "WHZ", "益阳歪胡子"],
    [24, 4, "sandaha", "二七王"],
    ["6", "5", "PDK", "二人跑得快十五张"],
    [2, 793, "MJ", "长沙麻将"],
  ])("%s, %s plays in %s and is called %s", (main, sub, scene, name) => {
    expect([gameOf(main, sub)?.table.scene, getGameNameWithType(main, sub)]).toEqual([scene, name]);
  });

  // 18 and 7 are a known sub type, `OLDCDPHZ`, but no family declares a game for it.
  it("says so when a game has no scene", () => {
    const error = vi.spyOn(console, "error").mockReturnValue();
    expect(getGameNameWithType(18, 7)).toBe("");
    expect(error.mock.calls).toEqual([["请在Const中配置GameIDSceneNameConfig 中配置游戏名字", 18, 7]]);
  });

  it("are made and entered by messages that belong together", () => {
    const families = new Set(allGameDef.map(({ family }) => family));
    const names = [...families].map(({ createRoom, created, joined, rejoined }) =>
      [createRoom, created, joined, rejoined].map((id) => netIdName(id)),
    );
    // The `g` flag lets both ends go: `C2S_PHZ_CREATE_ROOM` becomes `PHZ`.
    const stems = names.map(([createRoom]) => createRoom!.replace(/^C2S_|_CREATE_ROOM$/g, ""));
    expect(names).toEqual(
      stems.map((family) => [
        `C2S_${family}_CREATE_ROOM`,
        `S2C_${family}_CREATE_ROOM`,
        `S2C_${family}_JOIN_ROOM`,
        `S2C_${family}_JOIN_ROOM_AGAIN`,
      ]),
    );
    // Two families that share one set of messages would pass the comparison above and fail here.
    expect(new Set(stems).size).toBe(families.size);
  });

  it("have a client number of their own", () => {
    expect(new Set(allGameDef.map(({ subID }) => subID)).size).toBe(allGameDef.length);
  });

  it("are variants of a game of their own family that is none itself", () => {
    const variants = allGameDef.filter(({ variantOf }) => variantOf !== null);
    expect(variants.length).toBeGreaterThan(0);
    // A variant of a variant fails here, and so does a number that no game has.
    for (const { family, variantOf } of variants)
      expect(gameByID(variantOf!)).toMatchObject({ variantOf: null, mainID: family.mainID });
  });

  it("need the bundle that all games share, the one of their type, and their own", () => {
    // The mahjong and phz bundles appear twice because the pack of the type and that of the table
    // name the same bundle.
    const packs = (main: number, sub: number) => gameOf(main, sub)!.table.packs.map(({ bundle }) => bundle);
    expect([packs(2, 1), packs(34, 1), packs(18, 9)]).toEqual([
      ["game", "mahjong", "mahjong"],
      ["game", "poker", "sss"],
      ["game", "phz", "phz"],
    ]);
  });
});
