/*
 * Gives gold once a day for sharing: the claim books it in the ledger under a key with the day in
 * it, and both requests look for that key.
 */
import { NetId } from "#protocol/const";
import { Refusal } from "../read";
import type { Requests } from "../requests";
import { dayOf } from "./days";
import type { Till } from "./till";

/** For telling friends of the game, once a day. */
const GOLD = 3000;

export const shareRequests = (till: Till): Requests => {
  // Worked out anew for each request, since the day changes while the server runs.
  const today = () => `share ${dayOf(till.ledger.now)}`;
  return {
    [NetId.C2S_SHARE_AWARD]: (player) =>
      player.sendJson(NetId.S2C_SHARE_AWARD, {
        share_award_num: till.ledger.has(player.uid, today()) ? 0 : GOLD,
      }),

    [NetId.C2S_SHARE_TO_OTHERS]: till.claim(NetId.S2C_SHARE_TO_OTHERS, (player) => {
      if (till.ledger.has(player.uid, today())) throw new Refusal("今天的分享奖励已经领取过了");
      return { award_info: till.give(player, [{ gold: GOLD }], "share", today()) };
    }),
  };
};
