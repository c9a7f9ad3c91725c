/*
 * Draws a small badge that shows how a new player's first goal stands. `NoviceTask` hands the task
 * to `draw`, and `isDone` then picks between the offer of the reward with a red dot and the count
 * of wins so far.
 */
import { Image, type Piece, Text } from "#bundles/kit/basics";
import { enamel } from "#bundles/kit/enamel";
import { NightBar } from "#bundles/kit/night";
import { RedDot } from "#bundles/kit/values";
import { isDone, NoviceTask } from "#client/hall/novice/novice-task";
import { Button } from "#engine";
import type { NoviceTaskInfo } from "#protocol/bodies/economy";

/**
 * Offsets inside the badge count from its left edge at -108, so the gift's 30 puts it at -78.
 */
const WIDTH = 216;

/**
 * The tap area is ten higher than the bar and as high as the outer node. The words shrink into
 * 150, which is 216 less 66.
 */
const Badge = (task: NoviceTaskInfo) => (
  <NightBar name="badge" width={WIDTH} height={46}>
    <node width={WIDTH} height={56}>
      <Button onClick="onBtnSelPack" />
    </node>
    <Image picture={enamel("gift", 40)} x={30 - WIDTH / 2} />
    <RedDot x={46 - WIDTH / 2} y={16} active={isDone(task)} />
    <Text
      look="number"
      fontSize={22}
      string={isDone(task) ? "领新手奖" : `赢金币${task.goldwincount}/${task.constnovicegold}`}
      x={22}
      width={WIDTH - 66}
      height={40}
      overflow="shrink"
    />
  </NightBar>
);

/** How far a new player has come with their first goal, in the lobby and at the tables. */
export const NoviceBadge = ({ children, ...node }: Piece) => (
  <node name="NoviceTask" width={WIDTH} height={56} {...node}>
    <NoviceTask draw={(task) => <Badge {...task} />} />
    {children}
  </node>
);
