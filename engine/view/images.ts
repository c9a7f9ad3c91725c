import { type Color, cssColor } from "../core/color";
import type { Size } from "../core/geometry";
import { reportError } from "../core/log";
import { Signal } from "../core/signal";

/**
 * Images by address. A browser decodes them in the background, recipes draw at once: so what a bundle needs is
 * decoded while it loads (`decodeImages`). One that is not ready yet leaves its place empty, and `lateImage` tells
 * when it has come.
 */
const images = new Map<string, HTMLImageElement>();
const decoding = new Map<string, Promise<void>>();

/** An image came after something was drawn without it. */
export const lateImage = new Signal();

/** An SVG text as an address; `currentColor` in it becomes `color`. */
export const svgAddress = (svg: string, color?: Color): string =>
  `data:image/svg+xml;charset=utf-8,${encodeURIComponent(
    color === undefined ? svg : svg.replaceAll("currentColor", cssColor(color)),
  )}`;

export function imageAt(address: string): HTMLImageElement {
  const image = load(address);
  void decoding.get(address)?.then(() => lateImage.emit());
  return image;
}

/** Completes when the images can be drawn; one that fails is reported and stays empty. */
export async function decodeImages(addresses: readonly string[]): Promise<void> {
  for (const address of addresses) load(address);
  await Promise.all(addresses.map((address) => decoding.get(address)));
}

/** Completes when no image is on its way any more. */
export async function imagesReady(): Promise<void> {
  await Promise.all(decoding.values());
}

/** Loads an image for {@link remotePicture}. A failure is forgotten, so that the next call tries anew. */
export async function loadImage(address: string): Promise<Size> {
  const image = new Image();
  image.crossOrigin = "anonymous";
  image.src = address;
  await image.decode();
  images.set(address, image);
  return { width: image.naturalWidth, height: image.naturalHeight };
}

function load(address: string): HTMLImageElement {
  const known = images.get(address);
  if (known) return known;
  const image = new Image();
  images.set(address, image);
  image.crossOrigin = "anonymous";
  image.src = address;
  const done = image
    .decode()
    .catch((error) => reportError(`The image ${address.slice(0, 80)} can't be drawn`, error))
    .then(() => void decoding.delete(address));
  decoding.set(address, done);
  return image;
}
