import { sound } from "#engine";

/** Somebody is shut out: a gate falls shut. */
export default sound({
  tones: [
    { wave: "noise", seconds: 0.3, volume: 0.25, attack: 0.2, filter: { type: "bandpass", at: [1800, 500] } },
    { wave: "sine", pitch: [150, 60], at: 0.28, seconds: 0.5, volume: 0.8, attack: 0.002 },
    {
      ...({ wave: "noise", at: 0.28, seconds: 0.25, volume: 0.5, attack: 0.002 } as const),
      filter: { type: "lowpass", at: [1500, 200] },
    },
  ],
});
