import { GameSwitchConfig } from "#client/config/game-switch-config";
import { UserConfig } from "#client/config/user-config";
import { showToast } from "#client/framework/dialogs/tell";
import type { Toggle } from "#engine";
import { GameSwitchID } from "#protocol/const";
import { LoginInfo } from "./login-info";

/** Players can choose not to see what others throw and show. It takes a month card. */
export const EmojiBlocking = {
  /** Null where there are no month cards. */
  get isOn(): boolean | null {
    if (GameSwitchConfig.isGameSwitchByID(GameSwitchID.eYueKa)) return null;
    return LoginInfo.canPinBiMotions && UserConfig.getConfig().isPinBiMotions;
  },

  /** The player has pressed the switch. */
  change(toggle: Toggle): void {
    if (LoginInfo.canPinBiMotions) {
      UserConfig.getConfig().isPinBiMotions = toggle.isChecked;
      UserConfig.saveConfig();
      void showToast(toggle.isChecked ? "屏蔽表情功能已开启" : "屏蔽表情功能已关闭");
    } else {
      toggle.isChecked = false;
      void showToast("权限不足，请购买相应月卡");
    }
  },
};
