import { sound } from "#engine";

/** A round begins: a small gong. */
export default sound({
  tones: [
    { wave: "sine", pitch: [392, 384], seconds: 1.1, volume: 0.4, attack: 0.004 },
    { wave: "triangle", pitch: [784, 770], seconds: 0.6, volume: 0.16, attack: 0.004 },
  ],
});
