import { BundleInfo, type BundleName } from "#client/config/bundle-info";
import { GameSound } from "#client/framework/game-sound";
import { Backgrounds } from "#client/table/backgrounds";
import { burst } from "#client/table/burst";
import { GameTable } from "#client/table/game-table";
import { playGong } from "#client/table/gong";
import { Seats } from "#client/table/seats";
import { Component, Label, type Node, type Vec2, vec } from "#engine";
import type { PokerOutCardManager } from "./poker-out-card-manager";

/** Of words that name a play on the table, and how high they stand above its lower edge, in units of a card. */
const SMALL = 0.6;
const LOW = 24;

/** By how often the stake counts then. */
const BETS: Readonly<Record<number, string>> = { 1: "bujiabei", 2: "jiabei", 4: "chaojijiabei" };

interface Standing {
  cards?: PokerOutCardManager | null;
  isSmall?: boolean;
}

/** What players say at a poker table, and what bursts in over it. Once the table is gone, it's silent. */
export abstract class TableCalls extends Component {
  /** Bursts in over the middle. */
  words!: Node;

  /** The bundle with what players say in this game. */
  protected readonly voices: BundleName = BundleInfo.POKER;

  /** Where the words belong, while they stand at a play. A table may move them elsewhere at other times. */
  #home: Vec2 | null = null;

  /**
   * The words stand in the middle, or smaller on the lower edge of cards, whose ranks stay free. Completes when they are
   * gone.
   */
  protected async shout(words: string, { cards, isSmall = !!cards }: Standing = {}): Promise<void> {
    if (!this.isValid) return;
    const { node } = this;
    const home = this.#home ?? node.position;
    const at = cards && vec(cards.box.center.x, cards.box.y + LOW);
    node.position = at ? node.parent!.pointFrom(cards.node, at) : home;
    this.#home = at ? home : null;
    node.scale = isSmall ? SMALL : 1;
    this.words.need("", Label).string = words;
    GameTable.instance?.part(Backgrounds).showName(false);
    if (!(await burst(this.words))) return;
    GameTable.instance?.part(Backgrounds).showName(true);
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

  /** Somebody has chosen what the round counts, where players raise the stakes. */
  bet(seat: number, times: number): void {
    const words = BETS[times];
    if (words) this.say(seat, words);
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
