import { OperationType } from "#games/shared/zipai/codes";
import type { ZipaiLaidCards, ZipaiResult } from "#games/shared/zipai/messages";
import { CALLS, type Call, isSecondFour, laidCall } from "#games/shared/zipai/table/calls";
import { equalMelds, stepOf } from "../rules/rules";
import { huNames } from "./hu-names";

const W = OperationType;

const WEI: readonly [Call, Call, Call] = [
  ["扫", "op_sao"],
  ["扫三大", "op_saosanda"],
  ["扫四清", "op_saosiqing"],
];
/** Equal cards have another name from the third group on, and from the fourth. */
const EQUAL: Readonly<Record<number, readonly [Call, Call, Call]>> = {
  [W.WIK_PENG]: [CALLS[W.WIK_PENG]!, ["碰三大", "op_pengsanda"], ["碰四清", "op_pengsiqing"]],
  [W.WIK_WEI]: WEI,
  [W.WIK_CHOU_WEI]: WEI,
  [W.WIK_CAN]: WEI,
};

/** The second group of four leaves no card to play. */
const SECOND: Readonly<Record<number, Call>> = {
  [W.WIK_PAO]: ["重跑", "op_paoqizou"],
  [W.WIK_TI]: ["重提", "op_tidazou"],
};

/** What is said when a seat has laid cards down. */
export function callOf(action: number, laid: ZipaiLaidCards): Call | undefined {
  if (isSecondFour(laid) && SECOND[action]) return SECOND[action];
  return EQUAL[action]?.[stepOf(equalMelds(laid.groups))] ?? laidCall(action, laid);
}

/** The winner says what the hand is called. A banker who has won before says that too. */
export function huCallOf({ id, result }: ZipaiResult, wins: number, isBanker: boolean): Call {
  const name = result.find(({ index }) => index === id)?.hu_log?.[0]?.hu_type;
  if (name === undefined) return ["臭庄", "op_chouzhuang"];
  return [huNames[name] ?? "胡", `${isBanker && wins > 0 ? "zhuang" : "hu"}${name}`];
}
