import { sound } from "#engine";

/** A long card is drawn from the stock, and turned over with a snap. */
export default sound({
  tones: [
    {
      wave: "noise",
      seconds: 0.14,
      volume: 0.22,
      attack: 0.04,
      filter: { type: "bandpass", at: [1400, 3000] },
    },
    {
      wave: "noise",
      at: 0.14,
      seconds: 0.05,
      volume: 0.4,
      attack: 0.001,
      filter: { type: "bandpass", at: [3200, 1500] },
    },
  ],
});
