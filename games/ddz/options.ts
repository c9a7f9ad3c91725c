/*
 * Lays out the room options of one game as rows for `optionTable`, where a choice pairs the value
 * or key with its label.
 */
import { AllGameID } from "#protocol/const";
import { anyDelayRow } from "../shared/options/auto-play";
import { advancedRow, checkRow, counted, playersRow, radioRow, roundsRow } from "../shared/options/rows";
import { is, optionTable } from "../shared/options/table";

/**
 * The two checks under 模式 depend on `mode` being 0, 叫分模式. The values of `max_zhai` are not
 * positions: 四炸封顶 is the third choice but has the value 4.
 */
export default optionTable({
  name: "DDZRule",
  games: [AllGameID.DDZ],
  rows: [
    roundsRow(4, 8, 16),
    playersRow(3),
    radioRow("玩法", "no_shuffle", [[0, "经典斗地主"]]),
    radioRow("模式", "mode", [
      [0, "叫分模式"],
      [1, "抢地主模式"],
    ]),
    checkRow(
      "",
      [
        ["dizhu_double_king", "双王必当"],
        ["dizhu_four_two", "四个二必当"],
      ],
      { when: is("mode", 0) },
    ),
    radioRow("底分", "difen", counted("分", 1, 2, 3)),
    radioRow("封顶", "max_zhai", [
      [1, "二炸封顶"],
      [2, "三炸封顶"],
      [4, "四炸封顶"],
      [5, "五炸封顶"],
      [16, "无封顶"],
    ]),
    checkRow("带牌", [
      ["four_single_two", "四带两单"],
      ["four_pair_two", "四带两对"],
    ]),
    checkRow("选项", [
      ["host_type", "轮庄"],
      ["left_show", "剩余牌数"],
      ["jiabei", "加倍"],
    ]),
    advancedRow,
    anyDelayRow,
  ],
  usual: { tuo_guan_model: 0 },
});
