/*
 * Renders a region of a Pixi container, scales it to fit the wanted size without distortion and
 * centres it on a canvas that is encoded as the file.
 */
import { type Container, Rectangle, type WebGLRenderer } from "pixi.js";
import type { Rect, Size } from "../core/geometry";

/** Draws what lies in a box of a container's own space (y up, as nodes measure) into a picture file. */
export async function photograph(
  renderer: WebGLRenderer,
  container: Container,
  { x, top, width, height }: Rect,
  background: string | null,
  size: Size = { width, height },
): Promise<Blob | null> {
  const scale = Math.min(size.width / width, size.height / height);
  // Written this way round to catch NaN too, which 0 / 0 gives for an empty box with the default
  // size.
  if (!(scale > 0)) return null;
  const { visible } = container;
  container.visible = true;
  const drawn = renderer.extract.canvas({
    target: container,
    frame: new Rectangle(x, -top, width, height),
    resolution: scale,
  }) as HTMLCanvasElement;
  container.visible = visible;

  const picture = document.createElement("canvas");
  picture.width = Math.max(1, Math.round(size.width));
  picture.height = Math.max(1, Math.round(size.height));
  const canvas = picture.getContext("2d")!;
  if (background) {
    canvas.fillStyle = background;
    canvas.fillRect(0, 0, picture.width, picture.height);
  }
  const [wide, high] = [width * scale, height * scale];
  // A box of 200 by 100 in a picture of 100 by 100 has scale 0.5: it covers 100 by 50, with 25
  // free above and below.
  canvas.drawImage(drawn, (picture.width - wide) / 2, (picture.height - high) / 2, wide, high);
  return new Promise((resolve) => picture.toBlob(resolve));
}
