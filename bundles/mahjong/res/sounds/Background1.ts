import { instruments, music } from "#engine";

/** At the mahjong table: an unhurried afternoon. */
export default music({
  key: 261.63,
  beat: 0.62,
  room: 0.16,
  parts: [
    {
      instrument: instruments.zither,
      volume: 0.75,
      notes: `
        5 6_ 5_ 3 -     | 2_ 3_ 5 3 -    | 2 3_ 2_ 1 6,    | 1 - 0 0
        5 6_ 1'_ 6 5    | 3_ 5_ 6 5 -    | 3 2_ 3_ 5_ 3_ 2 | 1 - 0 0
        1' 6_ 1'_ 2' 1' | 6_ 5_ 6 3 -    | 5 3_ 2_ 3 5     | 6 - 0 0
        6_ 1'_ 6 5 3    | 2_ 3_ 5 2 -    | 3_ 2_ 1 6, 2    | 1 - - 0
      `,
    },
    {
      instrument: instruments.bass,
      volume: 0.7,
      notes: `
        1, - 3, -  | 5,, - 3, - | 2, - 6,, - | 1, - 5,, -
        1, - 6,, - | 3, - 5,, - | 2, - 5,, - | 1, - 5,, -
        6,, - 2, - | 6,, - 3, - | 5,, - 3, - | 6,, - 3, -
        6,, - 3, - | 2, - 5,, - | 6,, - 2, - | 1, - 5,, -
      `,
    },
    {
      instrument: instruments.bell,
      volume: 0.4,
      notes: `
        0 0 0 0 | 0 0 0 0  | 0 0 0 0 | 0 0 3' 5'
        0 0 0 0 | 0 0 0 6' | 0 0 0 0 | 0 0 5' 3'
        0 0 0 0 | 0 0 0 3' | 0 0 0 0 | 0 0 1' 3'
        0 0 0 0 | 0 0 0 5' | 0 0 0 0 | 0 1' 0 5'
      `,
    },
  ],
});
