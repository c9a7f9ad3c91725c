/*
 * Runs a scene crowded with widgets, a schedule and an endless tween, puts a fresh stage in its
 * place, and expects `isForgotten` to answer true for the old scene.
 */
import { expect, it } from "vitest";
import {
  Button,
  ClipPlayer,
  Component,
  director,
  EditBox,
  instantiateScene,
  Label,
  Layout,
  ListView,
  Mask,
  ProgressBar,
  ref,
  Slider,
  Sprite,
  Toggle,
  tween,
} from "#engine";
import { isForgotten, startStage } from "../testing";

/**
 * Neither the schedule nor the tween ends by itself, so both are still going when the scene is
 * replaced.
 */
class Busy extends Component {
  override start(): void {
    this.schedule(() => {}, 1);
    tween(this.node).by(1, { x: 1 }).forever().start();
  }
}

const full = (
  <scene name="Full" width={1280} height={720}>
    <Layout />
    <node name="piece" width={10} height={10}>
      <Busy />
      <ClipPlayer autoPlay="float" />
      <Mask />
      <Label string="一" />
    </node>
    <node name="row" width={10} height={10}>
      <Sprite />
    </node>
    <node name="inputs" width={10} height={10}>
      <EditBox />
      <Slider handle={ref("../piece")} />
      <Toggle />
      <Button />
      <ProgressBar bar={ref("../row", Sprite)} />
    </node>
    <node name="list" width={10} height={50}>
      <ListView template={ref("../row")} count={9} fill={() => {}} />
    </node>
  </scene>
);

it("a scene leaves nothing behind when another takes its place", async () => {
  const { clock } = startStage();
  // The scene is a local of the callback, so the test itself keeps no variable that holds it.
  const gone = await isForgotten(() => {
    const scene = instantiateScene(full);
    director.runScene(scene);
    // `runScene` takes effect at the next frame; without this the inputs would not be running yet.
    clock.advance(100);
    scene.need("inputs", EditBox).focus();
    scene.need("inputs", Button).interactable = false;
    clock.advance(100);
    startStage();
    return scene;
  });
  expect(gone).toBe(true);
});
