import { OperationType } from "#games/shared/zipai/codes";
import type { ZipaiLaidCards, ZipaiResult } from "#games/shared/zipai/messages";
import { type Call, isSecondFour, laidCall } from "#games/shared/zipai/table/calls";
import { equalMelds, stepOf } from "../rules/rules";
import { huNames } from "./hu-names";

const W = OperationType;

/** Equal cards are called otherwise from the third group on, and from the fourth. Everybody reads what was done, as always. */
const LATER = ["op_saosanda", "op_saosiqing"];
const WEI = ["扫", ["op_sao", ...LATER]] as const;
const EQUAL: Readonly<Record<number, readonly [word: string, voices: readonly string[]]>> = {
  [W.WIK_PENG]: ["碰", ["op_peng", "op_pengsanda", "op_pengsiqing"]],
  [W.WIK_WEI]: WEI,
  [W.WIK_CHOU_WEI]: ["臭扫", ["op_chousao", ...LATER]],
  [W.WIK_CAN]: WEI,
};

/** The second group of four leaves no card to play. */
const SECOND: Readonly<Record<number, Call>> = {
  [W.WIK_PAO]: ["跑", "op_paoqizou"],
  [W.WIK_TI]: ["提", "op_tidazou"],
};

/** What is said when a seat has laid cards down. */
export function callOf(action: number, laid: ZipaiLaidCards): Call | undefined {
  if (isSecondFour(laid) && SECOND[action]) return SECOND[action];
  const equal = EQUAL[action];
  return equal ? [equal[0], equal[1][stepOf(equalMelds(laid.groups))]!] : laidCall(action, laid);
}

/** The winner says what the hand is called. A banker who has won before says that too. */
export function huCallOf({ id, result }: ZipaiResult, wins: number, isBanker: boolean): Call {
  const name = result.find(({ index }) => index === id)?.hu_log?.[0]?.hu_type;
  if (name === undefined) return ["臭庄", "op_chouzhuang"];
  return [huNames[name] ?? "胡", `${isBanker && wins > 0 ? "zhuang" : "hu"}${name}`];
}
