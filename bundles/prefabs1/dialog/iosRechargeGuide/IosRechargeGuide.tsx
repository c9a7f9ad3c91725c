/*
 * Shows the steps for paying, with a button to hear them again. IosRechargeGuide calls `draw` with
 * `steps` and `spoken`, which both go on to `Steps`; the button calls `playRechargeGuideSprite` on
 * a click.
 */
import { Steps } from "#bundles/hall/steps";
import { TextButton } from "#bundles/kit/buttons";
import { Curtain } from "#bundles/kit/dialogs";
import { DialogFrame } from "#bundles/kit/paper";
import { IosRechargeGuide, type RechargeSteps } from "#client/hall/pay/ios-recharge-guide";
import { Question } from "#client/online/question";

const Content = ({ steps, spoken }: RechargeSteps) => (
  <DialogFrame name="content" title="充值教程" width={900} height={640} y={-13} onClose="onBtnClose">
    <Steps steps={steps} spoken={spoken} width={790} y={26} />
    <TextButton name="again" text="再听一遍" width={160} y={-262} onClick="playRechargeGuideSprite" />
  </DialogFrame>
);

export default (
  <node name="IosRechargeGuide">
    <Question />
    <IosRechargeGuide draw={(told) => <Content {...told} />} />
    <Curtain />
  </node>
);
