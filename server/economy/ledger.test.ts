import { expect, it, onTestFinished } from "vitest";
import { seeded, shuffled } from "#games/shared/random";
import { MailState } from "#protocol/bodies/economy";
import type { Body } from "#protocol/codec";
import { type MessageId, NetId } from "#protocol/const";
import { TEST_GAMES } from "../../tests/family";
import { Accounts } from "../accounts/accounts";
import type { Database } from "../data/database";
import { tryTo } from "../log";
import { fits, goldRoomsOf } from "../rooms/gold";
import type { Guest } from "../testing/guest";
import { KilledServer } from "../testing/killed-server";
import { wrongPurses } from "../testing/purses";
import { readable } from "../testing/server";
import { PUBLIC_CODE } from "./codes";
import { dailyPack, firstPack } from "./packs";
import { reasonOf } from "./shop";
import { costsMoney, wareOf, wares } from "./wares";

/** `npm run contract` goes on for long; `npm test` sees the beginning. */
const [SEEDS, REQUESTS] = process.env.CONTRACT === "whole" ? [[1, 2, 3], 10_000] : [[1], 800];

const NAMES = [..."abcdefgh"].map((letter) => `player_${letter}`);
const FIRST_UID = 100_001;
const DAY_MS = 86_400_000;
const DEALT_MS = 1500;
/** For so long they all play and ask for things. Then it is quiet until every game is over. */
const [BUSY_MS, QUIET_MS] = [50_000, 50_000];
const LEVELS = goldRoomsOf(TEST_GAMES, 1);

type Request = readonly [MessageId, Body];

/** How many entries the ledger may have for a reason: in a player's day, and in their life. */
const MOST_A_DAY = {
  "sign-in": 1,
  relief: 3,
  share: 1,
  "month card": 2,
  advert: 4,
  "advert after a game": 3,
  guest: 5,
  "guest's games": 15,
  [reasonOf(wareOf(dailyPack))]: dailyPack.gifts.length,
};
const MOST_EVER = {
  [reasonOf(wareOf(firstPack))]: firstPack.gifts.length,
  registration: 1,
  guest: NAMES.length - 1,
  "guest's games": 3 * (NAMES.length - 1),
};
/** These come in two entries, or not at all. */
const PAIRS = ["code", "novice pack", "novice task"];

interface Times {
  reason: string;
  times: number;
}
const tooMany =
  (most: Readonly<Record<string, number>>) =>
  ({ reason, times }: Times): boolean =>
    times > (most[reason] ?? Infinity) || (PAIRS.includes(reason) && times !== 2);

/** A coin too many or too few is a row of one of these. */
function expectToAddUp(database: Database): void {
  const wrong = {
    purses: wrongPurses(database),
    goods: database.all`
      SELECT uid, prop, mode, sum(count) AS count FROM (
        SELECT uid, prop, mode, count FROM ledger WHERE prop IS NOT NULL
        UNION ALL SELECT uid, prop, mode, -count FROM goods
      ) GROUP BY uid, prop, mode HAVING sum(count) <> 0`,
    // Only players sit at these tables: what one of them wins, the others have lost.
    games: database.all`
      SELECT sum(gold) AS gold FROM ledger WHERE reason LIKE 'gold game %' HAVING sum(gold) <> 0`,
    today: database.all<Times>`
      SELECT uid, reason, count(*) AS times FROM ledger GROUP BY uid, reason, (time + 28800) / 86400`.filter(
      tooMany(MOST_A_DAY),
    ),
    ever: database.all<Times>`
      SELECT uid, reason, count(*) AS times FROM ledger GROUP BY uid, reason`.filter(tooMany(MOST_EVER)),
    mails: database.all`
      SELECT m.id FROM mails m LEFT JOIN ledger l ON l.uid = m.uid AND l.once = 'mail ' || m.id
      WHERE (m.status = ${MailState.ST_DRAWED}) <> (l.id IS NOT NULL)`,
    invited: database.all`
      SELECT a.uid FROM accounts a LEFT JOIN mails m ON m.uid = a.uid AND m.key = 'invited'
      WHERE (a.inviter > 0) <> (m.id IS NOT NULL)`,
  };
  expect(wrong).toEqual(Object.fromEntries(Object.keys(wrong).map((name) => [name, []])));
}

