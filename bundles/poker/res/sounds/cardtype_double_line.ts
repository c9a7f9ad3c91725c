import { sound } from "#engine";

/** Pairs run in a row: a scale in thirds. */
export default sound({
  tones: [
    ...[523, 587, 659, 784].flatMap((pitch, i) =>
      [pitch, pitch * 1.26].map(
        (tone) => ({ wave: "triangle", pitch: tone, at: i * 0.07, seconds: 0.25, volume: 0.22 }) as const,
      ),
    ),
  ],
});
