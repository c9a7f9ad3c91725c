import type { SeatRecord } from "#protocol/bodies/rooms";

/** Somebody at the table, as the player sees them. */
export interface GamePlayerData {
  /** the server's number of the chair, from 1 */
  chairID: number;
  uid: number;
  nick: string;
  /** as `Head` takes it */
  head: string;
  sex: number;
  /** the points of the match so far, or the gold in a gold room */
  score: number;
  /** what the seat tells instead, in games that show the match's points elsewhere */
  shownScore: number | null;
  ready: boolean;
  offline: boolean;
  /** the banker */
  zhuang: boolean;
  /** the room's owner */
  master: boolean;
  /** the server plays for them */
  tuoguan: boolean;
  ip: string;
  lon: number;
  lat: number;
  all_ju: number;
  win_ju: number;
  /** JSON text of what they wear */
  skin: string;
  isrobot: boolean;
  /** has had no cards yet in this match */
  isNew: boolean;
  /** the name that the host has for the player, where it carries the table's voices */
  openid: string;
  /** can be heard */
  speaks: boolean;
  /** hears nobody, though the table's voices are carried */
  deaf: boolean;
}

export const getPlayerData = (record: SeatRecord): GamePlayerData => ({
  chairID: record.index,
  uid: record.uid,
  nick: record.name,
  head: record.head,
  sex: record.sex,
  score: record.score,
  shownScore: null,
  ready: record.ready > 0,
  offline: record.out_line > 0,
  zhuang: false,
  master: record.master,
  tuoguan: record.tuoguan,
  ip: record.ip,
  lon: record.lon,
  lat: record.lat,
  all_ju: record.all_ju,
  win_ju: record.win_ju,
  skin: record.skin,
  isrobot: record.isrobot,
  isNew: record.is_new,
  openid: record.openid,
  speaks: false,
  deaf: false,
});
