import { beforeEach, describe, expect, it } from "vitest";
import { Button, director, instantiateScene, type Prefab } from "#engine";
import { startStage } from "#engine/testing";
import { ButtonPopUp } from "./button-pop-up";
import { Dialog } from "./dialog";
import { DialogHelper } from "./dialog-opener";
import { SceneDialogs } from "./scene-dialogs";

class RoundSummary extends Dialog {}
class PenghuRoundSummary extends RoundSummary {}
class Menu extends Dialog {
  override zOrder = 3;
}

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
      <node name="menu">
        <Button onClick="onClick" />
        <ButtonPopUp prefab={menu} />
      </node>
    </scene>,
  );
});

describe("a scene's own dialogs", () => {
  it("are opened by their class or by what it is built on, at once or later", async () => {
    const opened = DialogHelper.getDialog(RoundSummary);
    expect(opened).toBeInstanceOf(PenghuRoundSummary);
    expect(DialogHelper.getDialog(PenghuRoundSummary)).toBe(opened);
    expect(await DialogHelper.getDialogAsync(RoundSummary)).toBeInstanceOf(PenghuRoundSummary);
    expect(DialogHelper.getDialog(Menu)!.node.name).toBe("MoreMenu");
  });

  it("are nobody else's", () => {
    enter(<scene name="MJ" width={1280} height={720} />);
    expect(DialogHelper.getDialog(RoundSummary)).toBeNull();
  });
});

describe("a button with a dialog", () => {
  it("opens a new one each time, among those that a table's reset closes", () => {
    const button = director.scene!.need("menu", Button);
    button.click();
    button.click();
    const menus = director.scene!.children.filter(({ name }) => name === "MoreMenu");
    expect(menus.map(({ zIndex }) => zIndex)).toEqual([3, 3]);
    DialogHelper.closeAllDialog();
    expect(menus.some(({ isValid }) => isValid)).toBe(false);
  });
});
