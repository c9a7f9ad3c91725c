import { type Bundle, bundles, director, reportError, type Sound, sounds } from "#engine";

/** An effect whose bundle takes longer to load belongs to a moment that has passed. */
const LATE_MS = 500;

/** Raised when what is still loading must not be heard any more. */
let musicRequest = 0;
let effectsSilenced = 0;

/** Plays single clips from bundles. One that does not exist is reported, and silent. */
export const SoundHelper = {
  /** Plays the clip at a path of a bundle: on the one music channel, or as an effect beside all others. */
  playAudio(path: string, isEffect: boolean, loop: boolean, bundle: string): void {
    if (isEffect) {
      const [silenced, asked] = [effectsSilenced, director.clock.elapsed()];
      withSound(path, bundle, (sound) => {
        const late = !loop && director.clock.elapsed() - asked > LATE_MS;
        if (sound && !late && silenced === effectsSilenced) sounds.playEffect(sound, loop);
      });
      return;
    }
    const request = ++musicRequest;
    withSound(path, bundle, (sound) => {
      if (request !== musicRequest) return;
      if (sound) sounds.playMusic(sound, loop);
      else sounds.stopMusic();
    });
  },

  stopMusic(): void {
    musicRequest += 1;
    sounds.stopMusic();
  },

  stopAllEffect(): void {
    effectsSilenced += 1;
    sounds.stopAllEffects();
  },
};

/** At once when the bundle is loaded, else when it is. */
function withSound(path: string, name: string, play: (sound: Sound | null) => void): void {
  const loaded = bundles.loaded(name);
  const found = (bundle: Bundle) => {
    const sound = bundle.sound(path);
    if (!sound) reportError(`The bundle "${name}" has no sound at`, path);
    play(sound);
  };
  if (loaded) found(loaded);
  else if (bundles.names.includes(name))
    bundles
      .load(name)
      .then(found)
      .catch((error) => reportError(`The sound "${name}/${path}" did not load`, error));
  else play(null);
}
