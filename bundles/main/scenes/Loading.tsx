import { Text } from "#bundles/kit/basics";
import { ActionButton, IconButton } from "#bundles/kit/buttons";
import { Check } from "#bundles/kit/choices";
import { icons } from "#bundles/kit/icons";
import { FieldBox, Panel } from "#bundles/kit/paper";
import { River } from "#bundles/kit/scenery";
import { ink } from "#bundles/kit/theme";
import { ClientRecord, ClientRecordKey } from "#client/config/client-record";
import { HostConfig } from "#client/config/host-config";
import { settings } from "#client/config/settings";
import { pinned, XWidget } from "#client/framework/x-widget";
import { LoadingScene } from "#client/start/loading-scene";
import { Button, EditBox, ref, Toggle } from "#engine";
import { Logo } from "../logo";

const Link = ({ text, x, onClick }: { text: string; x: number; onClick: string }) => (
  <node name={text} x={x} width={126} height={56}>
    <Button onClick={onClick} />
    <Text look="light" string={text} fontSize={21} color={ink.score} />
  </node>
);

export default (
  <scene name="Loading" width={1334} height={750}>
    <LoadingScene
      accountEditBox={ref("register/account", EditBox)}
      pswEditBox={ref("register/password", EditBox)}
      toggle={ref("agreement/box", Toggle)}
    />
    <River />
    <Logo name="Logo" title={HostConfig.s_gameNameMap[HostConfig.s_gameName]} x={6} y={185} />

    <Panel name="register" width={602} height={262} y={-74}>
      <Text look="field" string="账号" x={-179} y={81} align="right" />
      <FieldBox name="account" x={25} y={81} width={372}>
        <EditBox
          placeholder="请输入用户名"
          placeholderColor={0xb9a27c}
          autocomplete="username"
          maxLength={16}
          padding={19}
          fontSize={22}
          color={0x4a3220}
          onReturn="onAccountEntered"
        />
      </FieldBox>
      <Text look="field" string="密码" x={-179} y={13} align="right" />
      <FieldBox name="password" x={25} y={13} width={372}>
        <EditBox
          kind="password"
          maxLength={64}
          padding={19}
          fontSize={22}
          color={0x4a3220}
          onReturn="onClickedLogin"
        />
      </FieldBox>
      <ActionButton
        name="btnRegister"
        mood="jade"
        text="注册"
        x={-127}
        y={-77}
        width={180}
        height={62}
        onClick="onClickedRegister"
      />
      <ActionButton
        name="btnLogin"
        text="登入"
        x={113}
        y={-77}
        width={220}
        height={66}
        onClick="onClickedLogin"
      />
    </Panel>

    <node name="agreement" y={-244}>
      <Check name="box" x={-277} width={256} onChange="onSelCheck">
        <Text look="light" string="我已经详细阅读并同意" fontSize={21} x={46} align="left" />
      </Check>
      <Link text="《用户协议》" x={42} onClick="onBtnGoUserMent" />
      <Text look="light" string="和" fontSize={21} x={115} />
      <Link text="《隐私协议》" x={189} onClick="onBtnGoPrivateMent" />
    </node>

    <IconButton name="btnKf" icon={icons.headphone} caption="客服" width={60} onClick="onBtnKf">
      <XWidget config={pinned({ right: 30, top: 22 })} />
    </IconButton>
    <IconButton name="btnFix" icon={icons.wrench} caption="修复" width={60} onClick="onBtnFix">
      <XWidget config={pinned({ right: 30, top: 128 })} />
    </IconButton>
    <node name="corner" width={90} height={90}>
      <XWidget config={pinned({ right: 0, bottom: 0 })} />
      <Button press="none" onClick="checkShowSwitchHotUpdateLayer" />
    </node>
    <node name="Bottom" height={20}>
      <XWidget config={pinned({ bottom: 24 })} />
      <Text name="text" look="light" string={settings.legalNotice} fontSize={16} color={0xcfe3d6} />
    </node>
  </scene>
);

/** Without the question for consent before it. */
export const samples = {
  agreed: () => ClientRecord.saveRecord(ClientRecordKey.LOGIN_AGREE_USERMENT_NEW, true),
};
