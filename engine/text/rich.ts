import { parseColor } from "../core/color";
import type { Picture } from "../pictures/picture";
import { PICTURE_CHARACTER, type TextLook, type TextRun } from "./layout";

/** The attributes of a tag by name; the value of the tag itself (`<size=30>`) has the name "". */
type Attributes = ReadonlyMap<string, string>;

const OUTLINE_WIDTH = 2;

const colorOf = (value: string | undefined, otherwise: number): number =>
  parseColor(value ?? "") ?? otherwise;

const positive = (value: string | undefined, otherwise: number): number =>
  Number(value) > 0 ? Number(value) : otherwise;

/** What each tag changes in the look around it. */
const changes: Readonly<Record<string, (look: TextLook, attributes: Attributes) => Partial<TextLook>>> = {
  color: (look, attributes) => ({ color: colorOf(attributes.get(""), look.color) }),
  size: (look, attributes) => ({ size: positive(attributes.get(""), look.size) }),
  b: () => ({ bold: true }),
  // Slanted Chinese characters are hard to read.
  i: () => ({}),
  u: () => ({ underline: true }),
  outline: (_look, attributes) => ({
    outline: colorOf(attributes.get("color"), 0),
    outlineWidth: positive(attributes.get("width"), OUTLINE_WIDTH),
  }),
};

const TAG = /<(?:\/([a-z]+)\s*|(color|size|b|i|u|outline|img|br)(?![a-z])([^<>]*))>/gi;
const ATTRIBUTE = /([a-z]*)\s*=\s*(?:"([^"]*)"|'([^']*)'|([^\s"'/]+))/gi;

const attributesOf = (text: string): Attributes =>
  new Map(
    [...text.matchAll(ATTRIBUTE)].map(([, name, ...values]) => [name!.toLowerCase(), values.join("").trim()]),
  );

const ENTITIES: Readonly<Record<string, string>> = { "&lt;": "<", "&gt;": ">", "&amp;": "&" };

/**
 * Makes a text that somebody typed (a name, a message) safe to stand in a rich text: it is shown as it is, whatever
 * tags it seems to hold.
 */
export const escapeRich = (text: string): string =>
  text.replace(/[&<>]/g, (character) => ({ "&": "&amp;", "<": "&lt;", ">": "&gt;" })[character]!);

/**
 * Reads a text with tags: `<color=#D3E037>`, `<size=30>`, `<b>`, `<i>`, `<u>`, `<outline color=#000000 width=2>`,
 * `<img src='name'/>`, `<br/>`. It forgives what such texts often get wrong: a closing tag ends the innermost look
 * whatever its name, unclosed tags hold to the end, and what is no tag is text.
 */
export function parseRich(
  source: string,
  base: TextLook,
  pictureNamed: (name: string) => Picture | null,
): TextRun[] {
  const runs: TextRun[] = [];
  const looks = [base];
  const write = (text: string) => {
    if (text) runs.push({ text, look: looks.at(-1)! });
  };
  const plain = (from: number, to?: number) =>
    write(source.slice(from, to).replace(/&(?:lt|gt|amp);/g, (entity) => ENTITIES[entity]!));

  let end = 0;
  for (const { index, 0: whole, 1: closing, 2: opening, 3: rest } of source.matchAll(TAG)) {
    plain(end, index);
    end = index + whole.length;
    const name = (closing ?? opening)!.toLowerCase();
    const look = looks.at(-1)!;
    if (closing) {
      if (looks.length > 1 && name !== "img" && name !== "br") looks.pop();
    } else if (name === "br") write("\n");
    else if (name === "img") {
      const picture = pictureNamed(attributesOf(rest!).get("src") ?? "");
      runs.push({ text: PICTURE_CHARACTER, look, picture });
    } else looks.push({ ...look, ...changes[name]!(look, attributesOf(rest!)) });
  }
  plain(end);
  return runs.length > 0 ? runs : [{ text: "", look: base }];
}
