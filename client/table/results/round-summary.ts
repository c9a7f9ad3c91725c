import { BundleInfo } from "#client/config/bundle-info";
import { DrawnDialog } from "#client/framework/dialogs/drawn-dialog";
import { showMessage, showToast } from "#client/framework/dialogs/tell";
import { GameSound } from "#client/framework/game-sound";
import { hasAdverts, watchAdvert } from "#client/hall/welfare/adverts";
import { SMessageControllerDelegate } from "#client/messages/s-message-controller-delegate";
import { LoginAPI } from "#client/online/login-api";
import { askForScene } from "#client/online/question";
import { AdvertSlot } from "#client/platform/platform";
import { GameSceneController } from "#client/start/game-scene-controller";
import { director, Label } from "#engine";
import { NetId } from "#protocol/const";
import { GameAPI } from "../game-api";
import { tableTime } from "../table-time";
import type { RoundView } from "./result";
import { shareScreen } from "./share-screen";

/** The texts of the offers, by the names that their buttons hand on. */
const OFFERS: Readonly<Record<string, string>> = {
  win: "观看广告后，本局金币翻倍",
  loss: "观看广告后，本局金币免输",
};

/** So often the button looks how many seconds are left. */
const COUNT_SECONDS = 0.25;

/** How a round has ended, and the ways on. */
export class RoundSummary extends DrawnDialog<RoundView> {
  static override __path = "res/prefabs/dialog/summary/RoundSummary";
  static override __bundle: string = BundleInfo.GAME;

  /** Leads to whatever comes next. */
  continueGame: () => void = () => {};

  #view: RoundView | null = null;

  /** The claim may be answered only after a lost connection, which has brought its button back. */
  override onLoad(): void {
    super.onLoad();
    SMessageControllerDelegate.getInstance().on(this, NetId.S2C_ADD_GOLD_REQUEST, ({ op }) => {
      if (op === "ad_give_back_gold" && this.#view?.offer) this.#closeOffer();
    });
  }

  override show(view: RoundView): this {
    super.show(view);
    this.#view = view;
    if (view.offer) this.schedule(() => this.#offerIsOver && this.#closeOffer(), 1);
    if (view.ends) this.schedule(this.#count, COUNT_SECONDS);
    return this;
  }

  /** A match for gold can be left. Friends wait for everybody. */
  override onBack(): void {
    if (this.#view?.forGold) this.onLeveRoom();
  }

  onContinue(): void {
    GameSound.playButtonClick();
    this.#view!.ends = 0;
    this.#count();
    this.continueGame();
  }

  onLeveRoom(): void {
    GameSound.playButtonClick();
    // The next match may have been asked for already.
    GameAPI.leaveRoom();
    void GameSceneController.toHall();
  }

  onShare(): void {
    void shareScreen(this.#view!.game);
  }

  /** The gold once more, or the loss back. It can be had once. */
  playAD(_: unknown, kind: string): void {
    GameSound.playButtonClick();
    void showMessage({
      text: OFFERS[kind]!,
      leftBtnTitle: "确定",
      leftBtnClick: (dialog) => {
        dialog.close();
        // Nobody is to watch an advert for nothing.
        if (this.#offerIsOver) return void showToast("本局的奖励已经不能领取了");
        const claim = () => {
          LoginAPI.addGoldRequest("coin", "ad_give_back_gold");
          if (this.isValid) this.#closeOffer();
        };
        // Where there are no adverts, the house gives it all the same.
        if (hasAdverts()) watchAdvert(AdvertSlot.RESULT, NetId.S2C_ADD_GOLD_REQUEST, claim);
        else askForScene(NetId.S2C_ADD_GOLD_REQUEST, claim);
      },
      rightBtnTitle: "取消",
      rightBtnClick: (dialog) => dialog.close(),
    });
  }

  /** The device may have slept since: only the time of day has gone on. */
  get #offerIsOver(): boolean {
    return director.clock.now() >= (this.#view?.offerEnds ?? Number.POSITIVE_INFINITY);
  }

  #closeOffer(): void {
    this.content!.need("content/buttons/offer").active = false;
  }

  #count = (): void => {
    this.content!.need("content/buttons/btncontinue/title", Label).string = nextText(this.#view!);
  };
}

/** What the button says that leads on, with the time until the game goes on without it. */
export function nextText({ isReplay, isLast, forGold, ends }: RoundView): string {
  if (isReplay) return "关闭";
  const seconds = ends && Math.ceil((ends - tableTime.elapsed()) / 1000);
  const next = isLast && !forGold ? "查看战绩" : "继续游戏";
  return seconds > 0 ? `${next} ${seconds}` : next;
}
