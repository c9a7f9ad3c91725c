import { dahuType } from "#games/shared/zipai/codes";

const D = dahuType;

/** 名堂: what the names of a won hand are called. */
export const huNames: Readonly<Record<number, string>> = {
  ...{ [D.hu_tianhu]: "天胡", [D.hu_dihu]: "地胡", [D.hu_tinghu]: "听胡", [D.hu_haidihu]: "海底胡" },
  ...{ [D.hu_honghu]: "红胡", [D.hu_xiaohong]: "小红胡", [D.hu_dahong]: "大红胡", [D.HONG_WU]: "红乌" },
  ...{
    [D.HU_SHI_SAN_HONG]: "十三红",
    [D.HU_SI_QI_RED]: "四七红",
    [D.hu_dianhu]: "点胡",
    [D.hu_heihu]: "黑胡",
  },
  ...{ [D.hu_duiduihu]: "对对胡", [D.RED_HU_PAIRS]: "红对", [D.BLACK_HU_PAIRS]: "黑对" },
  ...{ [D.hu_dazihu]: "大字胡", [D.hu_xiaozihu]: "小字胡", [D.hu_shuahou]: "耍猴", [D.hu_zimo]: "自摸" },
  ...{ [D.HU_DA_TUAN_YUAN]: "大团圆", [D.HU_BEI_KAO_BEI]: "背靠背", [D.HU_PIAO_HU]: "飘胡" },
  ...{ [D.HU_ALL_XI]: "行行息", [D.HU_JIA_HANG_HANG]: "假行息" },
  ...{ [D.HU_HUA_MAN_YUAN]: "花胡子", [D.HU_XIAO_KA]: "小卡胡", [D.HU_DA_KA]: "大卡胡" },
};
