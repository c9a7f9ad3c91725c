import { instruments, music } from "#engine";

/** Where partners sort their cards in groups: an unhurried flute over broken chords, as in a tea house in the evening. */
export default music({
  key: 261.63,
  beat: 0.56,
  room: 0.2,
  parts: [
    {
      instrument: instruments.flute,
      volume: 0.6,
      notes: `
        5 - 6_ 5_ 3      | 2 - 3_ 2_ 1       | 6, - 1_ 2_ 3       | 2 - - 0
        3 - 5_ 6_ 1'     | 6 - 5_ 3_ 5       | 3_ 5_ 3_ 2_ 1 6,   | 5, - - 0
        1' - 2'_ 1'_ 6   | 5 - 6_ 5_ 3       | 2_ 3_ 5 6 5        | 3 - - 0
        5 - 6_ 1'_ 6     | 5_ 3_ 2_ 3_ 5 -   | 2 3_ 2_ 1 6,       | 1 - - 0
      `,
    },
    {
      instrument: instruments.zither,
      volume: 0.55,
      notes: `
        1_ 3_ 5_ 3_ 1_ 3_ 5_ 3_     | 5,_ 2_ 5_ 2_ 5,_ 2_ 5_ 2_   | 6,_ 1_ 3_ 1_ 6,_ 1_ 3_ 1_   | 5,_ 2_ 5_ 2_ 5,_ 2_ 5_ 2_
        1_ 3_ 5_ 3_ 1_ 3_ 5_ 3_     | 6,_ 1_ 3_ 1_ 6,_ 1_ 3_ 1_   | 1_ 3_ 5_ 3_ 6,_ 1_ 3_ 1_    | 5,_ 2_ 5_ 2_ 5,_ 2_ 5_ 2_
        6,_ 1_ 3_ 1_ 6,_ 1_ 3_ 1_   | 1_ 3_ 5_ 3_ 1_ 3_ 5_ 3_     | 5,_ 2_ 5_ 2_ 5,_ 2_ 5_ 2_   | 6,_ 1_ 3_ 1_ 6,_ 1_ 3_ 1_
        1_ 3_ 5_ 3_ 6,_ 1_ 3_ 1_    | 1_ 3_ 5_ 3_ 5,_ 2_ 5_ 2_    | 5,_ 2_ 5_ 2_ 6,_ 1_ 3_ 1_   | 1_ 3_ 5_ 3_ 1 0
      `,
    },
    {
      instrument: instruments.bass,
      volume: 0.75,
      notes: `
        1, - 5, -  | 5,, - 2, - | 6,, - 3, - | 5,, - 2, -
        1, - 5, -  | 6,, - 3, - | 1, - 6,, - | 5,, - 2, -
        6,, - 3, - | 1, - 5, -  | 5,, - 2, - | 6,, - 3, -
        1, - 6,, - | 1, - 5,, - | 5,, - 6,, - | 1, - - 0
      `,
    },
  ],
});
