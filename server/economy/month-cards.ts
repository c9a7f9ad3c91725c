import type { CardPrivilege, OwnMonthCards } from "#protocol/bodies/login";
import { EffectiveMode, NetId, PropNo, ShopMType } from "#protocol/const";
import type { Player } from "../player";
import { Refusal, whole } from "../read";
import type { Requests } from "../requests";
import { awardsOf } from "./awards";
import { dayOf } from "./days";
import type { Change, Ledger } from "./ledger";
import { nameOf } from "./names";
import type { Till } from "./till";
import type { Draft } from "./wares";

interface MonthCard {
  /** its number among the cards */
  id: number;
  prop: number;
  /** in yuan */
  price: number;
  atOnce: Change;
  daily: Change;
  /** its daily claim, as the client knows it */
  task: string;
  rights: readonly CardPrivilege[];
}

const DAYS = 30;
/** How many times as much a sign-in brings. */
const SIGN_IN = 2;

/** Each right belongs to one card: players may have both. */
const CARDS: readonly MonthCard[] = [
  {
    id: 1,
    prop: PropNo.ePropMonthCard1,
    price: 18,
    task: "moon_card_task_key_czyk",
    atOnce: { gold: 50_000, card: 180 },
    daily: { gold: 5000, card: 10 },
    rights: [
      {
        key: "moon_card_key_sign",
        value: { multi: SIGN_IN },
        custom_name: `签到奖励<color=#d64d24>×${SIGN_IN}</c>`,
      },
    ],
  },
  {
    id: 2,
    prop: PropNo.ePropMonthCard2,
    price: 30,
    task: "moon_card_task_key_zxyk",
    atOnce: { gold: 100_000, card: 300 },
    daily: { gold: 10_000, card: 20 },
    rights: [{ key: "moon_card_key_forbid_emoji", custom_name: "牌桌上可<color=#d64d24>屏蔽表情</c>" }],
  },
];

export const monthCards: readonly Draft[] = CARDS.map(({ id, prop, price, atOnce }) => ({
  product: {
    mtype: ShopMType.eMonthCardRMB,
    prop_id: prop,
    name: nameOf(prop),
    num: DAYS,
    price,
    currency_id: 0,
    effective_mode: EffectiveMode.eDay,
    ext: String(id),
  },
  gifts: [{ ...atOnce, goods: { prop, mode: EffectiveMode.eDay, count: DAYS } }],
}));

/** What the cards give, as the client shows it. */
const info = CARDS.map(({ id, atOnce, daily, rights }) => ({
  id,
  privilege: [
    { key: "moon_card_key_award_at_once", value: { award: awardsOf(atOnce) } },
    { key: "moon_card_key_award_daliy", value: { award: awardsOf(daily) } },
    ...rights,
  ],
}));

export const isMonthCard = (prop: number): boolean => CARDS.some((card) => card.prop === prop);

/** How many times as much the player gets at a sign-in. */
export const signInTimes = (ledger: Ledger, uid: number): number =>
  ledger.holds(uid, PropNo.ePropMonthCard1) ? SIGN_IN : 1;

const claimed = (ledger: Ledger, { id }: MonthCard) => `month card ${id} ${dayOf(ledger.now)}`;

function cardsOf(ledger: Ledger, uid: number): OwnMonthCards {
  const owned = ledger.goodsOf(uid).filter((one) => ledger.isValid(one));
  const held = CARDS.flatMap((card) => {
    const { until } = owned.find(({ prop }) => prop === card.prop) ?? {};
    return until ? [{ card, until }] : [];
  });
  return {
    info: held.map(({ card, until }) => ({ moon_card_id: card.id, expire_time: until })),
    task_info: held.map(({ card }) => ({
      moon_card_task_key: card.task,
      total_v: 1,
      cur_v: Number(ledger.has(uid, claimed(ledger, card))),
    })),
  };
}

/** Whether today's gift of one of their cards waits for the player. */
export const hasCardGift = (ledger: Ledger, uid: number): boolean =>
  cardsOf(ledger, uid).task_info!.some(({ cur_v, total_v }) => cur_v < total_v);

/** Tells a player which cards they have. */
export function showMonthCards(ledger: Ledger, player: Player): void {
  player.sendJson(NetId.S2C_USER_MOON_CARD, cardsOf(ledger, player.uid));
}

/** What there is to know of the cards before the player's own. */
export const describeMonthCards = (player: Player): void =>
  player.sendJson(NetId.S2C_MOON_CARD_INFO, { info });

export const monthCardRequests = (till: Till): Requests => ({
  [NetId.C2S_USER_MOON_CARD]: (player) => showMonthCards(till.ledger, player),

  [NetId.C2S_GET_MOON_CARD_AWARD_DAILY]: till.claim(
    NetId.S2C_GET_MOON_CARD_AWARD_DAILY,
    (player, { moon_card_id }) => {
      const card = CARDS.find(({ id }) => id === whole(moon_card_id));
      if (!card || !till.ledger.holds(player.uid, card.prop)) throw new Refusal("您还没有这张月卡");
      const once = claimed(till.ledger, card);
      if (till.ledger.has(player.uid, once)) throw new Refusal("今天已经领取过了");
      return { award_info: till.give(player, [card.daily], "month card", once) };
    },
  ),
});
