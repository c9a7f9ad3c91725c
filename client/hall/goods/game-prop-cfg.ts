import { BundleInfo } from "#client/config/bundle-info";
import { ResHelper } from "#client/framework/res-helper";
import type { Sprite } from "#engine";
import type { Award } from "#protocol/bodies/lobby";
import { CurrencyNo, gameCurrencyNo, getPropType, PROP_NTYPE, PropNo, ShopMType } from "#protocol/const";
import { CLOCK_FACES, type ClockFace } from "./clock-faces";

/** How something that can be owned is shown. */
export interface GoodsLook extends Partial<ClockFace> {
  id: number;
  name: string;
  /** its picture, by the path in the lobby's bundle of pictures */
  icon: string;
}

const look = (id: number, name: string, icon: string): GoodsLook => ({ id, name, icon: `res/goods/${icon}` });

const props: ReadonlyMap<number, GoodsLook> = new Map(
  [
    look(PropNo.ePropJPQ, "记牌器", "props/jipaiqi"),
    look(PropNo.ePropKPQ, "看牌器", "props/kanpaiqi"),
    look(PropNo.ePropCJJ, "抽奖卷", "props/choujiang"),
    look(PropNo.ePropPhone, "手机", "props/shouji"),
    look(PropNo.ePropXTPZ50, "特产礼包", "props/lipin50"),
    look(PropNo.ePropXTPZ100, "特产礼包", "props/lipin100"),
    look(PropNo.ePropJLF1100, "美酒礼盒", "props/lijiu"),
    look(PropNo.ePropEmojiSe, "色", "props/se"),
    look(PropNo.ePropEmojiDao, "飞刀", "props/feidao"),
    look(PropNo.ePropEmojiPao, "炮弹", "props/pao"),
    look(PropNo.ePropEmojiWX, "求微信", "props/weixin"),
    look(PropNo.ePropEmojiCheDang, "瞎扯淡", "props/xia"),
    look(PropNo.ePropEmojiDianZang, "点赞", "props/zan"),
    look(PropNo.ePropEmojiEgg, "鸡蛋", "props/jidan"),
    look(PropNo.ePropEmojiFeiWeng, "飞吻", "props/zui"),
    look(PropNo.ePropEmojiGanBei, "干杯", "props/pijiu"),
    look(PropNo.ePropEmojiMeiGui, "玫瑰", "props/hua"),
    look(PropNo.ePropEmojiTuoXie, "拖鞋", "props/tuoxie"),
    look(PropNo.ePropEmojiZhaDan, "炸弹", "props/zhadan"),
    look(PropNo.ePorppray0, "洗手", "props/xishou"),
    look(PropNo.ePorppray1, "财神", "props/caishen"),
    look(PropNo.ePorppray2, "烧香", "props/shaoxiang"),
    look(PropNo.ePorppray3, "抽签", "props/chouqian"),
    look(PropNo.ePropXiPai, "洗牌", "props/xipai"),
    look(PropNo.ePropMonthCard1, "超值月卡", "props/yueka1"),
    look(PropNo.ePropMonthCard2, "尊享月卡", "props/yueka2"),
    ...Array.from({ length: 13 }, (_, n) => look(PropNo.ePropHead0 + n, "头像", `heads/head_${n}`)),
    ...CLOCK_FACES.map((face, n) => ({
      ...look(PropNo.ePropClock0 + n, "闹钟", `clocks/clock_${n}`),
      ...face,
    })),
    ...Array.from({ length: 7 }, (_, n) => look(PropNo.ePropGameBg0 + n, "桌布", `backgrounds/cloth_${n}`)),
    ...Array.from({ length: 6 }, (_, n) => look(PropNo.ePropHallBg0 + n, "风景", `backgrounds/view_${n}`)),
  ].map((one) => [one.id, one]),
);

/** Piles, from a little to a lot. */
const pile = (name: string, icon: string, size: number): GoodsLook | null =>
  size >= 1 && size <= 8 ? look(size, name, `money/${icon}_${size}`) : null;

/** How props and money are shown, and which of them belong together. What they cost, and who has them, the server knows. */
export const GamePropCfg = {
  getPropType,

  /** Some numbers of backgrounds stand for none yet. */
  getPropUICfgByID: (id: number): GoodsLook | null => props.get(id) ?? null,

  /** Diamonds and gold; the other currencies are no goods. */
  getCurrencyCfgByID(id: number): GoodsLook | null {
    const icons: Readonly<Record<number, string>> = {
      [CurrencyNo.eCurrencyCard]: "money/zuanshi_3",
      [CurrencyNo.eCurrencyGold]: "money/gold_4",
    };
    return icons[id] ? look(id, gameCurrencyNo[id]!, icons[id]) : null;
  },

  /** A pile of gold, from 1 to 8. */
  getGoldCfgByID: (size: number): GoodsLook | null => pile("金币", "gold", size),
  /** The same of diamonds. */
  getDiamondCfgByID: (size: number): GoodsLook | null => pile("钻石", "zuanshi", size),

  /** Whether the shop sells backgrounds under this type. */
  getDressBgType: (type: number): boolean => type === ShopMType.eShopHallBg || type === ShopMType.eShopGameBg,

  /** Whether the player has the prop for luck. */
  checkPrayIsZb: (id: number): boolean => getPropType(id) === PROP_NTYPE.PROP_PRAY,

  /** Shows the picture as soon as it's there. */
  async showIcon(sprite: Sprite, { icon }: GoodsLook): Promise<void> {
    const picture = await ResHelper.loadSpriteFrameAsync(BundleInfo.HALL, icon);
    if (sprite.isValid) sprite.picture = picture;
  },
};

/** How something is shown that the player gets; null for what has no look here. */
export const lookOfAward = ({ award_currency_id, award_prop_id }: Partial<Award>): GoodsLook | null => {
  if (award_currency_id) return GamePropCfg.getCurrencyCfgByID(award_currency_id);
  return award_prop_id === undefined ? null : GamePropCfg.getPropUICfgByID(award_prop_id);
};
