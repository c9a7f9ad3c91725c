import type { Body } from "#protocol/codec";
import type { RunningGame } from "../game";

/** What a game shows of itself to whoever comes to its table. */
export interface Look {
  room(): Body | undefined;
  seat(chair: number, viewer: number): Body | undefined;
  more(viewer: number): Body | undefined;
}

/** A table between two rounds, as each chair sees it. Chairs on which nobody sat have nothing. */
export interface Snapshot {
  room: Body;
  /** by viewer, then by chair */
  seats: Readonly<Record<number, Readonly<Record<number, Body>>>>;
  more: Readonly<Record<number, Body>>;
}

/** Takes a picture of the table as the end of a round has left it. */
export function snapshotOf(game: RunningGame, chairs: readonly number[]): Snapshot {
  const byChair = <T>(of: (chair: number) => T) =>
    Object.fromEntries(chairs.map((chair) => [chair, of(chair)]));
  return {
    room: game.room?.() ?? {},
    seats: byChair((viewer) => byChair((chair) => game.seat?.(chair, viewer) ?? {})),
    more: byChair((viewer) => game.more?.(viewer) ?? {}),
  };
}

/**
 * How the table looks: as in the picture, if there is one, or as the game says. Whoever has come since then finds what the
 * game says of a new chair.
 */
export const lookOf = (game: RunningGame, snapshot: Snapshot | null): Look => ({
  room: () => snapshot?.room ?? game.room?.(),
  seat: (chair, viewer) => snapshot?.seats[viewer]?.[chair] ?? game.seat?.(chair, viewer),
  more: (viewer) => snapshot?.more[viewer] ?? game.more?.(viewer),
});
