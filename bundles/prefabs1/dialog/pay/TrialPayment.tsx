/*
 * Draws the dialog of a simulated payment. The component on the root node is started with a bill
 * and hands it to the draw callback, which spreads it into the framed content, so the title and
 * price come straight from that bill. Closing and paying go back to the component by handler name.
 */
import { Text } from "#bundles/kit/basics";
import { ActionButton } from "#bundles/kit/buttons";
import { Divider } from "#bundles/kit/choices";
import { Curtain } from "#bundles/kit/dialogs";
import { DialogFrame } from "#bundles/kit/paper";
import { ink } from "#bundles/kit/theme";
import { TrialPayment } from "#client/hall/pay/trial-payment";
import type { Bill } from "#client/platform/platform";
import type { Node } from "#engine";

const Content = ({ title, price }: Bill) => (
  <DialogFrame name="content" title="模拟支付" width={700} height={470} y={-14} onClose="onBtnClose">
    <Text look="heading" string={title} y={134} />
    <Text string={`￥${price}`} bold fontSize={64} color={ink.chosen} y={62} />
    <Divider width={560} y={2} />
    <Text string="这是试用服务器，不会真的扣钱" y={-36} />
    <Text look="note" string="确认后，商品会照常到账" y={-74} />
    <ActionButton name="pay" text="模拟付款" width={280} height={82} y={-156} onClick="onBtnPay" />
  </DialogFrame>
);

export default (
  <node name="TrialPayment">
    <TrialPayment draw={(bill) => <Content {...bill} />} />
    <Curtain opacity={160} />
  </node>
);

export const samples = {
  // Starts the dialog with a sample bill and a callback that does nothing; a price of 68 is drawn
  // as ￥68.
  diamonds: (node: Node) =>
    node
      .need("", TrialPayment)
      .begin({ order: "", sign: "", product: 1, title: "720钻石", price: 68 }, () => {}),
};
