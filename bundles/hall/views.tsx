import { dusk, type Light, River } from "#bundles/kit/scenery";
import type { Prefab } from "#engine";
import { PropNo } from "#protocol/const";

/** The river at the times that players can choose: at dusk, in the morning, at night, in autumn, winter and spring. */
export const lights: ReadonlyMap<number, Light> = new Map<number, Light>([
  [PropNo.ePropHallBg0, dusk],
  [
    PropNo.ePropHallBg1,
    {
      sky: [0x3f7f9c, 0x8fbfc4, 0xfbe6bd, 0xbcd2c4, 0x3c7a80],
      hills: [0x7fb0ac, 0x568f8c, 0x2a6468],
    },
  ],
  [
    PropNo.ePropHallBg2,
    {
      sky: [0x070f2b, 0x16295c, 0x4d5f9c, 0x39508a, 0x0b1738],
      hills: [0x2b3f74, 0x1c2c58, 0x0e1a3c],
      stars: true,
    },
  ],
  [
    PropNo.ePropHallBg3,
    {
      sky: [0x5a1f2e, 0xa8443a, 0xf6b468, 0xc98a58, 0x4f1f22],
      hills: [0xa8523c, 0x85352c, 0x531d20],
    },
  ],
  [
    PropNo.ePropHallBg4,
    {
      sky: [0x3f5f82, 0x7d9dbb, 0xe9eef0, 0xb4c8d6, 0x3f6180],
      hills: [0xd7e3ea, 0xa8bfce, 0x6788a2],
    },
  ],
  [
    PropNo.ePropHallBg5,
    {
      sky: [0x2f7a72, 0x79b89a, 0xf7cdc4, 0xb9cf9f, 0x2b6b52],
      hills: [0x8fbf7f, 0x5c9a62, 0x2c6a49],
    },
  ],
]);

/** What lies behind the lobby, by the props' numbers. */
export const riverViews: ReadonlyMap<number, Prefab> = new Map(
  [...lights].map(([prop, light]) => [prop, <River light={light} moon={false} boat={false} />]),
);
