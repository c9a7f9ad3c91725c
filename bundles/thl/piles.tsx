/** What is read on the piles of a hand: kind and number of cards. */
import { Image, Text, toMeasure } from "#bundles/kit/basics";
import { ink, type MoodName, moods, night, SOFT_MARGIN, shadows } from "#bundles/kit/theme";
import type { Recipe } from "#engine";
import type { MarkLook } from "#games/shared/poker/table/hand-marks";

const SIZE = 40;

const plate = toMeasure(
  (mood: MoodName | "night"): Recipe => ({
    width: SIZE,
    height: SIZE,
    insets: 12,
    margin: SOFT_MARGIN,
    draw: (pen) =>
      pen.shadow(shadows.soft, () =>
        pen.box(0, 0, SIZE, SIZE, { radius: 8, ...(mood === "night" ? { fill: night.fill } : moods[mood]) }),
      ),
  }),
);

const PLATE = { width: 68, height: 62 };

/** Stands on the part of the front card that the next pile leaves free. */
export const PileMark = ({ name, mood, width, height, free }: MarkLook) => {
  const wide = Math.min(PLATE.width, free - 2);
  return (
    <node width={width} height={height}>
      <Image
        picture={plate(mood === "gold" ? "amber" : mood)}
        width={wide}
        height={PLATE.height}
        x={(free - width) / 2}
        y={PLATE.height / 2 + 8 - height / 2}
      >
        {name.split("\n").map((line, i) => (
          <Text string={line} font="title" fontSize={22} color={ink.light} y={14 - 28 * i} />
        ))}
      </Image>
    </node>
  );
};
