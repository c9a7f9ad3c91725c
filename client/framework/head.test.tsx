import { beforeEach, expect, it } from "vitest";
import { instantiate, type Picture, picture, ref, type Scene, Sprite } from "#engine";
import { startStage } from "#engine/testing";
import { Head } from "./head";

const nobody: Picture = picture({ width: 8, height: 8, draw: () => {} });
const somebody: Picture = picture({ width: 8, height: 8, draw: () => {} });

let scene: Scene;

beforeEach(() => {
  ({ scene } = startStage());
});

it("a copied place at a table does not show who sat on the old one", () => {
  const prefab = (
    <node>
      <Head spHead={ref("picture", Sprite)} />
      <node name="picture">
        <Sprite picture={nobody} />
      </node>
    </node>
  );
  const first = scene.addChild(instantiate(prefab));
  first.need("picture", Sprite).picture = somebody;
  const second = scene.addChild(instantiate(first));
  const shown = second.need("picture", Sprite);
  expect(shown.picture).toBe(nobody);

  second.need("", Head).headUrl = "";
  expect(shown.picture).toBe(nobody);
  expect(first.need("picture", Sprite).picture).toBe(somebody);
});
