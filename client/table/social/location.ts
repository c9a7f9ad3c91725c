import { BundleInfo } from "#client/config/bundle-info";
import { DrawnDialog } from "#client/framework/dialogs/drawn-dialog";
import { Head } from "#client/framework/head";
import { Tools } from "#client/framework/tools";
import type { GamePlayerData } from "../game-player-data";
import type { GameTable } from "../game-table";
import { Seats } from "../seats";

/** Who sits at the table, by chair, and how far apart two of them are. */
export interface Distances {
  players: readonly (GamePlayerData | null)[];
  between: (one: number, other: number) => string;
}

/** Tells friends whether two of them play side by side. */
export class Location extends DrawnDialog<Distances> {
  static override __path = "res/prefabs/dialog/Location/Location";
  static override __bundle = BundleInfo.GAME;

  override setData(table: GameTable): this {
    const chairs = Array.from({ length: table.playerCount }, (_, i) => i + 1);
    const players = chairs.map((chair) => table.part(Seats).of(chair) ?? null);
    return this.show({ players, between: (one, other) => distance(players[one], players[other]) });
  }

  override show(distances: Distances): this {
    super.show(distances);
    const heads = this.content!.componentsBelow(Head);
    const players = distances.players.filter((player) => player !== null);
    for (const [i, { head }] of players.entries()) heads[i]!.setHeadImg(head);
    return this;
  }
}

type Place = Pick<GamePlayerData, "lon" | "lat">;

/** A device that doesn't tell its place is at 0 and 0. */
const isKnown = (place: Place | null | undefined): place is Place =>
  !!place && (place.lon !== 0 || place.lat !== 0);

export const distance = (one: Place | null | undefined, other: Place | null | undefined): string =>
  isKnown(one) && isKnown(other)
    ? `${Tools.getDistance(one.lon, one.lat, other.lon, other.lat).toFixed(2)}km`
    : "未知距离";