/** Purchases are asked for until there is an answer. */
const PURCHASES = [
  [NetId.C2S_EXCHANGE, NetId.S2C_EXCHANGE],
  [NetId.C2S_CHARGE_EXCHANGE, NetId.S2C_CHARGE_EXCHANGE],
] as const;

/** The first players have two devices, and take their account from one to the other all the time. */
const RIVALS = 2;

/** One player, on one device after another: what they have asked for, and what they know of it. */
class Customer {
  readonly asked: Request[] = [];
  /** purchases of which they don't know what has become */
  open: Request[] = [];
  /** papers that say what they have ordered for money */
  readonly papers: string[] = [];
  /** what they have been told is theirs */
  readonly confirmed = new Set<string>();
  #sent: Request[] = [];

  constructor(
    public guest: Guest,
    /** a new connection */
    private readonly dial: () => Guest,
  ) {}

  /** -1 when the server was killed before it could say so. */
  get gold(): number {
    return this.guest.last(NetId.S2C_LOAD_USER_DATA)?.gold ?? -1;
  }

  /** Whoever has lost the account to another device logs in again before they ask for something. */
  say(request: Request): void {
    const isKicked = this.guest.heard.some(
      ({ netId, data }) => netId === NetId.S2C_LOGIN && data?.code === "kick",
    );
    if (isKicked) this.logIn();
    this.#sent.push(request);
    this.guest.say(...request);
  }

  logIn(guest = this.dial()): void {
    this.read();
    this.guest = guest;
    guest.say(NetId.C2S_LOGIN, { account: guest.name, password: "secret", token: "" });
  }

  /** Reads the answers; they come in the order of the requests. */
  read(): void {
    const { heard } = this.guest;
    for (const { netId, data } of heard)
      if (netId === NetId.S2C_SHOP_ORDER && data?.order) this.papers.push(data.order);
    for (const [id, answer] of PURCHASES) {
      const answers = heard.filter(({ netId }) => netId === answer);
      for (const [i, request] of this.#sent.filter(([one]) => one === id).entries()) {
        if (!answers[i]) this.open.push(request);
        else if (answers[i].data!.code === "ok") this.confirmed.add(request[1].order);
      }
    }
    this.#sent = [];
    this.guest.heard = heard.filter(({ netId }) => netId === NetId.S2C_LOAD_USER_DATA).slice(-1);
  }
}

