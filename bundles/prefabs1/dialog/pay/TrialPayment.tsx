import { priceOf } from "#bundles/hall/thing";
import { Text } from "#bundles/kit/basics";
import { ActionButton } from "#bundles/kit/buttons";
import { Divider } from "#bundles/kit/choices";
import { Curtain } from "#bundles/kit/dialogs";
import { DialogFrame } from "#bundles/kit/paper";
import { ink } from "#bundles/kit/theme";
import { TrialPayment } from "#client/hall/pay/trial-payment";
import { titleOf } from "#client/hall/shop/purchase";
import { Question } from "#client/online/question";
import type { Node } from "#engine";
import type { ShopProduct } from "#protocol/bodies/economy";

const Content = (product: ShopProduct) => (
  <DialogFrame name="content" title="模拟支付" width={700} height={470} y={-14} onClose="onBtnClose">
    <Text look="heading" string={titleOf(product)} y={134} />
    <Text string={priceOf(product).text} bold fontSize={64} color={ink.chosen} y={62} />
    <Divider width={560} y={2} />
    <Text string="这是试用服务器，不会真的扣钱" y={-36} />
    <Text look="note" string="确认后，商品会照常到账" y={-74} />
    <ActionButton name="pay" text="模拟付款" width={280} height={82} y={-156} onClick="onBtnPay" />
  </DialogFrame>
);

export default (
  <node name="TrialPayment">
    <Question />
    <TrialPayment draw={(product) => <Content {...product} />} />
    <Curtain opacity={160} />
  </node>
);

export const samples = {
  diamonds: (node: Node) =>
    node.need("", TrialPayment).initData(
      {
        ...{ id: 1, mtype: 5, name: "钻石", num: 720, price: 68, currency_id: 0, sort: 1, can_buy: 1 },
      },
      0,
    ),
};
