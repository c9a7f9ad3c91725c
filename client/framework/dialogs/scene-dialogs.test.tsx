/*
 * Enters a scene that lists two prefabs in `SceneDialogs` and opens them through `DialogHelper` by
 * class. The classes name no prefab of their own, so what opens comes from the scene's list.
 */
import { beforeEach, describe, expect, it } from "vitest";
import { director, instantiateScene, type Prefab } from "#engine";
import { startStage } from "#engine/testing";
import { Dialog } from "./dialog";
import { DialogHelper } from "./dialog-opener";
import { SceneDialogs } from "./scene-dialogs";

class RoundSummary extends Dialog {}
/**
 * `isA` follows the prototype chain, so a request for `RoundSummary` finds the prefab that carries
 * this subclass.
 */
class PenghuRoundSummary extends RoundSummary {}
class Menu extends Dialog {}

const result = (
  <node name="RoundSummary">
    <PenghuRoundSummary />
  </node>
);
const menu = (
  <node name="MoreMenu">
    <Menu />
  </node>
);

function enter(scene: Prefab): void {
  director.runScene(instantiateScene(scene));
  director.frame(0);
}

beforeEach(() => {
  startStage();
  enter(
    <scene name="PHZ" width={1280} height={720}>
      <SceneDialogs prefabs={[result, menu]} />
    </scene>,
  );
});

describe("a scene's own dialogs", () => {
  it("are opened by their class or by what it is built on, at once or later", async () => {
    const opened = DialogHelper.getDialog(RoundSummary);
    expect(opened).toBeInstanceOf(PenghuRoundSummary);
    expect(DialogHelper.getDialog(PenghuRoundSummary)).toBe(opened);
    expect(await DialogHelper.getDialogAsync(RoundSummary)).toBeInstanceOf(PenghuRoundSummary);
    // The class of the component decides, whatever the node is called.
    expect(DialogHelper.getDialog(Menu)!.node.name).toBe("MoreMenu");
  });

  it("are nobody else's", () => {
    // Without a `SceneDialogs` on the running scene the list is empty, and the lookup falls
    // through to the bundle.
    enter(<scene name="MJ" width={1280} height={720} />);
    expect(DialogHelper.getDialog(RoundSummary)).toBeNull();
  });
});
