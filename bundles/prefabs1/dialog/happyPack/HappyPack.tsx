/*
 * Offers a gift pack to a player whose gold is too little for the room. HappyPack calls `draw`
 * with the offer, and `Pack` lays it out under a fixed title and words.
 */
import { Pack } from "#bundles/hall/pack";
import { Curtain } from "#bundles/kit/dialogs";
import { HappyPack } from "#client/hall/packs/packs";
import { SMessageControllerDelegate } from "#client/messages/s-message-controller-delegate";
import { Question } from "#client/online/question";
import { NetId } from "#protocol/const";

export default (
  <node name="HappyPack">
    <Question />
    <HappyPack
      draw={(offer) => <Pack title="欢乐礼包" words="您的金币无法满足该房间，请充值再来哦！" offer={offer} />}
    />
    <Curtain />
  </node>
);

export const samples = {
  // Stands in for the server's answer: the award and the product to buy come in one message.
  offer: () =>
    SMessageControllerDelegate.getInstance().emit(NetId.S2C_GIFT_PACK_INFO, {
      award_info: [{ award_currency_id: 2, award_name: "金币", award_num: 25_000 }],
      product: {
        id: 1,
        mtype: 6,
        name: "欢乐礼包",
        num: 1,
        price: 20,
        currency_id: 1,
        sort: 1,
        can_buy: 1,
      },
    }),
};
