/*
 * Checks the looks in `GamePropCfg` against the lobby's real bundle: what can be owned, the money
 * piles and both currencies need a name and a picture that the bundle holds. A table of examples
 * then pins how prop numbers sort into kinds. The bundle is loaded once, before the tests.
 */
import loaders from "virtual:bundles";
import { beforeAll, expect, it } from "vitest";
import { type Bundle, bundles } from "#engine";
import { PROP_NTYPE, PropNo } from "#protocol/const";
import { cloths, views } from "#server/economy/names";
import { GamePropCfg } from "./game-prop-cfg";

const { getPropType, getPropUICfgByID } = GamePropCfg;

let hall: Bundle;
beforeAll(async () => {
  bundles.register(loaders);
  hall = await bundles.load("hall");
});

it("all that can be owned has a name and a picture", () => {
  // Not all numbers of backgrounds are in use: those count that somebody sells.
  const isBackground = (id: number) => id >= PropNo.ePropHallBg0 && id <= PropNo.ePropZpGameBg5;
  const shown = [...Object.values(PropNo).filter((id) => !isBackground(id)), ...cloths, ...views];
  const piles = [1, 2, 3, 4, 5, 6, 7, 8].flatMap((size) => [
    GamePropCfg.getGoldCfgByID(size),
    GamePropCfg.getDiamondCfgByID(size),
  ]);
  const looks = [...shown.map(getPropUICfgByID), ...piles, ...[1, 2].map(GamePropCfg.getCurrencyCfgByID)];
  // A null look already fails on its name, so `look.icon` is not read from null.
  expect(looks.filter((look) => !look?.name || !hall.picture(look.icon))).toEqual([]);
  // Piles end at size 8, and currency 3 has no icon, so both give null.
  expect([GamePropCfg.getCurrencyCfgByID(3), GamePropCfg.getGoldCfgByID(9)]).toEqual([null, null]);
});

// Luck follows from the kind: `checkPrayIsZb` compares it with `PROP_PRAY`, so just the
// `ePropXiPai` row expects true.
it.each([
  [PropNo.ePropClock3, PROP_NTYPE.PROP_CLOCK, false],
  [PropNo.ePropHallBg7, PROP_NTYPE.PROP_HALLBG, false],
  [PropNo.ePropMjGameBg0, PROP_NTYPE.PROP_GAMEBG, false],
  [PropNo.ePropZpGameBg0, PROP_NTYPE.PROP_OTHER, false],
  [PropNo.ePropXiPai, PROP_NTYPE.PROP_PRAY, true],
  [PropNo.ePropJPQ, PROP_NTYPE.PROP_OTHER, false],
])("the prop %i is of kind %i; for luck: %s", (id, kind, luck) => {
  expect([getPropType(id), GamePropCfg.checkPrayIsZb(id)]).toEqual([kind, luck]);
});
