/** Icons in one hand: enamel of jade and lacquer red between golden wires, gold, and paper. */
import { type Pen, type Picture, picture } from "#engine";
import { lantern } from "./enamel/lantern";
import { lobbyThings } from "./enamel/lobby";
import { tools } from "./enamel/tools";

const drawings = { ...lobbyThings, ...tools, lantern };

export type EnamelName = keyof typeof drawings;
export const enamelNames = Object.keys(drawings) as EnamelName[];

/** Draws one of them into a square, for pictures that hold more than it. */
export const drawEnamel = (pen: Pen, name: EnamelName, x: number, y: number, size: number): void =>
  pen.at({ x, y, scale: size / 96 }, () => drawings[name](pen));

/** One of them as a picture, for the box that it will fill. */
export const enamel = (name: EnamelName, size = 48): Picture =>
  picture({ width: size, height: size, draw: (pen) => drawEnamel(pen, name, 0, 0, size) });
