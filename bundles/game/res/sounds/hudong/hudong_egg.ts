import { sound } from "#engine";

/** Something soft bursts. */
export default sound({
  tones: [
    { wave: "noise", seconds: 0.04, volume: 0.6, attack: 0.001, filter: { type: "highpass", at: 2200 } },
    {
      at: 0.03,
      wave: "noise",
      seconds: 0.24,
      volume: 0.7,
      attack: 0.004,
      filter: { type: "lowpass", at: [1800, 240] },
    },
    { at: 0.03, wave: "sine", pitch: [260, 90], seconds: 0.12, volume: 0.5, attack: 0.002 },
  ],
});
