/*
 * Opens dialogs through the shared `DialogHelper` and checks who gets which instance and what
 * closes it, then tries the toast, the spinner and the text dialog one by one. Each test begins on
 * a new stage with a virtual clock, which it advances itself to reach an exact moment of a tween
 * or a time-out. `DialogHelper` is one object for the whole module and outlives these stages, so a
 * dialog has to leave its list when its scene goes.
 */
import loaders from "virtual:bundles";
import { beforeEach, describe, expect, it, vi } from "vitest";
import { bundles, director, Label, type Scene, Sprite } from "#engine";
import type { VirtualClock } from "#engine/core/virtual-clock";
import { startStage } from "#engine/testing";
import { DialogHelper } from "./dialog-opener";
import { KivraDialog } from "./kivra-dialog";
import { Loading } from "./loading";
import { NO_CONNECTION } from "./tell";
import { TextDialog } from "./text-dialog";
import { Toast } from "./toast";

let clock: VirtualClock;
let scene: Scene;

// Some tests register loaders of their own, so the real ones are registered anew each time.
beforeEach(() => {
  ({ clock, scene } = startStage());
  bundles.register(loaders);
});

/**
 * Its bundle exists but holds no such prefab, unlike `Gone` below, whose bundle itself can't be
 * fetched.
 */
class Missing extends KivraDialog {
  static override __path = "prefabs/none";
  static override __bundle = "resources";
}

describe("dialogs", () => {
  it("open once for requests at the same time, and again after they closed", async () => {
    // The second request comes while the first still loads, and is given the promise kept in
    // `#opening`.
    const [first, second] = await Promise.all([
      DialogHelper.getDialogAsync(TextDialog),
      DialogHelper.getDialogAsync(TextDialog),
    ]);
    expect(first).toBe(second);
    expect(scene.children.length).toBe(1);
    first?.close();
    const next = await DialogHelper.getDialogAsync(TextDialog);
    expect(next).not.toBe(first);
    // `close` makes the dialog invalid at once, but its node stays in the scene until the frame
    // ends. Without this step the old node would be counted beside the new one.
    clock.advance(20);
    expect(scene.children.length).toBe(1);
  });

  it("close when a table begins anew, but for those that stay and what passes by itself", async () => {
    const [text, toast, menu] = [
      await DialogHelper.getDialogAsync(TextDialog),
      await DialogHelper.getDialogAsync(Toast),
      await DialogHelper.getDialogAsync(Loading),
    ];
    // The spinner plays the part of a table's menu here. It is in front because its `zOrder` is
    // 100.
    menu!.staysAtReset = true;
    expect(DialogHelper.front).toBe(menu);
    DialogHelper.closeAllDialog();
    expect([text, toast, menu].map((dialog) => dialog!.isValid)).toEqual([false, true, true]);
    menu!.close();
    // The toast is still open, but `front` leaves out whatever passes by itself.
    expect(DialogHelper.front).toBeNull();
  });

  it("that come when the player is elsewhere don't open; what is to be told still is", async () => {
    let arrive = () => {};
    const late = new Promise<void>((resolve) => (arrive = resolve));
    bundles.register({ ...loaders, resources: () => late.then(loaders.resources) });
    // Both requests must be made before the stage changes: `#load` notes the running scene as it
    // is called, and compares it once the prefab has arrived.
    const [text, toast] = [DialogHelper.getDialogAsync(TextDialog), DialogHelper.getDialogAsync(Toast)];
    const next = startStage().scene;
    arrive();
    expect(await text).toBeNull();
    expect((await toast)?.node.parent).toBe(next);
  });

  it("close by exact class, tell who waits, and leave the lists with their scene", async () => {
    // Inherits path and bundle, so only the class differs. `closeDialog` compares constructors,
    // and asking for the subclass must leave a plain `Loading` open.
    class Special extends Loading {}
    const gone = vi.fn();
    const dialog = await DialogHelper.getDialogAsync(Loading);
    dialog!.destroyCb = gone;
    DialogHelper.closeDialog(Special);
    expect(dialog?.isValid).toBe(true);
    // The new stage takes the old scene away without a call of `close`. `destroyCb` hears of it
    // all the same, since it hangs on `onDestroy`; `beforeDestroy` and `afterDestroy` run in
    // `close` alone.
    startStage();
    expect(gone).toHaveBeenCalledOnce();
    expect(DialogHelper.front).toBeNull();
  });

  it("that can't be had are reported, and open nothing", async () => {
    const error = vi.spyOn(console, "error").mockImplementation(() => {});
    expect(await DialogHelper.getDialogAsync(Missing)).toBeNull();
    expect(error.mock.calls[0]?.[0]).toContain("prefabs/none");
    error.mockRestore();
  });

  it("whose files can't be fetched are told to the player, whoever has opened them", async () => {
    const error = vi.spyOn(console, "error").mockImplementation(() => {});
    bundles.register({ ...loaders, gone: () => Promise.reject(new Error("offline")) });
    class Gone extends KivraDialog {
      static override __bundle = "gone";
    }
    await bundles.load(Toast.__bundle);
    expect(await DialogHelper.getDialogAsync(Gone)).toBeNull();
    // `missing` starts the toast without waiting for it, so nothing here can be awaited; running
    // the clock gives it time to open.
    await clock.run(100);
    expect(DialogHelper.find(Toast)?.des.string).toBe(NO_CONNECTION);
    error.mockRestore();
  });
});

