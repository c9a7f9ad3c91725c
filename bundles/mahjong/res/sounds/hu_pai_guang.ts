import { sound } from "#engine";

/** Light falls on the tile that counts. */
export default sound({
  tones: [784, 988, 1175, 1568].map((pitch, i) => ({
    at: i * 0.07,
    wave: "sine",
    pitch,
    seconds: 0.4,
    volume: 0.22,
    attack: 0.005,
  })),
});
