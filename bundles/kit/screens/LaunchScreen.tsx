import { EditBox } from "#engine";
import { Text } from "../basics";
import { ActionButton, IconButton } from "../buttons";
import { icons } from "../icons";
import { FieldBox, Panel } from "../paper";
import { River } from "../scenery";

/** How fields lie on a panel, and the river behind them. */
export default (
  <scene name="LaunchScreen" width={1334} height={750}>
    <River />
    <Panel width={602} height={262} y={-74}>
      {["账号", "密码"].map((label, i) => (
        <node y={81 - 68 * i}>
          <Text look="field" string={label} x={-179} align="right" />
          <FieldBox x={25} width={372}>
            <EditBox
              placeholder="请输入用户名"
              string={i === 0 ? "" : "********"}
              kind={i === 0 ? "any" : "password"}
              fontSize={22}
              color={0x4a3220}
            />
          </FieldBox>
        </node>
      ))}
      <ActionButton mood="jade" text="注册" x={-127} y={-77} width={180} height={62} />
      <ActionButton text="登入" x={113} y={-77} width={220} height={66} />
    </Panel>
    <IconButton icon={icons.headphone} caption="客服" width={60} x={607} y={323} />
    <IconButton icon={icons.wrench} caption="修复" width={60} x={607} y={217} />
    <Text
      look="light"
      string="抵制不良游戏，拒绝盗版游戏。注意自我保护，谨防受骗上当。适度游戏益脑，沉迷游戏伤身。合理安排时间，享受健康生活。"
      fontSize={16}
      color={0xcfe3d6}
      y={-341}
    />
  </scene>
);
