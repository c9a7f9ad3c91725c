/*
 * Checks that renewing a bundle swaps open dialogs and the running scene for their new prefabs.
 * Each test registers a bundle, opens a dialog, renews the bundle and moves the clock on by 200
 * ms, past the 100 ms for which saves are gathered. Node names tell which version of a prefab is
 * showing.
 */
import { expect, it, vi } from "vitest";
import { bundles, director, type Prefab } from "#engine";
import { startStage } from "#engine/testing";
import { Dialog } from "../framework/dialogs/dialog";
import { DialogHelper } from "../framework/dialogs/dialog-opener";
import { DrawnDialog } from "../framework/dialogs/drawn-dialog";
import { showSavedPrefabs } from "./saved-prefabs";

class Letter extends Dialog {
  static override __path = "Letter";
  static override __bundle = "post";

  text = "";

  override setData(text: string): this {
    this.text = text;
    return this;
  }
}

class Postcard extends DrawnDialog<string> {
  static override __path = "Postcard";
  static override __bundle = "cards";
}

const letter = (paper: string) => (
  <node name={paper}>
    <Letter />
  </node>
);
const hall = (name: string) => (
  <scene name="Hall" width={1334} height={750}>
    <node name={name} />
  </scene>
);
/**
 * The same object in every set of files, so a renewal finds it unchanged and passes it over.
 */
const other = <node name="other" />;
const files = (paper: Prefab, scene: Prefab) => ({
  modules: {
    "Letter.tsx": { default: paper },
    "scenes/Hall.tsx": { default: scene },
    "o.ts": { default: other },
  },
  svgs: {},
  files: {},
});

// Must come before the first dialog opens, since only dialogs created through the wrapped opener
// are remembered. It runs once for both tests, as another call would wrap the opener again.
showSavedPrefabs();

it("shows saved prefabs at once: dialogs keep their data and who waits for them, the scene begins anew", async () => {
  const { clock } = startStage();
  const [first, white] = [hall("first"), letter("white")];
  bundles.register({ post: async () => ({ default: files(white, first) }) });
  const dialog = await DialogHelper.getDialogAsync(Letter);
  const gone = vi.fn();
  dialog!.setData("你好").destroyCb = gone;

  // Hands in the same prefab objects, so nothing counts as saved and the open dialog stays.
  await bundles.renew("post", files(white, first));
  clock.advance(200);
  expect(DialogHelper.find(Letter)).toBe(dialog);

  await bundles.renew("post", files(letter("yellow"), first));
  clock.advance(200);
  const again = DialogHelper.find(Letter);
  // The callback moved to the new dialog before the old one was destroyed, hence no call yet.
  expect([again?.node.name, again?.text, gone.mock.calls.length]).toEqual(["yellow", "你好", 0]);
  expect(director.scene?.children.length).toBe(1);

  // The running scene is matched by name, so it needs that of the prefab to be replaced.
  director.scene!.name = "Hall";
  await bundles.renew("post", files(letter("blue"), hall("second")));
  clock.advance(200);
  // Dialogs open again after the new scene runs, which puts "blue" behind "second" in the list.
  expect(director.scene?.children.map(({ name }) => name)).toEqual(["second", "blue"]);
  DialogHelper.closeAllDialog();
  clock.advance(20);
  expect(gone).toHaveBeenCalledOnce();
});

it("a dialog that is drawn from facts shows them again", async () => {
  const { clock } = startStage();
  const postcard = (stamp: string) => ({
    modules: {
      "Postcard.tsx": {
        default: (
          <node name="Postcard">
            <Postcard draw={(text) => <node name={`${stamp}: ${text}`} />} />
          </node>
        ),
      },
    },
    svgs: {},
    files: {},
  });
  bundles.register({ cards: async () => ({ default: postcard("red") }) });
  // `show` records the facts, not data, so the renewed dialog gets them through `show` and draws
  // them with its own `draw`.
  (await DialogHelper.getDialogAsync(Postcard))!.show("你好");

  await bundles.renew("cards", postcard("green"));
  clock.advance(200);
  expect(DialogHelper.find(Postcard)?.node.children.map(({ name }) => name)).toEqual(["green: 你好"]);
});
