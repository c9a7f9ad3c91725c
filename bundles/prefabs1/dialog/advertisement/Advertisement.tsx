/*
 * Shows a dialog that offers gold for watching a video. The Advertisement component holds `draw`
 * and calls it with the amount, so the content is built from data and not fixed in the tree. In
 * the sample that data comes as a message sent through the shared message delegate.
 */
import { Image, Text } from "#bundles/kit/basics";
import { ActionButton } from "#bundles/kit/buttons";
import { Curtain } from "#bundles/kit/dialogs";
import { enamel } from "#bundles/kit/enamel";
import { Glow } from "#bundles/kit/festive";
import { Medal } from "#bundles/kit/goods";
import { DialogFrame } from "#bundles/kit/paper";
import { ink } from "#bundles/kit/theme";
import { Advertisement } from "#client/hall/welfare/advertisement";
import { SMessageControllerDelegate } from "#client/messages/s-message-controller-delegate";
import { Question } from "#client/online/question";
import { NetId } from "#protocol/const";

/**
 * The amount stands in the text as it comes, without grouping or rounding: 2000 reads "金币 x2000".
 */
const Content = ({ gold }: { gold: number }) => (
  <DialogFrame name="content" title="看广告领金币" width={700} height={560} y={-13} onClose="onBtnClose">
    <Glow width={300} y={108} />
    <Medal mood="violet" width={190} y={108}>
      <Image picture={enamel("film", 112)} />
    </Medal>
    <Text string={`金币 x${gold}`} bold fontSize={38} color={ink.chosen} y={-26} />
    <Text string="看完一段视频，金币马上到账" y={-78} />
    <ActionButton name="watch" text="去观看" width={300} height={82} y={-174} onClick="onBtnGoViewAdvert" />
  </DialogFrame>
);

export default (
  <node name="Advertisement">
    <Question />
    <Advertisement draw={({ gold }) => <Content gold={gold} />} />
    <Curtain />
  </node>
);

export const samples = {
  // Takes no node: the message alone has to reach the dialog, so the dialog must already be
  // listening when this runs.
  open: () =>
    SMessageControllerDelegate.getInstance().emit(NetId.S2C_GET_POPUP_STATUS, {
      icons: [{ key: "ad_give", award_num: 2000 }],
    }),
};
