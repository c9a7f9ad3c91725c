import { sound } from "#engine";

/** A rocket rises and bursts. */
export default sound({
  tones: [
    { wave: "noise", seconds: 0.6, volume: 0.3, attack: 0.2, filter: { type: "bandpass", at: [600, 3600] } },
    {
      wave: "noise",
      at: 0.6,
      seconds: 1,
      volume: 0.8,
      attack: 0.002,
      filter: { type: "lowpass", at: [3200, 120] },
    },
    { wave: "sine", pitch: [160, 36], at: 0.6, seconds: 0.8, volume: 0.9, attack: 0.002 },
  ],
});
