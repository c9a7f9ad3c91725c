/** What shows in a hand that cards belong together, and on the table which row of them is the best so far. */
import { picture } from "#engine";
import { Image, type Piece, toMeasure } from "../basics";
import { Tag } from "../marks";
import { gold, type MoodName, moods, SOFT_MARGIN, shadows } from "../theme";
import { CARD } from "./poker";

type SetMood = "gold" | "red" | "jade" | "night";

/** The kit's moods have amber where cards have gold. */
const moodOf = (mood: SetMood): MoodName | "night" => (mood === "gold" ? "amber" : mood);

const EDGE = 5;
const frame = toMeasure((mood: MoodName) => ({
  width: 40,
  height: 40,
  insets: 14,
  draw: (pen) =>
    pen.box(EDGE / 2, EDGE / 2, 40 - EDGE, 40 - EDGE, {
      radius: 9,
      edge: moods[mood].fill[1],
      edgeWidth: EDGE,
    }),
}));

/** A frame around equal cards or a bomb in a hand, with its name on the front card. Plain sets have only the name. */
export const SetMark = ({
  name,
  mood,
  width,
  height,
  free,
  covered,
  framed = mood !== "night",
}: {
  name: string;
  mood: SetMood;
  width: number;
  height: number;
  /** how much of the last card is seen beside the next one, and how much is covered below */
  free: number;
  covered: number;
  framed?: boolean;
}) => {
  const look = moodOf(mood);
  return (
    <node width={width} height={height}>
      {framed && look !== "night" && <Image picture={frame(look)} width={width} height={height} />}
      {name !== "" && (
        <Tag
          text={name}
          mood={look}
          height={34}
          x={framed ? 0 : (free - width) / 2}
          y={-height / 2 + 22 + covered}
        />
      )}
    </node>
  );
};

/** The edge of a chosen card in a hand with several rows. */
export const chosenEdge = picture({
  ...CARD,
  draw: (pen) =>
    pen.box(2, 2, CARD.width - 4, CARD.height - 4, { radius: 10, edge: moods.amber.fill[1], edgeWidth: 4 }),
});

const light = picture({
  width: 60,
  height: 60,
  insets: 24,
  margin: SOFT_MARGIN * 2,
  draw: (pen) =>
    pen.shadow({ ...shadows.drop, blur: 12, y: 0, color: "rgba(255, 205, 90, .9)" }, () =>
      pen.box(3, 3, 54, 54, { radius: 12, edge: gold[1], edgeWidth: 5 }),
    ),
});

/** Golden light around the cards of the play that has to be beaten. A last line may be short: there, the cloth is seen. */
export const RowLight = (props: Piece) => <Image picture={light} {...props} />;