describe("the common surfaces", () => {
  it("a second toast takes the place of the first, which rises once, and is seen as long", async () => {
    const toast = (await DialogHelper.getDialogAsync(Toast))!;
    toast.setData("一");
    clock.advance(1200);
    const { y } = toast.node;
    expect(await DialogHelper.getDialogAsync(Toast)).toBe(toast);
    toast.setData("二");
    clock.advance(900);
    // 2100 ms after the first text the toast is still opaque, because the second text began its
    // time again at 1200. The unchanged `y` shows that it did not rise a second time.
    expect([toast.des.string, toast.node.y, toast.node.opacity]).toEqual(["二", y, 255]);
    // Whatever somebody is called, it has room.
    toast.setData("玩家拒绝再来一局".repeat(4));
    expect(toast.node.width).toBeGreaterThan(toast.des.node.width);
    clock.advance(900);
    clock.advance(700);
    expect(toast.isValid).toBe(false);
  });

  it("the spinner counts to a hundred in ten seconds, then calls until it is closed", async () => {
    const loading = (await DialogHelper.getDialogAsync(Loading))!;
    const timeOut = vi.fn(() => {
      // The call in progress is already in `mock.calls`, so this closes the spinner during the
      // second call.
      if (timeOut.mock.calls.length === 2) loading.close();
    });
    loading.setProgress(timeOut);
    // The figure changes every 100 ms. Stopping 50 ms after a change keeps the check clear of the
    // step: after 5050 ms, 50 steps are done.
    clock.advance(5050);
    expect(loading.percent!.need("layout/number", Label).string).toBe("50%)");
    expect(timeOut).not.toHaveBeenCalled();
    // Step 100 still shows a figure; step 101, at 10.1 seconds, is the first to call back.
    clock.advance(5050);
    expect(timeOut).toHaveBeenCalledTimes(1);
    // Left open, the spinner would call about ten times in this second. Closing it ends the tween
    // on its number.
    clock.advance(1000);
    expect(timeOut).toHaveBeenCalledTimes(2);
  });

  it("the spinner tells of a lost connection, still keeps its time, and counts anew in its own words", async () => {
    const loading = (await DialogHelper.getDialogAsync(Loading))!;
    // Joins the visible labels as the player reads them; the number is left out while it is
    // hidden.
    const line = () => {
      const parts = loading.percent!.need("layout").children.filter(({ active }) => active);
      return parts.map((part) => part.need("", Label).string).join("");
    };
    const timeOut = vi.fn();
    loading.setProgress(timeOut);
    clock.advance(5000);
    loading.setProgressNet();
    // The tween goes on counting on the hidden number. At 10000 ms it has reached 100, which calls
    // nobody yet; the next step does.
    clock.advance(5000);
    expect([line(), timeOut.mock.calls.length]).toEqual(["网络重连中...", 0]);
    clock.advance(150);
    expect(timeOut).toHaveBeenCalledOnce();
    // Stops the old tween first, or two counts would write to the same label.
    loading.setProgress(timeOut);
    expect(line()).toBe("游戏正在加载中(0%)");
    clock.advance(1010);
    expect(line()).toBe("游戏正在加载中(10%)");
  });

  it("a text dialog shows the buttons that do something, and leaves closing to them", async () => {
    const dialog = (await DialogHelper.getDialogAsync(TextDialog))!;
    const left = vi.fn();
    dialog.setData({ text: "账号已在其它设备上登录，是否重新登入", leftBtnClick: left });
    const shown = ["left", "right"].map((name) => dialog.node.need(`content/ly/${name}`).active);
    expect(shown).toEqual([true, false]);
    // `DialogBase` sets `closeCb` in `start`, so a frame has to pass before the close button does
    // anything.
    director.frame(0);
    dialog.baseUI.onLeftBtnClick();
    expect(left).toHaveBeenCalledExactlyOnceWith(dialog);
    expect(dialog.isValid).toBe(true);
    dialog.baseUI.onClose();
    expect(dialog.isValid).toBe(false);
  });

  it("a text dialog is as large as its message, of which nothing stays when another one comes", async () => {
    const dialog = (await DialogHelper.getDialogAsync(TextDialog))!;
    const { baseUI: frame } = dialog;
    // All that a message can change in the frame: texts, size and button pictures. Comparing the
    // whole list reveals anything left over from the message before.
    const look = () => [
      ...[frame.title, frame.leftBtnTitle, frame.rightBtnTitle].map((label) => label.string),
      frame.node.width,
      frame.node.height,
      ...["left", "right"].map((name) => frame.node.need(`ly/${name}`, Sprite).picture),
    ];
    const click = () => {};
    dialog.setData({ text: "金币不足", leftBtnClick: click });
    const before = look();
    dialog.setData({
      title: "网络",
      text: "多次重连失败！\n".repeat(50),
      width: 900,
      leftBtnClick: click,
      leftBtnTitle: "返回登陆",
      rightBtnClick: click,
      rightBtnTitle: "继续等待",
      destroys: "left",
    });
    // `before[0]` is the title shown when the data names none.
    expect(look()).not.toContain(before[0]);
    // What the screen has no room for can be scrolled to.
    expect(frame.node.height).toBeLessThan(640);
    expect(dialog.view!.range.y).toBeGreaterThan(500);
    dialog.setData({ text: "金币不足", leftBtnClick: click });
    expect(look()).toEqual(before);
  });

  it("two buttons below a short message leave the corners of the sheet free", async () => {
    const dialog = (await DialogHelper.getDialogAsync(TextDialog))!;
    const click = () => {};
    dialog.setData({ text: "金币不足", leftBtnClick: click, rightBtnClick: click });
    director.frame(0);
    // World boxes share one coordinate system, so the gaps at both sides can be measured directly;
    // the smaller one counts.
    const [sheet, left, right] = ["content", "content/ly/left", "content/ly/right"].map(
      (path) => dialog.node.need(path).worldBox,
    );
    // The fretwork reaches 44 units inwards.
    expect(Math.min(left!.x - sheet!.x, sheet!.right - right!.right)).toBeGreaterThan(44);
  });
});
