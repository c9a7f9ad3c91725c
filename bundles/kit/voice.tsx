/** What is seen while a player speaks into the microphone. */

import { atlas } from "#engine";
import { Fill, Image, Text } from "./basics";
import { NightBox } from "./night";
import { gold, ink } from "./theme";

/** The heights of the bars, as a voice has them. */
const WAVE = [20, 34, 58, 42, 74, 104, 84, 112, 92, 60, 100, 76, 46, 60, 36, 24];
const STEP = 20;

const { wave } = atlas({
  wave: {
    width: WAVE.length * STEP,
    height: 112,
    draw: (pen) => {
      for (const [i, height] of WAVE.entries())
        pen.box(i * STEP + 4, 56 - height / 2, 12, height, { radius: 6, fill: gold });
    },
  },
});

const timeOf = (seconds: number): string =>
  `${Math.floor(seconds / 60)}:${String(seconds % 60).padStart(2, "0")}`;

/** In the middle of the table: for how long the player has spoken, and what becomes of it. */
export const RecordingPanel = ({ seconds, isCancelled }: { seconds: number; isCancelled: boolean }) => (
  <NightBox name="panel" width={396} height={232} y={-20}>
    {/* What lies behind must not be read along. */}
    <Fill width={384} height={220} color={0x0b2a25} opacity={225} />
    <Image picture={wave} y={38} opacity={isCancelled ? 90 : 255} />
    <Text string={timeOf(seconds)} bold fontSize={40} color={ink.score} y={-46} />
    <Text look="light" string={isCancelled ? "松开取消" : "松开发送，上滑取消"} y={-86} />
  </NightBox>
);
