import { instruments, music } from "#engine";

/** Where many packs are played: a flute skips along over the zither, as in a play on the village square. */
export default music({
  key: 349.23,
  beat: 0.48,
  room: 0.14,
  parts: [
    {
      instrument: instruments.flute,
      volume: 0.6,
      notes: `
        3_ 5_ 6 5_ 3_ 2  | 3_ 5_ 3_ 2_ 1 -     | 2_ 3_ 5 6_ 1'_ 6    | 5 - - 0
        6_ 1'_ 2' 1'_ 6_ 5 | 6_ 5_ 3_ 5_ 6 -   | 5_ 6_ 3 2_ 3_ 1     | 2 - - 0
        1' 6_ 1'_ 2' -   | 3'_ 2'_ 1'_ 6_ 5 -  | 6 5_ 6_ 1' 6        | 5_ 3_ 2 3 -
        3_ 5_ 6 5_ 3_ 2  | 1_ 2_ 3 2_ 1_ 6,    | 5, 6,_ 1_ 2_ 3_ 2   | 1 - - 0
      `,
    },
    {
      instrument: instruments.zither,
      volume: 0.6,
      notes: `
        0 3_ 5_ 0 3_ 5_ | 0 3_ 5_ 0 3_ 5_ | 0 2_ 5_ 0 2_ 5_ | 0 3_ 5_ 1'_ 5_ 3_ 5_
        0 1_ 3_ 0 1_ 3_ | 0 1_ 3_ 0 1_ 3_ | 0 3_ 5_ 0 3_ 5_ | 0 2_ 5_ 6_ 5_ 2_ 5_
        0 3_ 5_ 0 3_ 5_ | 0 3_ 5_ 0 3_ 5_ | 0 1_ 3_ 0 1_ 3_ | 0 3_ 5_ 0 3_ 5_
        0 3_ 5_ 0 3_ 5_ | 0 1_ 3_ 0 1_ 3_ | 0 2_ 5_ 0 2_ 5_ | 0 3_ 5_ 1'_ 5_ 3_ 5_
      `,
    },
    {
      instrument: instruments.bass,
      volume: 0.8,
      notes: `
        1, - 5, -  | 1, - 5, -  | 5,, - 2, - | 1, - 5, -
        6,, - 3, - | 6,, - 3, - | 1, - 5, -  | 5,, - 2, -
        1, - 5, -  | 1, - 5, -  | 6,, - 3, - | 1, - 5, -
        1, - 5, -  | 6,, - 3, - | 5,, - 2, - | 1, - 5, -
      `,
    },
  ],
});
