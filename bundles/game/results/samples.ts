/*
 * Builds made-up players from an index; 1 is master, 2 has `zhuang`.
 */
import { type GamePlayerData, getPlayerData } from "#client/table/game-player-data";
import type { SeatRecord } from "#protocol/bodies/rooms";

/**
 * Short to long names; `somebody` takes 0 to 5, since `!` checks nothing at run time.
 */
const NAMES = ["橘子洲头", "衡山听雨", "湘水渔翁", "Alexander the Great", "大漠孤烟直长河落日圆", "辣"];

/** People for the gallery. */
export const somebody = (i: number): GamePlayerData => ({
  ...getPlayerData({
    uid: 100_001 + i,
    name: NAMES[i]!,
    index: i + 1,
    head: `/heads/${i}.svg`,
  } as SeatRecord),
  master: i === 1,
  zhuang: i === 2,
});
