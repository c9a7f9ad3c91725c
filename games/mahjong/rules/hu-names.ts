import { MahjongHuType as Hu } from "./hu-types";

/** What players call the hands that are played here. */
export const HU_NAMES: Readonly<Partial<Record<number, string>>> = {
  [Hu.HU_TIAN]: "天胡",
  [Hu.HU_DI]: "地胡",
  [Hu.HU_GANG_SHANG_HUA]: "杠上开花",
  [Hu.HU_GANG_SHANG_PAO]: "杠上炮",
  [Hu.HU_HAI_DI_LAO_YUE]: "海底捞月",
  [Hu.HU_HAI_DI_PAO]: "海底炮",
  [Hu.HU_PENG_PENG]: "碰碰胡",
  [Hu.HU_JIANG_JIANG]: "将将胡",
  [Hu.HU_MEN_QING]: "门清",
  [Hu.HU_QING_YI_SE]: "清一色",
  [Hu.HU_SHI_SAN_YAO]: "十三幺",
  [Hu.HU_QUAN_QIU_REN]: "全求人",
  [Hu.HU_QIANG_GANG]: "抢杠胡",
  [Hu.HU_YI_TIAO_LONG]: "一条龙",
  [Hu.HU_KAN]: "砍胡",
  [Hu.HU_JING_DIAO]: "金吊将",
  [Hu.HU_SI_HUN]: "四红中",
  [Hu.HU_QI_DUI]: "七小对",
  [Hu.HU_HAO_HUA_QI_DUI]: "豪华七小对",
  [Hu.HU_SHUANG_HAO_HUA_QI_DUI]: "双豪华七小对",
  [Hu.HU_SAN_HAO_HUA_QI_DUI]: "三豪华七小对",
};

/** The special hands among those that somebody wins with. */
export const specialHands = (types: readonly number[]): string[] =>
  types.flatMap((type) => HU_NAMES[type] ?? []);

/** How a win is told: by its hands, and by how the last tile came. */
export function toldHands(types: readonly Hu[], isFed: boolean): string {
  const special = specialHands(types);
  const names = special.length > 0 ? special : ["平胡"];
  return [...names, ...(types.includes(Hu.HU_QIANG_GANG) ? [] : [isFed ? "接炮" : "自摸"])].join(" ");
}
