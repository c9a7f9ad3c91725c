/*
 * Shows the gift pack for a first purchase in the red envelope. FirstGiftPack hands over the
 * offer, and wordsFor picks the line for it: a diamond price stays inside one sentence, while for
 * currency 0 the price is a separate number, which Envelope writes large.
 */
import { Curtain } from "#bundles/kit/dialogs";
import { FirstGiftPack } from "#client/hall/packs/packs";
import { SMessageControllerDelegate } from "#client/messages/s-message-controller-delegate";
import { Question } from "#client/online/question";
import type { PackOffer } from "#protocol/bodies/economy";
import { NetId } from "#protocol/const";
import { Envelope } from "./envelope";

/** It may be for diamonds, too. */
const wordsFor = ({ product: { price, currency_id } }: PackOffer): readonly (string | number)[] =>
  currency_id ? [`新朋友专享，一次兑换，仅需${price}钻石！`] : ["原价10元礼包，首充仅需", price, "元！"];

export default (
  <node name="firstGiftPack">
    <Question />
    <FirstGiftPack
      draw={(offer) => (
        <Envelope
          title="首充礼包"
          words={wordsFor(offer)}
          note="每位玩家限购一次，购买后立即到账"
          offer={offer}
        />
      )}
    />
    <Curtain opacity={205} />
  </node>
);

/**
 * Returns a function, so each sample sends its message only when it is run.
 */
const sample = (count: number) => () =>
  SMessageControllerDelegate.getInstance().emit(NetId.S2C_GIFT_PACK_ICE_INFO, {
    award_info: [
      { award_currency_id: 2, award_name: "金币", award_num: 60_000 },
      { award_currency_id: 1, award_name: "钻石", award_num: 60 },
      { award_prop_id: 2205, award_name: "皇冠头像框(7天)", award_num: 1 },
      { award_prop_id: 2113, award_name: "樱花闹钟(7天)", award_num: 1 },
    ],
    product: { id: 1, mtype: 6, name: "首充礼包", num: 1, price: 6, currency_id: 0, sort: 1, can_buy: 1 },
    count,
  });

/**
 * They differ in `count` alone: 1 gives the buy button, 0 the stamp.
 */
export const samples = { offer: sample(1), bought: sample(0) };
