import { GameSound } from "#client/framework/game-sound";
import { SDK } from "#client/platform/sdk";
import { capture } from "#engine";

/** Sends friends what the player sees. */
export async function shareScreen(des: string): Promise<void> {
  GameSound.playButtonClick();
  await SDK.sdkShare({ des, picture: await capture(null) });
}
