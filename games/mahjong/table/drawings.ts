/** What the scene draws from data. */
import { Drawing } from "#client/framework/drawing";
import type { Choice, Way } from "./choices";
import type { Waiting } from "./waiting";

export class MjChoices extends Drawing<readonly Choice[]> {}

export class MjWays extends Drawing<readonly Way[]> {}

export class MjWaiting extends Drawing<Waiting> {}

/** Single tiles that everybody is to see. */
export class MjShownTiles extends Drawing<readonly number[]> {}
