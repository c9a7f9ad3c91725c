import { Seats } from "#client/table/seats";
import { Label } from "#engine";
import type { TrickMessages } from "../messages";
import { ScoreBoard } from "./score-board";
import { SheddingTable } from "./shedding-table";
import { TrickPoints } from "./trick-points";

/** From the middle of the player's own portrait: its outer side touches the edge of the screen. The place stands beside it. */
const OWN = { seal: 44, place: -14 };

/** The table of a game in which the tricks bring points. */
export abstract class TrickTable<Room = unknown, Params extends object = object> extends SheddingTable<
  Room,
  Params
> {
  abstract readonly messages: TrickMessages;

  /** The hand lies in columns, the highest ones at the left. */
  protected override readonly movesX: number = 246;

  /** What everybody has. */
  get board(): ScoreBoard {
    return this.node.need("boards/scores", ScoreBoard);
  }
  /** What lies in the trick. */
  get points(): TrickPoints {
    return this.node.need("boards/points", TrickPoints);
  }

  /** Four players make two teams: those who sit opposite each other. */
  get areTeams(): boolean {
    return false;
  }

  /** Partners wear the same seal, at tables that have them. */
  showTeam(seat: number, team: number | null): void {
    const { node } = this.part(Seats).players.get(seat)!;
    if (seat === 0 && team !== null) node.need("place").x = OWN.place;
    for (const one of [0, 1]) {
      const seal = node.find(`team${one}`);
      if (!seal) continue;
      seal.active = one === team;
      if (seat === 0) seal.x = OWN.seal;
    }
  }

  /** Whoever is out has a place, and its name on the portrait. */
  showPlace(seat: number, name: string): void {
    const place = this.part(Seats).players.get(seat)!.node.need("place");
    place.active = name !== "";
    place.need("text", Label).string = name;
  }
}
