/** The sheets of the gold levels: the higher the level, the warmer its colour and the richer what lies on it. */
import coin from "icon:fluent-emoji-flat/coin";
import crown from "icon:fluent-emoji-flat/crown";
import gem from "icon:fluent-emoji-flat/gem-stone";
import moneyBag from "icon:fluent-emoji-flat/money-bag";
import seedling from "icon:fluent-emoji-flat/seedling";
import { type Hue, hues, lightPool } from "#bundles/kit/poster";
import { DROP_MARGIN, shadows } from "#bundles/kit/theme";
import { fonts, type Picture, picture } from "#engine";
import { LEVEL_NAMES } from "#protocol/const";

export const LEVEL = { width: 226, height: 390 } as const;

const LOOKS: readonly [Hue, icon: string][] = [
  [hues.green, seedling],
  [hues.blue, coin],
  [hues.violet, moneyBag],
  [hues.brown, gem],
  [hues.red, crown],
];

/** From novice to master. */
export const levelSheets: readonly Picture[] = LOOKS.map(([hue, icon], i) => {
  const { width, height } = LEVEL;
  return picture({
    width,
    height,
    margin: DROP_MARGIN,
    draw: (pen) => {
      pen.shadow(shadows.drop, () => pen.box(0, 0, width, height, { radius: 20, fill: hue.sheet }));
      lightPool(pen, hue.light, width / 2, 150, 100);
      pen.box(5, 5, width - 10, height - 10, { radius: 16, edge: "rgba(255, 226, 160, .85)" });
      pen.svg(icon, width / 2 - 50, 96, 100, 100);
      pen.text(LEVEL_NAMES[i]!, width / 2, 56, {
        font: fonts.brush,
        size: 50,
        fill: 0xfff6df,
        outline: hue.outline,
        outlineWidth: 6,
      });
    },
  });
});
