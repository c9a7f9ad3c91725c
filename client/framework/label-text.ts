const CHINESE = /[\u4e00-\u9fa5]/;
const ELLIPSIS = " ...";

/** A Chinese character is two wide, like most emojis. */
const widthOf = (char: string): number => (CHINESE.test(char) ? 2 : char.length);

/** A text that is too wide is cut, between characters, and ends with dots. What is no text comes back as it is. */
export function trimCNStr(text: string, width: number): string {
  if (typeof text !== "string") return text;
  let used = 0;
  let kept = "";
  for (const char of text) {
    used += widthOf(char);
    if (used > width) return kept + ELLIPSIS;
    kept += char;
  }
  return text;
}

/** A name as lists show it: four Chinese characters. */
export const trimName = (name: string): string => trimCNStr(name, 8);

/** A seat has room for five; of longer names it shows four. */
export const seatName = (name: string): string => (trimCNStr(name, 10) === name ? name : trimName(name));

/** The text before the first mark, or all of it. */
export const strSplice = (text: string, mark: string): string => text.split(mark, 1)[0]!;

/** Spreads two or more characters over the width of `length`, so that the captions of a column end alike. */
export function adaptionTxt(text: string, length = 4): string {
  const gaps = text.length - 1;
  if (gaps < 1 || text.length >= length) return text;
  return [...text].join(" ".repeat(Math.ceil((2 * (length - text.length)) / gaps)));
}

const twoDigits = (value: number): string => String(value).padStart(2, "0");
const clockText = (...parts: number[]): string => parts.map(twoDigits).join(":");

/** What is left until `end`, both in seconds: 1天02:03:04; empty when nothing is. */
export function CDTime(end: number, now: number): string {
  const left = Math.floor(end - now);
  if (left <= 0) return "";
  const days = Math.floor(left / 86_400);
  const rest = clockText(Math.floor(left / 3600) % 24, Math.floor(left / 60) % 60, left % 60);
  return days ? `${days}天${rest}` : rest;
}

/** The day of a time in seconds since 1970: 2027-03-05. */
export function forMathTime(seconds: number): string {
  const date = new Date(seconds * 1000);
  return [date.getFullYear(), twoDigits(date.getMonth() + 1), twoDigits(date.getDate())].join("-");
}

/** Day and time: 2027-03-05 14:05:09. */
export function forMathAllTime(seconds: number): string {
  const date = new Date(seconds * 1000);
  return `${forMathTime(seconds)} ${clockText(date.getHours(), date.getMinutes(), date.getSeconds())}`;
}
