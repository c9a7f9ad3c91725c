import { NightBar } from "#bundles/kit/night";
import { texts } from "#bundles/kit/theme";
import { Toast } from "#client/framework/dialogs/toast";
import { RichText, ref } from "#engine";

/** It rises from above the buttons of the tables. */
export default (
  <NightBar name="Toast" y={62} width={520} height={60}>
    <Toast des={ref("text", RichText)} />
    <node name="text">
      <RichText {...texts.light} fontSize={24} string="网络连接失败，请检查您的网络!" />
    </node>
  </NightBar>
);
