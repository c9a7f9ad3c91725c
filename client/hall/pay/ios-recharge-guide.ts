import { BundleInfo } from "#client/config/bundle-info";
import { GameSound } from "#client/framework/game-sound";
import { openHallDialog } from "#client/hall/hall-dialogs";
import { LobbyDialog } from "#client/hall/lobby-dialog";
import { isOffered } from "#client/hall/offered";
import { director, storage } from "#engine";

/** How money is taken in a conversation: what there is to do, one after the other. */
const STEPS = [
  "点击任意场景充值按钮，提示 跳转客服会话，点击确认",
  "点击客服会话右下角发送图片",
  "点击自动回复的充值链接 进行充值",
  "点击支付按钮进行充值",
  "点击关闭充值页,点击返回游戏",
] as const;

/** When the guide has opened by itself. */
const SEEN = "RechargeGuide";
const DAY_MS = 86_400_000;

/** How long each step is spoken of. */
const STEP_SECONDS = 3.6;

export interface RechargeSteps {
  steps: readonly string[];
  /** the step that is being spoken of, or none */
  spoken?: number;
}

/** Shows and tells players how they pay where their host takes the money by message. */
export class IosRechargeGuide extends LobbyDialog<RechargeSteps> {
  static override __path = "dialog/iosRechargeGuide/IosRechargeGuide";
  static override __bundle = BundleInfo.PREFABS1;

  /** Above the shop. */
  override zOrder = 10;

  override onLoad(): void {
    super.onLoad();
    GameSound.stopMusic();
    this.playRechargeGuideSprite();
  }

  /** From the first step, whether or not it has come to the last one. */
  playRechargeGuideSprite(): void {
    this.unscheduleAll();
    this.#tell(0);
  }

  #tell(step: number): void {
    if (step === STEPS.length) {
      this.show({ steps: STEPS });
      return;
    }
    this.show({ steps: STEPS, spoken: step });
    GameSound.playEffect(`res/sounds/IosRechargeGuide/step${step + 1}`, BundleInfo.HALL);
    this.scheduleOnce(() => this.#tell(step + 1), STEP_SECONDS);
  }

  override dialogDestroy(): void {
    GameSound.replayMusic();
  }
}

/** The first visit to the shop on a day begins with it. */
export function guideOnceADay(): void {
  const now = director.clock.now();
  if (!isOffered("IosRechargeGuide") || now - Number(storage.get(SEEN) ?? 0) < DAY_MS) return;
  storage.set(SEEN, String(now));
  void openHallDialog("IosRechargeGuide");
}
