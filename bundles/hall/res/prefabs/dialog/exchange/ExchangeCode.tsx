/*
 * Draws a dialog where a player types in a code to get a gift. `ExchangeCode` passes its facts to
 * `draw`, and the code among them fills the field. The return key and the button name the same
 * handler, so both ways of sending do the same.
 */
import { Image, Text } from "#bundles/kit/basics";
import { ActionButton } from "#bundles/kit/buttons";
import { Curtain } from "#bundles/kit/dialogs";
import { enamel } from "#bundles/kit/enamel";
import { Medal } from "#bundles/kit/goods";
import { DialogFrame, FieldBox } from "#bundles/kit/paper";
import { ink } from "#bundles/kit/theme";
import { ExchangeCode } from "#client/hall/exchange/exchange-code";
import { Question } from "#client/online/question";
import { EditBox } from "#engine";

/**
 * The field names no handler for changes, so typing alone reports nothing from here. It takes 40
 * characters at most.
 */
const Content = ({ code }: { code: string }) => (
  <DialogFrame name="content" title="兑换码" width={700} height={500} y={-13} onClose="onBtnClose">
    <Medal mood="violet" width={132} y={122}>
      <Image picture={enamel("ticket", 84)} />
    </Medal>
    <Text look="note" string="活动里得到的兑换码，在这里换成礼物" y={26} />
    <FieldBox name="field" width={520} height={72} y={-46}>
      <EditBox
        string={code}
        placeholder="请输入兑换码"
        maxLength={40}
        fontSize={30}
        color={ink.paper}
        align="center"
        onReturn="onBtnSure"
      />
    </FieldBox>
    <ActionButton name="sure" text="兑换" width={270} height={80} y={-156} onClick="onBtnSure" />
  </DialogFrame>
);

export default (
  <node name="ExchangeCode">
    <Question />
    <ExchangeCode draw={(facts) => <Content {...facts} />} />
    <Curtain />
  </node>
);
