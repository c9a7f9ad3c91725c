import { sound } from "#engine";

/** Three knocks on wood: a second each is left. */
export default sound({
  tones: [0, 1, 2].map((second) => ({
    at: second,
    wave: "triangle" as const,
    pitch: [1180, 880],
    seconds: 0.12,
    volume: 0.5,
    attack: 0.002,
  })),
});
