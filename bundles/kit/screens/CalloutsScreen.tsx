/*
 * Builds four columns, one for each side. From top to bottom each has a light callout, a dark one
 * with a negative reach, and two bubbles, with long and short words. A red square shares the
 * coordinates of each bubble, to show where it points.
 */
import { Fill, Text } from "../basics";
import { Bubble } from "../bubbles";
import { Callout, type Side } from "../callouts";
import { Felt } from "../felt";

/**
 * The index sets the column: "left" stands at -480, "below" at 480.
 */
const SIDES: readonly Side[] = ["left", "right", "above", "below"];

/** Panels and bubbles on every side of what they point at. */
export default (
  <scene name="CalloutsScreen" width={1280} height={720}>
    <Felt oval={false} />
    {SIDES.map((side, i) => (
      <>
        <Callout side={side} reach={20} width={260} height={200} x={-480 + i * 320} y={220}>
          <Text string={side} />
        </Callout>
        <Callout dark side={side} reach={-20} width={200} height={140} x={-480 + i * 320} y={0}>
          <Text look="light" string={side} />
        </Callout>
        <Fill width={10} height={10} x={-480 + i * 320} y={-160} color={0xff0000} />
        <Bubble side={side} text="快点吧" x={-480 + i * 320} y={-160} />
        <Fill width={10} height={10} x={-480 + i * 320} y={-270} color={0xff0000} />
        <Bubble side={side} text="好" x={-480 + i * 320} y={-270} />
      </>
    ))}
  </scene>
);
