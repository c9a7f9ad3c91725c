/** The frames that a player can put around their picture: a ring of metal, and what is tied to it. */
import blossom from "icon:fluent-emoji-flat/blossom";
import cherry from "icon:fluent-emoji-flat/cherry-blossom";
import crown from "icon:fluent-emoji-flat/crown";
import dragon from "icon:fluent-emoji-flat/dragon-face";
import fire from "icon:fluent-emoji-flat/fire";
import clover from "icon:fluent-emoji-flat/four-leaf-clover";
import gem from "icon:fluent-emoji-flat/gem-stone";
import star from "icon:fluent-emoji-flat/glowing-star";
import lotus from "icon:fluent-emoji-flat/lotus";
import maple from "icon:fluent-emoji-flat/maple-leaf";
import lantern from "icon:fluent-emoji-flat/red-paper-lantern";
import snow from "icon:fluent-emoji-flat/snowflake";
import { ring } from "#bundles/kit/players";
import { gold } from "#bundles/kit/theme";
import { atlas, type Recipe, type Stop } from "#engine";

const SIZE = 120;
const SILVER = [0xffffff, 0xc9d3dc, 0x7f8d9a];
const JADE = [0xd7ffe9, 0x4fbf98, 0x1c7a5d];
const LACQUER = [0xffd0b0, 0xe2553a, 0x8e1f13];
const LILAC = [0xf1e6ff, 0xa98be0, 0x6a4a9c];

const frame = (metal: readonly Stop[], jewel?: string): Recipe => {
  const plain = ring(SIZE, metal);
  return {
    ...plain,
    margin: 16,
    draw: (pen) => {
      plain.draw(pen);
      if (!jewel) return;
      pen.svg(jewel, SIZE / 2 - 18, SIZE - 26, 36, 36);
      for (const side of [-1, 1])
        pen.circle(SIZE / 2 + side * 29, SIZE - 12, 4.5, { fill: metal, edge: gold[0], edgeWidth: 1 });
    },
  };
};

export default atlas(
  Object.fromEntries(
    [
      frame(gold),
      frame(JADE, clover),
      frame(LACQUER, lantern),
      frame(SILVER, snow),
      frame(LILAC, lotus),
      frame(gold, crown),
      frame(LACQUER, fire),
      frame(JADE, blossom),
      frame(SILVER, gem),
      frame(LILAC, cherry),
      frame(gold, star),
      frame(LACQUER, maple),
      frame(JADE, dragon),
    ].map((recipe, n) => [`head_${n}`, recipe]),
  ),
);
