/*
 * Draws the general message dialog with a scrollable text and up to two buttons in a standard
 * frame. TextDialog fills in text, titles and callbacks through setData and picks button styles
 * from looks.
 */
import { buttonLook } from "#bundles/kit/buttons";
import { Curtain, StandardFrame } from "#bundles/kit/dialogs";
import { texts } from "#bundles/kit/theme";
import { DialogBaseUI } from "#client/framework/dialogs/dialog-base-ui";
import { TextDialog } from "#client/framework/dialogs/text-dialog";
import { Mask, type Node, RichText, ref, ScrollView } from "#engine";

/**
 * One style for each weight a button can have, handed over so that the component needs no styles
 * of its own.
 */
const looks = { bright: buttonLook("amber"), quiet: buttonLook("jade"), grave: buttonLook("red") };

export default (
  <node name="TextDialog">
    <TextDialog
      text={ref("content/view/text", RichText)}
      view={ref("content/view", ScrollView)}
      looks={looks}
    />
    <Curtain />
    <StandardFrame title="提 示" width={680} height={380}>
      <DialogBaseUI />
      <node name="view" width={560} height={60}>
        <Mask />
        <ScrollView content={ref("text")} elastic={false} />
        <node name="text">
          <RichText {...texts.body} fontSize={26} string="网络连接失败，请退出重试" />
        </node>
      </node>
    </StandardFrame>
  </node>
);

/**
 * Without an argument neither destroys nor a left title is passed, because spreading undefined
 * adds nothing. With "left" the left button is marked as the destructive one and named 解散.
 */
const question = (destroys?: "left" | "right") => (node: Node) => {
  const close = () => {};
  const text = "解散后这场牌就结束了，确定解散房间吗？";
  const buttons = { leftBtnClick: close, rightBtnClick: close, rightBtnTitle: "继续游戏" };
  node
    .need("", TextDialog)
    .setData({ text, ...buttons, ...(destroys && { destroys, leftBtnTitle: "解散" }) });
};

export const samples = { question: question(), grave: question("left") };
