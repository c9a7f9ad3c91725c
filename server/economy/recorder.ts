import type { PropOffer } from "#protocol/bodies/economy";
import { NetId, PropNo } from "#protocol/const";
import type { Requests } from "../requests";
import type { Till } from "./till";
import { useUp } from "./using";

/** The card recorder of gold tables, for one round. The table's reply to whoever comes back tells who has one in use. */
export const recorderRequests = (till: Till): Requests => ({
  [NetId.C2S_USE_CARD_RECORDER]: (player) => {
    const { room } = player;
    if (!room?.level || !room.table.playing) return;
    const { recorders } = room.table;
    const { chair } = room.of(player);
    const answer = (code: number, msg: string, offer: PropOffer | null = null) =>
      player.sendJson(NetId.S2C_USE_CARD_RECORDER, { code, msg, ...offer });
    if (!recorders.has(chair)) {
      const { isUsed, offer } = useUp(till, player, PropNo.ePropJPQ);
      if (!isUsed) return answer(0, "记牌器不足,请先去商城购买", offer);
      recorders.add(chair);
    }
    answer(1, "");
  },
});
