import type { Size } from "../core/geometry";
import { Picture } from "../pictures/picture";

/** Fetches an image and tells its size. The renderer puts its own in; without a screen every image is a square. */
export type ImageLoader = (address: string) => Promise<Size>;

let load: ImageLoader = async () => ({ width: 100, height: 100 });

/** Chooses who fetches the images. */
export function loadImagesWith(loader: ImageLoader): void {
  load = loader;
}

const pictures = new Map<string, Picture>();

/** A picture from the network, such as a player's head. Fetched once; a failure is the caller's to try again. */
export async function remotePicture(address: string): Promise<Picture> {
  const known = pictures.get(address);
  if (known) return known;
  const size = await load(address);
  const picture = new Picture({ ...size, draw: () => {} });
  picture.path = address;
  picture.file = address;
  pictures.set(address, picture);
  return picture;
}
