import { sound } from "#engine";

/** Another second has gone: a knock on wood. */
export default sound({
  tones: [{ wave: "triangle", pitch: [1180, 880], seconds: 0.1, volume: 0.45, attack: 0.002 }],
});
