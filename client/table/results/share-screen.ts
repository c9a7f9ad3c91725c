/*
 * Shares a picture of the screen with the given text: the platform's own photograph where it has
 * that function, otherwise what the engine captures.
 */
import { GameSound } from "#client/framework/game-sound";
import { platform } from "#client/platform/platform";
import { SDK } from "#client/platform/sdk";
import { capture } from "#engine";

/** Sends friends what the player sees. */
export async function shareScreen(des: string): Promise<void> {
  GameSound.playButtonClick();
  const { photograph } = platform();
  const picture = photograph ? { img: await photograph() } : { picture: await capture(null) };
  await SDK.sdkShare({ des, ...picture });
}
