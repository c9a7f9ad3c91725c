import { UserConfig } from "#client/config/user-config";
import { Component, Label, type Slider } from "#engine";
import { GameSound } from "./game-sound";

/** The sliders for music and effects, in every settings dialog. What they say is heard at once, and kept. */
export class Volumes extends Component {
  music!: Slider;
  effects!: Slider;

  override onLoad(): void {
    const { musicVoice, effectVoice } = UserConfig.getConfig();
    this.music.progress = musicVoice;
    this.effects.progress = effectVoice;
    this.#tell();
  }

  /** Music that was off begins again. */
  onMusicSlider({ progress }: Slider): void {
    this.#keep({ musicVoice: progress });
    GameSound.setMusicVolume(progress);
    GameSound.playMusic(GameSound.beforeMusicName, GameSound.beforBundleName);
  }

  onEffectSlider({ progress }: Slider): void {
    this.#keep({ effectVoice: progress });
    GameSound.setEffectsVolume(progress);
  }

  #keep(volumes: { musicVoice: number } | { effectVoice: number }): void {
    Object.assign(UserConfig.getConfig(), volumes);
    UserConfig.saveConfig();
    this.#tell();
  }

  #tell(): void {
    for (const { node, progress } of [this.music, this.effects])
      node.parent!.need("value", Label).string = String(Math.round(progress * 100));
  }
}
