import { sound } from "#engine";

/** A tile is lifted out of the hand. */
export default sound({
  tones: [{ wave: "triangle", pitch: [1300, 1700], seconds: 0.04, volume: 0.25, attack: 0.001 }],
});
