import { type Color, cssColor } from "../core/color";
import type { Size } from "../core/geometry";
import { reportError } from "../core/log";
import { Signal } from "../core/signal";

/**
 * Images by address; null for one that can't be drawn. A browser decodes them in the background, recipes draw at
 * once: so what a bundle needs is decoded while it loads (`decodeImages`).
 */
const images = new Map<string, HTMLImageElement | null>();
const decoding = new Map<string, Promise<void>>();

/** An image has come: what was drawn without it can be drawn again. */
export const lateImage = new Signal();

/** An SVG text as an address; `currentColor` in it becomes `color`. */
export const svgAddress = (svg: string, color?: Color): string =>
  `data:image/svg+xml;charset=utf-8,${encodeURIComponent(
    color === undefined ? svg : svg.replaceAll("currentColor", cssColor(color)),
  )}`;

/** The image at an address; null while it is on its way. */
export function imageAt(address: string): HTMLImageElement | null {
  if (!images.has(address)) void decode(address);
  return images.get(address) ?? null;
}

/** Completes when the images can be drawn; one that fails is reported and stays empty. */
export async function decodeImages(addresses: readonly string[]): Promise<void> {
  await Promise.all(addresses.filter((address) => !images.has(address)).map(decode));
}

/** Completes when no image is on its way any more. */
export async function imagesReady(): Promise<void> {
  await Promise.all(decoding.values());
}

/** Loads an image for {@link remotePicture}. A failure is forgotten, so that the next call tries anew. */
export async function loadImage(address: string): Promise<Size> {
  const image = await imageFrom(address);
  images.set(address, image);
  return { width: image.naturalWidth, height: image.naturalHeight };
}

async function imageFrom(address: string): Promise<HTMLImageElement> {
  const image = new Image();
  image.crossOrigin = "anonymous";
  image.src = address;
  await image.decode();
  return image;
}

function decode(address: string): Promise<void> {
  let done = decoding.get(address);
  if (done) return done;
  const failed = (error: unknown) => {
    reportError(`The image ${address.slice(0, 80)} can't be drawn`, error);
    return null;
  };
  done = imageFrom(address)
    .catch(failed)
    .then((image) => {
      images.set(address, image);
      decoding.delete(address);
      lateImage.emit();
    });
  decoding.set(address, done);
  return done;
}
