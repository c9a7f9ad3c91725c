/*
 * Checks what the button for a lucky shuffle tells about its price, and that it hides when its
 * switch says so. Owned props, prices and switches live in shared state, so a case fills them
 * before it builds the button, and the hooks empty them between cases.
 */
import { afterEach, beforeEach, expect, it } from "vitest";
import { GameSwitchConfig } from "#client/config/game-switch-config";
import { PropInfo } from "#client/session/prop-info";
import { instantiate, Label } from "#engine";
import { startStage } from "#engine/testing";
import { CurrencyNo, EffectiveMode, GameState, GameSwitchID } from "#protocol/const";
import { LuckyShuffle } from "./lucky-shuffle";

const { eCount, eDay, eFree } = EffectiveMode;
/**
 * Joins the owned prop to its price: both entries carry it.
 */
const ID = 3100;

beforeEach(() => PropInfo.clearInfo());
afterEach(() => GameSwitchConfig.setGameSwitchItems({ allBtnCfg: [] }));

// After the title come the mode, the number owned, and what is expected: the text, and whether the
// coin icon is on. The price of 20000 reads as 2万.
it.each([
  ["how often the player still can", eCount, 2, ["x2", false]],
  ["what it costs", eCount, 0, ["2万", true]],
  ["nothing to who need not count", eDay, 0, ["", false]],
  ["nothing when it's free", eFree, 0, ["", false]],
])("tells %s", (_, effective_mode, prop_count, told) => {
  const own = { id: 1, prop_id: ID, prop_name: "", prop_describe: "", prop_count, effective_mode };
  PropInfo.addProp([{ ...own, valid_seconds: 0, end_date: 0, create_date: 0 }]);
  PropInfo.prayInfo = [{ prop_id: ID, effective_mode, currency_id: CurrencyNo.eCurrencyGold, price: 20_000 }];
  const button = startStage().scene.addChild(instantiate(<LuckyShuffle />));
  expect([button.need("price/text", Label).string, button.need("price/icon").active]).toEqual(told);
});

it("is seen only where it's offered", () => {
  const id = GameSwitchID.eSrfxipai;
  GameSwitchConfig.setGameSwitchItems({ allBtnCfg: [{ id, state: GameState.hide }] });
  expect(startStage().scene.addChild(instantiate(<LuckyShuffle />)).active).toBe(false);
});
