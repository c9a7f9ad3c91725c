import { sound } from "#engine";

/** A card is drawn a little out of the hand. */
export default sound({
  tones: [
    {
      wave: "noise",
      seconds: 0.05,
      volume: 0.3,
      attack: 0.004,
      filter: { type: "bandpass", at: [2200, 4200] },
    },
    { wave: "triangle", pitch: [1250, 1500], seconds: 0.03, volume: 0.22, attack: 0.001 },
  ],
});
