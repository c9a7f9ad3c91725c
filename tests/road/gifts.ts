import { LoginInfo } from "#client/session/login-info";
import type { startClient } from "./client";

type Road = Awaited<ReturnType<typeof startClient>>;

/** The player's gold and diamonds. */
export const purse = () => [LoginInfo.userData!.gold, LoginInfo.userData!.card];

/** Whoever doesn't sign in for the day sees where else there is gold. */
export async function skipSignIn(road: Road): Promise<void> {
  await road.tap("Sign/content/close");
  await road.tap("freeGold/content/close");
}

/** Takes what the game has just given. */
export async function takeGift(road: Road): Promise<void> {
  await road.text("恭喜获得");
  await road.tap("GetAward/content/sure");
  await road.clock.run(100);
}
