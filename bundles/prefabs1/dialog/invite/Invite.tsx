/*
 * Shows two cards side by side: one to invite friends by a link, one to bind the code of whoever
 * invited the player. The Invite component calls `draw` with `host` and `award`. The number `host`
 * decides what the second card shows, and the award stands in both cards as long as there is no
 * host.
 */
import { Image, Text } from "#bundles/kit/basics";
import { ActionButton } from "#bundles/kit/buttons";
import { Curtain } from "#bundles/kit/dialogs";
import { enamel } from "#bundles/kit/enamel";
import { GoodsCard, Medal } from "#bundles/kit/goods";
import { Stamp } from "#bundles/kit/marks";
import { DialogFrame, FieldBox } from "#bundles/kit/paper";
import { ink } from "#bundles/kit/theme";
import { Invite, type InviteFacts } from "#client/hall/invite/invite";
import { Question } from "#client/online/question";
import { EditBox, type Node } from "#engine";

/**
 * Shared by both cards so that they stay alike. With the middles at -218 and 218, a width of 410
 * leaves 26 between them.
 */
const CARD = { width: 410, height: 410, y: -16 };

/**
 * A `host` of 0 counts as none and brings up the field and the button for binding. Any other
 * number is shown with the stamp 已绑定 and no way to enter another. The field takes a number of at
 * most nine characters.
 */
const Content = ({ host, award }: InviteFacts) => (
  <DialogFrame name="content" title="邀请好友" width={960} height={560} y={-13} onClose="onBtnClose">
    <GoodsCard name="share" look="chosen" x={-218} {...CARD}>
      <Medal mood="red" width={132} y={116}>
        <Image picture={enamel("friends", 84)} />
      </Medal>
      <Text look="heading" string="分享奖励" y={16} />
      <Text string="每来一位朋友，玩满5局，您得" fontSize={22} y={-30} />
      <Text name="award" string={award} bold fontSize={34} color={ink.chosen} y={-74} />
      <ActionButton name="invite" text="发送链接" width={270} height={78} y={-144} onClick="inviteFriend" />
    </GoodsCard>
    <GoodsCard name="bind" x={218} {...CARD}>
      <Medal width={132} y={116}>
        <Image picture={enamel("ticket", 84)} />
      </Medal>
      <Text look="heading" string="绑定邀请码" y={16} />
      <Text string={host ? "您的邀请人" : `朋友邀请您来的？您也有${award}`} fontSize={22} y={-30} />
      {host ? (
        <>
          <Text string={String(host)} bold fontSize={40} color={ink.chosen} y={-90} />
          <Stamp text="已绑定" fontSize={32} x={120} y={-150} />
        </>
      ) : (
        <>
          <FieldBox name="code" width={330} y={-80}>
            <EditBox
              placeholder="请输入邀请码"
              kind="number"
              maxLength={9}
              fontSize={28}
              color={ink.paper}
              align="center"
            />
          </FieldBox>
          <ActionButton
            name="sure"
            mood="jade"
            text="绑定"
            width={270}
            height={70}
            y={-156}
            onClick="confirmInviteData"
          />
        </>
      )}
    </GoodsCard>
  </DialogFrame>
);

export default (
  <node name="Invite">
    <Question />
    <Invite draw={(facts) => <Content {...facts} />} />
    <Curtain />
  </node>
);

/**
 * `void` drops whatever `show` returns, so the sample itself returns nothing and waits for
 * nothing.
 */
const sample = (host: number) => (node: Node) => void node.need("", Invite).show({ host, award: "30钻石" });
/**
 * 0 leads to the card with the field, 100008 to the one with the stamp.
 */
export const samples = { free: sample(0), bound: sample(100_008) };
