/** What the scene draws from data. */
import { Drawing } from "#client/framework/drawing";
import type { Choice, Way } from "./choices";
import type { LaidTile } from "./laid-tiles";
import type { Bird } from "./result";
import type { Waiting } from "./waiting";

export class MjChoices extends Drawing<readonly Choice[]> {}

export class MjWays extends Drawing<readonly Way[]> {}

export class MjWaiting extends Drawing<Waiting> {}

/** What points at the last discard. */
export class MjLastDiscard extends Drawing<LaidTile> {}

/** What is turned up for the winners (鸟). */
export class MjBirds extends Drawing<readonly Bird[]> {}

/** Single tiles that everybody is to see. */
export class MjShownTiles extends Drawing<readonly number[]> {}
