import { instruments, music } from "#engine";

/** At the card table: the zither hurries a little, and bells answer it. */
export default music({
  key: 261.63,
  beat: 0.5,
  room: 0.12,
  parts: [
    {
      instrument: instruments.zither,
      volume: 0.8,
      notes: `
        1_ 2_ 3_ 5_ 6 5   | 3_ 5_ 6_ 1'_ 5 - | 6_ 5_ 3_ 2_ 3 5 | 2 3_ 2_ 1 -
        1_ 2_ 3_ 5_ 6 1'  | 2'_ 1'_ 6_ 5_ 6 - | 5_ 6_ 5_ 3_ 2 3 | 1 - 0 0
        6 1'_ 6_ 5 3      | 5_ 6_ 5_ 3_ 2 -  | 3_ 5_ 6_ 5_ 3 2 | 6, 1 2 -
        3_ 5_ 6_ 1'_ 2' 1' | 6_ 1'_ 6_ 5_ 3 - | 2_ 3_ 5_ 6_ 3 2 | 1 - 0 0
      `,
    },
    {
      instrument: instruments.bass,
      volume: 0.8,
      notes: `
        1, - 5, - | 6,, - 3, - | 6,, - 3, - | 5,, - 1, -
        1, - 5, - | 2, - 6, -  | 5,, - 2, - | 1, - 5, -
        6,, - 3, - | 5,, - 2, - | 1, - 5, - | 6,, - 2, -
        1, - 5, - | 6,, - 3, - | 5,, - 2, - | 1, - 5, -
      `,
    },
    {
      instrument: instruments.bell,
      volume: 0.5,
      notes: `
        0 0 0 0 | 0 0 0 5' | 0 0 0 0 | 0 0 0 1'
        0 0 0 0 | 0 0 0 6' | 0 0 0 0 | 0 0 5' 1'
        0 0 0 0 | 0 0 0 2' | 0 0 0 0 | 0 0 0 2'
        0 0 0 0 | 0 0 0 3' | 0 0 0 0 | 0 0 5' 1'
      `,
    },
  ],
});
