import type { Color } from "../core/color";
import type { Picture } from "../pictures/picture";
import { type FontStyle, textWidth } from "./fonts";

/** How a stretch of text looks. */
export interface TextLook extends FontStyle {
  color: Color;
  /** The colour at the foot of the letters, when it is another. */
  shade: Color | null;
  outline: Color | null;
  /** How far the outline reaches beyond the letters. */
  outlineWidth: number;
  underline: boolean;
}

/** A stretch of text in one look, or a picture that stands in the text like a character. */
export interface TextRun {
  text: string;
  look: TextLook;
  picture?: Picture | null;
}

/** The `text` of a picture's run: one character, so that the lines break around it. */
export const PICTURE_CHARACTER = "\ufffc";

/** What is drawn of a run in one line. */
export interface TextSpan extends TextRun {
  /** Its left edge, from the beginning of the line. */
  x: number;
  /** Its middle, from the top of the whole text. */
  y: number;
  width: number;
}

/** The spans of a line, from left to right. */
export interface TextLine {
  width: number;
  spans: readonly TextSpan[];
}

/** A text in lines, ready to be drawn. */
export interface TextLayout {
  /** The width of the widest line. */
  width: number;
  height: number;
  lines: readonly TextLine[];
}

/** From the middle of a Chinese character down to the line on which the letters stand, as a share of the size. */
export const BASE_LINE = 0.38;

/**
 * Puts a text of one run or more into lines. `leading` is the distance from line to line as a multiple of the size; larger letters and
 * pictures push the lines apart. With a `width`, lines that would become wider are broken.
 */
export function layoutText(runs: readonly TextRun[], leading: number, width = 0): TextLayout {
  const text = runs.map((run) => run.text).join("");
  const spansOf = (from: number, to: number): TextRun[] => {
    let end = 0;
    return runs.flatMap((run) => {
      const start = end;
      end += run.text.length;
      const part = run.text.slice(Math.max(0, from - start), Math.max(0, to - start));
      return part ? [{ ...run, text: part }] : [];
    });
  };
  /** An empty line is as high as if the text went on there. */
  const runAt = (index: number): TextRun => {
    let end = 0;
    return runs.find((run) => (end += run.text.length) >= index) ?? runs.at(-1)!;
  };
  const widthOf = (from: number, to: number) =>
    runs.length === 1
      ? widthOfRun({ ...runs[0]!, text: text.slice(from, to) })
      : spansOf(from, to).reduce((sum, run) => sum + widthOfRun(run), 0);

  let top = 0;
  const lines = breakLines(text, width, widthOf).map(([from, to]): TextLine => {
    const parts = spansOf(from, to);
    const letters = Math.max(...(parts.length > 0 ? parts : [runAt(from)]).map((run) => run.look.size));
    const height = Math.max(letters * leading, ...parts.map((run) => run.picture?.height ?? 0));
    const middle = top + height / 2;
    top += height;
    let x = 0;
    const spans = parts.map((run): TextSpan => {
      const span = {
        ...run,
        x,
        y: run.picture ? middle : middle + BASE_LINE * (letters - run.look.size),
        width: widthOfRun(run),
      };
      x += span.width;
      return span;
    });
    // The space after the last character is not seen: it must not push a centred line aside.
    return { width: Math.max(0, x - (parts.at(-1)?.look.spacing ?? 0)), spans };
  });
  return { width: Math.max(0, ...lines.map((line) => line.width)), height: top, lines };
}

const widthOfRun = ({ text, look, picture }: TextRun): number =>
  picture === undefined ? textWidth(text, look) : (picture?.width ?? 0) + look.spacing;

/**
 * What stays together in a line: a word or a number, or one character (an emoji may consist of several), with the
 * brackets that open before it and the punctuation that follows it.
 */
const PIECE =
  /[《（【“‘「]*(?:[!-~\u00c0-\u024f]+|.(?:\u200d.|[\ufe0f\u{1f3fb}-\u{1f3ff}])*)[，。、；：？！）》】”’」…％]*/gsu;

/** Widths of pieces add up to a little more than the width of the line: fonts move some characters together. */
const TOLERANCE = 0.5;

/** Breaks a text at its line breaks and, unless `width` is 0, where a line is full; gives the ends of each line. */
function breakLines(
  text: string,
  width: number,
  widthOf: (from: number, to: number) => number,
): [from: number, to: number][] {
  const lines: [number, number][] = [];
  let begin = 0;
  for (const paragraph of text.split("\n")) {
    let [start, end, used] = [begin, begin, 0];
    const add = (piece: string) => {
      const wide = widthOf(end, end + piece.length);
      if (wide > width + TOLERANCE) {
        // What is wider than a whole line is broken anywhere.
        const characters = [...piece];
        if (characters.length > 1) {
          for (const character of characters) add(character);
          return;
        }
      }
      if (used > 0 && used + wide > width + TOLERANCE) {
        lines.push([start, end]);
        [start, used] = [end, 0];
      }
      end += piece.length;
      if (used === 0 && start > begin && piece === " ") start = end;
      else used += wide;
    };
    if (width > 0) for (const [piece] of paragraph.matchAll(PIECE)) add(piece);
    lines.push([start, begin + paragraph.length]);
    begin += paragraph.length + 1;
  }
  return lines;
}

/** As many characters of the text as there is room for. */
export function startThatFits(text: string, fits: (part: string) => boolean): string {
  const characters = [...text];
  while (characters.length > 0 && !fits(characters.join(""))) characters.pop();
  return characters.join("");
}
