/*
 * Checks which game each poster of the `sdh` style opens, against a catalogue made of the games
 * with a gold room, all in the normal state. The cases vary the last game, then cut down the offer
 * to reach the fallbacks.
 */
import { describe, expect, it } from "vitest";
import { catalogueOf } from "#client/config/game-catalogue";
import { AllGameID, allGameDef, GameState, RoomType } from "#protocol/const";
import { gamesBehind, gameToOpen, HALL_POSTERS, type PosterGame } from "./posters";

const { SDH, PDK, BOPI, HZMJ, S27K } = AllGameID;
const allGoldCfg = allGameDef
  .filter(({ rooms }) => rooms.includes(RoomType.gold))
  .map(({ mainID, sub_type }, sortID) => ({ mainID, sub_type, sortID, state: GameState.normal }));
const offered = catalogueOf({ allGoldCfg }).allGoldGame;
/**
 * The last game has to come from this same catalogue: `gameToOpen` looks for it with `includes`,
 * which compares objects by identity.
 */
const record = (id: AllGameID) => offered.find(({ subID }) => subID === id);

describe("a poster", () => {
  // Each row ends with what the five posters open, in their order. After THL only the second
  // differs, because a poker family without a poster lies behind PDK.
  it.each([
    ["no game", undefined, [SDH, PDK, BOPI, HZMJ, S27K]],
    ["a variant", AllGameID.SDH_NS, [AllGameID.SDH_NS, PDK, BOPI, HZMJ, S27K]],
    ["a game without a poster", AllGameID.ZZEQG, [AllGameID.ZZEQG, PDK, BOPI, HZMJ, S27K]],
    ["the family's other game with a poster", S27K, [SDH, PDK, BOPI, HZMJ, S27K]],
    ["a small poker family", AllGameID.THL, [SDH, AllGameID.THL, BOPI, HZMJ, S27K]],
    ["mahjong", AllGameID.CSMJ, [SDH, PDK, BOPI, AllGameID.CSMJ, S27K]],
    ["zipai", AllGameID.YYWHZ, [SDH, PDK, AllGameID.YYWHZ, HZMJ, S27K]],
  ])("opens the last game of its own: after %s", (_, last, opened) => {
    const open = (poster: PosterGame) => gameToOpen(poster, offered, last && record(last))?.subID;
    expect(HALL_POSTERS.sdh.map(open)).toEqual(opened);
  });

  it("opens another game of its family when its own is not on offer, and nothing when none is", () => {
    // With CSMJ alone on offer, the HZMJ poster misses its own game and takes the first of its
    // family.
    const few = offered.filter(({ subID }) => subID === AllGameID.CSMJ);
    expect(gameToOpen(HZMJ, few, undefined)?.subID).toBe(AllGameID.CSMJ);
    expect([gameToOpen(SDH, few, undefined), gamesBehind(SDH, few)]).toEqual([undefined, []]);
  });
});
