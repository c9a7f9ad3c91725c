import { showToast } from "#client/framework/dialogs/tell";
import { platform, type ShareMessage } from "./platform";

/** The platform's services as buttons use them: with word to the player where the platform itself says nothing. */
export const SDK = {
  /** True when the message is on its way, as far as anybody can tell. */
  async sdkShare(message: ShareMessage): Promise<boolean> {
    const outcome = await platform().share(message);
    if (outcome === "copied") await showToast("链接已复制，快发给好友吧");
    if (outcome === "failed") await showToast("分享失败，请稍后重试");
    return outcome !== "failed";
  },
};
