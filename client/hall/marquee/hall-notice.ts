import { SceneName } from "#client/config/bundle-info";
import { GameSwitchConfig } from "#client/config/game-switch-config";
import { SceneController } from "#client/framework/scene-controller";
import { XWidget } from "#client/framework/x-widget";
import { SMessageControllerDelegate } from "#client/messages/s-message-controller-delegate";
import { HallAPI } from "#client/online/hall-api";
import { Component, director, type Node, type RichText, type Timer, Tween, tween } from "#engine";
import type { BodyOf } from "#protocol/bodies";
import { GameSwitchID, NetId } from "#protocol/const";
import { NewsPlace } from "./news-place";
import { addsToOthers, type Notice, noticeOf } from "./notice";

/** How soon a line is looked at again whose time has not come. */
const RETRY_SECONDS = 5;

/** In less nobody can read anything. */
const NARROWEST = 160;

/** The marquee: tells news line by line. It comes with the lobby and goes along to the tables. */
export class HallNotice extends Component {
  static #only: HallNotice | null = null;

  /** Set by gold tables as long as they last: there, players hear what others win. */
  static atGoldTable = false;

  /** What lies where the news run. */
  static readonly #covers = new Set<object>();

  static get isCovered(): boolean {
    return HallNotice.#covers.size > 0;
  }

  /** Something at the table may need the place for a while. The news run on unseen. */
  static cover(cover: object, covers: boolean): void {
    if (covers) HallNotice.#covers.add(cover);
    else HallNotice.#covers.delete(cover);
    if (HallNotice.#only?.isValid) HallNotice.#only.node.opacity = HallNotice.#covers.size ? 0 : 255;
  }

  /** What the text runs through; seen only while there is something to tell. */
  strip!: Node;
  txtNotice!: RichText;
  /** At a table: for who has come there by a new page, and brings none from the lobby. */
  isSpare = false;

  #notices: readonly Notice[] = [];
  #running: Notice | null = null;
  #launched: Timer | null = null;

  /** Each lobby brings a new one, and asks for the news. */
  override onLoad(): void {
    if (HallNotice.#only?.isValid) {
      if (this.isSpare) return void this.node.destroy();
      HallNotice.#only.node.destroy();
    }
    HallNotice.#only = this;
    HallNotice.atGoldTable = false;
    director.persist(this.node);
    this.node.keepsTime = true;
    const delegate = SMessageControllerDelegate.getInstance();
    delegate.on(this, NetId.S2C_BROADCAST, this.netBroad);
    delegate.on(this, NetId.S2C_JOIN_ROOM_NEED, () => {
      // A login has ended, and no lobby has asked.
      if (!this.#notices.length) HallAPI.broadClient();
    });
    this.#launched = director.launched.add(() => this.showNoticeAct());
    this.strip.active = false;
  }

  override onDestroy(): void {
    this.#launched?.stop();
  }

  netBroad({ broadcfg = [] }: BodyOf<typeof NetId.S2C_BROADCAST>): void {
    if (GameSwitchConfig.isGameSwitchByID(GameSwitchID.ePaoMaDen) || !broadcfg.length) return;
    const replaces = !broadcfg.every(addsToOthers);
    const told = broadcfg.filter((news) => !addsToOthers(news) || HallNotice.atGoldTable);
    const notices = told.map(noticeOf).filter((notice) => notice !== null);
    this.#notices = replaces ? notices : [...this.#notices, ...notices];
    if (replaces || !this.#running) this.showNoticeAct();
  }

  /** Runs the next line that this scene tells, from its beginning. */
  showNoticeAct(): void {
    const label = this.txtNotice;
    const strip = this.strip;
    Tween.stopAll(label.node);
    this.unschedule(this.#retry);
    strip.active = false;
    const now = director.clock.now() / 1000;
    this.#notices = this.#notices.filter(({ times, end }) => times > 0 && (end <= 0 || now < end));
    const { localScene } = SceneController.getInstance();
    const atTable = localScene !== SceneName.HALL;
    const notice = this.#notices.find(({ onlyAtTables }) => atTable || !onlyAtTables) ?? null;
    this.#running = notice;
    if (!notice || localScene === SceneName.LOADING) return;
    if (now < notice.begin) {
      this.scheduleOnce(this.#retry, RETRY_SECONDS);
      return;
    }
    strip.active = true;
    this.#goTo(director.scene!.componentsBelow(NewsPlace)[0]);
    label.string = notice.text;
    const view = label.node.parent!;
    label.node.x = view.width;
    tween(label.node)
      .by(notice.seconds, { x: -view.width - label.node.width })
      .call(() => {
        notice.times -= 1;
        // One that is told for ever lets the others have their turn.
        if (notice.times === Number.POSITIVE_INFINITY)
          this.#notices = [...this.#notices.filter((other) => other !== notice), notice];
        strip.active = false;
      })
      .delay(notice.pause)
      .call(this.#retry)
      .start();
  }

  #goTo(place?: NewsPlace): void {
    if (!place) return;
    this.node.need("", XWidget).config = place.config;
    const strip = this.strip;
    const view = this.txtNotice.node.parent!;
    const margins = strip.width - view.width;
    const from = this.node.worldBox.x;
    strip.x = Math.max(0, director.visible.center.x + place.taken - from);
    strip.width = Math.max(0, place.width - strip.x);
    view.width = strip.width - margins;
    // Where a host's own menu leaves no room beside the buttons, the news run on unseen.
    strip.opacity = strip.width < NARROWEST ? 0 : 255;
  }

  #retry = (): void => this.showNoticeAct();
}
