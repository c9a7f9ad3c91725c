import { BundleInfo } from "#client/config/bundle-info";
import { GameSound } from "#client/framework/game-sound";

/** Tells who looks elsewhere that a round begins. */
export const playGong = (): void => GameSound.playEffect("res/sounds/sound_yxks", BundleInfo.GAME);
