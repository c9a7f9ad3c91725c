import { sound } from "#engine";

/** Hands are dealt, four tiles at a time. */
export default sound({
  tones: [0, 0.05, 0.15, 0.2, 0.3, 0.35, 0.45, 0.5].map((at) => ({
    at,
    wave: "noise",
    seconds: 0.03,
    volume: 0.28,
    attack: 0.001,
    filter: { type: "bandpass", at: [2600, 1800] },
  })),
});
