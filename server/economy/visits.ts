import type { UserActionTask } from "#protocol/bodies/login";
import { CurrencyNo, ErrNo, NetId } from "#protocol/const";
import type { Host } from "../accounts/accounts";
import type { Player } from "../player";
import { Refusal, text, whole } from "../read";
import type { Requests } from "../requests";
import { dayOf } from "./days";
import type { Ledger } from "./ledger";
import { reliefForGroup } from "./relief";
import type { Till } from "./till";

/** For a link that was sent to a group and followed there: a few groups a day, each of them once. */
export const GROUP_GOLD = 8000;
const GROUPS_A_DAY = 3;
/** For whoever has put the game on their desktop, once. */
const DESKTOP_GOLD = 2000;
const DESKTOP = "desktop";
/** What the host calls its entries from there. */
const FROM_DESKTOP = [1014, 1023];

const today = (ledger: Ledger) => `group ${dayOf(ledger.now)} ` as const;

/** For how many groups there is still gold today. Without a host nobody knows what a group is. */
export const groupsLeft = (ledger: Ledger, uid: number): number =>
  GROUPS_A_DAY - ledger.count(uid, today(ledger));

/** What brings gold by itself when it is done. */
export const visitTasks = ({ ledger }: Till, { uid }: Player): readonly UserActionTask[] =>
  ledger.has(uid, DESKTOP)
    ? []
    : [
        {
          task_key: "user_actions_daily_award",
          job_key: "enter_game_2",
          job_data: [
            {
              job_id: 1,
              job_value: 2,
              status: 0,
              award_info: { num: DESKTOP_GOLD, currency_id: CurrencyNo.eCurrencyGold },
            },
          ],
        },
      ];

/** The kind of a link that brings relief. */
const FOR_RELIEF = 1;

/** `group` is empty for somebody else's link, and nothing for one that is too old. */
const goldForGroup = (till: Till, group: string | null | undefined): Requests[string] =>
  till.claim(NetId.S2C_ENTER_WX_SHARE_TICKET, (player) => {
    if (group === "") throw new Refusal("", ErrNo.NOTIPSERROR);
    if (!group) throw new Refusal("链接已失效");
    const once = today(till.ledger) + group;
    if (till.ledger.has(player.uid, once)) throw new Refusal("请分享到不同的群");
    if (groupsLeft(till.ledger, player.uid) <= 0) throw new Refusal("今天的群分享奖励已经领完了");
    return { award_info: till.give(player, [{ gold: GROUP_GOLD }], "group", once) };
  });

/** What players get for the way by which they come. */
export const visitRequests = (till: Till, host: Host | null): Requests => ({
  [NetId.C2S_GET_WX_SHARE_TICKET_INFO]: (player) =>
    player.sendJson(NetId.S2C_GET_WX_SHARE_TICKET_INFO, {
      code: ErrNo.OK,
      gift: { currencies: [{ num: GROUP_GOLD, currency_id: CurrencyNo.eCurrencyGold }] },
      max_count: GROUPS_A_DAY,
      count: GROUPS_A_DAY - groupsLeft(till.ledger, player.uid),
    }),

  [NetId.C2S_ENTER_WX_SHARE_TICKET]: (player, request) => {
    const { owner_uid, share_ticket, type } = request;
    // Friends who follow it are welcome; the gold is for whoever has sent it.
    const group = whole(owner_uid) === player.uid ? host?.group(text(share_ticket, 400)) : "";
    const bring = type === FOR_RELIEF && group ? reliefForGroup(till, group) : goldForGroup(till, group);
    bring(player, request);
  },

  /** What the client notes of its use is a task once: to begin on the desktop. */
  [NetId.C2S_USER_ACTION]: (player, request) => {
    const { action_type, action_value } = request;
    if (action_type !== "enter_game" || action_value !== 2 || till.ledger.has(player.uid, DESKTOP)) return;
    till.claim(NetId.S2C_TASK_AWARD, () => ({
      succ: true,
      award_info: till.give(player, [{ gold: DESKTOP_GOLD }], DESKTOP, DESKTOP),
    }))(player, request);
  },

  [NetId.C2S_GET_TYPE_REWARD]: (player, request) => {
    // Every visit says how it has begun; most of them bring nothing.
    if (!FROM_DESKTOP.includes(request.launch_id) || till.ledger.has(player.uid, DESKTOP)) return;
    till.claim(NetId.S2C_GET_TYPE_REWARD, () => ({
      award_info: till.give(player, [{ gold: DESKTOP_GOLD }], DESKTOP, DESKTOP),
    }))(player, request);
  },
});
