import { sound } from "#engine";

/** Cards run in a row: a quick upward scale. */
export default sound({
  tones: [
    ...[523, 587, 659, 784, 880].map((pitch, i) => ({
      ...({ wave: "triangle", pitch, at: i * 0.06, seconds: 0.25, volume: 0.3 } as const),
    })),
  ],
});
