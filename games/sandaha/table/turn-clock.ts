import { BundleInfo } from "#client/config/bundle-info";
import { GameSound } from "#client/framework/game-sound";
import { TimeClock } from "#client/table/time-clock";

/** The player's own clock: the last seconds can be heard, one by one. */
export class TurnClock extends TimeClock {
  /** So many seconds are left when it begins; 0 for never. */
  warnsFrom = 0;

  protected override timeReduce(): void {
    super.timeReduce();
    if (this.warnsFrom && this.leftTime <= this.warnsFrom)
      GameSound.playEffect("res/sounds/overtime", BundleInfo.SDH);
  }
}
