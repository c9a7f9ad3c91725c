import type { NoviceTaskInfo } from "#protocol/bodies/economy";
import { EffectiveMode, NetId, PropNo } from "#protocol/const";
import { goldGame } from "../accounts/accounts";
import type { Player } from "../player";
import { Refusal } from "../read";
import type { Requests } from "../requests";
import type { Change, Ledger } from "./ledger";
import type { Till } from "./till";

const PACK: readonly Change[] = [{ gold: 10_000 }, { card: 20 }];
const PACK_KEY = "novice pack";
const PRIZE_KEY = "novice task";

/** The gold that beginners win at tables of the first level, in an evening's first ten wins or so, and what it brings. */
const GOAL = 100;
const PRIZE: readonly Change[] = [
  { gold: 8000 },
  { goods: { prop: PropNo.ePropClock1 + 4, mode: EffectiveMode.eDay, count: 7 } },
];

const taskOf = (ledger: Ledger, { uid, account }: Player): NoviceTaskInfo => ({
  novice_task_count: account.novice,
  goldwincount: Math.min(GOAL, ledger.goldFor(uid, goldGame(0), GOAL)),
  constnovicegold: GOAL,
});

/** The pack is for everybody who has begun here, also when the prize has ended their time as a beginner. */
const hasPack = (ledger: Ledger, { uid, account }: Player): boolean =>
  (account.novice === 1 || ledger.has(uid, PRIZE_KEY)) && !ledger.has(uid, PACK_KEY);

/** Whoever has just come here is shown around. */
export function greetNovice(ledger: Ledger, player: Player): void {
  const count = Number(hasPack(ledger, player));
  player.sendJson(NetId.S2C_GIFT_PACK_NOVICE_INF, { count, leadCount: 0 });
}

/** What a new player is given: a pack at once, and a prize for the first wins. */
export const noviceRequests = (till: Till): Requests => ({
  [NetId.C2S_GIFT_PACK_NOVICE]: till.claim(NetId.S2C_GIFT_PACK_NOVICE, (player) => {
    if (!hasPack(till.ledger, player)) throw new Refusal("新手礼包已经领取过了");
    return { award_info: till.give(player, PACK, "novice pack", PACK_KEY) };
  }),

  [NetId.C2S_GET_NOVICE_TASK]: (player) =>
    player.sendJson(NetId.S2C_GET_NOVICE_TASK, taskOf(till.ledger, player)),

  [NetId.C2S_AWARD_NOVICE_TASK]: till.claim(NetId.S2C_AWARD_NOVICE_TASK, (player) => {
    const task = taskOf(till.ledger, player);
    if (!task.novice_task_count) throw new Refusal("新手奖励已经领取过了");
    if (task.goldwincount < GOAL) throw new Refusal("新手任务还没有完成");
    till.accounts.alter(player.uid, { novice: 0 });
    const award_info = till.give(player, PRIZE, "novice task", PRIZE_KEY);
    return { ...task, novice_task_count: 0, award_info };
  }),
});
