import { instruments, music } from "#engine";

/** The lobby in the evening: a zither by the river, and a flute from the other bank. */
export default music({
  key: 261.63,
  beat: 0.72,
  room: 0.16,
  parts: [
    {
      instrument: instruments.zither,
      notes: `
        5_ 6_ 1' - 6    | 5 - 3_ 5_ -  | 2 3_ 5_ 6 5     | 3 - - -
        3_ 5_ 6 - 1'    | 2' - 1'_ 6_ - | 5 6_ 5_ 3 2    | 1 - - -
        6 - 5_ 3_ 5     | 6 - 1' -      | 2'_ 1'_ 6 5 3  | 5 - - -
        1'_ 6_ 5 - 3    | 2_ 3_ 5 - 6   | 3 2_ 3_ 1 6,   | 1 - - -
      `,
    },
    {
      instrument: instruments.bass,
      volume: 0.8,
      notes: `
        1, - 5, -  | 1, - 5, -  | 2, - 6, -  | 1, - 5, -
        6,, - 3, - | 2, - 6, -  | 5,, - 2, - | 1, - 5, -
        6,, - 3, - | 1, - 5, -  | 2, - 6, -  | 5,, - 2, -
        1, - 5, -  | 2, - 6, -  | 6,, - 3, - | 1, - 5, -
      `,
    },
    {
      instrument: instruments.flute,
      volume: 0.7,
      notes: `
        0 0 0 0 | 0 0 0 0  | 0 0 0 0 | 0 0 6 5
        3 - - - | 0 0 0 0  | 0 0 0 0 | 0 0 5 6
        1' - - - | 6 - 5 - | 0 0 0 0 | 0 0 3 5
        6 - - -  | 5 - - - | 0 0 0 0 | 0 0 0 0
      `,
    },
  ],
});
