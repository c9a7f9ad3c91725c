import type { SignInDay, SignInInfo } from "#protocol/bodies/economy";
import { EffectiveMode, NetId, PropNo } from "#protocol/const";
import { Refusal } from "../read";
import type { Requests } from "../requests";
import { ADVERT_FACTOR } from "./adverts";
import { awardsOf } from "./awards";
import { dayOf } from "./days";
import type { Change, Ledger } from "./ledger";
import { signInTimes } from "./month-cards";
import type { Till } from "./till";

/** What each day of the cycle brings. A day left out is not lost: the cycle goes on with the next sign-in. */
const WEEK: readonly Change[] = [
  { gold: 2000 },
  { gold: 3000 },
  { gold: 6000 },
  { card: 10 },
  { gold: 10_000 },
  { card: 20 },
  { goods: { prop: PropNo.ePropHead12, mode: EffectiveMode.eDay, count: 7 } },
];

/** A month card brings more gold and diamonds. */
const times = ({ gold = 0, card = 0, goods }: Change, factor: number): Change => ({
  gold: gold * factor,
  card: card * factor,
  ...(goods && { goods }),
});

const titleOf = (change: Change): string => {
  const { award_prop_id, award_name, award_num } = awardsOf(change)[0]!;
  return award_prop_id ? award_name : `${award_num}${award_name}`;
};

const shown = (change: Change, forAdvert: Change): SignInDay => {
  const { award_currency_id, award_prop_id } = awardsOf(change)[0]!;
  return {
    ...(award_prop_id ? { prop_id: award_prop_id } : { award_currency_id: award_currency_id as 1 | 2 }),
    title: titleOf(change),
    title_double: titleOf(forAdvert),
  };
};

/** A day's gift for this player. An advert is worth as much as a month card; nobody gets both. */
export const giftOn = (ledger: Ledger, uid: number, day: number, forAdvert = false): Change =>
  times(WEEK[day - 1]!, Math.max(signInTimes(ledger, uid), forAdvert ? ADVERT_FACTOR : 1));

const KEY = "sign-in ";

/** Where the player stands today. */
export function signInInfo(ledger: Ledger, uid: number): SignInInfo {
  const enabled = !ledger.has(uid, KEY + dayOf(ledger.now));
  const before = ledger.count(uid, KEY) - Number(!enabled);
  const cnf = WEEK.map((_, i) => shown(giftOn(ledger, uid, i + 1), giftOn(ledger, uid, i + 1, true)));
  const ad_count = Number(enabled && signInTimes(ledger, uid) < ADVERT_FACTOR);
  return { id: (before % WEEK.length) + 1, enabled, cnf, ad_multi: ADVERT_FACTOR, ad_count };
}

export const signInRequests = (till: Till): Requests => ({
  [NetId.C2S_SIGN_IN_INFO]: (player) =>
    player.sendJson(NetId.S2C_SIGN_IN_INFO, signInInfo(till.ledger, player.uid)),

  [NetId.C2S_SIGN_IN]: till.claim(NetId.S2C_SIGN_IN, (player, { ad_mode }) => {
    const { id, enabled } = signInInfo(till.ledger, player.uid);
    if (!enabled) throw new Refusal("今天已经签到过了");
    const once = KEY + dayOf(till.ledger.now);
    const gift = giftOn(till.ledger, player.uid, id, ad_mode === 1);
    return { award_info: till.give(player, [gift], "sign-in", once) };
  }),
});
