import { calls } from "#engine";
import { KIND_NAMES } from "#games/sss/rules/kinds";

/** What is said when hands are compared: the kinds by their names, and what happens between the players. */
const WORDS = [...KIND_NAMES, "开始比牌", "打枪", "全垒打", "赢得奖池"];

export default calls("woman", Object.fromEntries(WORDS.map((words) => [words, words])));
