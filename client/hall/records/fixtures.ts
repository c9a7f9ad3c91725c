/** Records as the server sends them, for tests and the gallery. */

import type { PlayerScore, RoomLog, RoundLog } from "#protocol/bodies/records";
import { MahjongSubGame, MainIDGame, PHZSubGame, SSSSubGame, THLSubGame } from "#protocol/const";

const NAMES = ["橘子洲头", "大漠孤烟直长河落日圆", "Alexander the Great", "辣", "岳麓山人", "湘江夜渡"];

/** Players from number 100001 on, with their scores. */
export const playersWith = (...scores: number[]): PlayerScore[] =>
  scores.map((score, i) => ({
    uid: 100_001 + i,
    name: NAMES[i % NAMES.length]!,
    score,
    head: `/heads/${i}.svg`,
  }));

/** A match; `more` says what is special about it. */
export const matchWith = (scores: readonly number[], more: Partial<RoomLog> = {}): RoomLog => ({
  room_id: 806_153,
  game_type: MainIDGame.GT_MA_JIANG,
  sub_type: MahjongSubGame.CSMJ,
  start_time: new Date(2027, 0, 3, 9, 5).getTime() / 1000,
  total_ju: 8,
  all_ju: 8,
  difen: 0,
  content: JSON.stringify({ players: playersWith(...scores), log_data_id: 7 }),
  ...more,
});

/** A day with short and long rows, ties, fractions and large numbers. */
export const busyDay = {
  logs: [
    matchWith([12, 7, -9, -10]),
    matchWith([-1_234_567.5, 1_234_567.5], { difen: 0.29, room_id: 100_002 }),
    matchWith([88, 88, -40, -60, -30, -46], {
      game_type: MainIDGame.GT_SSS,
      sub_type: SSSSubGame.SSS,
      difen: 1,
    }),
    matchWith([0, 0, 0], {
      game_type: MainIDGame.GT_THL,
      sub_type: THLSubGame.THL,
      total_ju: 16,
      all_ju: 24,
    }),
    matchWith([30, -10, -20], { game_type: MainIDGame.GT_PAOHUZI, sub_type: PHZSubGame.PHZ }),
  ],
  pagenum: 2,
  maxpage: 13,
};

export const rounds: RoundLog[] = [
  [5, -2, -1, -2],
  [0, 0, 0, 0],
  [-40_000, 120_000, -40_000, -40_000],
  [3.5, -1, -1, -1.5, 0, 0],
  [1, -1],
].map((scores, i) => ({
  create_time: new Date(2027, 0, 3, 9, 5 + 7 * i).getTime() / 1000,
  round_simple_logs: playersWith(...scores),
}));
