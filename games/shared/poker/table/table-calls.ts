import { BundleInfo, type BundleName } from "#client/config/bundle-info";
import { GameSound } from "#client/framework/game-sound";
import { GameTable } from "#client/table/game-table";
import { playGong } from "#client/table/gong";
import { Seats } from "#client/table/seats";
import { ClipPlayer, Component, Label, type Node } from "#engine";
import { showWovenName } from "./woven-name";

/** What players say at a poker table, and what bursts in over it. Once the table is gone, it's silent. */
export abstract class TableCalls extends Component {
  /** Bursts in over the middle. */
  words!: Node;

  /** The bundle with what players say in this game. */
  protected readonly voices: BundleName = BundleInfo.POKER;

  /** Completes when the words are gone. */
  protected async shout(words: string): Promise<void> {
    if (!this.isValid) return;
    this.words.need("", Label).string = words;
    this.words.active = true;
    showWovenName(false);
    if (!(await this.words.need("", ClipPlayer).played("burst"))) return;
    this.words.active = false;
    showWovenName(true);
  }

  /** A round begins. */
  begin(): void {
    playGong();
    void this.shout("开局");
  }

  /** The result is told. */
  end(hasWon: boolean): void {
    this.sound(hasWon ? "poker_win" : "poker_failue");
  }

  protected say(seat: number, words: string): void {
    if (!this.isValid) return;
    const sex = GameTable.instance!.part(Seats).playerData.get(seat)?.sex;
    this.sound(`${sex === 1 ? "new_man" : "new_woman"}/${words}`, this.voices);
  }

  protected sound(path: string, bundle: BundleName = BundleInfo.POKER): void {
    GameSound.playEffect(`res/sounds/${path}`, bundle);
  }
}
