/*
 * Shows one mail: title, time, text, its gifts if there are any, and one button. MailDetail calls
 * `draw` with the mail. Whether gifts are drawn depends on `award_info`, while the button depends
 * on `isFull`, the test the mail list uses too.
 */
import { AwardThing, stageOf } from "#bundles/hall/thing";
import { Text } from "#bundles/kit/basics";
import { ActionButton } from "#bundles/kit/buttons";
import { Divider } from "#bundles/kit/choices";
import { Curtain } from "#bundles/kit/dialogs";
import { GoodsCard, Stage } from "#bundles/kit/goods";
import { DialogFrame } from "#bundles/kit/paper";
import { GlobalFunc } from "#client/framework/global-func";
import { someMails } from "#client/hall/mail/fixtures";
import { MailDetail } from "#client/hall/mail/mail-detail";
import { isFull } from "#client/hall/mail/mail-main";
import { Question } from "#client/online/question";
import { Layout, Mask, type Node, ref, ScrollView } from "#engine";
import type { Mail } from "#protocol/bodies/economy";
import type { Award } from "#protocol/bodies/lobby";

/**
 * Four gifts take 4 * 176 + 3 * 14 = 746 of this width. A fifth would need 936, so from there the
 * row fits its content and scrolls.
 */
const WIDTH = 760;
/** More of them scroll. */
const MOST = 4;

const Gift = (award: Award) => (
  <GoodsCard width={176} height={170}>
    <Stage mood={stageOf(award)} width={158} height={114} y={18} />
    <AwardThing award={award} height={88} y={18} />
    <Text string={`x${GlobalFunc.formatGold(award.award_num)}`} bold fontSize={25} y={-62} />
  </GoodsCard>
);

const Gifts = ({ gifts, y }: { gifts: readonly Award[]; y: number }) => (
  <node name="gifts" width={WIDTH} height={186} y={y}>
    <Mask />
    <ScrollView direction="horizontal" content={ref("row")} />
    <node name="row" width={WIDTH} height={186}>
      <Layout type="row" align="center" spacing={14} fit={gifts.length > MOST ? "content" : "none"} />
      {gifts.map(Gift)}
    </node>
  </node>
);

/**
 * While `isFull` holds, the button takes the gifts and there is none for deleting; otherwise it
 * deletes.
 */
const Content = (mail: Mail) => {
  const { title, txt, create_time, award_info } = mail;
  // The text gets less height when gifts need room below it. Its middle is at 164 - room / 2,
  // which keeps the upper edge at 164 in both cases: 156 ends at 8, above the gifts, and 330 ends
  // at -166, above the button. An empty `award_info` must be an empty list, as its length is read
  // without a check.
  const room = award_info.length ? 156 : 330;
  return (
    <DialogFrame name="content" title="邮件详情" width={880} height={666} y={-13} onClose="onBtnClose">
      <Text look="heading" string={title} y={244} width={WIDTH} height={44} overflow="shrink" />
      <Text look="note" string={GlobalFunc.forMathAllTime(create_time)} y={206} />
      <Divider width={WIDTH} y={180} />
      <node name="text" width={WIDTH} height={room} y={164 - room / 2}>
        <Mask />
        <ScrollView content={ref("words")} />
        <Text
          name="words"
          string={txt}
          align="left"
          x={10 - WIDTH / 2}
          lineHeight={37}
          width={WIDTH - 20}
          overflow="wrap"
        />
      </node>
      {award_info.length > 0 && <Gifts gifts={award_info} y={-94} />}
      {isFull(mail) ? (
        <ActionButton name="get" text="领取" width={250} height={80} y={-250} onClick="onBtnGet" />
      ) : (
        <ActionButton
          name="delete"
          mood="jade"
          text="删除"
          width={250}
          height={80}
          y={-250}
          onClick="onBtnDelete"
        />
      )}
    </DialogFrame>
  );
};

export default (
  <node name="MailDetail">
    <Question />
    <MailDetail draw={(mail) => <Content {...mail} />} />
    <Curtain opacity={140} />
  </node>
);

const sample = (mail: Mail) => (node: Node) => node.need("", MailDetail).show(mail);
/**
 * The samples rely on the order of the fixtures. The `!` checks nothing at run time, so a list
 * with fewer than three mails would hand undefined to `show`.
 */
export const samples = { full: sample(someMails[1]!), read: sample(someMails[2]!) };
