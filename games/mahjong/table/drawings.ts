/** What the scene draws from data. */
import { Drawing } from "#client/framework/drawing";
import { ClipPlayer } from "#engine";
import type { Choice, Way } from "./choices";
import type { LaidTile } from "./laid-tiles";
import type { Bird } from "./result";
import type { Waiting } from "./waiting";

export class MjChoices extends Drawing<readonly Choice[]> {}

export class MjWays extends Drawing<readonly Way[]> {}

export class MjWaiting extends Drawing<Waiting> {}

/** What points at the last discard. */
export class MjLastDiscard extends Drawing<LaidTile> {}

/** Whatever has a clip "appear" comes with it, once. */
export class Appearing<Facts> extends Drawing<Facts> {
  override show(facts: Facts | null): void {
    super.show(facts);
    for (const player of this.content?.componentsBelow(ClipPlayer) ?? []) player.play("appear");
  }
}

/** What is turned up for the winners (鸟). */
export class MjBirds extends Appearing<readonly Bird[]> {}

/** Single tiles that everybody is to see. */
export class MjShownTiles extends Drawing<readonly number[]> {}
