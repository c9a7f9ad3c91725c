/*
 * Draws the consent dialog shown before play: an introduction, a line with links to two
 * agreements, the permissions asked for, and buttons to refuse or go on. All texts start at one
 * left edge, and the links are placed by counting characters.
 */
import { Text } from "#bundles/kit/basics";
import { ActionButton } from "#bundles/kit/buttons";
import { Curtain } from "#bundles/kit/dialogs";
import { DialogFrame } from "#bundles/kit/paper";
import { ink, texts } from "#bundles/kit/theme";
import { WeChatUserPrivateMent } from "#client/start/we-chat-user-private-ment";
import { Button, RichText } from "#engine";

/**
 * The paragraphs wrap at twice this distance, 690, so they end as far right of the centre as they
 * start left of it.
 */
const LEFT = -345;
/**
 * Doubles as the width of a character, which holds for full-width Chinese characters and
 * punctuation but not for Latin letters.
 */
const SIZE = texts.body.fontSize;

/** A paragraph; `y` is its upper edge. */
const Paragraph = ({ text, y }: { text: string; y: number }) => (
  <node x={LEFT} y={y} anchorX={0} anchorY={1}>
    <RichText {...texts.body} maxWidth={-2 * LEFT} align="left" lineHeight={36} string={text} />
  </node>
);

/** A title among the words of a line, after so many characters. */
const Link = ({ text, after, onClick }: { text: string; after: number; onClick: string }) => (
  <node x={LEFT + after * SIZE} anchorX={0} width={text.length * SIZE} height={56}>
    <Button onClick={onClick} press="none" />
    <Text string={text} x={(text.length * SIZE) / 2} color={ink.chosen} />
  </node>
);

/**
 * The first link follows the four characters of 点击查看, the second the six of the first link as
 * well, hence 10; changed words need new counts. Heights are fixed, so a paragraph that wraps once
 * more grows 36 downwards towards the next.
 */
export default (
  <node name="WeChatUserPrivateMent">
    <WeChatUserPrivateMent />
    <Curtain />
    <DialogFrame name="content" title="用户协议和隐私协议" width={820} height={470}>
      <Paragraph text="感谢您使用本游戏，使用前请阅读并同意以下相关协议和政策，同意才能进入游戏。" y={176} />
      <node y={76}>
        <Text string="点击查看" x={LEFT} align="left" />
        <Link text="《用户协议》" after={4} onClick="onYonghuXieyi" />
        <Link text="《隐私协议》" after={10} onClick="onYinsi" />
      </node>
      <Paragraph
        text="为确保游戏体验，我们在您使用的过程中申请以下权限，你可以选择同意或者拒绝开启，拒绝仅会影响部分功能。"
        y={48}
      />
      <Paragraph text="存储权限　用于数据缓存，减少加载耗时，提升游戏体验" y={-34} />
      <ActionButton
        name="cancel"
        mood="jade"
        text="拒绝并退出"
        x={-170}
        y={-152}
        width={240}
        onClick="onCancel"
      />
      <ActionButton name="sure" text="阅读并勾选协议" x={150} y={-152} width={300} onClick="onSure" />
    </DialogFrame>
  </node>
);
