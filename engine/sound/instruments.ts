import type { Instrument } from "./melody";

/** The players of the house band. Each is as loud as the others at volume 1. */
export const instruments = {
  /** Plucked strings, as on a zither: bright when struck, soft when they ring. */
  zither: [
    { wave: "triangle", seconds: 1.6, volume: 0.3, filter: { type: "lowpass", at: [4000, 500] } },
    { wave: "sine", overtone: 2, seconds: 0.7, volume: 0.1 },
    { wave: "sine", overtone: 3.003, seconds: 0.25, volume: 0.05 },
  ],
  /** Low strings under the tune. */
  bass: [
    { wave: "triangle", seconds: 2.2, volume: 0.3, filter: { type: "lowpass", at: [900, 200] } },
    { wave: "sine", seconds: 1.8, volume: 0.15 },
  ],
  /** A bamboo flute, with a little breath. */
  flute: [
    { wave: "sine", seconds: 1.3, volume: 0.16, attack: 0.12, hold: 0.4 },
    { wave: "triangle", overtone: 2, seconds: 1.1, volume: 0.02, attack: 0.16, hold: 0.3 },
    {
      wave: "noise",
      seconds: 0.9,
      volume: 0.008,
      attack: 0.08,
      filter: { type: "bandpass", at: 2400, sharpness: 2 },
    },
  ],
  /** Small bronze bells. */
  bell: [
    { wave: "sine", seconds: 1.4, volume: 0.14 },
    { wave: "sine", overtone: 2.76, seconds: 0.6, volume: 0.05 },
  ],
} satisfies Record<string, Instrument>;
