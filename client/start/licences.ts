import { settings } from "#client/config/settings";
import { GameSound } from "#client/framework/game-sound";
import { platform } from "#client/platform/platform";

const open = (page: string): void => {
  GameSound.playButtonClick();
  platform().openUrl((settings.webServer || platform().origin) + page);
};

export const openUserAgreement = (): void => open("/license/ot_user.html");
export const openPrivacyPolicy = (): void => open("/license/mox.html");
export const openHelp = (): void => open("/license/help.html");
