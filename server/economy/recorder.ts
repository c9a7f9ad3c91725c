import { EffectiveMode, NetId, PropNo } from "#protocol/const";
import type { Requests } from "../requests";
import type { Till } from "./till";
import { showGoods } from "./wardrobe";

/**
 * The card recorder of gold tables, for one round. One that is counted is used up when the round has its result: a round
 * that is cut off costs none. The table's reply to whoever comes back tells who has one in use.
 */
export const recorderRequests = ({ ledger }: Till): Requests => ({
  [NetId.C2S_USE_CARD_RECORDER]: (player) => {
    const { room, uid } = player;
    if (!room?.level || !room.table.playing) return;
    const { recorders, usedUp } = room.table;
    const { chair } = room.of(player);
    const answer = (code: number, msg: string) => player.sendJson(NetId.S2C_USE_CARD_RECORDER, { code, msg });
    if (!recorders.has(chair)) {
      const own = ledger.goodsOf(uid).filter((one) => one.prop === PropNo.ePropJPQ && ledger.isValid(one));
      if (!own.length) return answer(0, "记牌器不足,请先去商城购买");
      if (own.every(({ mode }) => mode === EffectiveMode.eCount)) {
        usedUp.add(uid);
        showGoods(ledger, player);
      }
      recorders.add(chair);
    }
    answer(1, "");
  },
});
