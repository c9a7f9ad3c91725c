import { sound } from "#engine";

/** Nobody has won, and nothing is left to draw: two hollow knocks. */
export default sound({
  tones: [0, 0.28].map((at) => ({
    at,
    wave: "triangle" as const,
    pitch: [330, 250],
    seconds: 0.3,
    volume: 0.4,
    attack: 0.004,
  })),
});
