import { type Cloth, cloths } from "#bundles/kit/felt";
import type { Prefab } from "#engine";
import { PropNo } from "#protocol/const";

/** The cloths that players can own: blue waves, lucky clouds, bamboo, plum blossoms, coins, tortoise shell. */
export const ownCloths: ReadonlyMap<number, Cloth> = new Map<number, Cloth>([
  [PropNo.ePropGameBg1, { colors: [0x3fa3b8, 0x1f6f8c, 0x0b3a52], weave: "waves" }],
  [PropNo.ePropGameBg2, { colors: [0xc04a38, 0x8c2a24, 0x4a1113], weave: "clouds" }],
  [PropNo.ePropGameBg3, { colors: [0x5f9a4e, 0x386b35, 0x16381e], weave: "bamboo" }],
  [PropNo.ePropGameBg4, { colors: [0xa8587f, 0x733659, 0x371630], weave: "blossoms" }],
  [PropNo.ePropGameBg5, { colors: [0xb98a35, 0x845a1c, 0x43290c], weave: "coins" }],
  [PropNo.ePropGameBg6, { colors: [0x4a66a8, 0x2e4279, 0x141f42], weave: "shells" }],
]);

/** All cloths on a kind of table: first those that every table has, then the players' own by their numbers. */
export const clothsOn = (desk: (cloth: Cloth) => Prefab): ReadonlyMap<number, Prefab> =>
  new Map([
    ...cloths.map((cloth, i) => [i + 1, desk(cloth)] as const),
    ...[...ownCloths].map(([prop, cloth]) => [prop, desk(cloth)] as const),
  ]);
