/*
 * Shows how to add the game to the desktop and what the player gets for entering from there. The
 * EnterGameGuide component calls `draw` with the steps and the award, and the content is made from
 * these.
 */
import { Steps } from "#bundles/hall/steps";
import { Text } from "#bundles/kit/basics";
import { Curtain } from "#bundles/kit/dialogs";
import { DialogFrame } from "#bundles/kit/paper";
import { ink } from "#bundles/kit/theme";
import { type DesktopGuide, EnterGameGuide } from "#client/hall/guides/enter-game-guide";
import { Question } from "#client/online/question";

/**
 * `award` ends the sentence as it comes, so it must already read as a finished phrase.
 */
const Content = ({ steps, award }: DesktopGuide) => (
  <DialogFrame name="content" title="添加到桌面" width={760} height={500} y={-13} onClose="onBtnClose">
    <Steps steps={steps} y={46} />
    <Text string={`从桌面进入游戏，即可获得${award}`} bold fontSize={30} color={ink.chosen} y={-158} />
  </DialogFrame>
);

export default (
  <node name="EnterGameGuide">
    <Question />
    <EnterGameGuide draw={(guide) => <Content {...guide} />} />
    <Curtain />
  </node>
);
