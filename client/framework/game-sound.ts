import { BundleInfo } from "#client/config/bundle-info";
import { UserConfig } from "#client/config/user-config";
import { director, sounds } from "#engine";
import { SoundHelper } from "./sound-helper";

/** All music and effects of the client, at the volumes that the player chose. Paths lie in a bundle, without extension. */
export class GameSound {
  /** The last music that was asked for, also while music is off: a settings dialog or a voice chat starts it again. */
  static beforeMusicName = "";
  static beforBundleName = "";

  /** A voice chat lowers it. */
  static readonly #musicRates = new Map<object, number>();

  /** Plays music in place of the last one. The same music goes on without a break. */
  static playMusic(path: string, bundle = "resources", loop = true): void {
    if (!path) return;
    const changed = path !== GameSound.beforeMusicName;
    GameSound.beforeMusicName = path;
    GameSound.beforBundleName = bundle;
    const { musicVoice } = UserConfig.getConfig();
    if (musicVoice === 0) SoundHelper.stopMusic();
    else if (changed || !sounds.isMusicPlaying) {
      GameSound.setMusicVolume(musicVoice);
      SoundHelper.playAudio(path, false, loop, bundle);
    }
  }

  /** What belongs to a moment that has long passed isn't heard. */
  static playEffect(path: string, bundle = "resources", loop = false): void {
    if (director.isBehind()) return;
    const { effectVoice } = UserConfig.getConfig();
    if (effectVoice === 0) return;
    GameSound.setEffectsVolume(effectVoice);
    SoundHelper.playAudio(path, true, loop, bundle);
  }

  /** What every button says when it is pressed. */
  static playButtonClick(): void {
    GameSound.playEffect("res/sounds/audioButton1", BundleInfo.NEWHALL);
  }

  static stopMusic(): void {
    SoundHelper.stopMusic();
  }

  /** Starts the last music anew, for when something outside the game had silenced it. */
  static replayMusic(): void {
    GameSound.stopMusic();
    GameSound.playMusic(GameSound.beforeMusicName, GameSound.beforBundleName);
  }

  static setMusicVolume(volume: number): void {
    sounds.musicVolume = volume * Math.min(1, ...GameSound.#musicRates.values());
  }

  /** Lowers all music, whatever its volume, until the same `who` restores it with 1. The lowest rate counts. */
  static setMusicVolumeRate(rate: number, who: object = GameSound): void {
    if (rate === 1) GameSound.#musicRates.delete(who);
    else GameSound.#musicRates.set(who, rate);
    GameSound.setMusicVolume(UserConfig.getConfig().musicVoice);
  }

  static setEffectsVolume(volume: number): void {
    sounds.effectsVolume = volume;
  }
}
