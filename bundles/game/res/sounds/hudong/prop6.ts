import { sound } from "#engine";

/** Ice and cold water. */
export default sound({
  tones: [
    { wave: "noise", seconds: 0.7, volume: 0.6, attack: 0.05, filter: { type: "bandpass", at: [2400, 700] } },
    ...[0, 0.07, 0.16, 0.21, 0.33].map((at, i) => ({
      at,
      wave: "triangle" as const,
      pitch: 2100 + ((i * 530) % 1300),
      seconds: 0.12,
      volume: 0.3,
      attack: 0.001,
    })),
  ],
});
