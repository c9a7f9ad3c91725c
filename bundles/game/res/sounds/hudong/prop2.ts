import { sound } from "#engine";

/** A ripe tomato meets somebody. */
export default sound({
  tones: [
    {
      wave: "noise",
      seconds: 0.28,
      volume: 0.8,
      attack: 0.002,
      filter: { type: "lowpass", at: [2600, 260] },
    },
    { wave: "sine", pitch: [210, 70], seconds: 0.16, volume: 0.8, attack: 0.002 },
    {
      at: 0.16,
      wave: "noise",
      seconds: 0.2,
      volume: 0.3,
      filter: { type: "bandpass", at: [900, 300], sharpness: 4 },
    },
  ],
});
