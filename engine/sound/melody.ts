import { Sound, type Tone } from "./sound";

/** What one note of an instrument is made of: tones at multiples of its pitch. */
export type Instrument = readonly (Omit<Tone, "at" | "pitch"> & { overtone?: number })[];

/** One instrument of a music and what it plays. */
export interface Part {
  instrument: Instrument;
  /** See {@link music}. */
  notes: string;
  volume?: number;
}

/** Semitones of the degrees 1 to 7 above the key note. */
const SCALE = [0, 2, 4, 5, 7, 9, 11];

const NOTE = /^([0-7])([',]*)([_.]*)$/;

/**
 * Music that goes round, from numbered notation: degrees 1 to 7 of the scale, 0 for a rest, `'` for an octave up and
 * `,` for one down. A note takes a beat; `_` halves it, `.` makes it half as long again, and each `-` after it holds it
 * for one more. Bar lines are for the reader.
 */
export function music(score: {
  /** Hz of degree 1. */
  key: number;
  /** Seconds for a beat. */
  beat: number;
  parts: readonly Part[];
  room?: number;
}): Sound {
  const parts = score.parts.map(({ notes, instrument, volume = 1 }) => {
    const { strokes, beats } = readNotes(notes);
    const tones = strokes.flatMap(({ at, semitones, beats: length }) =>
      instrument.map(
        ({ overtone = 1, ...tone }): Tone => ({
          ...tone,
          at: at * score.beat,
          // A held note rings on: what dies away in a beat would leave a hole.
          seconds: tone.seconds * Math.sqrt(Math.max(1, length)),
          pitch: score.key * 2 ** (semitones / 12) * overtone,
          volume: (tone.volume ?? 1) * volume,
        }),
      ),
    );
    return { tones, beats };
  });
  return new Sound({
    tones: parts.flatMap((part) => part.tones),
    round: Math.max(...parts.map((part) => part.beats)) * score.beat,
    ...(score.room === undefined ? {} : { room: score.room }),
  });
}

interface Stroke {
  /** In beats from the beginning. */
  at: number;
  beats: number;
  /** Above the key note. */
  semitones: number;
}

/** Reads numbered notation; a sign that is none is an error that names it. */
export function readNotes(notes: string): { strokes: Stroke[]; beats: number } {
  const strokes: Stroke[] = [];
  let now = 0;
  for (const sign of notes.split(/[\s|]+/).filter(Boolean)) {
    if (sign === "-") {
      const held = strokes.at(-1);
      if (held && held.at + held.beats === now) held.beats += 1;
      now += 1;
      continue;
    }
    const [, degree, octaves, length] = NOTE.exec(sign) ?? [];
    if (!degree) throw new Error(`"${sign}" is no note`);
    let beats = 1;
    for (const mark of length!) beats *= mark === "_" ? 0.5 : 1.5;
    if (degree !== "0") {
      let semitones = SCALE[Number(degree) - 1]!;
      for (const mark of octaves!) semitones += mark === "'" ? 12 : -12;
      strokes.push({ at: now, beats, semitones });
    }
    now += beats;
  }
  return { strokes, beats: now };
}
