import { randomInt } from "node:crypto";
import type { Award } from "#protocol/bodies/lobby";
import { LONGEST_REQUEST } from "#protocol/codec";
import { ErrNo, NetId, ServerPath, ShopMType } from "#protocol/const";
import { Seal } from "../accounts/seal";
import type { Database } from "../data/database";
import type { Service } from "../http/service";
import type { News } from "../lobby/news";
import { logError } from "../log";
import type { Player } from "../player";
import { Refusal, text } from "../read";
import type { Requests } from "../requests";
import { DAY } from "./ledger";
import { diamondsFor } from "./products";
import { reasonOf, type Shop } from "./shop";
import type { Till } from "./till";
import { awardsIn, costsMoney, type Ware } from "./wares";

/** Who takes the money. */
export interface Store {
  /** Signs the orders. */
  readonly key: string;
  /** Reads what the store says, and refuses what is not its own. */
  read(notice: string): Purchase;
  /** Hears of each purchase once. */
  report?(purchase: Purchase): void;
}

/** Something that was paid, in yuan. */
export interface Purchase {
  order: string;
  price: number;
}

/** What an order says. */
interface Order {
  uid: number;
  product: number;
  /** what the diamonds in it are for; 0 when nothing */
  exchange: number;
  /** in yuan */
  price: number;
  /** seconds since 1970 */
  time: number;
  /** makes it another one than all others */
  number: number;
}

const FIELDS = ["uid", "product", "exchange", "price", "time", "number"] as const;

/** Nobody pays an order that is older. */
const ORDER_DAYS = 3;

const TABLES = [
  `CREATE TABLE payments (
    number TEXT PRIMARY KEY,
    uid INTEGER NOT NULL REFERENCES accounts,
    settled INTEGER NOT NULL DEFAULT 0
  ) STRICT;
  CREATE INDEX unsettled ON payments (uid) WHERE settled = 0`,
];

/**
 * Sells for money. The player gets an order, a store takes the money and says so, and then the player can ask for what
 * was paid. Nothing is kept of an order until then: it carries its own content, short enough for every store, and a
 * signature by which the server knows it.
 */
export class Payments {
  readonly #orders: Seal;
  readonly #bills: Seal;

  constructor(
    private readonly database: Database,
    private readonly till: Till,
    private readonly shop: Shop,
    private readonly news: News,
    private readonly store: Store,
  ) {
    const { key } = store;
    database.migrate("payments", TABLES);
    this.#orders = new Seal(key, "order");
    this.#bills = new Seal(key, "bill");
  }

  get requests(): Requests {
    return {
      [NetId.C2S_SHOP_ORDER]: this.till.claim(NetId.S2C_SHOP_ORDER, (player, { product_id, exchange_id }) => {
        const ware = this.shop.find(product_id);
        if (!costsMoney(ware)) throw new Refusal("该商品暂时不能购买");
        const wanted = exchange_id ? this.shop.find(exchange_id) : null;
        for (const one of [ware, wanted]) if (one) this.shop.mayHave(player, one);
        const order = this.#write({
          uid: player.uid,
          product: ware.product.id,
          exchange: wanted?.product.id ?? 0,
          price: ware.product.price,
          time: this.till.ledger.now,
          number: randomInt(2 ** 47),
        });
        return { order, sign: this.#bills.sign(`${order} ${ware.product.price}`) };
      }),

      [NetId.C2S_CHARGE_EXCHANGE]: (player, { order, code }) => {
        if (code) this.#takeReceipt(player, code);
        else if (order !== undefined) this.#handOut(player, order);
        else if (!this.remind(player))
          player.sendJson(NetId.S2C_CHARGE_EXCHANGE, {
            order: "",
            code: ErrNo.OTHER,
            msg: "没有找到未到账的订单",
          });
      },
    };
  }

  /** Hears from a store over HTTP. */
  readonly serve: Service = async (request, path) => {
    if (path !== ServerPath.paid || request.method !== "POST") return null;
    this.note(text(await request.text(), LONGEST_REQUEST));
    return new Response("ok");
  };

  /** Keeps what a store says was paid. It may say so several times. Gives back the order. */
  note(notice: string): string {
    const { order, price } = this.store.read(notice);
    const { uid, price: due } = this.#read(order);
    if (price !== due) throw new Refusal("支付金额不符");
    const isNew = this.database.get`
      INSERT INTO payments (number, uid) VALUES (${order}, ${uid}) ON CONFLICT DO NOTHING RETURNING uid`;
    if (isNew) this.store.report?.({ order, price });
    return order;
  }

  /** Hands out what the player has paid and not got: the device that has paid may be another one. False for nothing. */
  remind(player: Player): boolean {
    const paid = this.database.all<{ number: string }>`
      SELECT number FROM payments WHERE uid = ${player.uid} AND settled = 0`;
    for (const { number } of paid) this.#handOut(player, number);
    return paid.length > 0;
  }

  /** It counts whoever brings it: the order says whose it is. */
  #takeReceipt(player: Player, code: unknown): void {
    // Some stores' receipts have thousands of characters.
    const receipt = text(code, LONGEST_REQUEST);
    try {
      this.note(receipt);
    } catch (error) {
      if (!(error instanceof Refusal)) throw error;
      logError("A receipt is refused", error);
    }
    player.sendJson(NetId.S2C_CHARGE_EXCHANGE, { order: "", code: ErrNo.NOTIPSERROR, msg: "", receipt });
    this.remind(player);
  }

  #handOut(player: Player, number: string): void {
    const claim = this.till.claim(
      NetId.S2C_CHARGE_EXCHANGE,
      () => {
        const order = this.#read(number);
        if (order.uid !== player.uid) throw new Refusal("订单无效");
        const paid = this.database
          .get`UPDATE payments SET settled = 1 WHERE number = ${number} RETURNING uid`;
        if (paid) return { order: number, award_info: this.#deliver(player, order) };
        const isOld = order.time < this.till.ledger.now - ORDER_DAYS * DAY;
        throw new Refusal("", isOld ? ErrNo.OTHER : ErrNo.NOTIPSERROR);
      },
      // Whatever became of it: with another code it need not be asked for again.
      { order: number },
    );
    claim(player, {});
  }

  /** What was paid is worth its price in any case, once. What it was for may have become impossible meanwhile. */
  #deliver(player: Player, order: Order): Award[] {
    const once = `paid ${order.time} ${order.number}`;
    const paid = this.#handOver(player, this.shop.find(order.product), once);
    if (!order.exchange) return paid;
    try {
      return this.shop.sell(player, this.shop.find(order.exchange), `${once} exchange`);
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
    const { mtype, name } = ware.product;
    if (mtype === ShopMType.eMonthCardRMB && reason === reasonOf(ware))
      this.database.whenKept(() => this.news.bought(player, name));
    return this.till.give(player, gifts, reason, once);
  }

  #write(order: Order): string {
    const content = FIELDS.map((field) => order[field].toString(36)).join("_");
    return `${content}_${this.#orders.sign(content)}`;
  }

  #read(sent: unknown): Order {
    const parts = text(sent).split("_");
    const signature = parts.pop()!;
    if (!this.#orders.fits(parts.join("_"), signature)) throw new Refusal("订单无效");
    return Object.fromEntries(FIELDS.map((field, i) => [field, Number.parseInt(parts[i]!, 36)])) as never;
  }
}
