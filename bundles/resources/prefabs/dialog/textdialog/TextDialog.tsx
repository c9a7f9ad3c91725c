import { Curtain, StandardFrame } from "#bundles/kit/dialogs";
import { texts } from "#bundles/kit/theme";
import { DialogBaseUI } from "#client/framework/dialogs/dialog-base-ui";
import { TextDialog } from "#client/framework/dialogs/text-dialog";
import { RichText, ref } from "#engine";

export default (
  <node name="TextDialog">
    <TextDialog text={ref("content/text", RichText)} />
    <Curtain />
    <StandardFrame title="提 示" width={680} height={380}>
      <DialogBaseUI />
      <node name="text" y={20}>
        <RichText {...texts.body} fontSize={26} string="网络连接失败，请退出重试" />
      </node>
    </StandardFrame>
  </node>
);
