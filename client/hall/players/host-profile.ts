import { HostConfig } from "#client/config/host-config";
import { showToast } from "#client/framework/dialogs/tell";
import { HallAPI } from "#client/online/hall-api";
import { platform } from "#client/platform/platform";

/** Whether the player has a name and a picture elsewhere that they can take over. */
export const hasHostProfile = (): boolean => !!platform().profile;

/** Takes them over. Who sits at a table sees them at once. */
export async function takeHostProfile(): Promise<void> {
  const told = await platform().profile?.();
  if (told) HallAPI.flushWXInfo({ ...JSON.parse(told), game: HostConfig.config.game });
  else void showToast("未获得授权，昵称和头像没有改变");
}
