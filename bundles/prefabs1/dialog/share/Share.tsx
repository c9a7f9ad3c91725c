/*
 * Draws the dialog that rewards the first share of the day with gold. A server message carries the
 * award, and the component hands it to the draw callback, where the amount alone decides between
 * the two looks. The samples therefore need no more than that message.
 */
import { Thing } from "#bundles/hall/thing";
import { Text } from "#bundles/kit/basics";
import { ActionButton } from "#bundles/kit/buttons";
import { Curtain } from "#bundles/kit/dialogs";
import { Glow } from "#bundles/kit/festive";
import { Medal } from "#bundles/kit/goods";
import { Stamp } from "#bundles/kit/marks";
import { DialogFrame } from "#bundles/kit/paper";
import { ink } from "#bundles/kit/theme";
import { GamePropCfg } from "#client/hall/goods/game-prop-cfg";
import { Share } from "#client/hall/invite/share";
import { SMessageControllerDelegate } from "#client/messages/s-message-controller-delegate";
import { Question } from "#client/online/question";
import { NetId } from "#protocol/const";

/**
 * Zero means that today's award is taken: the glow goes out, the medal changes mood and a stamp
 * replaces the amount. The share button stays, since sharing is still possible without a reward.
 */
const Content = ({ gold }: { gold: number }) => (
  <DialogFrame name="content" title="分享游戏" width={700} height={560} y={-13} onClose="onBtnClose">
    <Glow width={300} y={108} active={gold > 0} />
    <Medal mood={gold > 0 ? "green" : "past"} width={190} y={108}>
      <Thing look={GamePropCfg.getGoldCfgByID(4)} height={112} />
    </Medal>
    {gold > 0 ? (
      <Text string={`金币 x${gold}`} bold fontSize={38} color={ink.chosen} y={-26} />
    ) : (
      <Stamp text="今天已领" fontSize={34} x={70} y={76} />
    )}
    <Text string={gold > 0 ? "每天第一次分享给好友，送您金币" : "好牌友多多益善，明天再来领金币"} y={-78} />
    <ActionButton name="btnShare" text="分享给好友" width={300} height={82} y={-174} onClick="onBtnShare" />
  </DialogFrame>
);

export default (
  <node name="Share">
    <Question />
    <Share draw={({ share_award_num }) => <Content gold={share_award_num} />} />
    <Curtain />
  </node>
);

/**
 * The returned function ignores the node it is given, because the award arrives through the
 * message delegate.
 */
const sample = (share_award_num: number) => () =>
  SMessageControllerDelegate.getInstance().emit(NetId.S2C_SHARE_AWARD, { share_award_num });
export const samples = { open: sample(3000), done: sample(0) };
