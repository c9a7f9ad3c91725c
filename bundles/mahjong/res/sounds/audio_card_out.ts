import { sound } from "#engine";

/** A tile is put down on the table. */
export default sound({
  tones: [
    {
      wave: "noise",
      seconds: 0.04,
      volume: 0.5,
      attack: 0.001,
      filter: { type: "bandpass", at: [3200, 1600] },
    },
    { wave: "triangle", pitch: [900, 520], seconds: 0.06, volume: 0.4, attack: 0.001 },
  ],
});
