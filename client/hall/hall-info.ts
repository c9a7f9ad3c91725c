import { LoginInfo } from "#client/session/login-info";
import type { OfferedProduct } from "#protocol/bodies/lobby";

/** What lobby and tables know of a player who has run out of gold. */
class Bankruptcy {
  /** How often the player may still ask for relief. */
  reliefCount = 0;
  /** What the last notice of bankruptcy offered, and the pack for who went down a level. */
  products: readonly OfferedProduct[] = [];
  gift_id_relegation = 0;
}

export const HallInfo = new Bankruptcy();

LoginInfo.dispatch.on(HallInfo, LoginInfo.Event.NEW_PLAYER, () => Object.assign(HallInfo, new Bankruptcy()));
