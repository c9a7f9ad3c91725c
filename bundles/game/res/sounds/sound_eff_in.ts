import { sound } from "#engine";

/** Somebody sits down: a door that opens, in two soft tones. */
export default sound({
  tones: [523, 784].map((pitch, i) => ({
    at: i * 0.12,
    wave: "triangle" as const,
    pitch,
    seconds: 0.3,
    volume: 0.2,
    attack: 0.005,
  })),
  room: 0.25,
});
