/*
 * Shows the pack of the day in a dialog: DailyDeal hands over the offer and Pack draws it. The
 * words above it follow `count`: any number but 0 invites to buy, while 0 or none says that
 * today's is already bought.
 */
import { Pack } from "#bundles/hall/pack";
import { Curtain } from "#bundles/kit/dialogs";
import { DailyDeal } from "#client/hall/packs/packs";
import { SMessageControllerDelegate } from "#client/messages/s-message-controller-delegate";
import { Question } from "#client/online/question";
import { NetId } from "#protocol/const";

export default (
  <node name="dailyDeal">
    <Question />
    <DailyDeal
      draw={(offer) => (
        <Pack
          title="每日特惠"
          words={offer.count ? "好礼天天有，每天限购一份" : "今天的已购买，明天再来"}
          offer={offer}
        />
      )}
    />
    <Curtain />
  </node>
);

/**
 * Sends the daily pack message through the shared delegate, with count 1 for the state before
 * buying.
 */
export const samples = {
  offer: () =>
    SMessageControllerDelegate.getInstance().emit(NetId.S2C_GIFT_PACK_DAILY_INFO, {
      award_info: [
        { award_currency_id: 2, award_name: "金币", award_num: 50_000 },
        { award_currency_id: 1, award_name: "钻石", award_num: 20 },
        { award_prop_id: 2104, award_name: "企鹅闹钟(7天)", award_num: 1 },
      ],
      product: {
        id: 1,
        mtype: 6,
        name: "每日特惠",
        num: 1,
        price: 3,
        currency_id: 0,
        sort: 1,
        can_buy: 1,
      },
      count: 1,
    }),
};
