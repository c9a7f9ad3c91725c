import { PlayerNews } from "#client/online/player-news";
import type { BodyOf } from "#protocol/bodies";
import type { NetId } from "#protocol/const";
import type { GameTable } from "./game-table";
import { Readiness } from "./readiness";
import { Seats } from "./seats";

/** Gold that the player buys or is given shows at their seat, too. In a round, the seats tell what it brings. */
export class OwnGold extends PlayerNews {
  override netSyncUserData(data: BodyOf<typeof NetId.S2C_LOAD_USER_DATA>): void {
    super.netSyncUserData(data);
    const table = this.listener as GameTable;
    if (table.isReplay() || !table.isGold() || !table.part(Readiness).isBetween) return;
    const seats = table.part(Seats);
    seats.change(seats.self.chairID, { score: data.gold });
  }
}
