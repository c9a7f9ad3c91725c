/*
 * Draws the progress dialog of an update: a line of text, a large percentage, a bar with a boat,
 * and below it either a hint or a failure notice. UpdateGame receives these nodes by path and
 * changes them through show, which takes the text, the fraction done and the number of failures.
 */
import { Text } from "#bundles/kit/basics";
import { Divider } from "#bundles/kit/choices";
import { Curtain } from "#bundles/kit/dialogs";
import { DialogFrame } from "#bundles/kit/paper";
import { Boat } from "#bundles/kit/scenery";
import { ink } from "#bundles/kit/theme";
import { Progress, Ring } from "#bundles/kit/values";
import { UpdateGame } from "#client/start/update-game";
import { Label, type Node, ProgressBar, ref } from "#engine";

/**
 * Length of the bar. The texts above align with its ends at -300 and 300, and the description
 * keeps 150 free for the percentage.
 */
const WIDTH = 600;

/**
 * The refs are paths of node names, so renaming or nesting a node means changing its path too.
 * Hint and failure lie at the same height and would overlap if both were visible.
 */
export default (
  <node name="UpdateGame">
    <UpdateGame
      rcText={ref("content/des", Label)}
      lbPercent={ref("content/percent", Label)}
      percentColors={[ink.chosen, ink.quiet]}
      spProgress={ref("content/progress", ProgressBar)}
      lightPoint={ref("content/progress/boat")}
      hint={ref("content/hint")}
      failure={ref("content/failure")}
    />
    <Curtain />
    <DialogFrame name="content" title="更新提示" width={760} height={290}>
      <Text
        name="des"
        look="heading"
        x={-WIDTH / 2}
        y={64}
        align="left"
        width={WIDTH - 150}
        height={44}
        overflow="shrink"
      />
      <Text name="percent" look="heading" font="text" fontSize={60} bold x={WIDTH / 2} y={64} align="right" />
      <Progress name="progress" width={WIDTH} height={24} y={-14}>
        <Boat name="boat" scale={0.38} y={18} />
      </Progress>
      <Divider width={WIDTH} y={-54} />
      <Text name="hint" look="body" color={ink.quiet} string="断网时会自动重试" y={-92} />
      <node name="failure" y={-92}>
        <Ring name="circle" color={0xe0903c} scale={0.42} x={-272} />
        <Text
          name="text"
          look="body"
          color={ink.chosen}
          string="网络连接失败！正在重试(1)！请检查网络环境!"
          x={16}
        />
      </node>
    </DialogFrame>
  </node>
);

const sample = (failures: number) => (node: Node) =>
  node.need("", UpdateGame).show("正在更新跑得快，请稍后...", 0.62, failures);

export const samples = {
  going: sample(0),
  failing: sample(1),
  // The fraction agrees with the text: 23.56 of 38.00 is 0.62.
  app: (node: Node) => node.need("", UpdateGame).show("正在下载补丁包:23.56MB/38.00MB", 0.62, 0),
};
