/*
 * Gives each hu type the Chinese name that players read. The winner's call takes its word from
 * here too and says 胡 for a type without an entry.
 */
import { dahuType } from "#games/shared/zipai/codes";

const D = dahuType;

/** What the names of a won hand are called. */
export const huNames: Readonly<Record<number, string>> = {
  [D.hu_tianhu]: "天胡",
  [D.hu_dihu]: "地胡",
  [D.HU_PENG_DI_HU]: "碰地胡",
  [D.HU_PAO_DI_HU]: "跑地胡",
  [D.HU_PING_HU]: "平胡",
  [D.HU_PENG_HU]: "碰胡",
  [D.HU_SAO_HU]: "扫胡",
  [D.HU_PAO_HU]: "跑胡",
  [D.HU_TI_LONG_LIANG_HU]: "提龙连胡",
  [D.HU_SHUANG_LONG]: "双龙",
  [D.HU_QI_DUI]: "七对",
  [D.HU_SAN_DA]: "三大",
  [D.HU_SAO_SAN_DA]: "扫三大",
  [D.HU_SI_QING]: "四清",
  [D.HU_SAO_SI_QING]: "扫四清",
  [D.HU_WU_FU]: "五福",
  [D.HU_WU_DUI]: "无对",
};
