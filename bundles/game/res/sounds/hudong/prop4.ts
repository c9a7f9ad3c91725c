import { sound } from "#engine";

/** An explosion. */
export default sound({
  tones: [
    { wave: "noise", seconds: 1.1, volume: 1, attack: 0.002, filter: { type: "lowpass", at: [3200, 90] } },
    { wave: "sine", pitch: [130, 32], seconds: 0.8, volume: 1, attack: 0.002 },
  ],
  room: 0.3,
});
