/*
 * Builds a bundle from a prefab and a bare picture, and checks which pictures are collected. Each
 * picture has a width of its own, by which the result tells them apart.
 */
import { expect, it } from "vitest";
import { Bundle } from "../assets/bundles";
import { atlas, type Picture, picture } from "../pictures/picture";
import { Sprite } from "../widgets/sprite";
import { Widget } from "../widgets/widget";
import { picturesOf } from "./bundle-pictures";

const recipe = (width: number) => ({ width, height: 10, draw: () => {} });

class Medal extends Widget {
  places: readonly { mark: Picture }[] = [];
  icons: Readonly<Record<string, unknown>> = {};
}

it("finds what the prefabs of a bundle show now or may show later", () => {
  const icons = atlas({ coin: recipe(1) });
  // Used twice below, as a child and among the icons, yet its picture must come out once.
  const row = (
    <node>
      <Sprite picture={picture(recipe(2))} />
    </node>
  );
  const prefab = (
    <node>
      <Medal
        places={[{ mark: picture(recipe(3)) }, { mark: picture(recipe(4)) }]}
        icons={{ ...icons, row }}
      />
      {row}
    </node>
  );
  // The picture of width 5 belongs to no prefab, so it must be left out.
  const modules = { "Medal.tsx": { default: prefab }, "other.ts": { default: picture(recipe(5)) } };
  const found = picturesOf(new Bundle("hall", { modules, svgs: {}, files: {} }));
  expect([...found].map(({ width }) => width).sort()).toEqual([1, 2, 3, 4]);
});
