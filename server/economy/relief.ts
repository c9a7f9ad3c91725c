import type { ReliefInfo } from "#protocol/bodies/economy";
import { ErrNo, NetId } from "#protocol/const";
import { Refusal } from "../read";
import type { Requests } from "../requests";
import { ADVERT_FACTOR } from "./adverts";
import { dayOf } from "./days";
import type { Ledger } from "./ledger";
import type { Till } from "./till";

/** Who has less gold is out of it. */
export const POOR = 2000;
export const RELIEF = 3000;
const TIMES_A_DAY = 3;
/** Whoever tells other groups of the game can have some more. */
const MORE_FOR_GROUPS = 2;

const RICH = "金币充足，不能领取救济";

const today = (ledger: Ledger) => `relief ${dayOf(ledger.now)} ` as const;

/** How often the player may still ask for relief today. */
export const reliefLeft = (ledger: Ledger, uid: number): number =>
  TIMES_A_DAY - ledger.count(uid, today(ledger));

/** What the client asks for by `dailyType`, and what it hears of itself. */
const Daily = { CLAIM: 2, INFO: 3, SHARED: 4 } as const;

/** A link was followed in a group: relief twice over, or once more when there is none left today. */
export const reliefForGroup = (till: Till, group: string): Requests[string] => {
  const dailyType = Daily.SHARED;
  return till.claim(
    NetId.S2C_DAILY,
    (player) => {
      const once = `${today(till.ledger)}in ${group}`;
      const left = reliefLeft(till.ledger, player.uid);
      if (player.account.gold >= POOR) throw new Refusal(RICH);
      if (till.ledger.has(player.uid, once)) throw new Refusal("请分享到不同的群");
      if (left <= -MORE_FOR_GROUPS) throw new Refusal("今日救济已领完");
      const gold = left > 0 ? RELIEF * ADVERT_FACTOR : RELIEF;
      till.give(player, [{ gold }], "relief", once);
      return { dailyType, relief_share_person_gold: gold };
    },
    { dailyType },
  );
};

export const reliefRequests = (till: Till): Requests => {
  const dailyType = Daily.CLAIM;
  const claim = till.claim(
    NetId.S2C_DAILY,
    (player, { ad_mode }) => {
      const left = reliefLeft(till.ledger, player.uid);
      if (player.account.gold >= POOR) throw new Refusal(RICH, ErrNo.DAILY_ERROR);
      if (left <= 0) throw new Refusal("今日救济已领完", ErrNo.DAILY_ERROR);
      const gold = ad_mode === 1 ? RELIEF * ADVERT_FACTOR : RELIEF;
      const award_info = till.give(player, [{ gold }], "relief", today(till.ledger) + left);
      return { dailyType, award_info };
    },
    { dailyType },
  );
  return {
    [NetId.C2S_DAILY]: (player, request) => {
      if (request.dailyType === Daily.CLAIM) claim(player, request);
      else if (request.dailyType === Daily.INFO) {
        const left = reliefLeft(till.ledger, player.uid);
        const info: ReliefInfo = {
          dailyType: Daily.INFO,
          relief_count: Math.max(0, left),
          relief_limit: RELIEF,
          relief_ad_multi: ADVERT_FACTOR,
          relief_share_ticket: MORE_FOR_GROUPS + Math.min(0, left),
          // The day's first one is doubled by an advert, the others by telling a group.
          relief_double_switch: left === TIMES_A_DAY ? 1 : 2,
        };
        player.sendJson(NetId.S2C_DAILY, info);
      } else throw new Refusal("暂未开放");
    },
  };
};
