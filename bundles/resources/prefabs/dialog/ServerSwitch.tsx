/*
 * Draws a dialog with one button for each configured server and one more for the default. The
 * names come from the settings; titleOf makes them readable for the label, while the click sends
 * the raw name.
 */
import { ActionButton } from "#bundles/kit/buttons";
import { Curtain } from "#bundles/kit/dialogs";
import { DialogFrame } from "#bundles/kit/paper";
import { settings } from "#client/config/settings";
import { ServerSwitch } from "#client/start/server-switch";
import { Layout } from "#engine";

/** "test2" is 测试服2 and "server1" 正式服1; other names are those of developers. */
const titleOf = (name: string): string => {
  // Without a match exec gives null, and the empty array leaves kind undefined. Digits are
  // required: "test" alone becomes test测试服.
  const [, kind, number] = /^(test|server)(\d+)$/.exec(name) ?? [];
  return kind ? `${kind === "test" ? "测试服" : "正式服"}${number}` : `${name}测试服`;
};

/**
 * The server list is read once, when the module loads. Two buttons and their gap take 2 * 280 + 24
 * = 584 of the 600.
 */
export default (
  <node name="ServerSwitch">
    <ServerSwitch />
    <Curtain />
    <DialogFrame name="content" title="切换服务器" width={720} height={440} onClose="close">
      <node width={600} height={330} y={-10}>
        <Layout type="grid" columns={2} spacing={24} lineSpacing={16} align="center" />
        {Object.keys(settings.servers).map((name) => (
          <ActionButton
            mood="jade"
            text={`切换${titleOf(name)}`}
            fontSize={24}
            width={280}
            data={name}
            onClick="swtichToServer"
          />
        ))}
        <ActionButton text="切换默认服" fontSize={24} width={280} onClick="swtichToDefaultServer" />
      </node>
    </DialogFrame>
  </node>
);
