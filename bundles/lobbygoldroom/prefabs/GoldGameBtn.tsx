/*
 * Draws the card of one game in four colours, made once when the module loads and handed together
 * with the game art to the GoldGameBtn component. Until that component changes it, a card lies on
 * the first sheet with no name on it.
 */
import { Image, Text } from "#bundles/kit/basics";
import { type Hue, hues, lightPool } from "#bundles/kit/poster";
import { DROP_MARGIN, paper, shadows } from "#bundles/kit/theme";
import { GoldGameBtn, type Tier } from "#client/hall/gold-room/gold-game-btn";
import { Question } from "#client/online/question";
import { Button, Label, picture, ref, Sprite } from "#engine";
import { gameArt } from "../game-art";

export const SIZE = { width: 290, height: 232 };
/**
 * Height of the paper strip under the name. Its middle is (54 - 232) / 2 = -89 and the text sits 2
 * above that; the icon, at 23, is 4 below the middle of what remains.
 */
const NAME = 54;

const tier = ({ sheet, light, outline }: Hue): Tier => ({
  ink: outline,
  sheet: picture({
    ...SIZE,
    margin: DROP_MARGIN,
    draw: (pen) => {
      const { width, height } = SIZE;
      pen.shadow(shadows.drop, () => pen.box(0, 0, width, height, { radius: 20, fill: sheet }));
      lightPool(pen, light, width / 2, 104, 92);
      // Clipped to the sheet's radius of 20, or the strip's square lower corners would stick out.
      pen.inside(0, 0, width, height, 20, () => pen.box(0, height - NAME, width, NAME, { fill: paper.fill }));
      pen.box(4, 4, width - 8, height - 8, { radius: 17, edge: "rgba(255, 226, 160, .85)" });
    },
  }),
});

const tiers = [hues.green, hues.red, hues.teal, hues.brown].map(tier);

/** With the space to its neighbours. */
export const ROOM = { width: SIZE.width + 22, height: SIZE.height + 18 };

export default (
  <node name="GoldGameBtn" {...ROOM}>
    <Question />
    <Button onClick="onSelBtn" />
    <GoldGameBtn
      bg={ref("bg", Sprite)}
      tiers={tiers}
      txt_GameName={ref("txt_GameName", Label)}
      icon={ref("icon")}
      icons={gameArt}
    />
    <Image name="bg" picture={tiers[0]!.sheet} />
    <node name="icon" y={NAME / 2 - 4} />
    <Text
      name="txt_GameName"
      y={(NAME - SIZE.height) / 2 + 2}
      width={SIZE.width - 24}
      height={NAME - 8}
      overflow="shrink"
      font="title"
      fontSize={32}
    />
  </node>
);
