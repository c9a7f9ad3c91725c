/** Gold levels as the server sends them, for tests and the gallery. */

import type { GoldRoomLevel, GoldRoomLevels } from "#protocol/bodies/lobby";
import { MainIDGame, SDHSubGame } from "#protocol/const";

type Params = GoldRoomLevel["params"];

/** A level of a game; `more` says what is special about it. */
export const levelWith = (lvl: number, more: Partial<Params> = {}): GoldRoomLevel => ({
  cnf_id: 100 + lvl,
  params: {
    game_type: MainIDGame.GT_SAN_DA_HA,
    sub_type: SDHSubGame.SDH,
    lvl,
    min: 0,
    max: -1,
    base: 10,
    gold_time_kaifang: "",
    ...more,
  },
});

/** Opening hours in the server's words. */
export const openAt = (...times: [start: string, end: string][]): string =>
  JSON.stringify({ tArr: times.map(([start, end]) => ({ start, end })) });

/** Levels of all kinds: with and without an upper end, with large numbers, closed at night and nearly always. */
export const fiveLevels: GoldRoomLevels = {
  data: [
    levelWith(0, { max: 60_000 }),
    levelWith(1, { min: 10_000, max: 300_000, base: 50 }),
    levelWith(2, { min: 60_000, max: 1_500_000, base: 200 }),
    levelWith(3, { min: 1_234_567, max: 123_456_789, base: 12_000 }),
    levelWith(4, {
      min: 150_000_000,
      base: 500_000,
      gold_time_kaifang: openAt(["3:00", "3:00"], ["4:30", "4:31"]),
    }),
  ],
};
