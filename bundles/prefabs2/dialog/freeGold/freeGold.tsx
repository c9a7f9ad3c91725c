import { giftLooks } from "#bundles/hall/gift-looks";
import { Image, Text } from "#bundles/kit/basics";
import { ActionButton } from "#bundles/kit/buttons";
import { Curtain } from "#bundles/kit/dialogs";
import { GoodsCard, Stage } from "#bundles/kit/goods";
import { Stamp } from "#bundles/kit/marks";
import { DialogFrame } from "#bundles/kit/paper";
import { ink } from "#bundles/kit/theme";
import type { DailyGift } from "#client/hall/welfare/daily-gifts";
import { FreeGold } from "#client/hall/welfare/fuli";
import { SMessageControllerDelegate } from "#client/messages/s-message-controller-delegate";
import { Question } from "#client/online/question";
import { Layout } from "#engine";
import { NetId } from "#protocol/const";

const [WIDTH, HEIGHT, GAP] = [310, 330, 18];

const Way = ({ key, dialog, title, text, isOpen, gold }: DailyGift) => (
  <GoodsCard name={key} look={isOpen ? "plain" : "past"} width={WIDTH} height={HEIGHT}>
    <Stage mood={isOpen ? giftLooks[key].mood : "past"} width={WIDTH - 20} height={136} y={87} />
    <Image picture={giftLooks[key].icon} width={88} height={88} y={87} opacity={isOpen ? 255 : 110} />
    <Text look="heading" string={title} y={-10} />
    {gold > 0 ? (
      <Text string={`可领${gold}金币`} color={ink.chosen} y={-52} />
    ) : (
      <Text look="note" string={text} y={-52} />
    )}
    {isOpen ? (
      <ActionButton
        name="go"
        text="去领取"
        width={196}
        height={68}
        y={-112}
        onClick="onBtnGo"
        data={dialog}
      />
    ) : (
      <Stamp text="已领完" fontSize={34} y={-112} />
    )}
  </GoodsCard>
);

const Content = ({ gifts }: { gifts: readonly DailyGift[] }) => {
  const row = gifts.length * (WIDTH + GAP) - GAP;
  return (
    <DialogFrame
      name="content"
      title="免费金币"
      width={Math.max(row, 520) + 110}
      height={450}
      onClose="onBtnClose"
    >
      <node name="gifts" width={row} height={HEIGHT} y={-12}>
        <Layout type="row" spacing={GAP} />
        {gifts.map(Way)}
      </node>
    </DialogFrame>
  );
};

export default (
  <node name="freeGold">
    <Question />
    <FreeGold draw={(gifts) => <Content gifts={gifts} />} />
    <Curtain />
  </node>
);

export const samples = {
  some: () =>
    SMessageControllerDelegate.getInstance().emit(NetId.S2C_GET_POPUP_STATUS, {
      icons: [{ key: "relief", award_num: 3000 }],
    }),
};
