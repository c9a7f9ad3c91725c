import { sound } from "#engine";

/** A bomb goes off. */
export default sound({
  tones: [
    { wave: "noise", seconds: 0.9, volume: 0.8, attack: 0.002, filter: { type: "lowpass", at: [2600, 120] } },
    { wave: "sine", pitch: [130, 38], seconds: 0.7, volume: 0.9, attack: 0.002 },
  ],
});
