import type { InviteConfig, InvitedUser } from "#protocol/bodies/invitations";
import type { Gift } from "#protocol/bodies/lobby";
import { CurrencyNo, NetId } from "#protocol/const";
import type { Account } from "../accounts/accounts";
import type { Database } from "../data/database";
import type { Player } from "../player";
import { Refusal, whole } from "../read";
import type { Requests } from "../requests";
import { dawnOf } from "./days";
import type { Change } from "./ledger";
import type { Mails } from "./mails";
import type { Till } from "./till";

const { eCurrencyCard, eCurrencyGold } = CurrencyNo;

/** The diamonds for who comes with a friend's code. */
export const FRIEND_GIFT = 30;
/** As many guests as one player can be rewarded for. */
const MOST = 200;
/** A guest counts who has played so many rounds against people or for gold. */
const ROUNDS = 5;
/** What a host can get a day. The rest waits. */
const A_DAY = { guest: 5, "guest's games": 15 };

/** What a player gets for each guest, by how many there are; and what for the games that a guest plays. */
const CONFIG: InviteConfig = {
  referrer: (
    [
      [0, 4, "见习推荐官", 30],
      [5, 19, "铜牌推荐官", 40],
      [20, 49, "银牌推荐官", 50],
      [50, MOST, "金牌推荐官", 60],
    ] as const
  ).map(([min_num, max_num, referrer_name, currency_num]) => ({
    min_num,
    max_num,
    referrer_name,
    currency_num,
    currency_id: eCurrencyCard,
  })),
  task: [
    [10, 2000],
    [50, 5000],
    [100, 10_000],
  ].map(([condition_v, award_num], i) => ({
    condition_v: condition_v!,
    node: i + 1,
    award: [{ award_num: award_num!, award_currency_id: eCurrencyGold }],
  })),
};

type Guest = Pick<Account, "uid" | "name" | "head" | "played">;

const guestKey = (uid: number) => `guest ${uid}`;
const taskKey = (uid: number, node: number) => `guest ${uid} task ${node}`;

/** Players bring their friends, and both get something for it, once. */
export class Invitations {
  constructor(
    private readonly database: Database,
    private readonly till: Till,
    private readonly mails: Mails,
  ) {}

  get requests(): Requests {
    const { accounts, ledger } = this.till;
    return {
      /** Short codes and long ones come in two fields; all of ours are players. */
      [NetId.C2S_BIND_INVITE]: this.till.claim(NetId.S2C_BIND_INVITE, (player, request) => {
        const { uid, inviter } = player.account;
        const host = accounts.find(whole(request.invite_id) || whole(request.invite_good_id));
        // Whoever follows a link has asked for nothing.
        const refuse = (msg: string) => new Refusal(request.invite_type === "ot_code" ? msg : "");
        if (inviter) throw refuse("您已经绑定过邀请码了");
        if (!host) throw refuse("邀请码无效");
        if (host.uid === uid) throw refuse("不能绑定自己的邀请码");
        // Nobody is brought by who came later: so two can't have brought each other.
        if (host.uid > uid) throw refuse("您注册得比对方早，不能绑定对方的邀请码");
        accounts.alter(uid, { inviter: host.uid });
        this.mails.send(uid, {
          key: "invited",
          title: "好友邀请礼",
          text: `您的好友${host.name}邀请您来玩牌。\n　　这是见面礼，请收下！`,
          gifts: [{ card: FRIEND_GIFT }],
        });
        this.database.whenKept(() => this.mails.tellNew(player));
        return { msg: "绑定成功，奖励已发到您的邮箱" };
      }),

      [NetId.C2S_INVITE_GET_CONFIG]: (player) =>
        player.sendJson(NetId.S2C_INVITE_GET_CONFIG, { config: CONFIG }),
      [NetId.C2S_INVITE_GET_USERS]: (player) =>
        player.sendJson(NetId.S2C_INVITE_GET_USERS, {
          inviters: this.#guestsOf(player.uid).map((guest, i) => this.#shown(player.uid, guest, i + 1)),
        }),

      [NetId.C2S_INVITE_GET_USER_AWARD]: this.till.claim(
        NetId.S2C_INVITE_GET_USER_AWARD,
        (player, { id }) => {
          const guests = this.#guestsOf(player.uid);
          const place = guests.findIndex(({ uid }) => uid === whole(id));
          const guest = guests[place];
          if (!guest || ledger.has(player.uid, guestKey(guest.uid))) throw new Refusal("奖励已经领取过了");
          if (guest.played < ROUNDS) throw new Refusal(`好友和真人或在金币场玩满${ROUNDS}局，您就可以领奖励`);
          return this.#reward(player, "guest", { card: forGuest(place + 1) }, guestKey(guest.uid));
        },
      ),

      [NetId.C2S_INVITE_GET_TASK_AWARD]: this.till.claim(
        NetId.S2C_INVITE_GET_TASK_AWARD,
        (player, { uid, node }) => {
          const guest = this.#guestsOf(player.uid).find((one) => one.uid === whole(uid));
          const task = CONFIG.task.find((one) => one.node === whole(node));
          if (!guest || !task || guest.played < task.condition_v) throw new Refusal("好友的局数还不够");
          const once = taskKey(guest.uid, task.node);
          if (ledger.has(player.uid, once)) throw new Refusal("奖励已经领取过了");
          return this.#reward(player, "guest's games", { gold: task.award[0]!.award_num }, once);
        },
      ),
    };
  }

  /** For use in a `claim`. */
  #reward(host: Player, reason: keyof typeof A_DAY, gift: Change, once: string): Gift {
    const { ledger } = this.till;
    if (ledger.times(host.uid, reason, dawnOf(ledger.now)) >= A_DAY[reason])
      throw new Refusal("今日邀请奖励已达上限，请明天再来领取");
    return { award_info: this.till.give(host, [gift], reason, once) };
  }

  /** In the order in which they came. */
  #guestsOf(uid: number): Guest[] {
    return this.database.all`
      SELECT uid, name, head, played FROM accounts
      WHERE inviter = ${uid} AND inviter > 0 ORDER BY uid LIMIT ${MOST}`;
  }

  #shown(host: number, guest: Guest, rank: number): InvitedUser {
    const { ledger } = this.till;
    const { uid, name, head, played } = guest;
    return {
      id: uid,
      rank,
      currency_num: played < ROUNDS ? 0 : forGuest(rank),
      currency_id: eCurrencyCard,
      award_status: Number(ledger.has(host, guestKey(uid))),
      games_num: played,
      task_info: CONFIG.task.map(({ node }) => node).filter((node) => ledger.has(host, taskKey(uid, node))),
      user_info: { uid, name, head },
    };
  }
}

/** The diamonds for the guest who came in this place. */
const forGuest = (place: number): number =>
  CONFIG.referrer.find(({ max_num }) => place <= max_num)!.currency_num;
