import { sound } from "#engine";

/** A knock on bamboo: what a button says. */
export default sound({
  tones: [
    { wave: "sine", pitch: [920, 610], seconds: 0.09, volume: 0.7, attack: 0.001 },
    { wave: "triangle", pitch: [1840, 1500], seconds: 0.035, volume: 0.25, attack: 0.001 },
    { wave: "noise", seconds: 0.02, volume: 0.2, attack: 0.001, filter: { type: "bandpass", at: 2600 } },
  ],
});
