import { sound } from "#engine";

/** Points change hands: two coins touch. */
export default sound({
  tones: [1976, 2637].map((pitch, i) => ({
    at: i * 0.07,
    wave: "sine" as const,
    pitch,
    seconds: 0.35,
    volume: 0.16,
    attack: 0.002,
  })),
  room: 0.2,
});
