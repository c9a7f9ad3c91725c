import { roomOptions } from "../../shared/options/sending";
import options from "../options";
import { FirstLead, type PdkParams, type PdkRoom, type PdkRules, roomOf } from "./room";

/** Cards written as players say them, for tests: "333 4 TJQKA2 xX". Suits are dealt out from the spades down. */
export function cardsOf(text: string): number[] {
  const dealt = new Map<string, number>();
  return [...text.replace(/\s/g, "")].map((sign) => {
    if (sign === "x" || sign === "X") return sign === "x" ? 0x4e : 0x4f;
    const suit = 3 - (dealt.get(sign) ?? 0);
    dealt.set(sign, 4 - suit);
    return suit * 16 + "?A23456789TJQK".indexOf(sign);
  });
}

/** A room in which these options were chosen. */
export const roomWith = (params: Partial<PdkParams> = {}, subType = 1, players = 3): PdkRoom =>
  roomOf(subType, players, {
    ...roomOptions(options, { count_limit: players }),
    first_rule: FirstLead.HOLDS_THREE,
    ...params,
  });

/** A room with no option set but the one that lets bombs be split. */
export const plainRules: PdkRules = {
  threeWithOne: false,
  fourWithThree: false,
  threeAces: false,
  splitBombs: true,
};
