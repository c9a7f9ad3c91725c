import type { Color } from "#engine";

/** Where a clock shows the seconds, from the middle of its picture, and in which colour. */
export interface ClockFace {
  labelColor: Color;
  clockPosX: number;
  clockPosY: number;
}

/** Of all table clocks, from the default one on. */
export const CLOCK_FACES: readonly ClockFace[] = (
  [
    [0xffffff, 0, -5],
    [0xcf4900, 0, 2],
    [0xd60e3c, 0, 3],
    [0x5d4fb5, 0, 16],
    [0x016eac, 0, 2],
    [0x0f8071, 0, 4],
    [0x2562bc, 1, 1],
    [0xd60e3c, 0, 4],
    [0x016eac, -2, 2],
    [0xd60e3c, 0, 2],
    [0x017238, 0, 2],
    [0xd60e3c, 0, 4],
    [0x5d4fb5, 0, 2],
    [0xd60e3c, 0, 4],
    [0xd60e3c, 0, 4],
    [0xcf4900, -4, 4],
    [0xffffff, 0, -2],
    [0xc95d22, 0, 0],
    [0x3e4da8, 0, -3],
    [0x911000, 0, -2],
    [0xcf4900, 0, -2],
    [0xffffff, 0, -4],
    [0x3d7838, 0, 1],
    [0x5d4fb5, -3, -5],
    [0xffffff, -4, -1],
    [0xffffff, 4, -8],
    [0xffffff, 0, -3],
    [0x016eac, 0, -5],
  ] as const
).map(([labelColor, clockPosX, clockPosY]) => ({ labelColor, clockPosX, clockPosY }));
