import { sound } from "#engine";

/** A rooster that will not be caught. */
export default sound({
  tones: [
    {
      wave: "sawtooth",
      pitch: [520, 760],
      seconds: 0.1,
      volume: 0.35,
      filter: { type: "bandpass", at: 1500 },
    },
    {
      at: 0.13,
      wave: "sawtooth",
      pitch: [560, 820],
      seconds: 0.1,
      volume: 0.35,
      filter: { type: "bandpass", at: 1500 },
    },
    {
      at: 0.27,
      wave: "sawtooth",
      pitch: [900, 620],
      seconds: 0.4,
      volume: 0.45,
      hold: 0.15,
      filter: { type: "bandpass", at: 1700 },
    },
  ],
});
