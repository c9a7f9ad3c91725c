/*
 * Lists the player's mails and offers to take or delete them all at once. MailMain calls `draw`
 * with the mails, and each becomes a row whose click sends the id as a string to `onBtnCheck`.
 * `isFull` and `canGo` come from the same module as MailMain and decide both how rows look and
 * which buttons are grey. The samples send a mail list through the shared message delegate.
 */
import { AwardThing } from "#bundles/hall/thing";
import { Image, Text } from "#bundles/kit/basics";
import { ActionButton } from "#bundles/kit/buttons";
import { Curtain } from "#bundles/kit/dialogs";
import { GoodsCard, Medal } from "#bundles/kit/goods";
import { icons } from "#bundles/kit/icons";
import { Nothing } from "#bundles/kit/lists";
import { DialogFrame } from "#bundles/kit/paper";
import { RedDot } from "#bundles/kit/values";
import { GlobalFunc } from "#client/framework/global-func";
import { someMails } from "#client/hall/mail/fixtures";
import { canGo, isFull, MailMain } from "#client/hall/mail/mail-main";
import { SMessageControllerDelegate } from "#client/messages/s-message-controller-delegate";
import { Question } from "#client/online/question";
import { Layout, Mask, ref, ScrollView } from "#engine";
import { type Mail, MailState } from "#protocol/bodies/economy";
import { NetId } from "#protocol/const";

const WIDTH = 1020;
/** What a row has room for. */
const SHOWN = 3;

/** The whole row opens the mail. What waits stands out. */
const Row = (mail: Mail) => {
  const { id, title, status, create_time, award_info } = mail;
  // A mail that has been read still waits while it is full: it keeps the red medal and the bold
  // title, but loses the red dot, which marks unread mails alone. Its gifts are shown while it is
  // full, the first three at most.
  const waits = status === MailState.ST_UNREAD || isFull(mail);
  return (
    <GoodsCard
      name={`mail${id}`}
      width={WIDTH}
      height={92}
      onClick="onBtnCheck"
      data={String(id)}
      look={waits ? "plain" : "past"}
    >
      <Medal mood={waits ? "red" : "past"} width={72} x={52 - WIDTH / 2}>
        <Image picture={icons.envelope} width={42} height={42} />
        <RedDot x={26} y={26} active={status === MailState.ST_UNREAD} />
      </Medal>
      <Text string={title} bold={waits} fontSize={25} {...line} y={16} />
      <Text look="note" string={GlobalFunc.forMathAllTime(create_time)} {...line} y={-20} />
      <node width={190} height={60} x={238}>
        <Layout type="row" align="end" spacing={12} />
        {isFull(mail) && award_info.slice(0, SHOWN).map((award) => <AwardThing award={award} height={44} />)}
      </node>
      <Text look="field" string={waits ? "查 看" : "已查看"} x={WIDTH / 2 - 84} />
    </GoodsCard>
  );
};
/**
 * Shared by the title and the time. The text begins at 106 - 510 = -404 and may reach 116, short
 * of the awards, which start at 143; longer text shrinks. `Row` stands above this but reads it
 * only when it runs, after the module has loaded.
 */
const line = { align: "left", x: 106 - WIDTH / 2, width: 520, height: 34, overflow: "shrink" } as const;

/**
 * Five rows fill the view exactly: 4 of padding, 5 * 92 and four gaps of 8 make 496. With no mails
 * the notice appears, and both buttons are grey because `some` is false on an empty list.
 */
const Content = ({ mails }: { mails: readonly Mail[] }) => (
  <DialogFrame name="content" title="邮 件" width={1120} height={666} y={-13} onClose="onBtnClose">
    <node name="list" width={WIDTH + 12} height={496} y={32}>
      <Mask />
      <ScrollView content={ref("mails")} />
      <node name="mails" width={WIDTH + 12}>
        <Layout type="column" spacing={8} across="center" fit="content" padding={{ top: 4, bottom: 8 }} />
        {mails.map(Row)}
      </node>
    </node>
    <Nothing icon={icons.envelope} text="很抱歉，还没有收到邮件哦！" y={32} active={!mails.length} />
    <Text
      look="note"
      string="所有邮件保留最近30封，30天后清空，请尽快领取。"
      align="left"
      x={-WIDTH / 2}
      y={-264}
      width={560}
      height={34}
      overflow="shrink"
    />
    <ActionButton
      mood="jade"
      text="一键删除"
      name="delete"
      width={190}
      x={206}
      y={-264}
      fontSize={28}
      onClick="onBtnDelete"
      grey={!mails.some(canGo)}
    />
    <ActionButton
      text="一键领取"
      name="get"
      width={190}
      x={414}
      y={-264}
      fontSize={28}
      onClick="onBtnGetAll"
      grey={!mails.some(isFull)}
    />
  </DialogFrame>
);

export default (
  <node name="MailMain">
    <Question />
    <MailMain draw={(mails) => <Content mails={mails} />} />
    <Curtain />
  </node>
);

/**
 * The outer call fixes the list; the message goes out when the returned function runs.
 */
const sample = (data: readonly Mail[]) => () =>
  SMessageControllerDelegate.getInstance().emit(NetId.S2C_GET_MAIL_LIST, { data });
/**
 * `none` brings up the notice and the grey buttons.
 */
export const samples = { some: sample(someMails), none: sample([]) };
