import { sound } from "#engine";

/** Long cards are mixed by hand. */
export default sound({
  tones: Array.from({ length: 13 }, (_, i) => ({
    at: i * 0.16,
    wave: "noise",
    seconds: 0.12,
    volume: 0.45,
    attack: 0.02,
    filter: { type: "bandpass", at: i % 2 ? [1500, 2600] : [2600, 1500] },
  })),
});
