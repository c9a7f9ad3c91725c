import type { AdvertOffer } from "#protocol/bodies/lobby";
import { NetId, PropNo } from "#protocol/const";
import type { Player } from "../player";
import { Refusal } from "../read";
import type { Requests } from "../requests";
import { dayOf } from "./days";
import type { Ledger } from "./ledger";
import type { Till } from "./till";

/**
 * What watched adverts bring. That somebody has watched one is only the word of their device, so all of it is counted:
 * whoever lies has no more than whoever watches.
 */
export const ADVERT_GOLD = 2000;
const TIMES_A_DAY = 4;
/** How many times as much a sign-in or a claim of relief brings. */
export const ADVERT_FACTOR = 2;

/** After a game: the gold once more, or the loss back. Not at the high tables. */
const MOST_AFTER_GAME = 20_000;
const GAMES_A_DAY = 3;
/** So long the result offers it, and so much longer an advert may take that was begun in time. */
const RESULT_SECONDS = 120;
const ADVERT_SECONDS = 60;

/** So the names begin under which the ledger keeps what adverts have brought on the day of that time. */
const on = (time: number, what: string) => `advert ${what} ${dayOf(time)} ` as const;

/** How often the player can still watch one for gold today. */
export const advertsLeft = (ledger: Ledger, uid: number): number =>
  TIMES_A_DAY - ledger.count(uid, on(ledger.now, "gold"));

/** What an advert would bring a player after a game for gold that ended then; null when nothing. */
export function offerAfterGame(
  ledger: Ledger,
  uid: number,
  gain: number,
  time = ledger.now,
): AdvertOffer | null {
  const gold = Math.abs(gain);
  if (!gold || gold > MOST_AFTER_GAME || ledger.count(uid, on(time, "game")) >= GAMES_A_DAY) return null;
  return { type: gain > 0 ? 1 : 0, gold, time: RESULT_SECONDS };
}

/** Under this name the ledger keeps what an advert has brought after a game, also after midnight. */
const afterGame = ({ id, time }: { id: number; time: number }): string => on(time, "game") + id;

/** For so many seconds yet the player can decide about an advert after their last game; 0 when they have had it, too. */
export function offerLeft(ledger: Ledger, uid: number): number {
  const game = ledger.lastGame(uid);
  if (!game || ledger.has(uid, afterGame(game))) return 0;
  return Math.max(0, game.time + RESULT_SECONDS - ledger.now);
}

export const advertRequests = (till: Till): Requests => {
  const { ledger } = till;
  const claimGold = (player: Player) => {
    const times = advertsLeft(ledger, player.uid);
    if (times <= 0) throw new Refusal("今日观看广告获得奖励次数已达上限");
    return till.give(player, [{ gold: ADVERT_GOLD }], "advert", on(ledger.now, "gold") + times);
  };
  const claimAfterGame = (player: Player) => {
    const game = ledger.lastGame(player.uid);
    const offer = game && offerAfterGame(ledger, player.uid, game.gold, game.time);
    if (!offer || game.time < ledger.now - RESULT_SECONDS - ADVERT_SECONDS)
      throw new Refusal("本局的奖励已经不能领取了");
    if (ledger.has(player.uid, afterGame(game))) throw new Refusal("本局的奖励已经领取过了");
    return till.give(player, [{ gold: offer.gold }], "advert after a game", afterGame(game));
  };

  return {
    /** Whoever has the better month card is spared the adverts. */
    [NetId.C2S_NO_AD_STATUS]: (player) =>
      player.sendJson(NetId.S2C_NO_AD_STATUS, {
        status: Number(ledger.holds(player.uid, PropNo.ePropMonthCard2)),
      }),

    [NetId.C2S_ADD_GOLD_REQUEST]: (player, request) => {
      const op = request.op === "ad" ? "ad" : "ad_give_back_gold";
      const claim = op === "ad" ? claimGold : claimAfterGame;
      const same = { typ: "coin", op };
      till.claim(
        NetId.S2C_ADD_GOLD_REQUEST,
        () => ({ ...same, award_info: claim(player) }),
        same,
      )(player, request);
    },
  };
};
