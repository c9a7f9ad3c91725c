import { sound } from "#engine";

/** When a die knocks on the felt, and at which pitch. */
const KNOCKS = [
  [0, 1250],
  [0.09, 1500],
  [0.17, 1150],
  [0.27, 1400],
  [0.41, 1000],
] as const;

/** Dice fall and turn until they lie. */
export default sound({
  tones: KNOCKS.map(([at, pitch]) => ({
    at,
    wave: "triangle",
    pitch: [pitch, pitch * 0.7],
    seconds: 0.05,
    volume: 0.35,
    attack: 0.001,
  })),
});
