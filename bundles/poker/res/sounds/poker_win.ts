import { sound } from "#engine";

/** The player has won the round: bells climb up and ring together. */
export default sound({
  tones: [
    ...[523, 659, 784].map((pitch, i) => ({
      ...({ wave: "triangle", pitch, at: i * 0.11, seconds: 0.35, volume: 0.3 } as const),
    })),
    ...[523, 784, 1047].map((pitch) => ({
      ...({ wave: "triangle", pitch, at: 0.36, seconds: 1.3, volume: 0.22 } as const),
    })),
  ],
});
