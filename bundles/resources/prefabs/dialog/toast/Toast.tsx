import { NightBar } from "#bundles/kit/night";
import { texts } from "#bundles/kit/theme";
import { Toast } from "#client/framework/dialogs/toast";
import { RichText, ref } from "#engine";

/** It ends its way below what is typed into the room's number, and above the login's fields. */
export default (
  <NightBar name="Toast" y={-48} width={520} height={60}>
    <Toast des={ref("text", RichText)} />
    <node name="text">
      <RichText {...texts.light} fontSize={24} string="网络连接失败，请检查您的网络!" />
    </node>
  </NightBar>
);
