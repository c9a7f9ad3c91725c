/*
 * Answers players' requests about their own account: taking name and picture anew from the host,
 * telling wins and losses, changing sex or head, and setting a signature. Requests that change
 * something write through `accounts` first, then send the player the fresh record and a
 * confirmation. A login code that yields no identity, or an unknown field, throws a `Refusal`
 * instead, so no confirmation goes out.
 */
import { encodeReply } from "#protocol/codec";
import { ChatType, ErrNo, NetId, SexType } from "#protocol/const";
import type { Accounts, Host } from "../accounts/accounts";
import { headAt } from "../http/heads";
import { list, Refusal, record, text, whole } from "../read";
import type { Requests } from "../requests";

const LONGEST = 30;

/** What players say about themselves. */
export const profileRequests = (accounts: Accounts, host: Host | null): Requests => ({
  /** The host's word for who they are says what they call themselves now. */
  [NetId.C2S_FLUSH_WX_INFO]: async (player, { code }) => {
    const identity = await host?.verify(text(code, 400));
    // Without a host `identity` is undefined, so this refuses as well.
    if (!identity) throw new Refusal("登录已失效，请重新登录");
    accounts.renew(player.uid, identity);
    player.sendRecord();
    player.sendJson(NetId.S2C_UPDATE_USER_DATA, { msg: "修改成功" });
    const { account, room } = player;
    const userinfo = { nickName: account.name, avatarUrl: account.head };
    const msg_value = JSON.stringify({ uid: player.uid, userinfo });
    const said = { msg_type: ChatType.PlayerInfo, msg_value };
    room?.send(encodeReply(NetId.S2C_ROOM_CHAT, { index: room.of(player).chair, ...said }));
  },

  [NetId.C2S_UPDATE_USER_INFO]: (player) => {
    // 3 won and 2 lost give a `total_num` of 5.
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
    // The limit applies before trimming, so outer spaces count towards it.
    const signature = text(request.signature, LONGEST).trim();
    accounts.alter(player.uid, { signature });
    player.sendRecord();
    player.sendJson(NetId.S2C_SIGNATURE, { code: ErrNo.OK, signature });
  },
});
