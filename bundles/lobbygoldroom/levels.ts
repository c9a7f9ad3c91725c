/** The sheets of the gold levels: the higher the level, the warmer its colour and the richer what lies on it. */
import coin from "icon:fluent-emoji-flat/coin";
import crown from "icon:fluent-emoji-flat/crown";
import gem from "icon:fluent-emoji-flat/gem-stone";
import seedling from "icon:fluent-emoji-flat/seedling";
import { drawEnamel } from "#bundles/kit/enamel";
import { type Hue, hues, lightPool } from "#bundles/kit/poster";
import { DROP_MARGIN, shadows } from "#bundles/kit/theme";
import { fonts, type Pen, type Picture, picture } from "#engine";
import { LEVEL_NAMES } from "#protocol/const";

export const LEVEL = { width: 226, height: 390 } as const;

const SIGN = 100;
const sign = (svg: string) => (pen: Pen) => pen.svg(svg, 0, 0, SIGN, SIGN);

const LOOKS: readonly [Hue, draw: (pen: Pen) => void][] = [
  [hues.green, sign(seedling)],
  [hues.blue, sign(coin)],
  [hues.violet, (pen) => drawEnamel(pen, "purse", 0, 0, SIGN)],
  [hues.brown, sign(gem)],
  [hues.red, sign(crown)],
];

/** Night over a sheet: its ground keeps less than half of its light, the sign on it a little more. */
const NIGHT = { ground: "rgba(11, 42, 37, .25)", all: "rgba(11, 42, 37, .4)" };

const sheets = (isFar: boolean): readonly Picture[] =>
  LOOKS.map(([hue, draw], i) => {
    const { width, height } = LEVEL;
    const darken = (pen: Pen, fill: string) => isFar && pen.box(0, 0, width, height, { radius: 20, fill });
    return picture({
      width,
      height,
      margin: DROP_MARGIN,
      draw: (pen) => {
        pen.shadow(shadows.drop, () => pen.box(0, 0, width, height, { radius: 20, fill: hue.sheet }));
        lightPool(pen, hue.light, width / 2, 150, 100);
        darken(pen, NIGHT.ground);
        pen.at({ x: (width - SIGN) / 2, y: 96 }, () => draw(pen));
        darken(pen, NIGHT.all);
        pen.box(5, 5, width - 10, height - 10, {
          radius: 16,
          edge: isFar ? "rgba(255, 226, 160, .4)" : "rgba(255, 226, 160, .85)",
        });
        pen.text(LEVEL_NAMES[i]!, width / 2, 56, {
          font: fonts.brush,
          size: 50,
          fill: isFar ? 0xc9c9b4 : 0xfff6df,
          outline: hue.outline,
          outlineWidth: 6,
        });
      },
    });
  });

/** From novice to master. */
export const levelSheets = sheets(false);
/** The same for who has too little gold for them, or too much. */
export const farSheets = sheets(true);
