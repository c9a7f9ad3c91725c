import { type Bundle, isPictureFile } from "../assets/bundles";
import { Picture } from "../pictures/picture";
import { Element } from "../prefab/element";
import { svgAddress } from "./images";

/** The addresses of all that a bundle's pictures draw as images. */
export const imagesOf = ({ files }: Bundle): string[] => [
  ...Object.values(files.svgs).map((svg) => svgAddress(svg)),
  ...Object.entries(files.files).flatMap(([path, address]) => (isPictureFile(path) ? [address] : [])),
];

/** The pictures that a bundle's prefabs show or hand to their components, each once. */
export const picturesOf = (bundle: Bundle): ReadonlySet<Picture> =>
  new Set(bundle.paths.flatMap((path) => picturesIn(bundle.prefab(path))));

function picturesIn(value: unknown): Picture[] {
  if (value instanceof Picture) return [value];
  if (value instanceof Element) return picturesIn([value.props, value.children]);
  if (Array.isArray(value)) return value.flatMap(picturesIn);
  const isPlain =
    typeof value === "object" && value !== null && Object.getPrototypeOf(value) === Object.prototype;
  return isPlain ? Object.values(value).flatMap(picturesIn) : [];
}
