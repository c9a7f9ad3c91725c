import { sound } from "#engine";

/** Somebody has one card left: two warning bells. */
export default sound({
  tones: [...[0, 0.18].map((at) => ({ wave: "sine", pitch: 1318, at, seconds: 0.35, volume: 0.3 }) as const)],
});
