import { ErrNo, NetId, SexType } from "#protocol/const";
import type { Accounts } from "../accounts";
import { headAt } from "../heads";
import { list, Refusal, record, text, whole } from "../read";
import type { Requests } from "../requests";

const LONGEST = 30;

/** What players say about themselves. */
export const profileRequests = (accounts: Accounts): Requests => ({
  [NetId.C2S_UPDATE_USER_INFO]: (player) => {
    const { win, lose } = player.account;
    player.sendJson(NetId.S2C_QUERY_ROUND_INFO, { inf: { total_num: win + lose, win_num: win } });
  },

  [NetId.C2S_UPDATE_USER_DATA]: (player, { update_list }) => {
    for (const { name, value } of list(update_list, 2, record)) {
      if (name === "sex") accounts.alter(player.uid, { sex: whole(value, SexType.man, SexType.woman) });
      else if (name === "head" && headAt(text(value))) accounts.alter(player.uid, { head: text(value) });
      else throw new Refusal();
    }
    player.sendRecord();
    player.sendJson(NetId.S2C_UPDATE_USER_DATA, { msg: "修改成功" });
  },

  [NetId.C2S_SIGNATURE]: (player, request) => {
    const signature = text(request.signature, LONGEST).trim();
    accounts.alter(player.uid, { signature });
    player.sendRecord();
    player.sendJson(NetId.S2C_SIGNATURE, { code: ErrNo.OK, signature });
  },
});
