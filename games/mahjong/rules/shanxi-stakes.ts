import type { ParamsOf } from "../../shared/options/table";
import type dtgsjmj from "../options/dtgsjmj";
import type sxkddmj from "../options/sxkddmj";
import type sxtdhmj from "../options/sxtdhmj";
import type tdh from "../options/tdh";
import { MahjongHuType as Hu } from "./hu-types";
import { PLAIN, type Stakes } from "./stakes";

type Times = Readonly<Partial<Record<Hu, number>>>;

const sum = (types: readonly Hu[], times: Times): number =>
  types.reduce<number>((all, type) => all + (times[type] ?? 0), 0);

/** What special hands multiply; each other one is nothing special. */
const TUIDAOHU: Times = {
  [Hu.HU_QING_YI_SE]: 3,
  [Hu.HU_YI_TIAO_LONG]: 3,
  [Hu.HU_QI_DUI]: 3,
  [Hu.HU_HAO_HUA_QI_DUI]: 6,
  [Hu.HU_SHUANG_HAO_HUA_QI_DUI]: 9,
  [Hu.HU_SAN_HAO_HUA_QI_DUI]: 12,
  [Hu.HU_SHI_SAN_YAO]: 9,
};

/** The same where low points are agreed (低分版). */
const LOW: Times = {
  [Hu.HU_QING_YI_SE]: 2,
  [Hu.HU_YI_TIAO_LONG]: 2,
  [Hu.HU_QI_DUI]: 2,
  [Hu.HU_HAO_HUA_QI_DUI]: 3,
  [Hu.HU_SHUANG_HAO_HUA_QI_DUI]: 4,
  [Hu.HU_SAN_HAO_HUA_QI_DUI]: 5,
  [Hu.HU_SHI_SAN_YAO]: 4,
};

/** What special hands multiply, an own draw may multiply once more. */
const winWith =
  (hands: Times, drawnTimes = 1): Stakes["win"] =>
  (types, isDrawn) => {
    const times = sum(types, hands) * (isDrawn ? drawnTimes : 1);
    return (isDrawn ? 2 : 1) * (times || 1) + Number(types.includes(Hu.HU_KAN));
  };

/** The older table of options, in which players choose whether the banker's place goes round. */
export const tuidaohu = ({ zou_quan }: ParamsOf<typeof tdh>): Stakes => ({
  ...PLAIN,
  win: winWith(TUIDAOHU),
  severalWin: false,
  bankerGoesRound: zou_quan === 1 ? "when beaten" : undefined,
});

export const shanxiTuidaohu = (params: ParamsOf<typeof sxtdhmj>): Stakes => ({
  ...PLAIN,
  win: winWith(TUIDAOHU),
  severalWin: params.yipaoduoxiang === 1,
  bankerGoesRound: "when beaten",
  base: params.points_beishu,
});

export function guaisanjiao(params: ParamsOf<typeof dtgsjmj>): Stakes {
  const is = (key: keyof typeof params) => params[key] === 1;
  return {
    ...PLAIN,
    win: winWith(is("di_fen_ban") ? LOW : TUIDAOHU, is("zimo_double") ? 2 : 1),
    severalWin: is("yi_pao_duo_xiang"),
    bankerGoesRound: is("lun_zhuang") ? "always" : "when beaten",
    gangsOutlast: is("suan_gang_fen"),
    streak: params.lian_zhuang,
    base: params.points_beishu,
  };
}

/** How often a special hand of 扣点点 doubles the points, or adds to them. */
const KOUDIAN: Times = {
  [Hu.HU_QING_YI_SE]: 1,
  [Hu.HU_YI_TIAO_LONG]: 1,
  [Hu.HU_QI_DUI]: 1,
  [Hu.HU_HAO_HUA_QI_DUI]: 2,
  [Hu.HU_SHUANG_HAO_HUA_QI_DUI]: 3,
  [Hu.HU_SAN_HAO_HUA_QI_DUI]: 4,
  [Hu.HU_SHI_SAN_YAO]: 2,
};

export function koudian(params: ParamsOf<typeof sxkddmj>): Stakes {
  const is = (key: keyof typeof params) => params[key] === 1;
  const chosen = (key: keyof typeof params, values: readonly number[]) => values[params[key]] ?? values[0]!;
  // Rooms with wildcards have no choice: there special hands double.
  const more = !params.haozi ? chosen("dahu", [0, 10, 20]) : 0;
  return {
    ...PLAIN,
    win(types, isDrawn, points) {
      const times = sum(types, KOUDIAN);
      const isFree = types.includes(Hu.HU_JING_DIAO) && is("jindiaojiang_ershi");
      const tile = isFree ? 20 : points === 4 && is("kousichengwu") ? 5 : points;
      return (isDrawn ? 2 : 1) * (more > 0 ? tile + more * times : tile * 2 ** times);
    },
    allPayFed: true,
    feederPaysWinnersGangs: is("baohubaogang"),
    robbedPaysAll: false,
    laiziGang: chosen("ganghaozi", [40, 100]),
    feederPaysGang: !is("diangangbubaogang"),
    banker: chosen("jiazhuang", [0, 5, 10]),
    severalWin: false,
    bankerGoesRound: "when beaten",
    base: params.points_beishu,
  };
}
