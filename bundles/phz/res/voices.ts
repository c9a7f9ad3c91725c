import { calls } from "#engine";
import { huNames } from "#games/penghu/table/hu-names";

const NUMBERS = [..."一二三四五六七八九十"];

/** The cards by their codes. Of a big one players say that it is. */
const cards = Object.fromEntries(
  NUMBERS.flatMap((number, i) => [
    [`0x0${(i + 1).toString(16).toUpperCase()}`, `小${number}`],
    [`0x1${(i + 1).toString(16).toUpperCase()}`, `大${number}`],
  ]),
);

/** What only Penghu's players say; winners name their hands. */
const penghu = {
  op_paoqizou: "重跑",
  op_tidazou: "重提",
  op_sao: "扫",
  op_chousao: "臭扫",
  op_saosanda: "扫三大",
  op_saosiqing: "扫四清",
  op_pengsanda: "碰三大",
  op_pengsiqing: "碰四清",
  op_baojing: "报五福",
  op_chouzhuang: "臭庄",
  ...Object.fromEntries(
    Object.entries(huNames).flatMap(([type, name]) => [
      [`hu${type}`, name],
      [`zhuang${type}`, `中庄，${name}`],
    ]),
  ),
};

/** The words of all zipai games, in one player's voice. */
export const zipaiVoices = (voice: "man" | "woman") =>
  calls(voice, {
    ...cards,
    ...penghu,
    op_chi: "吃",
    op_bi: "比",
    op_chongpao: "重跑",
    op_peng: "碰",
    op_wei: "偎",
    op_wai: "歪",
    op_liu: "溜",
    op_chouwei: "臭偎",
    op_ti: "提",
    op_pao: "跑",
    op_long: "龙",
    op_zha: "炸",
    op_hu: "胡了",
    op_zimo: "自摸",
  });
