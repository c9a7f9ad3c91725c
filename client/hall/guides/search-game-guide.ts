import { BundleInfo } from "#client/config/bundle-info";
import { HostConfig } from "#client/config/host-config";
import { showToast } from "#client/framework/dialogs/tell";
import { GameSound } from "#client/framework/game-sound";
import { LobbyDialog } from "#client/hall/lobby-dialog";
import { platform } from "#client/platform/platform";

/** What there is to do, one line after the other. What stands in 【】 is to be found on the screen. */
const WAYS = {
  iPhone: ["点击浏览器下方的【分享】按钮", "选择【添加到主屏幕】", "以后点击桌面图标，直接进入游戏"],
  phone: ["点击浏览器的【菜单】按钮", "选择【添加到主屏幕】", "以后点击桌面图标，直接进入游戏"],
  desktop: ["按【Ctrl + D】或点击地址栏的【星标】", "收藏游戏页面", "以后从收藏夹直接进入游戏"],
} as const;

const byTitle = () => [
  "打开微信，点击【发现】并选择【小程序】",
  `点击顶部的搜索栏输入【${HostConfig.s_gameNameMap[HostConfig.s_gameName]}】，点击搜索`,
  "搜索出游戏后，直接点击就能进入游戏啦",
];

export interface WayBack {
  steps: readonly string[];
  /** empty where there is none */
  address: string;
}

/** How players find the game again. */
export class SearchGameGuide extends LobbyDialog<WayBack> {
  static override __path = "dialog/searchGameGuide/SearchGameGuide";
  static override __bundle = BundleInfo.PREFABS1;

  override onLoad(): void {
    super.onLoad();
    const { isIOS, name, origin, foundBy } = platform();
    const device = isIOS ? "iPhone" : name === "web_desktop" ? "desktop" : "phone";
    const hasAddress = foundBy === "address";
    this.show({ steps: hasAddress ? WAYS[device] : byTitle(), address: hasAddress ? origin : "" });
  }

  async onBtnCopy(): Promise<void> {
    GameSound.playButtonClick();
    const isCopied = await platform().setClipboardText(platform().origin);
    await showToast(isCopied ? "地址已复制" : "复制失败，请记下网址");
  }
}
