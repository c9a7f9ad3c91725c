import { sound } from "#engine";

/** Somebody else has won the round: three soft steps down. */
export default sound({
  tones: [
    ...[392, 330, 262].map((pitch, i) => ({
      ...({ wave: "sine", pitch, at: i * 0.2, seconds: 0.3 + i * 0.25, volume: 0.3 } as const),
    })),
  ],
});
