import { sound } from "#engine";

/** A card lands on the cloth. */
export default sound({
  tones: [
    {
      wave: "noise",
      seconds: 0.07,
      volume: 0.5,
      attack: 0.001,
      filter: { type: "bandpass", at: [1800, 700] },
    },
    { wave: "sine", pitch: [210, 120], seconds: 0.08, volume: 0.35, attack: 0.001 },
  ],
});
