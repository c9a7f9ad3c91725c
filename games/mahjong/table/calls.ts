import { BundleInfo } from "#client/config/bundle-info";
import { GameSound } from "#client/framework/game-sound";
import { burst } from "#client/table/burst";
import { Component, Label } from "#engine";

/** The table's own sounds. */
type TableSound = "audio_card_out" | "sound_yxks" | "deal" | "hu_pai_guang" | "goldRain" | "win" | "lose";

/** Where what concerns everybody is called: after the four seats. */
export const MIDDLE_CALL = 4;

/** What players say about their tiles: a word in front of the seat, and a voice. */
export class MjCalls extends Component {
  /** Bursts in before a seat. Completes when it has gone, or another call has taken its place. */
  async call(seat: number, words: string): Promise<void> {
    const node = this.node.need(`words${seat}`);
    node.need("", Label).string = words;
    await burst(node);
  }

  /** `name` is that of a tile or of what is done with it. */
  say(sex: number | undefined, name: string | number): void {
    GameSound.playEffect(`res/sounds/${sex === 1 ? "m" : "w"}/${name}`, BundleInfo.MAHJONG);
  }

  play(name: TableSound): void {
    GameSound.playEffect(`res/sounds/${name}`, BundleInfo.MAHJONG);
  }
}
