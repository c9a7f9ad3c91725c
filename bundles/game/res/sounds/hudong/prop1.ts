import { sound } from "#engine";

/** A kiss. */
export default sound({
  tones: [
    {
      wave: "noise",
      seconds: 0.09,
      volume: 0.5,
      attack: 0.04,
      filter: { type: "bandpass", at: [1800, 3600], sharpness: 6 },
    },
    { at: 0.1, wave: "sine", pitch: [700, 1900], seconds: 0.07, volume: 0.6, attack: 0.002 },
  ],
});
