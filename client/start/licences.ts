/*
 * Opens the licence and help pages on the web server, each with a click sound.
 */
import { webServer } from "#client/config/web-server";
import { GameSound } from "#client/framework/game-sound";
import { platform } from "#client/platform/platform";

const open = (page: string): void => {
  GameSound.playButtonClick();
  platform().openUrl(webServer() + page);
};

export const openUserAgreement = (): void => open("/license/ot_user.html");
export const openPrivacyPolicy = (): void => open("/license/mox.html");
/** Whoever helps players, or else a page. */
export function openHelp(): void {
  // `help` is called apart from its platform object, so it can't rely on `this`.
  const { help } = platform();
  if (help) help();
  else open("/license/help.html");
}
