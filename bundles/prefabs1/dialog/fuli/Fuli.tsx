/*
 * Lists the daily gifts, one card for each, with a button while a gift is open and a stamp once it
 * is done. The Fuli component calls `draw` with the gifts, and the dialog grows with their number.
 * The button hands `dialog` to `onBtnGo` as its data.
 */
import { giftLooks } from "#bundles/hall/gift-looks";
import { Image, Text } from "#bundles/kit/basics";
import { ActionButton } from "#bundles/kit/buttons";
import { Curtain } from "#bundles/kit/dialogs";
import { GoodsCard, Medal, Price } from "#bundles/kit/goods";
import { icons } from "#bundles/kit/icons";
import { Stamp } from "#bundles/kit/marks";
import { DialogFrame } from "#bundles/kit/paper";
import type { DailyGift } from "#client/hall/welfare/daily-gifts";
import { Fuli } from "#client/hall/welfare/fuli";
import { SMessageControllerDelegate } from "#client/messages/s-message-controller-delegate";
import { Question } from "#client/online/question";
import { Layout } from "#engine";
import { NetId } from "#protocol/const";

const WIDTH = 980;

/**
 * Called straight from `map`, so the gift itself is the argument and `key` is a plain field of it.
 * `giftLooks` needs an entry for that key, or reading `mood` fails. The price is left out when the
 * gift is done or its gold is 0.
 */
const Row = ({ key, dialog, title, text, isOpen, gold }: DailyGift) => (
  <GoodsCard name={key} look={isOpen ? "plain" : "past"} width={WIDTH} height={156}>
    <Medal mood={giftLooks[key].mood} width={118} x={86 - WIDTH / 2}>
      <Image picture={giftLooks[key].icon} />
    </Medal>
    <Text look="heading" string={title} align="left" x={170 - WIDTH / 2} y={24} />
    <Text look="note" string={text} align="left" x={170 - WIDTH / 2} y={-26} />
    {isOpen && gold > 0 && <Price icon={icons.coin} text={`+${gold}`} fontSize={32} x={156} />}
    {isOpen ? (
      <ActionButton name="go" text="去完成" width={196} height={76} x={368} onClick="onBtnGo" data={dialog} />
    ) : (
      <Stamp text="已完成" fontSize={36} x={362} />
    )}
  </GoodsCard>
);

/**
 * A card of 156 and a gap of 16 make the 172 for each gift: three gifts give 110 + 516 = 626. The
 * height has no upper bound and the list does not scroll.
 */
const Content = ({ gifts }: { gifts: readonly DailyGift[] }) => (
  <DialogFrame
    name="content"
    title="福 利"
    width={1080}
    height={110 + gifts.length * 172}
    onClose="onBtnClose"
  >
    <node name="gifts" width={WIDTH} y={-10}>
      <Layout type="column" spacing={16} fit="content" />
      {gifts.map(Row)}
    </node>
  </DialogFrame>
);

export default (
  <node name="Fuli">
    <Question />
    <Fuli draw={(gifts) => <Content gifts={gifts} />} />
    <Curtain />
  </node>
);

export const samples = {
  // Sends a status with one icon, "relief"; which cards come of it is up to the Fuli component.
  some: () =>
    SMessageControllerDelegate.getInstance().emit(NetId.S2C_GET_POPUP_STATUS, {
      icons: [{ key: "relief", award_num: 3000 }],
    }),
};
