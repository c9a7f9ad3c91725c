/*
 * Shows the whole mahjong atlas: faces on standing tiles at the left, bodies and marks at the
 * right.
 */
import { Image } from "../basics";
import { mahjongTiles } from "./mahjong";

/**
 * The body's upper 14 are its back, so the middle of the front lies 7 lower, and the face with it.
 */
const Tile = ({ code, x, y }: { code: string; x: number; y: number }) => (
  <Image picture={mahjongTiles.Erect_0_0!} x={x} y={y}>
    <Image picture={mahjongTiles[code]!} y={-7} />
  </Image>
);

/**
 * Names that are no numbers fill the right grid, four to a row.
 */
export default (
  <scene name="MahjongScene" width={1280} height={720}>
    {[1, 17, 33, 81].map((first, row) =>
      Array.from({ length: first === 81 ? 8 : 9 }, (_, i) => (
        <Tile code={String(first + i)} x={-590 + i * 78} y={290 - row * 124} />
      )),
    )}
    {[49, 50, 51, 52, 65, 66, 67].map((code, i) => (
      <Tile code={String(code)} x={-590 + i * 78} y={-206} />
    ))}
    {Object.keys(mahjongTiles)
      .filter((name) => Number.isNaN(Number(name)))
      .map((name, i) => (
        <Image picture={mahjongTiles[name]!} x={180 + (i % 4) * 116} y={290 - Math.floor(i / 4) * 110} />
      ))}
  </scene>
);
