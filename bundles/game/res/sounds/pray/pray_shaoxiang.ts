import { sound } from "#engine";

/** The bell of a temple. */
export default sound({
  tones: [0, 1.3].flatMap((at) => [
    { at, wave: "sine", pitch: 174, seconds: 2.4, volume: 0.6, attack: 0.004 },
    { at, wave: "sine", pitch: 351, seconds: 1.7, volume: 0.3, attack: 0.004 },
    { at, wave: "sine", pitch: 523, seconds: 1, volume: 0.15, attack: 0.002 },
  ]),
  room: 0.5,
});
