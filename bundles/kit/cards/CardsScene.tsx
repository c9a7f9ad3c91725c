/*
 * Lays cards out in rows to look at: poker cards on top, below them zipai cards, first short, then
 * whole, and last one card in four designs.
 */
import { Image } from "../basics";
import { pokerCards } from "./poker";
import { zipaiCards } from "./zipai";

const zipai = zipaiCards(3, "S");

/**
 * The first row pads its codes as the atlas does, so 9 becomes "s0x09". Its 13 cards end at x -494
 * + 12 * 76 = 418, clear of the column at 540.
 */
export default (
  <scene name="CardsScene" width={1280} height={720}>
    {[0x3d, 0x2d, 0x0c, 0x1b, 0x2a, 0x3a, 0x09, 0x18, 0x27, 0x36, 0x01, 0x4e, 0x4f].map((code, i) => (
      <Image
        picture={pokerCards[`s0x${code.toString(16).toUpperCase().padStart(2, "0")}`]!}
        x={-494 + i * 76}
        y={-274}
      />
    ))}
    <Image picture={pokerCards.paimian!} x={540} y={-274} />
    <Image picture={pokerCards["0x61"]!} x={540} y={-74} />
    {["s0x12", "s0x01", "s0x16", "s0x04", "s0x1A", "s0xFF", "s0x13"].map((name, i) => (
      <Image picture={zipai[name]!} x={-494 + i * 100} y={-74} />
    ))}
    {["0x12", "0x01", "0x18", "0x04", "0x1A", "0xFF"].map((name, i) => (
      <Image picture={zipai[name]!} x={-494 + i * 100} y={164} />
    ))}
    {[0, 1, 2, 4].map((design, i) => (
      <Image picture={zipaiCards(design, "B")["0x18"]!} x={194 + i * 100} y={164} />
    ))}
  </scene>
);
