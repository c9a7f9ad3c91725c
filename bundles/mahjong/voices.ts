import { calls } from "#engine";
import { HU_NAMES } from "#games/mahjong/rules/hu-names";
import { SHOWN_HANDS, stakeName } from "#games/mahjong/table/choices";

const NUMBERS = [..."一二三四五六七八九"];
const suit = (first: number, name: string) =>
  Object.fromEntries(NUMBERS.map((number, i) => [first + i, number + name]));

const named = (first: number, names: readonly string[]) =>
  Object.fromEntries(names.map((name, i) => [first + i, name]));

const WORDS = [
  "吃",
  "碰",
  "补",
  "杠",
  "听",
  "要",
  "胡",
  "自摸",
  ...Object.values(SHOWN_HANDS),
  ...Object.values(HU_NAMES),
  ...["飘", "铺"].flatMap((word) => [0, 1, 2, 3].map((points) => stakeName(points, word))),
].flatMap((word) => word ?? []);

/** What players say at the mahjong table, in one player's voice: tiles by their codes, and what is done with them. */
export const mahjongVoices = (voice: "man" | "woman") =>
  calls(voice, {
    ...suit(1, "万"),
    ...suit(17, "筒"),
    ...suit(33, "条"),
    ...named(49, ["东风", "南风", "西风", "北风"]),
    ...named(65, ["红中", "发财", "白板"]),
    ...Object.fromEntries(WORDS.map((word) => [word, word])),
  });
