import type { RoomOptions } from "#server/game";

const SECONDS = 15;

/**
 * The `check` of games whose players agree on auto-play, but on no delay of their own: the number that their dialog sends
 * with it is none.
 */
export function withoutDelay(options: RoomOptions): void {
  if (options.params.tuo_guan === 1) options.seconds = SECONDS;
}
