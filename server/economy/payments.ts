import { createHmac, randomUUID, timingSafeEqual } from "node:crypto";
import type { Award } from "#protocol/bodies/lobby";
import { NetId } from "#protocol/const";
import type { Player } from "../player";
import { Refusal, text } from "../read";
import type { Requests } from "../requests";
import { diamondsFor } from "./products";
import { reasonOf, type Shop } from "./shop";
import type { Till } from "./till";
import { awardsIn, costsMoney, type Ware } from "./wares";

/** What an order says. */
interface Order {
  number: string;
  uid: number;
  product: number;
  /** what the diamonds in it are for; 0 when nothing */
  exchange: number;
}

/**
 * Takes money, as a trial: there is no payment provider behind it, the player's word that they have paid is enough.
 * Nothing is kept of an order until then. It carries its own content, and a signature by which the server knows it.
 */
export class Payments {
  constructor(
    private readonly till: Till,
    private readonly shop: Shop,
    private readonly key: string,
  ) {}

  get requests(): Requests {
    return {
      [NetId.C2S_SHOP_ORDER]: this.till.claim(NetId.S2C_SHOP_ORDER, (player, { product_id, exchange_id }) => {
        const ware = this.shop.find(product_id);
        if (!costsMoney(ware)) throw new Refusal("该商品暂时不能购买");
        const wanted = exchange_id ? this.shop.find(exchange_id) : null;
        for (const one of [ware, wanted]) if (one) this.shop.mayHave(player, one);
        const [product, exchange] = [ware.product.id, wanted?.product.id ?? 0];
        return { order: this.#write({ number: randomUUID(), uid: player.uid, product, exchange }) };
      }),

      [NetId.C2S_CHARGE_EXCHANGE]: (player, request) =>
        this.till.claim(
          NetId.S2C_CHARGE_EXCHANGE,
          () => ({
            order: request.order,
            award_info: this.#deliver(player, this.#read(player, request.order)),
          }),
          // Whatever became of it: it need not be sent again.
          { order: request.order },
        )(player, request),
    };
  }

  /** What was paid is worth its price in any case, once. What it was for may have become impossible meanwhile. */
  #deliver(player: Player, { number, product, exchange }: Order): Award[] {
    const once = `paid ${number}`;
    const paid = this.#handOver(player, this.shop.find(product), once);
    if (!exchange) return paid;
    try {
      return this.shop.sell(player, this.shop.find(exchange), `${once} exchange`);
    } catch (error) {
      if (!(error instanceof Refusal)) throw error;
      return paid;
    }
  }

  /** Several orders for what everybody can have once may have been open at the same time. */
  #handOver(player: Player, ware: Ware, once: string): Award[] {
    const instead = {
      reason: `instead of ${reasonOf(ware)}`,
      gifts: [{ card: diamondsFor(ware.product.price) }],
    };
    const before = this.till.ledger.reasonFor(player.uid, once);
    if (before) return awardsIn(before === instead.reason ? instead : ware);
    const { reason, gifts } = this.shop.canHave(player, ware)
      ? { reason: reasonOf(ware), gifts: ware.gifts }
      : instead;
    return this.till.give(player, gifts, reason, once);
  }

  #write(order: Order): string {
    const content = Buffer.from(JSON.stringify(order)).toString("base64url");
    return `${content}.${this.#sign(content)}`;
  }

  #read({ uid }: Player, sent: unknown): Order {
    const [content = "", signature = ""] = text(sent, 400).split(".");
    const [given, right] = [Buffer.from(signature), Buffer.from(this.#sign(content))];
    if (given.length !== right.length || !timingSafeEqual(given, right)) throw new Refusal("订单无效");
    const order: Order = JSON.parse(Buffer.from(content, "base64url").toString());
    if (order.uid !== uid) throw new Refusal("订单无效");
    return order;
  }

  #sign(content: string): string {
    return createHmac("sha256", this.key).update(content).digest("base64url");
  }
}
