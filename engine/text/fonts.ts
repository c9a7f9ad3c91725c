/**
 * The three hands of the game. Everything that is read (names, numbers, rules, messages) is `text`; titles, buttons
 * and tabs are `title`; card characters and big calls are `brush`.
 */
export const fonts = {
  text: "Noto Sans SC",
  title: "Noto Serif SC",
  brush: "Ma Shan Zheng",
} as const;

/** `text`, `title` or `brush`. */
export type FontName = keyof typeof fonts;

/**
 * Chinese characters of a font are all as wide as this one. It comes with the letters of the first screen, or that would
 * be measured with what the device draws in its place.
 */
export const MEASURED = "一";

/** What decides how wide a text is. */
export interface FontStyle {
  font: FontName;
  size: number;
  bold: boolean;
  /** Extra space after each character. */
  spacing: number;
}

/** How wide a line of text is, in design units. */
export type MeasureText = (text: string, style: FontStyle) => number;

/** Widths without a screen: a Chinese character is a square, other characters are a little over half as wide. */
export const estimateWidth: MeasureText = (text, { size, spacing }) => {
  let width = 0;
  for (const character of text) width += (character > "\u2e7f" ? size : size * 0.56) + spacing;
  return width;
};

let measure = estimateWidth;

/** The renderer measures with the real fonts once they are there. */
export function measureWith(better: MeasureText): void {
  measure = better;
}

/** Measures as well as the program can: with the real fonts on a screen. */
export const textWidth: MeasureText = (text, style) => measure(text, style);
