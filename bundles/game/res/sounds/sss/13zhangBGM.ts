import { instruments, music } from "#engine";

/** While thirteen cards are arranged: the zither takes its time, and bells count along. */
export default music({
  key: 293.66,
  beat: 0.62,
  room: 0.16,
  parts: [
    {
      instrument: instruments.zither,
      volume: 0.7,
      notes: `
        5 - 3_ 5_ 6    | 1' - 6_ 5_ 3  | 2 - 3_ 5_ 3 | 2 - 0 0
        1 - 2_ 3_ 5    | 6 - 5_ 3_ 2   | 3 - 2_ 1_ 6, | 1 - 0 0
        6 - 1'_ 6_ 5   | 3 - 5_ 6_ 1'  | 2' - 1'_ 6_ 5 | 6 - 0 0
        5 - 6_ 5_ 3    | 2 - 3_ 5_ 2   | 1 - 6,_ 1_ 2 | 1 - 0 0
      `,
    },
    {
      instrument: instruments.bass,
      volume: 0.7,
      notes: `
        1, - 5, -  | 6,, - 3, - | 2, - 6,, - | 5,, - 2, -
        1, - 5, -  | 6,, - 2, - | 3, - 6,, - | 1, - 5, -
        6,, - 3, - | 1, - 5, -  | 2, - 6,, - | 6,, - 3, -
        1, - 5, -  | 5,, - 2, - | 6,, - 5,, - | 1, - 5, -
      `,
    },
    {
      instrument: instruments.bell,
      volume: 0.4,
      notes: `
        0 0 0 0 | 0 0 0 0 | 0 0 0 0 | 0 0 5' 6'
        0 0 0 0 | 0 0 0 0 | 0 0 0 0 | 0 0 1' 5'
        0 0 0 0 | 0 0 0 0 | 0 0 0 0 | 0 0 6' 3'
        0 0 0 0 | 0 0 0 0 | 0 0 0 0 | 0 0 5' 1'
      `,
    },
  ],
});
