/** The icon's SVG text, e.g. `icon:fluent-emoji-flat/crown` (see icons.ts). */
declare module "icon:*" {
  const svg: string;
  export default svg;
}

/** The font files of the page (see fonts.ts); empty outside a browser. */
declare module "virtual:fonts" {
  export interface FontFile {
    family: string;
    url: string;
    /** The characters that this file draws, as CSS writes them; no other file of the family has them. */
    unicodeRange: string;
    tier: "launch" | "start" | "game" | "more" | "rest";
  }
  const files: readonly FontFile[];
  export default files;
  /** The files for the characters that no source holds, by family: a long list that few sessions need. */
  export const rest: Readonly<Record<string, () => Promise<{ default: readonly FontFile[] }>>>;
}

declare module "subset-font" {
  /** The font with the glyphs of `text` only. */
  export default function subsetFont(
    font: Buffer,
    text: string,
    options?: {
      targetFormat?: "woff2";
      noHinting?: boolean;
      keepFeatures?: readonly string[];
      dropTables?: readonly string[];
    },
  ): Promise<Buffer>;
}
