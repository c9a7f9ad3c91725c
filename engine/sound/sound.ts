/** One tone of a sound, or one stroke of noise. It is struck, and dies away. */
export interface Tone {
  /** Seconds after the beginning of the sound. */
  at?: number;
  /** Until nothing is left of it. */
  seconds: number;
  wave?: "sine" | "triangle" | "square" | "sawtooth" | "noise";
  /** Hz; of two values it slides from the first to the second. Noise has none. */
  pitch?: number | readonly [from: number, to: number];
  /** 0 to 1. */
  volume?: number;
  /** Seconds until it is at its loudest. */
  attack?: number;
  /** Seconds for which it stays there before it dies away: blown and bowed tones. */
  hold?: number;
  /** What is taken away of it: `lowpass` makes it softer, `highpass` thinner, `bandpass` gives noise a pitch. */
  filter?: {
    type: "lowpass" | "highpass" | "bandpass";
    /** Hz; of two values it slides. */
    at: number | readonly [from: number, to: number];
    /** How sharply it cuts; 1 is gentle. */
    sharpness?: number;
  };
}

/** A sound made of tones. It is played once by the device's synthesizer and kept. */
export interface Synthesis {
  tones: readonly Tone[];
  /** How much of the room is heard, 0 to 1. */
  room?: number;
  /** The length of a round, for music that begins again without a gap. */
  round?: number;
}

/** Words that the device's Chinese voice speaks. Where there is none, a knock on wood is heard. */
export interface Speech {
  words: string;
  voice: "man" | "woman";
}

const SECONDS_PER_CHARACTER = 0.25;

/** A sound by its recipe. A sound file at the same path of the bundle takes its place. */
export class Sound {
  /** Where the sound lies, for messages and for files that replace it. */
  path = "";
  /** The address of a sound file that is played instead of the recipe. */
  file: string | null = null;

  constructor(readonly recipe: Synthesis | Speech | null) {}

  /** About how long it takes; nobody knows it of a file before it is loaded. */
  get seconds(): number {
    const { recipe } = this;
    if (!recipe) return 1;
    if ("words" in recipe) return recipe.words.length * SECONDS_PER_CHARACTER;
    return recipe.round ?? Math.max(0, ...recipe.tones.map(({ at = 0, seconds }) => at + seconds));
  }
}

/** A sound made of tones: what a file in a bundle exports. */
export const sound = (recipe: Synthesis): Sound => new Sound(recipe);

/** Sounds that lie below one path, by name. */
export type Sounds<Name extends string = string> = Readonly<Record<Name, Sound>>;

/**
 * What players call, spoken by the device: the default export of a file in a bundle. Each entry is the sound at the
 * file's path, "/" and the entry's name.
 */
export const calls = <Name extends string>(
  voice: Speech["voice"],
  words: Readonly<Record<Name, string>>,
): Sounds<Name> => {
  const spoken = Object.entries<string>(words).map(([name, text]) => [
    name,
    new Sound({ words: text, voice }),
  ]);
  return Object.fromEntries(spoken) as Sounds<Name>;
};
