/*
 * Keeps letters to players in a table and hands out the gifts in them. Sending stores the gifts as
 * JSON, and listing, reading, drawing and deleting all find their mails through one query, so what
 * that query leaves out can be neither opened nor emptied. A mail starts unread, becomes read or
 * waits with its gifts once opened, and ends as drawn when the till has paid them.
 */
import { type Mail, MailState } from "#protocol/bodies/economy";
import { ErrNo, NetId } from "#protocol/const";
import { gameTitle } from "#protocol/editions";
import type { Database } from "../data/database";
import { tryTo } from "../log";
import type { Player } from "../player";
import { list, Refusal, whole } from "../read";
import type { Requests } from "../requests";
import { awardsOf } from "./awards";
import { type Change, DAY } from "./ledger";
import type { Till } from "./till";

/** What a mail says and brings. Nobody gets two with the same key. */
export interface Letter {
  key: string;
  title: string;
  text: string;
  gifts: readonly Change[];
}

interface Row {
  id: number;
  title: string;
  text: string;
  /** {@link Change}s, as JSON text */
  gifts: string;
  status: MailState;
  created: number;
}

const TABLES = [
  `CREATE TABLE mails (
    id INTEGER PRIMARY KEY,
    uid INTEGER NOT NULL REFERENCES accounts,
    key TEXT NOT NULL,
    title TEXT NOT NULL,
    text TEXT NOT NULL,
    gifts TEXT NOT NULL,
    status INTEGER NOT NULL,
    created INTEGER NOT NULL,
    deleted INTEGER NOT NULL DEFAULT 0,
    UNIQUE (uid, key)
  ) STRICT`,
];

/** As the mail dialog tells. */
const [MOST, DAYS] = [30, 30];

/**
 * The text names the 30 days itself, so it has to change together with DAYS.
 */
const WELCOME: Letter = {
  key: "welcome",
  title: `欢迎来到${gameTitle}`,
  text: "亲爱的牌友：\n　　茶已泡好，牌桌也擦干净了。附上一点见面礼，请在30天内领取。\n　　祝您玩得开心，手气常旺！",
  gifts: [{ gold: 20_000 }, { card: 60 }],
};

/** What the house writes to its players, with gifts in it. */
export class Mails {
  constructor(
    private readonly database: Database,
    private readonly till: Till,
  ) {
    database.migrate("mails", TABLES);
  }

  /** Everybody's first mail. */
  greet(player: Player): void {
    // Sending comes before telling, so that the red dot already counts this mail. Greeting again
    // adds nothing, as the key is taken.
    tryTo("send the first mail", () => this.send(player.uid, WELCOME));
    this.tellNew(player);
  }

  /** Whether something waits to be read. */
  tellNew(player: Player): void {
    const state = Number(this.#of(player.uid).some(({ status }) => status === MailState.ST_UNREAD));
    player.sendJson(NetId.S2C_GET_REDDOT, { cnf: [{ name: "mail", state }] });
  }

  send(uid: number, { key, title, text, gifts }: Letter): void {
    // A second letter with the same key is dropped without an error, and the first keeps its text,
    // status and time.
    this.database.run`
      INSERT INTO mails (uid, key, title, text, gifts, status, created)
      VALUES (${uid}, ${key}, ${title}, ${text}, ${JSON.stringify(gifts)}, ${MailState.ST_UNREAD}, ${this.till.ledger.now})
      ON CONFLICT DO NOTHING`;
  }

  get requests(): Requests {
    return {
      [NetId.C2S_GET_MAIL_LIST]: (player) =>
        player.sendJson(NetId.S2C_GET_MAIL_LIST, { data: this.#of(player.uid).map(shown) }),

      [NetId.C2S_READ_MAIL]: (player, { id }) => {
        const mail = this.#find(player.uid, whole(id));
        // Only an unread mail changes. Opening a drawn one again must not put it back to
        // ST_UNDRAW, or its gifts could be taken twice.
        if (mail.status === MailState.ST_UNREAD)
          this.#mark(mail, giftsOf(mail).length ? MailState.ST_UNDRAW : MailState.ST_READED);
        player.sendJson(NetId.S2C_READ_MAIL, {});
      },

      [NetId.C2S_DRAW_MAIL]: this.till.claim(NetId.S2C_DRAW_MAIL, (player, { mtype, id }) => {
        // An mtype of 1 draws the one mail named; any other value draws every mail that the query
        // finds.
        const chosen = mtype === 1 ? [this.#find(player.uid, whole(id))] : this.#of(player.uid);
        const full = chosen.filter(isFull);
        if (!full.length) throw new Refusal("没有可领取的奖励");
        return {
          award_infos: full.map((mail) => {
            // Once marked, the mail is no longer full, so a later draw passes it by. Its id also
            // makes the key under which the till books the gifts.
            this.#mark(mail, MailState.ST_DRAWED);
            return this.till.give(player, giftsOf(mail), "mail", `mail ${mail.id}`);
          }),
        };
      }),

      [NetId.C2S_DEL_MAIL]: this.till.claim(NetId.S2C_DEL_MAIL, ({ uid }, { idlist }) => {
        // All ids are looked up and checked before the first change, so one unknown or full mail
        // leaves the whole batch as it was.
        const mails = list(idlist, MOST, whole).map((id) => this.#find(uid, id));
        if (mails.some(isFull)) throw new Refusal("邮件中有奖励未领取,请领取后再删除", ErrNo.OTHER);
        // The row is only hidden. Were it removed, its key would be free and the welcome gifts
        // could be sent again.
        for (const { id } of mails) this.database.run`UPDATE mails SET deleted = 1 WHERE id = ${id}`;
        return { msg: "删除成功" };
      }),
    };
  }

  #of(uid: number): Row[] {
    // A mail exactly 30 days old is already out, and so is the thirty-first newest. The id settles
    // the order of mails from the same second.
    return this.database.all`
      SELECT * FROM mails WHERE uid = ${uid} AND deleted = 0 AND created > ${this.till.ledger.now - DAYS * DAY}
      ORDER BY created DESC, id DESC LIMIT ${MOST}`;
  }

  #find(uid: number, id: number): Row {
    // Searching only the player's own mails means that another player's id is refused just like
    // one that doesn't exist.
    const mail = this.#of(uid).find((one) => one.id === id);
    if (!mail) throw new Refusal("邮件不存在");
    return mail;
  }

  #mark({ id }: Row, status: MailState): void {
    this.database.run`UPDATE mails SET status = ${status} WHERE id = ${id}`;
  }
}

const giftsOf = ({ gifts }: Row): Change[] => JSON.parse(gifts);
/**
 * Being read plays no part: an unread mail with gifts can be drawn from unopened.
 */
const isFull = (mail: Row): boolean => mail.status !== MailState.ST_DRAWED && giftsOf(mail).length > 0;

const shown = (mail: Row): Mail => ({
  id: mail.id,
  title: mail.title,
  txt: mail.text,
  status: mail.status,
  create_time: mail.created,
  award_info: giftsOf(mail).flatMap(awardsOf),
});
