import { sound } from "#engine";

/** The player gets something: a run up the scale, and small bells after it. */
export default sound({
  tones: [
    ...[523, 659, 784, 1047].map((pitch, i) => ({
      at: i * 0.09,
      wave: "triangle" as const,
      pitch,
      seconds: 0.7,
      volume: 0.4,
      attack: 0.003,
    })),
    ...[2093, 2637, 3136].map((pitch, i) => ({
      at: 0.42 + i * 0.07,
      wave: "sine" as const,
      pitch,
      seconds: 0.9,
      volume: 0.14,
      attack: 0.002,
    })),
  ],
  room: 0.3,
});
