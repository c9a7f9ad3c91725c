import { sound } from "#engine";

/** Tiles are mixed. */
export default sound({
  tones: Array.from({ length: 38 }, (_, i) => ({
    at: i * 0.05,
    wave: "triangle",
    seconds: 0.045,
    volume: 0.3 + ((i * 3) % 5) / 12,
    attack: 0.001,
    pitch: 1300 + ((i * 410) % 1100),
  })),
});
