/*
 * Answers a player's request for the promotion page with two lists of tabs, and stores the
 * feedback that players send. The two are linked by the feedback table: a row younger than the
 * pause hides the feedback tab and blocks another entry. No other state is kept, so the pause
 * outlasts a restart as long as the database does.
 */
import type { Clock } from "#engine/core/clock";
import type { ProMotionTab } from "#protocol/bodies/lobby";
import { NetId } from "#protocol/const";
import type { Database } from "../data/database";
import { PUBLIC_CODE } from "../economy/codes";
import type { Player } from "../player";
import { text, whole } from "../read";
import type { Requests } from "../requests";

/**
 * The index serves #hasSpoken, which looks up one player's rows by time.
 */
const TABLES = [
  `CREATE TABLE feedback (
    id INTEGER PRIMARY KEY,
    uid INTEGER NOT NULL REFERENCES accounts,
    time INTEGER NOT NULL,
    stars INTEGER NOT NULL,
    text TEXT NOT NULL
  ) STRICT;
  CREATE INDEX feedbackByPlayer ON feedback (uid, time)`,
];

/** Whoever has said something is asked again after this. */
const PAUSE_SECONDS = 30 * 86_400;

/**
 * Its tab_id goes on from the 1 to 3 of ACTIVITIES, because it is appended to that list.
 */
const FEEDBACK: ProMotionTab = {
  tab_id: 4,
  tab_name: "玩家评价",
  title: "您玩得开心吗？",
  text: "哪里好，哪里不顺手，都请告诉我们。\n每一条评价都会留给运营方。",
  jump_key: "feedback_internal",
  jump_name: "去评价",
};

const ACTIVITIES: readonly ProMotionTab[] = [
  {
    tab_id: 1,
    tab_name: "呼朋唤友",
    title: "好友一起玩，礼物两边送",
    text: "把您的邀请链接发给朋友。朋友来了就有见面礼；他和真人或在金币场玩满5局，您就能领推荐奖励。他玩得越多，您得的金币也越多。",
    jump_key: "TuiJianGuan",
    jump_name: "去邀请",
  },
  {
    tab_id: 2,
    tab_name: "见面礼码",
    title: "输入兑换码，好礼相送",
    text: `输入兑换码 ${PUBLIC_CODE}，领取金币和头像框。\n每位玩家可以兑换一次。`,
    jump_key: `ExchangeCode/${PUBLIC_CODE}`,
    jump_name: "去兑换",
  },
  {
    tab_id: 3,
    tab_name: "桌布上新",
    title: "换块桌布，换个心情",
    text: "碧波、祥云、竹影……新桌布已经上架。\n铺上自己喜欢的一块，每张牌桌都是自家的。",
    jump_key: "Shop/24",
    jump_name: "去看看",
  },
];

/**
 * The ids start at 1 again, so a tab_id names a tab only together with its promotion_type.
 */
const NOTICES: readonly ProMotionTab[] = [
  {
    tab_id: 1,
    tab_name: "健康游戏",
    title: "健康游戏公告",
    text: "抵制不良游戏，拒绝盗版游戏。\n注意自我保护，谨防受骗上当。\n适度游戏益脑，沉迷游戏伤身。\n合理安排时间，享受健康生活。",
    jump_key: "",
    jump_name: "",
  },
  {
    tab_id: 2,
    tab_name: "禁止赌博",
    title: "文明娱乐，禁止赌博",
    text: "游戏中的金币和钻石仅供娱乐，不能兑换现金或实物。\n请勿私下交易，请勿利用游戏赌博；一经发现，运营方有权停用账号。",
    jump_key: "",
    jump_name: "",
  },
];

/** What the house tells its players, and what they say to it. */
export class Notices {
  constructor(
    private readonly database: Database,
    private readonly clock: Clock,
  ) {
    // Both requests query the feedback table, so it has to be there before the first one is
    // answered.
    database.migrate("board", TABLES);
  }

  readonly requests: Requests = {
    [NetId.C2S_PROMOTION]: (player) => this.#show(player),

    [NetId.C2S_FEEDBACK]: ({ uid }, { star, content }) => {
      // Checked here too, as a page opened earlier may still show the tab. The entry is dropped
      // without a reply.
      if (this.#hasSpoken(uid)) return;
      this.database.run`INSERT INTO feedback (uid, time, stars, text)
        VALUES (${uid}, ${this.#now}, ${whole(star, 1, 5)}, ${text(content, 500)})`;
    },
  };

  get #now(): number {
    // The clock gives milliseconds. Rounding down matters: an INTEGER column of a STRICT table
    // refuses fractions.
    return Math.floor(this.clock.now() / 1000);
  }

  #hasSpoken(uid: number): boolean {
    // The pause is 2,592,000 seconds: at 10,000,000 only rows later than 7,408,000 count, and one
    // of exactly that time no longer does.
    const since = this.#now - PAUSE_SECONDS;
    return this.database.get`SELECT id FROM feedback WHERE uid = ${uid} AND time > ${since}` !== undefined;
  }

  #show(player: Player): void {
    player.sendJson(NetId.S2C_PROMOTION, {
      data: [
        { promotion_type: 1, sub_data: this.#hasSpoken(player.uid) ? ACTIVITIES : [...ACTIVITIES, FEEDBACK] },
        { promotion_type: 2, sub_data: NOTICES },
      ],
    });
  }
}
