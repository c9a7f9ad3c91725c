import { calls } from "#engine";

const NUMBERS = [..."一二三四五六七八九十"];

/** The cards by their codes. Of a big one players say that it is. */
const cards = Object.fromEntries(
  NUMBERS.flatMap((number, i) => [
    [`0x0${(i + 1).toString(16).toUpperCase()}`, `小${number}`],
    [`0x1${(i + 1).toString(16).toUpperCase()}`, `大${number}`],
  ]),
);

/** The words of all zipai games, in one player's voice. */
export const zipaiVoices = (voice: "man" | "woman") =>
  calls(voice, {
    ...cards,
    op_chi: "吃",
    op_peng: "碰",
    op_wei: "偎",
    op_chouwei: "臭偎",
    op_ti: "提",
    op_pao: "跑",
    op_hu: "胡了",
  });
