import type { Size } from "./geometry";
import { Node } from "./node";

/**
 * The root of what is on the screen. It has the size that its layout was drawn for; the visible part of the world
 * is at least that large (`director.visible`) and larger on screens of another shape.
 *
 * Children are placed from the middle of the design area; world coordinates begin at its lower left corner.
 */
export class Scene extends Node {
  constructor(
    name: string,
    readonly design: Size,
  ) {
    super(name);
    this.setSize(design.width, design.height);
    this.setPosition(design.width / 2, design.height / 2);
  }
}
