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

const today = (ledger: Ledger) => `relief ${dayOf(ledger.now)} `;

/** How often the player may still ask for relief today. */
export const reliefLeft = (ledger: Ledger, uid: number): number =>
  TIMES_A_DAY - ledger.count(uid, today(ledger));

/** What the client asks for by `dailyType`. */
const Daily = { CLAIM: 2, INFO: 3 } as const;

export const reliefRequests = (till: Till): Requests => {
  const dailyType = Daily.CLAIM;
  const claim = till.claim(
    NetId.S2C_DAILY,
    (player, { ad_mode }) => {
      const left = reliefLeft(till.ledger, player.uid);
      if (player.account.gold >= POOR) throw new Refusal("金币充足，不能领取救济", ErrNo.DAILY_ERROR);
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
      else if (request.dailyType === Daily.INFO)
        player.sendJson(NetId.S2C_DAILY, {
          ...{
            dailyType: Daily.INFO,
            relief_count: reliefLeft(till.ledger, player.uid),
            relief_limit: RELIEF,
          },
          ...{ relief_ad_multi: ADVERT_FACTOR, relief_double_switch: 1, relief_share_ticket: 0 },
        } satisfies ReliefInfo);
      else throw new Refusal("暂未开放");
    },
  };
};
