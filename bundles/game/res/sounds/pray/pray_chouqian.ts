import { sound } from "#engine";

/** Bamboo lots in their cup; one falls out. */
export default sound({
  tones: [
    ...Array.from({ length: 16 }, (_, i) => ({
      at: i * 0.11,
      wave: "triangle" as const,
      seconds: 0.05,
      volume: 0.4,
      attack: 0.001,
      pitch: 900 + ((i * 370) % 600),
    })),
    { at: 2.1, wave: "triangle", pitch: 660, seconds: 0.14, volume: 0.7, attack: 0.001 },
    { at: 2.25, wave: "triangle", pitch: 720, seconds: 0.1, volume: 0.4, attack: 0.001 },
  ],
});
