import { showMessage, showToast } from "#client/framework/dialogs/tell";
import { GameSound } from "#client/framework/game-sound";
import { Errand } from "#client/hall/errand";
import { HallNotice } from "#client/hall/marquee/hall-notice";
import { isOffered } from "#client/hall/offered";
import type { Handlers } from "#client/online/handlers";
import { LoginAPI } from "#client/online/login-api";
import { PropInfo } from "#client/session/prop-info";
import { Seats } from "#client/table/seats";
import { type Operations, TablePart } from "#client/table/table-part";
import { Component, instantiate, type Node, type Prefab, Signal, Tween, tween } from "#engine";
import type { OwnProp } from "#protocol/bodies/login";
import type { RoomReply } from "#protocol/bodies/rooms";
import { EffectiveMode, NetId, PropNo } from "#protocol/const";

const SLIDE_SECONDS = 0.3;

/** Where the scene shows the recorder: a button, and what it brings in from the right. */
export class RecorderPlace extends Component {
  /** What is told of a deck when so many of its cards have been seen: usually how many of each rank are left. */
  cells!: (deck: readonly number[], seen: readonly number[]) => readonly Prefab[];
  /** The cells lie on it. */
  content!: Node;

  #shown = "";

  show(deck: readonly number[], seen: readonly number[]): void {
    const text = `${deck.length}: ${[...seen].sort()}`;
    if (text === this.#shown) return;
    this.#shown = text;
    this.content.destroyChildren();
    for (const cell of this.cells(deck, seen)) this.content.addChild(instantiate(cell));
  }

  /** Between the rounds there is nothing to count. */
  hide(): void {
    Tween.stopAll(this.content);
    this.content.active = false;
    this.node.active = false;
    HallNotice.cover(this, false);
  }

  override onDestroy(): void {
    HallNotice.cover(this, false);
  }

  /** Slides the strip in, or out. It lies where news run otherwise. */
  slide(isIn: boolean): void {
    HallNotice.cover(this, isIn);
    const strip = this.content;
    const out = strip.parent!.width;
    if (isIn && !strip.active) strip.x = out;
    strip.active = true;
    Tween.stopAll(strip);
    tween(strip)
      .to(SLIDE_SECONDS, { x: isIn ? 0 : out }, "quadOut")
      .call(() => (strip.active = isIn))
      .start();
  }
}

/**
 * Tells in gold rooms how many cards of each rank are still out. It is a thing that players own: for a time, or for so
 * many rounds, and then each use is theirs to decide. A game calls `count` whenever it draws its round.
 */
export class CardRecorder extends TablePart {
  override get handlers(): Handlers {
    return {
      [NetId.S2C_USE_CARD_RECORDER]: ({ code, msg, product_id, price, prop_num }) => {
        if (code) {
          this.#use();
          this.taken.emit();
        } else if (product_id) this.#offer(product_id, `【${price}钻石】购买【${prop_num}记牌器】`);
        else void showToast(msg);
      },
    };
  }

  override get operations(): Operations {
    return { recorder: () => this.#press() };
  }

  /** The player has one for this round from now on. */
  readonly taken = new Signal();
  #isInUse = false;
  #isOpen = false;
  /** The player has put it away for this round. */
  #isFolded = false;

  get isInUse(): boolean {
    return this.#isInUse;
  }

  get #place(): RecorderPlace {
    return this.table.node.need("GameCountCard", RecorderPlace);
  }

  override resetUI(): void {
    this.#isInUse = false;
    this.#isOpen = false;
    this.#place.hide();
  }

  override roundBegins(): void {
    this.#isFolded = false;
  }

  /** Whoever comes back in the middle of a round still has what they had taken for it. */
  override build({ roomInfo }: RoomReply): void {
    const { use_recorder = [] } = roomInfo;
    this.#isInUse = use_recorder.includes(this.table.part(Seats).self.chairID);
  }

  /** The round's deck, and what the player has seen of it: all that was played, and their own hand. */
  count(deck: readonly number[], seen: readonly number[]): void {
    const recorder = ownRecorder();
    const place = this.#place;
    place.show(deck, seen);
    if (place.node.active || !this.table.isGold() || !(recorder || isOffered("Shop"))) return;
    place.node.active = true;
    if (!this.#isInUse && !isLasting(recorder)) return;
    this.#isInUse = true;
    if (!this.#isFolded) this.#open(true);
  }

  #press(): void {
    const left = ownRecorder()?.prop_count ?? 0;
    if (this.#isInUse) {
      this.#isFolded = this.#isOpen;
      this.#open(!this.#isOpen);
    }
    // Without one, the server says what it costs.
    else if (!left) this.#take();
    else this.#ask("记牌器", `可查看剩余牌\n记牌器:${left}个`, "使 用", () => this.#take());
  }

  /** The player has none, and can buy some at the table. They count at once, if there is still something to count. */
  #offer(product: number, price: string): void {
    this.#ask("提 示", `记牌器不足,是否用\n${price}`, "确定", () =>
      Errand.buy(product, () => {
        if (this.table.isValid && this.#place.node.active) this.#take();
      }),
    );
  }

  #ask(title: string, text: string, leftBtnTitle: string, act: () => void): void {
    void showMessage({
      title,
      text,
      leftBtnTitle,
      leftBtnClick: (dialog) => {
        GameSound.playButtonClick();
        dialog.close();
        act();
      },
    });
  }

  #take(): void {
    LoginAPI.sendMsg(NetId.C2S_USE_CARD_RECORDER);
  }

  #use(): void {
    this.#isInUse = true;
    this.#open(true);
  }

  #open(isOpen: boolean): void {
    this.#isOpen = isOpen;
    this.#place.slide(isOpen);
  }
}

const ownRecorder = (): OwnProp | null => PropInfo.getUsePropInfo(PropNo.ePropJPQ);

/** It need not be counted. */
const isLasting = (recorder: OwnProp | null): boolean =>
  recorder !== null && recorder.effective_mode !== EffectiveMode.eCount;
