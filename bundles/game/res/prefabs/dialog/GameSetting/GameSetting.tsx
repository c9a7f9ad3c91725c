/*
 * Draws the settings of a table: volume rows first, and under them one row of radio buttons for
 * each setting that `GameSetting` is given. `Row` turns a setting into nodes and reports a choice
 * by calling `choose` with its index. Both columns fit their content, so added rows make the list
 * grow.
 */
import { VolumeRows } from "#bundles/game/volumes";
import { Image } from "#bundles/kit/basics";
import { Divider, Radio } from "#bundles/kit/choices";
import { Curtain } from "#bundles/kit/dialogs";
import { icons } from "#bundles/kit/icons";
import { DialogFrame } from "#bundles/kit/paper";
import { Setting } from "#bundles/kit/settings";
import { DialogBaseUI } from "#client/framework/dialogs/dialog-base-ui";
import { GameSetting, type SettingRow } from "#client/table/game-setting";
import { Layout, type Node, ref, ToggleGroup } from "#engine";

const ROW = { width: 740, height: 74 };
/** Where the settings themselves begin. */
const BEGIN = -106;
/** The room for the choices. */
const REACH = 500;

/**
 * The `ToggleGroup` sits on the row's own node, which keeps the radios of one setting apart from
 * those of the next.
 */
const Row = ({ title, icon, choices, chosen, choose }: SettingRow) => (
  <node name={title} {...ROW}>
    <ToggleGroup />
    <Divider width={ROW.width} y={ROW.height / 2} />
    <Setting icon={icon} text={title} x={BEGIN}>
      {choices.map((choice, i) => {
        // A choice is either a text, which also names its radio, or a picture, whose radio is
        // named by index, such as `choice0`.
        const isText = typeof choice === "string";
        // Choices share 500 units, but are spaced as if there were at least three: two choices
        // stand at 0 and about 167, not 250, while four stand 125 apart.
        const place = { x: (i * REACH) / Math.max(3, choices.length), onChange: () => choose(i) };
        return isText ? (
          <Radio name={choice} text={choice} checked={i === chosen} {...place} />
        ) : (
          <Radio name={`choice${i}`} width={92} checked={i === chosen} {...place}>
            <Image picture={choice} x={64} width={46} height={52} />
          </Radio>
        );
      })}
    </Setting>
  </node>
);

export default (
  <node name="GameSetting">
    <GameSetting draw={Row} rows={ref("content/all/rows")} />
    <Curtain onClick="onClose" />
    <DialogFrame name="content" title="游戏设置" width={860} height={290} onClose="onClose">
      <DialogBaseUI />
      <node name="all" width={ROW.width} y={-8}>
        <Layout type="column" fit="content" />
        <VolumeRows name="volumes" x={BEGIN} width={400} />
        <node name="rows" width={ROW.width}>
          <Layout type="column" fit="content" />
        </node>
      </node>
      <node name="ly" />
    </DialogFrame>
  </node>
);

export const samples = {
  added: (node: Node) => {
    const choices = [
      { text: "立体", value: false },
      { text: "平面", value: true },
    ];
    node.need("", GameSetting).setData([{ title: "桌面", icon: icons.gear, key: "twoDMode", choices }]);
  },
};
