import { sound } from "#engine";

/** A hand is dealt, four tiles at a time; then all are turned over, and up again. */
const CLACKS = [0, 0.05, 0.3, 0.35, 0.6, 0.65, 0.9, 1.1, 1.13, 1.16, 1.4, 1.43, 1.46];

export default sound({
  tones: CLACKS.map((at) => ({
    at,
    wave: "noise",
    seconds: 0.03,
    volume: at > 1 ? 0.2 : 0.28,
    attack: 0.001,
    filter: { type: "bandpass", at: [2600, 1800] },
  })),
});
