/*
 * Declares the option table of YJGHZ. Its own rows choose the kind of 硬息, the cap, 无息平 and the
 * worth of 吊吊手, and the shared rows for scores and drawing follow. The values to send pass through
 * the shared restOfTwo.
 */
import { AllGameID } from "#protocol/const";
import { delaysRow } from "../../shared/options/auto-play";
import { advancedRow, checkRow, playersRow, radioRow, roundsRow } from "../../shared/options/rows";
import { beatRows, drawRow, restOfTwo } from "../../shared/options/scores";
import { optionTable } from "../../shared/options/table";

/**
 * In the has_wu_xi_ping row 有 stands first, but usual picks 无 with 0, so the order of the choices
 * doesn't tell the usual one. The title 玩法 appears twice, over a single choice and over ticks.
 */
export default optionTable({
  name: "YJGHZRule",
  games: [AllGameID.YJGHZ],
  rows: [
    roundsRow(4, 8, 16),
    playersRow(2, 3),
    radioRow("玩法", "has_zha", [
      [0, "五硬息"],
      [1, "六硬息"],
    ]),
    radioRow("封顶", "max_points", [
      [100, "100息*底分"],
      [200, "200息*底分"],
    ]),
    radioRow("无想平", "has_wu_xi_ping", [
      [1, "有"],
      [0, "无"],
    ]),
    radioRow("吊吊手", "diao_diao_shou_xi", [
      [50, "吊吊手50息"],
      [100, "吊吊手100息"],
    ]),
    checkRow("玩法", [
      ["is_chi_max_2times", "吃牌不超过2次"],
      ["is_hide_wai_liu", "暗歪/暗溜"],
    ]),
    ...beatRows("beat_score_index_yjghz", { usual: 20 }),
    drawRow,
    advancedRow,
    delaysRow,
  ],
  usual: {
    total_ju: 8,
    count_limit: 3,
    has_wu_xi_ping: 0,
    distance_warnning: 0,
    points_beishu: 1,
    zimo_tun: 1,
    zimo_fan: 0,
    tun_xi: 1,
    min_hu_xi: 5,
    show_wei: 1,
    is_rand_dealer: 0,
  },
  sends: restOfTwo,
  roundsBeside: 8,
});
