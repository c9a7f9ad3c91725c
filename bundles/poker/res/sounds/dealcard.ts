import { sound } from "#engine";

/** A hand is dealt: cards slide one after the other. */
export default sound({
  tones: [
    ...Array.from({ length: 12 }, (_, i) => ({
      ...({ wave: "noise", at: i * 0.05, seconds: 0.06, volume: 0.28, attack: 0.004 } as const),
      filter: { type: "bandpass", at: [2600, 1500] } as const,
    })),
  ],
});
