import { Drawing } from "#client/framework/drawing";
import type { Sums } from "../rules/playback";

/** What the player has won, with the names of their rows. */
export interface SumsView extends Sums {
  kinds: readonly string[];
}

/** Where it is told. */
export class SSSSums extends Drawing<SumsView> {}
