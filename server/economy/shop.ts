import type { PackOffer } from "#protocol/bodies/economy";
import type { Award, OfferedProduct } from "#protocol/bodies/lobby";
import { EffectiveMode, ErrNo, type MessageId, NetId, ShopMType } from "#protocol/const";
import { AT_STAKE } from "../accounts/accounts";
import type { Player } from "../player";
import { Refusal, text, whole } from "../read";
import type { Requests } from "../requests";
import { dawnOf } from "./days";
import { dailyPack, firstPack, firstPackForDiamonds } from "./packs";
import type { Till } from "./till";
import { awardsIn, costsMoney, purchaseOf, type Ware, wareOf, wares } from "./wares";

/** Sells what there is, for gold and diamonds. What costs money is only for sale where it can be paid: see `Payments`. */
export class Shop {
  readonly #wares: readonly Ware[];
  /** The pack for newcomers, for money or for diamonds. */
  readonly firstPack: Ware;

  constructor(
    private readonly till: Till,
    takesMoney: boolean,
  ) {
    this.firstPack = wareOf(takesMoney ? firstPack : firstPackForDiamonds);
    const notHere = takesMoney ? wareOf(firstPackForDiamonds) : null;
    this.#wares = wares.filter((ware) => ware !== notHere && (takesMoney || !costsMoney(ware)));
  }

  get requests(): Requests {
    const types = [...new Set(this.#wares.map(({ product }) => product.mtype))];
    const tellsOf =
      (answer: MessageId, ware: Ware): Requests[string] =>
      (player) => {
        if (this.#wares.includes(ware)) player.sendJson(answer, this.#offer(player, ware));
      };
    return {
      [NetId.C2S_SHOP_DICT_KEY]: (player) =>
        player.sendJson(NetId.S2C_SHOP_DICT_KEY, {
          dict_key: JSON.stringify(types.map((mtype) => ({ mtype }))),
        }),
      [NetId.C2S_SHOP_KEY_DATA]: (player, { mtype }) =>
        player.sendJson(NetId.S2C_SHOP_KEY_DATA, {
          key_data: JSON.stringify({
            value: this.#wares.map(({ product }) => product).filter((product) => product.mtype === mtype),
          }),
        }),
      [NetId.C2S_GIFT_PACK_ICE_INFO]: tellsOf(NetId.S2C_GIFT_PACK_ICE_INFO, this.firstPack),
      [NetId.C2S_GIFT_PACK_DAILY_INFO]: tellsOf(NetId.S2C_GIFT_PACK_DAILY_INFO, wareOf(dailyPack)),
      [NetId.C2S_GIFT_PACK_INFO]: (player, { gift_id }) =>
        player.sendJson(NetId.S2C_GIFT_PACK_INFO, this.#offer(player, this.find(gift_id))),

      /** Buys something. An order that arrives again is answered again and costs nothing. */
      [NetId.C2S_EXCHANGE]: this.till.claim(NetId.S2C_EXCHANGE, (player, { id, order }) => ({
        order,
        award_info: this.sell(player, this.find(id), `order ${text(order, 40)}`),
      })),
    };
  }

  find(id: unknown): Ware {
    const ware = this.#wares.find(({ product }) => product.id === whole(id));
    if (!ware) throw new Refusal("该商品暂时不能购买");
    return ware;
  }

  /** The pack that helps a player who has lost the gold that their level takes, if they can have it. */
  relegationPack(player: Player): Ware | undefined {
    const pack = this.#wares.find(({ isFor }) => isFor?.(player.account));
    const sellsDiamonds = this.#wares.some(costsMoney);
    return pack && (sellsDiamonds || player.account.card >= pack.product.price) ? pack : undefined;
  }

  /** Gold for who has none: for the diamonds that they have, or with those that it takes, which they can buy. */
  goldFor({ account }: Player): readonly OfferedProduct[] {
    const offer = ({ product: { id, price, num } }: Ware) => ({ product_id: id, price, num });
    const gold = this.#wares.filter(({ product }) => product.mtype === ShopMType.eGoldGetDiamond);
    const affordable = gold.find(({ product }) => product.price <= account.card);
    if (affordable) return [offer(affordable)];
    const diamonds = this.#wares.find(({ product }) => product.mtype === ShopMType.eDiamondGetRMB);
    const wanted = diamonds && gold.findLast(({ product }) => product.price <= diamonds.product.num);
    return wanted ? [offer(wanted), offer(diamonds)] : [];
  }

  /** For gold or diamonds, `once`. For use in a `claim`. */
  sell(player: Player, ware: Ware, once: string): Award[] {
    const before = this.till.ledger.reasonFor(player.uid, once);
    if (before === reasonOf(ware)) return awardsIn(ware);
    if (before) throw new Refusal("订单号已用于其它商品");
    if (costsMoney(ware)) throw new Refusal("该商品暂时不能购买");
    this.mayHave(player, ware);
    const [{ gold: byGold = 0, card: byCard = 0 } = {}] = purchaseOf(ware);
    const { gold, card } = this.till.ledger.purse(player.uid);
    if (card + byCard < 0) throw new Refusal("钻石不足", ErrNo.CARD_NOT_ENOUGH);
    if (byGold < 0 && this.till.accounts.stakes.has(player.uid)) throw new Refusal(AT_STAKE);
    if (gold + byGold < 0) throw new Refusal("金币不足", ErrNo.GOLD_NOT_ENOUGH);
    return this.till.give(player, purchaseOf(ware), reasonOf(ware), once);
  }

  /** Refuses what the player has for good, what isn't for them, and more than there is for each. */
  mayHave(player: Player, ware: Ware): void {
    const why = this.#hindrance(player, ware);
    if (why) throw new Refusal(why);
  }

  canHave(player: Player, ware: Ware): boolean {
    return !this.#hindrance(player, ware);
  }

  #hindrance({ uid, account }: Player, ware: Ware): string | null {
    const props = ware.gifts.flatMap(({ goods }) => goods?.prop ?? []);
    const isOwned = this.till.ledger
      .goodsOf(uid)
      .some(({ prop, mode }) => mode === EffectiveMode.eLast && props.length === 1 && props[0] === prop);
    if (isOwned) return "您已永久拥有";
    if (ware.isFor?.(account) === false) return "该商品暂时不能购买";
    return this.left(uid, ware) === 0 ? "您已经购买过了" : null;
  }

  #offer({ uid }: Player, ware: Ware): PackOffer {
    const count = this.left(uid, ware);
    return { award_info: awardsIn(ware), product: ware.product, ...(count !== null && { count }) };
  }

  /** How often the player can still have it; null when nobody counts. */
  left(uid: number, ware: Ware): number | null {
    if (!ware.most) return null;
    const { ledger } = this.till;
    const since = ware.most.every === "day" ? dawnOf(ledger.now) : 0;
    return Math.max(0, ware.most.times - ledger.times(uid, reasonOf(ware), since));
  }
}

/** Why the ledger says that somebody has it. */
export const reasonOf = ({ product }: Ware): string => `shop ${product.id}`;
