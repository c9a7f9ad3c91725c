/*
 * Supplies the names of won hands for one variant, as a table from hand type to text. `huNamesOf`
 * lays the entries of a town over the usual ones. The round uses the result both to print names
 * and to filter: a type without an entry is left out of the list of names, so adding one here also
 * makes that type appear.
 */
import { dahuType } from "#games/shared/zipai/codes";
import { PHZSubGame } from "#protocol/const";

const D = dahuType;
type Names = Readonly<Record<number, string>>;

/** 名堂: what the names of a won hand are called nearly everywhere. */
const usual: Names = {
  [D.hu_tianhu]: "天胡",
  [D.hu_dihu]: "地胡",
  [D.hu_tinghu]: "听胡",
  [D.hu_haidihu]: "海底胡",
  [D.hu_zimo]: "自摸",
  [D.hu_huangfan]: "黄番",
  [D.HUANG_SHANG_HUANG]: "黄上黄",
  [D.HU_PA_PO]: "爬坡",
  [D.hu_honghu]: "红胡",
  [D.hu_xiaohong]: "小红胡",
  [D.hu_dahong]: "大红胡",
  [D.HONG_WU]: "红乌",
  [D.HU_SHI_SAN_HONG]: "十三红",
  [D.HU_SI_QI_RED]: "四七红",
  [D.HU_YI_KUAI_BIAN]: "一块扁",
  [D.hu_dianhu]: "点胡",
  [D.hu_heihu]: "黑胡",
  [D.hu_duiduihu]: "对对胡",
  [D.RED_HU_PAIRS]: "红对",
  [D.BLACK_HU_PAIRS]: "黑对",
  [D.HU_PENG_PENG_HU]: "碰碰胡",
  [D.hu_dazihu]: "大字胡",
  [D.hu_xiaozihu]: "小字胡",
  [D.HU_SHI_BA_DA]: "十八大",
  [D.HU_SHI_BA_XIAO]: "十八小",
  [D.HU_SHI_LIU_XIAO]: "十六小",
  [D.hu_shuahou]: "耍猴",
  [D.HU_DAN_DING]: "单丁",
  [D.HU_JU_SHOU]: "举手",
  [D.HU_PIAO_HU]: "飘胡",
  [D.HU_DA_TUAN_YUAN]: "大团圆",
  [D.HU_XIAO_TUAN_YUAN]: "小团圆",
  [D.HU_BEI_KAO_BEI]: "背靠背",
  [D.HU_ALL_XI]: "行行息",
  [D.HU_JIA_HANG_HANG]: "假行息",
  [D.HU_HUA_MAN_YUAN]: "花满园",
  [D.HU_XIAO_KA]: "小卡胡",
  [D.HU_DA_KA]: "大卡胡",
  [D.HU_YI_BAN_GAO]: "一板高",
  [D.HU_BU_BU_GAO]: "步步高",
  [D.HU_ZHUO_XIAO_SAN]: "捉小三",
  [D.HU_ZUAN_NIU_JIAO]: "钻牛角",
  [D.HU_SHOU_QIAN_SHOU]: "手牵手",
  [D.HU_SHEN_LONG_BAIWEI]: "神龙摆尾",
  [D.HU_ER_LONG_XIZHU]: "二龙戏珠",
  [D.HU_JYMT]: "金玉满堂",
  [D.HU_ZHENG_JYMT]: "真金玉满堂",
  [D.HU_JIN_WU_CANG_JIAO]: "金屋藏娇",
};

/**
 * Shared by two variants, so a change here reaches both; the same holds for the next table, which
 * two more towns extend.
 */
const changde: Names = { [D.hu_heihu]: "乌胡" };
const hengyang: Names = { [D.hu_dianhu]: "一点红" };

/** What single towns call differently. */
const local: Readonly<Record<number, Names>> = {
  [PHZSubGame.CDPHZ]: changde,
  [PHZSubGame.CDQMT]: changde,
  [PHZSubGame.HYLHQ]: hengyang,
  [PHZSubGame.HYSHK]: hengyang,
  [PHZSubGame.HSSHK]: hengyang,
  [PHZSubGame.CZZP]: { ...hengyang, [D.HU_PIAO_HU]: "毛胡" },
  [PHZSubGame.LYZP]: { ...hengyang, [D.HU_PIAO_HU]: "无胡" },
  [PHZSubGame.AHPHZ]: { [D.HU_SHI_SAN_HONG]: "加红胡" },
  [PHZSubGame.YYWHZ]: {
    [D.HU_PING_HU]: "胡牌",
    [D.hu_tinghu]: "报听",
    [D.hu_shuahou]: "单吊",
    [D.HU_HUA_MAN_YUAN]: "花胡子",
  },
  [PHZSubGame.YJGHZ]: { [D.hu_shuahou]: "吊吊手" },
};

/**
 * The later spread wins, and a variant without local names spreads `undefined`, which adds
 * nothing. For `CZZP`, `hu_dianhu` becomes "一点红" and `HU_PIAO_HU` "毛胡", while the rest stays
 * usual. `HU_PING_HU` has a name in `YYWHZ` alone.
 */
export const huNamesOf = (subType: number): Names => ({ ...usual, ...local[subType] });
