/*
 * Declares the short option table of LYZP, which asks for little beyond the number of rounds and a
 * random first dealer.
 */
import { AllGameID } from "#protocol/const";
import { delaysRow } from "../../shared/options/auto-play";
import { advancedRow, checkRow, playersRow, roundsRow } from "../../shared/options/rows";
import { optionTable } from "../../shared/options/table";

/**
 * Three is the only number of players, so no row here depends on it. Values such as tun_xi and
 * qiangzhihu are set in usual without a row of their own here.
 */
export default optionTable({
  name: "LYZPRule",
  games: [AllGameID.LYZP],
  rows: [
    roundsRow(4, 8, 16),
    playersRow(3),
    checkRow("玩法", [["is_rand_dealer", "首局随机庄家"]]),
    advancedRow,
    delaysRow,
  ],
  usual: {
    total_ju: 8,
    distance_warnning: 0,
    points_beishu: 1,
    tun_xi: 3,
    qiangzhihu: 0,
    beatsocre2: 0,
    beat_score: 0,
    choupai_count: 0,
  },
  roundsBeside: 8,
});
