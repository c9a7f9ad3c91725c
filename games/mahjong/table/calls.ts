import { BundleInfo } from "#client/config/bundle-info";
import { GameSound } from "#client/framework/game-sound";
import { ClipPlayer, Component, Label } from "#engine";

/** What players say about their tiles: a word in front of the seat, and a voice. */
export class MjCalls extends Component {
  /** Bursts in before a seat. */
  call(seat: number, words: string): void {
    const node = this.node.need(`words${seat}`);
    node.need("", Label).string = words;
    node.active = true;
    node.need("", ClipPlayer).play("burst", false, () => {
      node.active = false;
    });
  }

  /** `name` is that of a tile or of what is done with it. */
  say(sex: number | undefined, name: string | number): void {
    GameSound.playEffect(`res/sounds/${sex === 1 ? "m" : "w"}/${name}`, BundleInfo.MAHJONG);
  }

  /** A tile is laid on the table. */
  knock(): void {
    GameSound.playEffect("res/sounds/audio_card_out", BundleInfo.MAHJONG);
  }
}
