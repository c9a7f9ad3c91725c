/*
 * Lays out the screen where a player signs in, as one scene tree whose behaviour sits in
 * LoadingScene. That component receives its nodes through refs, which are paths of node names,
 * while buttons and edit boxes name their handlers as strings. A node name, its ref and a
 * handler's name therefore have to change together. The row of sign-in buttons and the shorter
 * line of terms start inactive, and LoadingScene holds a ref to both of them. The sample at the
 * end changes the client's record instead of the scene.
 */
import { Text } from "#bundles/kit/basics";
import { ActionButton, IconButton } from "#bundles/kit/buttons";
import { Check } from "#bundles/kit/choices";
import { icons } from "#bundles/kit/icons";
import { FieldBox, Panel } from "#bundles/kit/paper";
import { River } from "#bundles/kit/scenery";
import { ink, texts } from "#bundles/kit/theme";
import { ClientRecord, ClientRecordKey } from "#client/config/client-record";
import { HostConfig } from "#client/config/host-config";
import { settings } from "#client/config/settings";
import { pinned, XWidget } from "#client/framework/x-widget";
import { LoadingScene } from "#client/start/loading-scene";
import { Button, ClipPlayer, EditBox, generalClips, Layout, ref, Toggle } from "#engine";
import { Logo } from "../logo";

/**
 * The box is as wide as its characters times the font size, which fits full-width characters: the
 * six of 《用户协议》 take six font sizes. Latin letters would leave it too wide, and the row layout
 * around it would show a gap. The text is also the node's name, so two links in one row need
 * different texts.
 */
const Link = ({ text, onClick }: { text: string; onClick: string }) => (
  <node name={text} width={text.length * texts.light.fontSize} height={56}>
    <Button onClick={onClick} />
    <Text look="light" string={text} color={ink.score} />
  </node>
);

/** Signs in with an account elsewhere. */
const SignIn = (button: Parameters<typeof ActionButton>[0]) => (
  <ActionButton width={256} height={92} onClick="onClickedSignIn" {...button} />
);

/**
 * A ref such as "register/account" follows the names of the nodes below, so moving a field out of
 * its panel breaks the path. Return in the password field calls the same handler as the login
 * button, while return in the account field has a handler of its own. Three of the sign-in buttons
 * carry data that tells them apart in their common handler; the first, btnSignIn, carries none.
 */
export default (
  <scene name="Loading" width={1334} height={750}>
    <LoadingScene
      accountEditBox={ref("register/account", EditBox)}
      pswEditBox={ref("register/password", EditBox)}
      toggle={ref("agreement/box", Toggle)}
      terms={ref("agreement/terms")}
      signIn={ref("register/signIn")}
    />
    <River />
    <node name="Logo" x={6} y={180}>
      <ClipPlayer clips={{ float: generalClips.float }} autoPlay="float" />
      <Logo title={HostConfig.s_gameNameMap[HostConfig.s_gameName]} />
    </node>

    <Panel name="register" width={620} height={296} y={-90}>
      <Text look="field" string="账号" x={-184} y={94} align="right" />
      <FieldBox name="account" x={30} y={94} width={390}>
        <EditBox
          placeholder="请输入用户名"
          placeholderColor={0xb9a27c}
          autocomplete="username"
          maxLength={16}
          padding={19}
          fontSize={24}
          color={0x4a3220}
          onReturn="onAccountEntered"
        />
      </FieldBox>
      <Text look="field" string="密码" x={-184} y={20} align="right" />
      <FieldBox name="password" x={30} y={20} width={390}>
        <EditBox
          kind="password"
          placeholder="至少 6 个字符"
          placeholderColor={0xb9a27c}
          maxLength={64}
          padding={19}
          fontSize={24}
          color={0x4a3220}
          onReturn="onClickedLogin"
        />
      </FieldBox>
      <ActionButton
        name="btnRegister"
        mood="jade"
        text="注册"
        x={-127}
        y={-80}
        width={190}
        height={70}
        onClick="onClickedRegister"
      />
      <ActionButton
        name="btnLogin"
        text="登入"
        x={113}
        y={-80}
        width={230}
        height={76}
        onClick="onClickedLogin"
      />
      <node name="signIn" active={false}>
        <Layout type="row" fit="content" spacing={26} />
        <SignIn name="btnSignIn" text="进入游戏" width={320} />
        <SignIn name="apple" data="apple" text="Apple登录" />
        <SignIn name="qq" data="qq" text="QQ登录" />
        <SignIn name="wx" data="wx" text="微信登录" mood="jade" />
      </node>
    </Panel>

    <node name="agreement" y={-272} height={56}>
      <Layout type="row" fit="content" />
      <Check name="box" width={280} onChange="onSelCheck">
        <Text look="light" string="我已经详细阅读并同意" x={46} align="left" />
      </Check>
      <Text name="terms" look="light" string="登录或注册即表示您同意" active={false} />
      <Link text="《用户协议》" onClick="onBtnGoUserMent" />
      <Text look="light" string="和" />
      <Link text="《隐私协议》" onClick="onBtnGoPrivateMent" />
    </node>

    <node name="aid" width={60} height={60}>
      <XWidget config={pinned({ right: 30, top: 22 })} />
      <IconButton name="btnKf" icon={icons.headphone} caption="客服" width={60} onClick="onBtnKf" />
      <IconButton name="btnFix" icon={icons.wrench} caption="修复" width={60} y={-114} onClick="onBtnFix" />
    </node>
    <node name="corner" width={90} height={90}>
      <XWidget config={pinned({ right: 0, bottom: 0 })} />
      <Button press="none" onClick="checkShowSwitchHotUpdateLayer" />
    </node>
    <node name="Bottom" height={20}>
      <XWidget config={pinned({ bottom: 24 })} />
      <Text name="text" look="light" string={settings.legalNotice} fontSize={22} color={0xcfe3d6} />
    </node>
  </scene>
);

/** Without the question for consent before it. */
export const samples = {
  // The consent goes into the client's record under its key, so unlike the samples of the table
  // scenes this one needs no scene to work on.
  agreed: () => ClientRecord.saveRecord(ClientRecordKey.LOGIN_AGREE_USERMENT_NEW, true),
};
