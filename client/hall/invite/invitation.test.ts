/*
 * Checks that the text sent to friends names the invite code only while its switch is on, whereas
 * the query of the link carries it either way.
 */
import { expect, it } from "vitest";
import { GameSwitchConfig } from "#client/config/game-switch-config";
import "#client/hall/dialog-list";
import { LoginInfo } from "#client/session/login-info";
import type { UserData } from "#protocol/bodies/login";
import { GameState, GameSwitchID } from "#protocol/const";
import { getShareData } from "./invitation";

it("friends are told a code only where they can enter it", () => {
  LoginInfo.userData = { uid: 100_007 } as UserData;
  const told = [GameState.normal, GameState.hide].map((state) => {
    GameSwitchConfig.setGameSwitchItems({ allBtnCfg: [{ id: GameSwitchID.eTuiJianGuan, state }] });
    return getShareData();
  });
  expect(told.map(({ query }) => query)).toEqual(Array(2).fill("inviteID=100007"));
  // The normal state comes first in the list, so the first text must hold the code and the second,
  // under hide, must not.
  expect(told.map(({ des }) => des.includes("100007"))).toEqual([true, false]);
});
