import { EffectiveMode, NetId, PropNo } from "#protocol/const";
import { Refusal, text } from "../read";
import type { Requests } from "../requests";
import type { Change } from "./ledger";
import type { Till } from "./till";

/** The code that the board tells everybody. */
export const PUBLIC_CODE = "XIANG2027";

/** What the codes bring that the house gives away, to each player once. */
const CODES: ReadonlyMap<string, readonly Change[]> = new Map([
  [
    PUBLIC_CODE,
    [{ gold: 6666 }, { goods: { prop: PropNo.ePropHead1 + 1, mode: EffectiveMode.eDay, count: 7 } }],
  ],
]);

export const codeRequests = (till: Till): Requests => ({
  [NetId.C2S_AD_EXCHANGE_CODE]: till.claim(NetId.S2C_AD_EXCHANGE_CODE, (player, request) => {
    const code = text(request.code).trim().toUpperCase();
    const gifts = CODES.get(code);
    if (!gifts) throw new Refusal("兑换码不存在");
    const once = `code ${code}`;
    if (till.ledger.has(player.uid, once)) throw new Refusal("您已经兑换过了");
    return { msg: "兑换成功", award_info: till.give(player, gifts, "code", once) };
  }),
});
