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

/** Shows and tells players how they pay where their host takes the money by message. */
export class IosRechargeGuide extends LobbyDialog<readonly string[]> {
  static override __path = "dialog/iosRechargeGuide/IosRechargeGuide";
  static override __bundle = BundleInfo.PREFABS1;

  /** Above the shop. */
  override zOrder = 10;

  override onLoad(): void {
    super.onLoad();
    this.show(STEPS);
    GameSound.stopMusic();
    this.playRechargeGuideSprite();
  }

  playRechargeGuideSprite(): void {
    GameSound.playEffect("res/sounds/IosRechargeGuide/steps", BundleInfo.HALL);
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
