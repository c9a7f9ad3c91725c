/*
 * Draws a dialog that offers a new player a gift of gold and diamonds, with one button to take it.
 * `Content` needs no facts from `NewNovicePack`.
 */
import { Image, Text } from "#bundles/kit/basics";
import { ActionButton } from "#bundles/kit/buttons";
import { Curtain } from "#bundles/kit/dialogs";
import { enamel } from "#bundles/kit/enamel";
import { Glow } from "#bundles/kit/festive";
import { Stage } from "#bundles/kit/goods";
import { DialogFrame } from "#bundles/kit/paper";
import { NewNovicePack } from "#client/hall/novice/new-novice-pack";
import { Question } from "#client/online/question";

/**
 * The stage, the glow and the gift share y = 70 and lie over one another in this order, so they
 * have to be moved together.
 */
const Content = () => (
  <DialogFrame name="content" title="新手礼包" width={640} height={500} y={-13} onClose="onBtnClose">
    <Stage mood="red" width={540} height={220} y={70} />
    <Glow width={260} y={70} />
    <Image picture={enamel("gift", 132)} y={70} />
    <Text look="heading" string="送您金币和钻石，开个好张" y={-76} />
    <ActionButton name="award" text="领取" width={260} y={-158} onClick="onBtnAward" />
  </DialogFrame>
);

export default (
  <node name="NewNovicePack">
    <Question />
    <NewNovicePack draw={() => <Content />} />
    <Curtain />
  </node>
);
