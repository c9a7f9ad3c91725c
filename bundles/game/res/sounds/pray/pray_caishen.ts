import { sound } from "#engine";

/** Gold rains. */
export default sound({
  tones: Array.from({ length: 22 }, (_, i) => ({
    at: i * 0.12,
    wave: "sine",
    pitch: 1900 + ((i * 610) % 1500),
    seconds: 0.35,
    volume: 0.22,
    attack: 0.001,
  })),
  room: 0.25,
});
