import { BundleInfo } from "#client/config/bundle-info";
import { HostConfig } from "#client/config/host-config";
import { LobbyDialog } from "#client/hall/lobby-dialog";
import { TaskInfo } from "#client/session/task-info";
import { gameCurrencyNo } from "#protocol/const";

export interface DesktopGuide {
  steps: readonly string[];
  /** what the first visit from there brings */
  award: string;
}

/** What the first visit from the desktop brings; empty when there is nothing. */
export function desktopAward(): string {
  const task = TaskInfo.getUserActionTaskInfoByJobKey("enter_game_2");
  const { num = 0, currency_id = 0 } = task?.job_data[0]?.award_info ?? {};
  return num ? `${num}${gameCurrencyNo[currency_id] ?? ""}` : "";
}

/** How players put the game on their desktop, and what that brings. */
export class EnterGameGuide extends LobbyDialog<DesktopGuide> {
  static override __path = "dialog/enterGameGuide/EnterGameGuide";
  static override __bundle = BundleInfo.PREFABS1;

  override onLoad(): void {
    super.onLoad();
    const title = HostConfig.s_gameNameMap[HostConfig.s_gameName];
    this.show({
      steps: [
        "点击右上角 并选择【添加到桌面】",
        `点击关闭并返回桌面，找到【${title}】`,
        `点击【${title}】即可进入游戏领取`,
      ],
      award: desktopAward(),
    });
  }
}
