import { sound } from "#engine";

/** Coins come down, many at first and then fewer. */
export default sound({
  tones: [1976, 2637, 2217, 2960, 1760, 2349, 2637, 1976, 2960, 2217].map((pitch, i) => ({
    at: 0.15 + i * 0.07 + i * i * 0.008,
    wave: "sine" as const,
    pitch,
    seconds: 0.3,
    volume: 0.1,
    attack: 0.002,
  })),
  room: 0.2,
});
