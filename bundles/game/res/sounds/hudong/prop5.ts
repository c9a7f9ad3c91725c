import { sound } from "#engine";

/** Two glasses. */
export default sound({
  tones: [
    { wave: "sine", pitch: 2350, seconds: 0.7, volume: 0.2, attack: 0.001 },
    { wave: "sine", pitch: 3720, seconds: 0.45, volume: 0.125, attack: 0.001 },
    { at: 0.05, wave: "sine", pitch: 2790, seconds: 0.8, volume: 0.175, attack: 0.001 },
  ],
  room: 0.2,
});
