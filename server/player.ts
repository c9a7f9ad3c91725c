import type { BodyOf } from "#protocol/bodies";
import { encodeJsonReply, encodeReply } from "#protocol/codec";
import { type MessageId, NetId } from "#protocol/const";
import type { Account } from "./accounts/accounts";
import type { Room } from "./rooms/room";
import { Budget } from "./session";

/** A player since their first login, connected or not. */
export class Player {
  /** Sends to where the player is logged in; null while they are away. */
  line: ((frame: Uint8Array<ArrayBuffer>) => void) | null = null;
  room: Room | null = null;
  /** The room of a match that has just ended: its result may still be on the screen. */
  finished: Room | null = null;
  /** What they read when they are back: a match of theirs is over. */
  missed = "";
  /** when a page that they see last said something, by the server's clock */
  heard = 0;
  /** for all connections on which they log in */
  readonly budget = new Budget();
  /** when they last said something at a table, by its kind */
  readonly said = new Map<string, number>();
  /** What the player's device shows when it sends a voice. Each login has its own. */
  voiceToken = "";
  /** With what the device logs in on which they are, or were last. */
  device = "";
  /** where the player's device is, if it tells */
  lon = 0;
  lat = 0;

  /** The login by which they are here. The account may know a later one, on another server. */
  login: number;

  constructor(readonly account: Account) {
    this.login = account.login;
  }

  get uid(): number {
    return this.account.uid;
  }

  /** How long the player may still think who is asked something; undefined when nobody waits for them. */
  get secondsLeft(): number | undefined {
    const { room } = this;
    return room?.table.asked(room.of(this).chair)?.secondsLeft;
  }

  /** Shows the table again to whoever has lost sight of it. Gives back the room's number, or 0 when there is none. */
  returnToTable(): number {
    if (this.room) this.room.comeBack(this);
    else this.finished?.showResult(this);
    return (this.room ?? this.finished)?.id ?? 0;
  }

  /** In the id's own type, if it has one. */
  send<Id extends MessageId>(id: Id, body: BodyOf<Id> | null = null): void {
    this.line?.(encodeReply(id, body));
  }

  /** With all fields of the body, whatever the id's type. */
  sendJson<Id extends MessageId>(id: Id, body: BodyOf<Id>): void {
    this.line?.(encodeJsonReply(id, body));
  }

  /** Takes what the device says about its place; without a usable answer the last one stays. */
  place(lon: unknown, lat: unknown): void {
    const within = (value: unknown, most: number) => typeof value === "number" && Math.abs(value) <= most;
    if (within(lon, 180) && within(lat, 90)) Object.assign(this, { lon, lat });
  }

  /** The player's own record, to be sent again whenever it has changed. */
  sendRecord(): void {
    const { uid, name, head, sex, card, gold, win, lose, created, lastLogin } = this.account;
    const { skin, signature, novice, inviter } = this.account;
    this.send(NetId.S2C_LOAD_USER_DATA, {
      ...NOT_KEPT,
      uid,
      name,
      head,
      sex,
      card,
      gold,
      skin,
      signature,
      win_ju: win,
      lose_ju: lose,
      create_time: created,
      last_login_time: lastLogin,
      room_id: this.room?.id ?? 0,
      invite_id: inviter,
      novice,
    });
  }
}

/** What the record's type requires and this server has no use for. */
const NOT_KEPT = {
  ...Object.fromEntries(
    "cost_card recharge vip qunzhu zhuan_time niuniu nn_status vip_times bind_account play_log_time qunzhu_log_time club_log_time lon lat ingot bean moon_card activity"
      .split(" ")
      .map((name) => [name, 0]),
  ),
  ...Object.fromEntries(
    "phone_account alipay_account alipay_account_name bank_account bank_account_name bank_address spread_code real_name_code"
      .split(" ")
      .map((name) => [name, ""]),
  ),
};
