/** The icons that many screens share. One that only a single prefab needs is imported there. */
import coin from "icon:fluent-emoji-flat/coin";
import gem from "icon:fluent-emoji-flat/gem-stone";
import { type Picture, picture } from "#engine";
import { charm } from "./charms";
import { enamel } from "./enamel";

/** An icon as a picture, for the box that it will fill. */
export const iconPicture = (svg: string, size = 48): Picture =>
  picture({ width: size, height: size, draw: (pen) => pen.svg(svg, 0, 0, size, size) });

/** Whoever gives up waves it. */
const whiteFlag = picture({
  width: 48,
  height: 48,
  draw: (pen) => {
    pen.box(9, 5, 4, 39, { radius: 2, fill: 0xb97f2d });
    pen.path("M13 8C21 3 28 13 41 8V27C28 32 21 22 13 27Z", { fill: 0xfff6df, edge: 0xd8b36a, height: 48 });
  },
});

export const icons = {
  coin: iconPicture(coin),
  envelope: enamel("letter"),
  gear: enamel("gear"),
  gem: iconPicture(gem),
  headphone: enamel("headphones"),
  incense: picture(charm("shaoxiang", 48)),
  microphone: enamel("microphone"),
  page: enamel("page"),
  speech: enamel("speech"),
  whiteFlag,
  wrench: enamel("wrench"),
} as const;
