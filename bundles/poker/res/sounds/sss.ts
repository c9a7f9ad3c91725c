import { calls } from "#engine";
import { KIND_NAMES, MIDDLE_HOUSE } from "#games/sss/rules/kinds";

/** What is said when hands are compared: the kinds by their names, and what happens between the players. */
const WORDS = [...KIND_NAMES, MIDDLE_HOUSE, "开局", "开始比牌", "打枪", "全垒打", "赢得奖池", "胜利", "惜败"];

export default calls("woman", Object.fromEntries(WORDS.map((words) => [words, words])));
