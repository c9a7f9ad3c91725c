import type { Timer } from "../core/clock";
import { director } from "../core/director";
import type { Sound } from "./sound";

/** Each has its own volume. */
export type Channel = "music" | "effects";

/** What makes sounds heard. */
export interface SoundOutput {
  /**
   * Starts a sound. `ended` is called when it has come to its end, or would have if nobody can hear it, but never
   * before this call has returned.
   */
  start(sound: Sound, channel: Channel, loop: boolean, ended: () => void): Timer;
  setVolume(channel: Channel, volume: number): void;
}

/** Nothing is heard, but everything takes its time: for programs without a screen. */
export class SilentOutput implements SoundOutput {
  start(sound: Sound, _channel: Channel, loop: boolean, ended: () => void): Timer {
    return loop ? { stop: () => {} } : director.clock.after(sound.seconds * 1000, ended);
  }

  setVolume(): void {}
}

/** What the program plays: one music, and any number of effects over one another. */
export class SoundPlayer {
  #output: SoundOutput = new SilentOutput();
  #volumes: Record<Channel, number> = { music: 1, effects: 1 };
  #music: Timer | null = null;
  #effects = new Set<Timer>();

  /** Where sounds go. The screen puts its own in. */
  get output(): SoundOutput {
    return this.#output;
  }
  set output(output: SoundOutput) {
    this.stopAll();
    this.#output = output;
    for (const channel of ["music", "effects"] as const) output.setVolume(channel, this.#volumes[channel]);
  }

  /** 0 to 1, at once for what is being played. */
  get musicVolume(): number {
    return this.#volumes.music;
  }
  set musicVolume(volume: number) {
    this.#volumes.music = volume;
    this.#output.setVolume("music", volume);
  }

  get effectsVolume(): number {
    return this.#volumes.effects;
  }
  set effectsVolume(volume: number) {
    this.#volumes.effects = volume;
    this.#output.setVolume("effects", volume);
  }

  /** Plays a music in place of the one before it. `ended` comes at the end of one that does not go round. */
  playMusic(sound: Sound, loop = true, ended?: () => void): void {
    this.stopMusic();
    const music = this.#output.start(sound, "music", loop, () => {
      if (this.#music !== music) return;
      this.#music = null;
      ended?.();
    });
    this.#music = music;
  }

  stopMusic(): void {
    this.#music?.stop();
    this.#music = null;
  }

  /** Also while nobody can hear it. */
  get isMusicPlaying(): boolean {
    return this.#music !== null;
  }

  /** Plays an effect beside all others. Stopped, it does not call `ended`. */
  playEffect(sound: Sound, loop = false, ended?: () => void): Timer {
    const started = this.#output.start(sound, "effects", loop, () => {
      if (this.#effects.delete(effect)) ended?.();
    });
    const effect: Timer = {
      stop: () => {
        if (this.#effects.delete(effect)) started.stop();
      },
    };
    this.#effects.add(effect);
    return effect;
  }

  stopAllEffects(): void {
    for (const effect of this.#effects) effect.stop();
  }

  stopAll(): void {
    this.stopMusic();
    this.stopAllEffects();
  }
}

/** The one player of the program. */
export const sounds = new SoundPlayer();
