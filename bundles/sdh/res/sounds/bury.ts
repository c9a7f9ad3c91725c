import { sound } from "#engine";

/** Some cards are swept together and laid away. */
export default sound({
  tones: [
    ...[0, 0.07, 0.14].map((at) => ({
      wave: "noise" as const,
      at,
      seconds: 0.14,
      volume: 0.3,
      attack: 0.03,
      filter: { type: "bandpass" as const, at: [900, 2400] as const },
    })),
    { wave: "sine", at: 0.3, pitch: [180, 100], seconds: 0.12, volume: 0.35, attack: 0.002 },
  ],
});
