/*
 * Draws the dialog that rewards sharing to different groups. The server's answer holds the gift,
 * the daily maximum and the number used; the content turns these into an amount and a remainder,
 * which selects the share button or the closing notice.
 */
import { Thing } from "#bundles/hall/thing";
import { Text } from "#bundles/kit/basics";
import { ActionButton } from "#bundles/kit/buttons";
import { Curtain } from "#bundles/kit/dialogs";
import { Glow } from "#bundles/kit/festive";
import { Medal } from "#bundles/kit/goods";
import { DialogFrame } from "#bundles/kit/paper";
import { ink } from "#bundles/kit/theme";
import { GamePropCfg } from "#client/hall/goods/game-prop-cfg";
import { ShareQun } from "#client/hall/invite/share-qun";
import { SMessageControllerDelegate } from "#client/messages/s-message-controller-delegate";
import { Question } from "#client/online/question";
import type { BodyOf } from "#protocol/bodies";
import { gameCurrencyNo, NetId } from "#protocol/const";

const Content = ({ gift, max_count, count }: BodyOf<typeof NetId.S2C_GET_WX_SHARE_TICKET_INFO>) => {
  // Shows the first currency of the gift and ignores further ones. The default applies when the
  // list is empty and gives an amount of 0; the list itself must exist.
  const [{ num, currency_id } = { num: 0, currency_id: 0 }] = gift.currencies;
  // Clamped so that a count above the maximum reads as 0. The button tests for more than 0 and the
  // notice for exactly 0, and without the clamp a negative remainder would show neither.
  const left = Math.max(0, max_count - count);
  return (
    <DialogFrame name="content" title="群分享" width={760} height={560} y={-13} onClose="onBtnClose">
      <Glow width={300} y={108} active={left > 0} />
      <Medal mood={left > 0 ? "green" : "past"} width={190} y={108}>
        <Thing look={GamePropCfg.getGoldCfgByID(5)} height={112} />
      </Medal>
      <Text string="分享到不同群聊后1小时内点击链接进入游戏，获得" y={-22} />
      <Text string={`${num}${gameCurrencyNo[currency_id]}`} bold fontSize={38} color={ink.chosen} y={-70} />
      <Text look="note" string={`当前剩余${left}次`} y={-112} />
      <ActionButton
        name="btnShare"
        text="分享到群"
        width={300}
        height={82}
        y={-186}
        active={left > 0}
        onClick="onBtnShare"
      />
      <Text look="heading" string="今天的已领完，明天再来" y={-186} active={left === 0} />
    </DialogFrame>
  );
};

export default (
  <node name="ShareQun">
    <Question />
    <ShareQun draw={(today) => <Content {...today} />} />
    <Curtain />
  </node>
);

/**
 * With a maximum of 3, a count of 1 leaves two shares and a count of 3 leaves none.
 */
const sample = (count: number) => () =>
  SMessageControllerDelegate.getInstance().emit(NetId.S2C_GET_WX_SHARE_TICKET_INFO, {
    code: "ok",
    max_count: 3,
    count,
    gift: { currencies: [{ num: 8000, currency_id: 2 }] },
  });
export const samples = { open: sample(1), done: sample(3) };
