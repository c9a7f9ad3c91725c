import { Curtain, StandardFrame } from "#bundles/kit/dialogs";
import { texts } from "#bundles/kit/theme";
import { DialogBaseUI } from "#client/framework/dialogs/dialog-base-ui";
import { TextDialog } from "#client/framework/dialogs/text-dialog";
import { Mask, RichText, ref, ScrollView } from "#engine";

export default (
  <node name="TextDialog">
    <TextDialog text={ref("content/view/text", RichText)} view={ref("content/view", ScrollView)} />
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
