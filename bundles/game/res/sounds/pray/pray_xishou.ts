import { sound } from "#engine";

/** Soap bubbles. */
export default sound({
  tones: Array.from({ length: 14 }, (_, i) => ({
    at: i * 0.23,
    wave: "sine",
    pitch: [420 + ((i * 170) % 500), 900 + ((i * 230) % 700)],
    seconds: 0.09,
    volume: 0.35,
  })),
  room: 0.2,
});
