import { sound } from "#engine";

/** A plane flies by. */
export default sound({
  tones: [
    {
      wave: "sawtooth",
      pitch: [150, 320],
      seconds: 1,
      volume: 0.14,
      attack: 0.3,
      filter: { type: "lowpass", at: [500, 1400] },
    },
    { wave: "noise", seconds: 1, volume: 0.18, attack: 0.35, filter: { type: "bandpass", at: [700, 2200] } },
  ],
});
