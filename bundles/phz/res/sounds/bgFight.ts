import { instruments, music } from "#engine";

/** At the zipai table: old friends in a teahouse, and the zither teases them. */
export default music({
  key: 261.63,
  beat: 0.46,
  room: 0.12,
  parts: [
    {
      instrument: instruments.zither,
      volume: 0.8,
      notes: `
        6_ 6_ 1'_ 6_ 5 3   | 5_ 6_ 5_ 3_ 2 -    | 3_ 3_ 5_ 3_ 2 1   | 2_ 3_ 1_ 6,_ 6, -
        6_ 6_ 1'_ 6_ 5 3   | 5_ 6_ 1'_ 2'_ 6 -  | 5_ 6_ 5_ 3_ 2 3   | 6, - 0 0
        1' 1'_ 2'_ 3' 2'   | 1'_ 2'_ 1'_ 6_ 5 - | 6 6_ 1'_ 2' 1'    | 6_ 1'_ 6_ 5_ 3 -
        2_ 3_ 5_ 6_ 5 3    | 2_ 3_ 2_ 1_ 6, -   | 3_ 5_ 6_ 5_ 3_ 2_ 1_ 2_ | 6, - 0 0
      `,
    },
    {
      instrument: instruments.flute,
      volume: 0.45,
      notes: `
        0 0 0 0    | 0 0 0 5_ 3_ | 0 0 0 0   | 0 0 0 3_ 5_
        0 0 0 0    | 0 0 0 3'_ 2'_ | 0 0 0 0 | 0 0 3_ 5_ 6
        1' - 3' -  | 2' - 5 -    | 6 - 2' -  | 1' - 3 -
        0 0 0 0    | 0 0 0 6_ 1'_ | 0 0 0 0  | 0 0 3_ 2_ 6,
      `,
    },
    {
      instrument: instruments.bass,
      volume: 0.8,
      notes: `
        6,, - 3, -  | 2, - 6,, - | 1, - 5,, - | 6,, - 3, -
        6,, - 3, -  | 2, - 6,, - | 5,, - 3, - | 6,, - 3, -
        1, - 5,, -  | 1, - 5,, - | 6,, - 2, - | 6,, - 3, -
        2, - 5,, -  | 2, - 6,, - | 3, - 5,, - | 6,, - 3, -
      `,
    },
  ],
});
