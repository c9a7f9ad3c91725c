/*
 * Declares the option table of CZZP, for two to four players. The rows ask for little, while the
 * 胡息 needed to win isn't asked at all: it is worked out from the number of players when the
 * options are sent.
 */
import { AllGameID } from "#protocol/const";
import { delaysRow } from "../../shared/options/auto-play";
import { advancedRow, checkRow, playersRow, radioRow, roundsRow } from "../../shared/options/rows";
import { beatRows, drawRow, restOfTwo } from "../../shared/options/scores";
import { optionTable, players } from "../../shared/options/table";

export default optionTable({
  name: "CZZPRule",
  games: [AllGameID.CZZP],
  rows: [
    roundsRow(4, 8, 16),
    playersRow(2, 3, 4),
    checkRow("玩法", [["qiangzhihu", "有胡必胡"]]),
    radioRow("模式", "is_ci_ji", [
      [0, "经典"],
      [1, "刺激"],
    ]),
    ...beatRows("beat_score_index_czzp"),
    drawRow,
    advancedRow,
    delaysRow,
  ],
  usual: {
    total_ju: 8,
    count_limit: 3,
    distance_warnning: 0,
    points_beishu: 1,
    tun_xi: 3,
    beatsocre2: 0,
  },
  reset: { count_limit: 2 },
  // The spread comes first so that this qi_hu_huxi wins over one from restOfTwo: four players send
  // 3, two or three send 9.
  sends: (options) => ({ ...restOfTwo(options), qi_hu_huxi: players(4)(options) ? 3 : 9 }),
  roundsBeside: 8,
});
