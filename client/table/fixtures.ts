/** Players at a table, for tests and the gallery. */
import type { SeatRecord } from "#protocol/bodies/rooms";
import { type GamePlayerData, getPlayerData } from "./game-player-data";

const NAMES = ["衡山听雨", "岳麓", "湘水渔翁", "橘子洲头", "大漠孤烟直长河落日圆", "辣"];

/** A seat record as the server sends it; `more` says what is special about it. */
export const seatWith = (index: number, more: Partial<SeatRecord> = {}): SeatRecord => ({
  index,
  uid: 100_000 + index,
  name: NAMES[index - 1]!,
  head: `/heads/${index}.svg`,
  sex: 1,
  score: 0,
  gold_score: 0,
  total_score: 0,
  ready: 0,
  out_line: 0,
  outline_time: 0,
  ip: "",
  lon: 0,
  lat: 0,
  all_ju: 0,
  win_ju: 0,
  skin: "",
  isrobot: false,
  is_new: false,
  openid: "",
  master: false,
  tuoguan: false,
  onEarphone: false,
  onMicrophone: false,
  ...more,
});

/** So many players, on the chairs from 1 on. */
export const seated = (count: number): GamePlayerData[] =>
  Array.from({ length: count }, (_, i) => getPlayerData(seatWith(i + 1)));

/** What is said of a round among friends that has just ended, in the middle of their match. */
export const FRIENDS_ROUND = { forGold: false, isReplay: false, isLast: false, offer: 0, ends: 0 };
