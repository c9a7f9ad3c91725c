import { sound } from "#engine";

/** A gorilla drums on its chest. */
export default sound({
  tones: [0, 0.14, 0.28, 0.42, 0.56, 0.7].flatMap((at) => [
    { at, wave: "sine", pitch: [150, 70], seconds: 0.16, volume: 0.9, attack: 0.002 },
    { at, wave: "noise", seconds: 0.05, volume: 0.3, attack: 0.001, filter: { type: "lowpass", at: 700 } },
  ]),
});
