import { calls } from "#engine";
import { byRank } from "../voices";

/** What players say at the table of 半边天炸, whoever they are. */
export default calls("woman", {
  lord_v_pass_1: "不要",
  ...byRank("single", (rank) => rank),
  ...byRank("couple", (rank) => `对${rank}`),
  liandui: "连对",
  ...{ sandai0: "三张", sandai1: "三带一", sandai2: "三带二" },
  lord_v_plane_1: "飞机",
  ...{ sidai1: "四带一", sidai2: "四带二", sidai3: "四带三" },
  lord_v_straight: "顺子",
  ...{ "510kfu": "五十K", "510k": "正五十K", bomb1: "炸弹" },
  ...{ tonghuashun: "同花顺", dizha: "地炸", tianzha: "天炸" },
  ...{ chui: "锤", buchui: "不锤" },
  ...{ kaiqiang: "开枪", touxiang: "投降", fanqiang: "反枪", bufanqiang: "不反枪" },
  ...{ dou: "陡", fandou: "反陡", bufandou: "不反陡" },
  woyouhei3wochutou: "我有黑三我出头",
  touyou: "头游",
  last: "我只剩一张牌了",
});