it.each(SEEDS)("adds up to the last coin, however often the server is killed (%i)", async (seed) => {
  const random = seeded(seed);
  const below = (end: number) => Math.floor(random() * end);
  const pick = <T>(list: readonly T[]): T => list[below(list.length)]!;
  const server = new KilledServer({ paymentKey: "a key", novices: true, seed });
  onTestFinished(() => server.remove());
  const players = (await server.town.players(...NAMES)).map(
    (guest) => new Customer(guest, () => server.town.guest(guest.name)),
  );
  const rivals = players.slice(0, RIVALS).map(({ guest: { name } }) => {
    const dial = () => server.other.guest(name);
    return new Customer(dial(), dial);
  });
  const customers = [...players, ...rivals];
  let count = 0;

  // Half of them have won enough for the beginners' prize, and the others have next to nothing left.
  const wins = players.map((_, i) => ({ uid: FIRST_UID + i, amount: i % 2 ? -29_000 : 29_000 }));
  new Accounts(server.database, readable, server.town.clock).endRound(wins, LEVELS[0]!);

  const anybody = () => FIRST_UID + below(NAMES.length);
  const anyWare = () => pick(wares).product.id;
  const buy = (): Request => [NetId.C2S_EXCHANGE, { id: anyWare(), order: `order ${count}` }];
  const order = (): Request => {
    const { id } = pick(wares.filter(costsMoney)).product;
    return [NetId.C2S_SHOP_ORDER, { product_id: id, exchange_id: pick([0, anyWare()]) }];
  };
  /** Now and then with another's paper. */
  const pay = (own: Customer): Request => {
    const { papers } = below(5) ? own : pick(customers);
    const order = papers.length ? pick(papers) : "";
    // A store that can't reach the server tells it later, and so does whoever asks for it again.
    if (order) tryTo("pay", () => server.town.pay(order));
    return [NetId.C2S_CHARGE_EXCHANGE, { order }];
  };
  const requests: readonly ((own: Customer) => Request)[] = [
    buy,
    buy,
    buy,
    order,
    pay,
    () => [NetId.C2S_SIGN_IN, {}],
    () => [NetId.C2S_DAILY, { dailyType: 2, ad_mode: below(2) }],
    () => [NetId.C2S_ADD_GOLD_REQUEST, { typ: "coin", op: pick(["ad", "ad_give_back_gold"]) }],
    () => [NetId.C2S_READ_MAIL, { id: 1 + below(2 * NAMES.length) }],
    () => [NetId.C2S_DRAW_MAIL, { mtype: pick([1, 2]), id: 1 + below(2 * NAMES.length) }],
    () => [NetId.C2S_AD_EXCHANGE_CODE, { code: PUBLIC_CODE }],
    () => [NetId.C2S_GIFT_PACK_NOVICE, {}],
    () => [NetId.C2S_AWARD_NOVICE_TASK, {}],
    () => [NetId.C2S_BIND_INVITE, { invite_id: anybody(), invite_good_id: 0, invite_type: "ot_code" }],
    () => [NetId.C2S_INVITE_GET_USER_AWARD, { id: anybody(), rank: 1 }],
    () => [NetId.C2S_INVITE_GET_TASK_AWARD, { uid: anybody(), node: 1 + below(3) }],
    () => [NetId.C2S_GET_MOON_CARD_AWARD_DAILY, { moon_card_id: 1 + below(2) }],
    () => [NetId.C2S_SHARE_TO_OTHERS, { flag: 1 }],
    () => [NetId.C2S_USE_CARD_RECORDER, {}],
  ];

  while (count < REQUESTS || customers.some(({ open }) => open.length)) {
    if (!count || server.isDead) {
      server.restart(below(DAY_MS));
      expectToAddUp(server.database);
      for (const one of customers) one.logIn();
      await server.town.clock.run(1000);
      server.killAfter(below(100));
    }
    const { town } = server;
    // Nobody spends before the cards are dealt.
    const sometime = (run: () => void) => town.clock.after(DEALT_MS + below(BUSY_MS), run);

    // Three whom a level takes sit down together, so no bot does.
    const level = pick(LEVELS);
    for (const one of players) one.logIn();
    await town.clock.run(100);
    const able = shuffled(players, random).filter(({ gold }) => fits(level, { gold, novice: 0 }));
    for (const one of able.length < 3 ? [] : able.slice(0, 3)) {
      one.guest.say(NetId.C2S_ROOM_MATCH, { room_type: level.id });
      town.clock.after(1000, () => one.guest.say(NetId.C2S_READY));
    }

    for (const one of customers) {
      for (const request of one.open.splice(0)) sometime(() => one.say(request));
      for (let i = 0; i < 10 && count < REQUESTS; i++, count++) {
        const request = one.asked.length && random() < 0.3 ? pick(one.asked) : pick(requests)(one);
        one.asked.push(request);
        for (let times = pick([1, 1, 2]); times > 0; times--) sometime(() => one.say(request));
      }
      if (random() < 0.1) sometime(() => one.logIn());
    }
    await town.clock.run(BUSY_MS + QUIET_MS);
    for (const one of customers) one.read();
  }

  server.restart(0);
  expectToAddUp(server.database);
  const bought = players.map((_, i) =>
    server.database.all<{ once: string }>`
      SELECT once FROM ledger WHERE uid = ${FIRST_UID + i} AND reason LIKE '%shop %' AND once NOT LIKE '% exchange'`
      .map(({ once }) => once)
      .sort(),
  );
  const confirmed = players.map((one, i) => new Set([...one.confirmed, ...(rivals[i]?.confirmed ?? [])]));
  expect(bought).toEqual(confirmed.map((orders) => [...orders].map(nameOf).sort()));
});

/** What the ledger calls a purchase. A paper carries its number. */
function nameOf(order: string): string {
  if (order.startsWith("order ")) return `order ${order}`;
  const [time, number] = order.split("_").slice(4, 6);
  return `paid ${Number.parseInt(time!, 36)} ${Number.parseInt(number!, 36)}`;
}
