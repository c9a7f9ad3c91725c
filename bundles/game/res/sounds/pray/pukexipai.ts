import { sound } from "#engine";

/** Cards are riffled, three times over. */
export default sound({
  tones: [0, 0.8, 1.6].flatMap((round) =>
    Array.from({ length: 16 }, (_, i) => ({
      at: round + i * 0.03,
      wave: "noise",
      seconds: 0.03,
      volume: 0.5,
      attack: 0.001,
      filter: { type: "bandpass", at: 2400 + i * 90 },
    })),
  ),
});
