/*
 * Checks what surrounds the game at a table: the menu, the cloths, the dialogs at the end of a
 * round, the settings, the seats' frames and clocks, auto-play and a few keys. Before each test a
 * company is started, with ann as the real client and bob and cat as guests, and its helpers bring
 * her to the point needed: seated, dealt cards or in play. From there a test taps the screen,
 * sends a message for a guest or calls a part of the table directly. Lost connections are used to
 * tell what is kept from what was just on the screen.
 */
import { beforeEach, describe, expect, it, vi } from "vitest";
import { ownCloths } from "#bundles/hall/cloths";
import { cloths } from "#bundles/kit/felt";
import { icons } from "#bundles/kit/icons";
import { UserConfig } from "#client/config/user-config";
import { Dialog } from "#client/framework/dialogs/dialog";
import { DialogHelper } from "#client/framework/dialogs/dialog-opener";
import { showMessage } from "#client/framework/dialogs/tell";
import { Toast } from "#client/framework/dialogs/toast";
import { GameSound } from "#client/framework/game-sound";
import { SMessageControllerDelegate } from "#client/messages/s-message-controller-delegate";
import { HallAPI, RoomMatch } from "#client/online/hall-api";
import { LoginAPI } from "#client/online/login-api";
import { Backgrounds } from "#client/table/backgrounds";
import { GameAPI } from "#client/table/game-api";
import { GameTable } from "#client/table/game-table";
import { MoreMenu } from "#client/table/more-menu";
import { Results } from "#client/table/results/results";
import { Seats } from "#client/table/seats";
import { director, keyboard, Label, Sprite, sounds, TouchInput, type Vec2 } from "#engine";
import { NetId, PropNo } from "#protocol/const";
import { TEST_GAMES, TestGame } from "../family";
import { CardPlace } from "../high-card/table";
import { isThere, OWN_CLOCK, startCompany } from "./company";

let company: Awaited<ReturnType<typeof startCompany>>;
let road: (typeof company)["road"];

beforeEach(async () => {
  company = await startCompany();
  road = company.road;
});

/**
 * Returns once ann holds cards, so the round is running when a test goes on.
 */
async function playForGold(): Promise<void> {
  HallAPI.roomMatch(RoomMatch.QUICK, TEST_GAMES, TestGame.HIGH_CARD);
  await road.scene("HighCard");
  await road.clock.until(() => isThere("hand/card0"), "the deal");
}

function touch(point: Vec2): void {
  // Presses a point at once, without the clock moving. That makes it possible to press twice in
  // the same moment or to hit a share of a slider's length.
  const touches = new TouchInput(() => director.scene);
  touches.start(1, point);
  touches.end(1, point);
}

describe("the menu of a table", () => {
  it.each<[string, () => Promise<void>, string[]]>([
    ["a friends' room", () => company.deal(), ["Dismiss", "wanfa", "set", "change"]],
    ["a guest before the first round", () => company.sitDown(), ["quit", "wanfa", "set", "change"]],
    [
      "one with auto-play",
      () => company.deal({ tuo_guan: 1 }),
      ["Dismiss", "wanfa", "set", "tuoguan", "change"],
    ],
    ["a gold room", playForGold, ["quit", "set", "tuoguan"]],
  ])("offers what suits %s, until its button is pressed again", async (_, enter, entries) => {
    await enter();
    await road.tap("right/btn_more");
    const { children } = director.scene!.need("MoreMenu/content");
    // The pointer is part of the menu's drawing and no entry, and inactive entries are ones the
    // player doesn't see.
    const offered = children.filter(({ name, active }) => active && name !== "pointer");
    expect(offered.map(({ name }) => name)).toEqual(entries);

    // A finger that comes down twice has pressed it once.
    const pressAgain = () => touch(director.scene!.need("right/btn_more").worldBox.center);
    // Right after the menu has opened a second press is ignored, so it stays. After 400
    // milliseconds the same press closes it.
    pressAgain();
    expect(DialogHelper.front).not.toBeNull();
    await road.clock.run(400);
    pressAgain();
    expect(DialogHelper.front).toBeNull();
  });

  it("closes when a guest is dealt cards, who can't just go any more", async () => {
    await company.sitDown();
    await road.tap("OperationBtnManager0/ready");
    await road.tap("right/btn_more");
    expect(isThere("MoreMenu/content/quit")).toBe(true);
    // With bob and cat ready too, the cards are dealt. The open menu still offers to quit, which
    // no longer holds, so it has to close.
    for (const friend of [company.bob, company.cat]) friend.say(NetId.C2S_READY);
    await road.text("第 1/");
    expect(DialogHelper.front).toBeNull();
  });

  it("plays for nobody before the cards are there", async () => {
    // Opens the menu anew for each look and closes it again, so the same steps work before and
    // after the deal.
    const isGrey = async () => {
      await road.tap("right/btn_more");
      const { grey } = director.scene!.need("MoreMenu/content/tuoguan/icon", Sprite);
      DialogHelper.closeDialog(MoreMenu);
      await road.clock.run(100);
      return grey;
    };
    await company.sitDown({ tuo_guan: 1 });
    const before = await isGrey();
    for (const friend of [company.bob, company.cat]) friend.say(NetId.C2S_READY);
    await road.tap("OperationBtnManager0/ready");
    await road.text("第 1/");
    expect([before, await isGrey()]).toEqual([true, false]);
  });

  it("leaves the rules of a gold room to a button of their own", async () => {
    await playForGold();
    await road.tap("right/btn_wanfa");
    await road.text("游戏规则");
  });

  it("doesn't lead out of a gold room in the middle of a round; its end does", async () => {
    await playForGold();
    const isGrey = () => director.scene!.need("MoreMenu/content/quit/icon", Sprite).grey;
    await road.tap("right/btn_more");
    expect(isGrey()).toBe(true);
    // A grey entry still answers a tap: it says why she can't leave and doesn't lead anywhere.
    await road.tap("MoreMenu/content/quit");
    await road.text("游戏进行中，不能离开");
    await road.clock.until(() => isThere(OWN_CLOCK), "ann's turn");
    await road.tap("hand/card0");
    await road.clock.until(() => DialogHelper.front, "the result");
    // The key that closes a dialog elsewhere leads to the lobby from the result of a gold room.
    keyboard.pressed.emit("Escape");
    await road.scene("NewHall");
  });

  it("lays a cloth whose name steps back, too, while there is something to read over it", async () => {
    await company.sitDown();
    const grounds = GameTable.instance!.part(Backgrounds);
    // The last child is the cloth laid last. Asking for it anew matters, because changing the
    // cloth puts another node there.
    const name = () => director.scene!.need("Background").children.at(-1)!.need("woven").opacity;
    grounds.showName(false);
    await road.tap("right/btn_more");
    await road.tap("MoreMenu/content/change");
    await road.clock.run(500);
    // The name was hidden on the old cloth, and the one laid afterwards must start hidden as well:
    // opacity 0, and 255 when names are shown again.
    const before = name();
    grounds.showName(true);
    await road.clock.run(500);
    expect([before, name()]).toEqual([0, 255]);
  });

  it("lays another cloth, and the device keeps it", async () => {
    // One colour for each cloth that lies there. An old cloth that hadn't been taken away would
    // appear as a second entry and fail the comparison.
    const titles = () =>
      director.scene!.need("Background").children.map((felt) => felt.need("woven/title", Label).color);
    await company.sitDown();
    const seen = [titles()];
    await road.tap("right/btn_more");
    for (let press = 0; press < 3; press++) {
      await road.tap("MoreMenu/content/change");
      await road.clock.run(500);
      seen.push(titles());
    }
    // The second of three is the first to be shown.
    expect(seen).toEqual([1, 2, 0, 1].map((cloth) => [cloths[cloth]!.colors[2]]));
    // Three presses went from cloth 1 over 2 and 0 back to 1. This one leads to 2, which isn't the
    // first to be shown, so finding it after the lost connection proves that it was kept.
    await road.tap("MoreMenu/content/change");
    await company.drop();
    expect(titles()).toEqual([cloths[2]!.colors[2]]);

    // A cloth of one's own lies above all others.
    const { database } = road.server!;
    // Gives the cloth to the accounts directly in the database, since the server has to find it
    // there before ann can put it on.
    database.run`INSERT INTO goods SELECT uid, ${PropNo.ePropGameBg3}, 2, 1, 0, 0 FROM accounts`;
    HallAPI.setUserSkin([{ name: "cloth", value: PropNo.ePropGameBg3 }]);
    const own = ownCloths.get(PropNo.ePropGameBg3)!.colors[2];
    await road.clock.until(() => titles().join() === String(own), "the own cloth lies on the table");
    await company.drop();
    expect(titles()).toEqual([own]);
    expect(GameTable.instance!.part(Backgrounds).choice).toBeNull();
  });
});

describe("what is open when a round ends", () => {
  // The class names of the dialogs right below the scene, in the order of its children. Nodes
  // without a dialog add nothing.
  const open = () =>
    director.scene!.children.flatMap((node) => node.getComponent(Dialog)?.constructor.name ?? []);

  it("closes, but for the question about a lost connection", async () => {
    await company.play();
    await company.choose("set");
    // An ordinary question of the same class as the one about a lost connection. This one must go
    // when the round ends, so the class alone can't decide what stays.
    void showMessage({ text: "拌禾", leftBtnClick: () => {} });
    await road.clock.run(100);
    expect(open()).toEqual(["GameSetting", "TextDialog"]);
    // The advised card ends the round, and the result replaces both dialogs.
    LoginAPI.sendMsg(...road.server!.advise("ann")!);
    await road.text("继续游戏");
    expect(open()).toEqual(["RoundSummary"]);

    // The connection is lost while the last cards are still being shown.
    road.stopServer();
    await road.text("多次重连失败");
    // The server has stopped and can't announce the end, so the table's own step for it is called
    // directly.
    GameTable.instance!.part(Results).roundEnds();
    await road.clock.run(100);
    expect(open()).toContain("TextDialog");
  });

  it("leaves a vote to its end", async () => {
    await company.play();
    company.bob.say(NetId.C2S_LEAVE_ROOM);
    await road.text("秒之后房间将自动解散");
    // Bob's wish to leave during the round has started a vote. The end of the round must neither
    // close it nor open a summary over it.
    GameTable.instance!.part(Results).roundEnds();
    await road.clock.run(100);
    expect(open()).toEqual(["Dismiss"]);
  });
});

describe("the settings of a table", () => {
  /** A finger pulls a slider as far as this share of its length. */
  const pull = (row: string, share: number) => {
    const slider = director.scene!.need(`GameSetting/content/all/volumes/${row}/slider`);
    // The box starts at the left edge, so a share of 0.8 presses at 80 percent of the width,
    // halfway up the slider.
    const { x, width, center } = slider.worldBox;
    touch({ x: x + share * width, y: center.y });
  };
  const kept = () => {
    // Drops the settings held in memory, so what is read next comes from where the device keeps
    // them.
    UserConfig.forget();
    return UserConfig.getConfig();
  };

  it("are heard at once and kept", async () => {
    await company.sitDown();
    // Music has to play first: the test is about volume 0 stopping it and 0.5 starting it again.
    GameSound.playMusic("res/sounds/dating_mp3", "NewHall");
    await company.choose("set");
    pull("music", 0);
    pull("effects", 0.8);
    expect([kept().musicVoice, sounds.isMusicPlaying]).toEqual([0, false]);
    expect([kept().effectVoice, sounds.effectsVolume]).toEqual([0.8, 0.8]);
    pull("music", 0.5);
    expect([kept().musicVoice, sounds.isMusicPlaying, sounds.musicVolume]).toEqual([0.5, true, 0.5]);
  });

  it("have what the game adds", async () => {
    await company.sitDown();
    const choices = [
      { text: "立体", value: false },
      { text: "平面", value: true },
    ];
    // Set before the dialog is opened, which shows them along with its own rows. The key names the
    // field of the settings that a choice writes to.
    GameTable.instance!.settings = [{ title: "桌面", icon: icons.gear, key: "twoDMode", choices }];
    await company.choose("set");
    await road.tap("平面");
    expect(kept().twoDMode).toBe(true);
  });
});

describe("a seat", () => {
  const frame = () => director.scene!.need("Player0/head/frame", Sprite).picture!.path;
  const wear = (skin: string) => {
    // Ann sits on chair 3 for the server, after bob and cat, and is Player0 on her own screen.
    GameTable.instance!.part(Seats).change(3, { skin });
    const face = director.scene!.need(`${OWN_CLOCK}/face`, Sprite).picture;
    // Just the last part of each path is compared. Without a picture of its own the clock gives
    // undefined.
    return [frame(), face?.path].map((path) => path?.split("/").at(-1));
  };

  it("shows what its player wears, and its own frame and clock for all that makes no sense", async () => {
    await company.sitDown();
    const plain = [frame().split("/").at(-1), undefined];
    expect(wear('{"headk":2203,"clock":2107}')).toEqual(["head_3", "clock_7"]);
    // Nonsense of several kinds: no text, broken JSON, null, numbers that name no picture, a
    // clock's number given as a frame, and a number written as text.
    for (const skin of ["", "{", "null", '{"headk":2200,"clock":0}', '{"headk":2107,"clock":"2107"}']) {
      expect(wear(skin)).toEqual(plain);
      // Puts the real skin on again, so that the next nonsense has something to take away.
      // Otherwise a change that was simply ignored would pass as well.
      wear('{"headk":2203,"clock":2107}');
    }
  });

  it("shows at once what the player puts on at the table", async () => {
    await company.sitDown();
    road.server!.database.run`INSERT INTO goods SELECT uid, ${PropNo.ePropHead1}, 2, 1, 0, 0 FROM accounts`;
    HallAPI.setUserSkin([{ name: "headk", value: PropNo.ePropHead1 }]);
    await road.clock.until(() => frame().endsWith("head_1"), "the new frame");
  });
});

describe("auto-play", () => {
  const covered = () => isThere("TuoGuan");

  it("is chosen in the menu and ended on the cover, which a lost connection doesn't change", async () => {
    await company.deal({ tuo_guan: 1 });
    await company.choose("tuoguan");
    await road.clock.until(covered, "the cover");
    expect(isThere("Player0/tuoguan")).toBe(true);
    await company.drop();
    expect(covered()).toBe(true);
    await road.tap("TuoGuan/btn_cancel");
    // The cover goes when the server has confirmed the end, which takes a moment, so the test
    // waits for it.
    await road.clock.until(() => !covered(), "the hand");
    expect(isThere("Player0/tuoguan")).toBe(false);
  });

  it("has begun for who comes back, also when the connection was lost meanwhile", async () => {
    await company.deal({ tuo_guan: 1 });
    // The client is in the background while the connection is lost and while auto-play begins for
    // all three, one of them ann herself. It has to catch up when it comes to the front.
    director.inBackground = true;
    await company.drop();
    company.bob.say(NetId.C2S_AUTO_OPERATE, { status: 1 });
    GameAPI.autoOperate(true);
    company.cat.say(NetId.C2S_AUTO_OPERATE, { status: 1 });
    await road.clock.run(500);
    director.inBackground = false;
    await road.clock.run(500);
    expect(covered()).toBe(true);
    // With three players the place opposite, 2, stays empty, so the marks are looked for at 0, 1
    // and 3.
    expect([0, 1, 3].map((seat) => isThere(`Player${seat}/tuoguan`))).toEqual([true, true, true]);
  });

  it("stays with those who were too slow more than twice, and says so once a second", async () => {
    await company.play();
    // What the server sends when it won't end ann's auto-play: index 3 is her chair.
    const refuse = () =>
      SMessageControllerDelegate.getInstance().emit(NetId.S2C_AUTO_OPERATE, { index: 3, status: 2 });
    const toasts = vi.spyOn(Toast.prototype, "setData");
    // Two refusals in the same moment give one toast. After a second and a half the next refusal
    // may speak again, which makes two calls.
    refuse();
    refuse();
    await road.clock.run(1500);
    expect(covered()).toBe(true);
    expect(toasts.mock.calls).toEqual([["已托管超过2次，取消托管失败"]]);
    refuse();
    await road.clock.run(100);
    expect(toasts).toHaveBeenCalledTimes(2);
    // The spy sits on the prototype that all toasts share, so it would go on counting in later
    // tests.
    toasts.mockRestore();
  });
});

describe("the Escape key", () => {
  it("closes the dialog in front, and then asks to leave", async () => {
    await company.play();
    await company.choose("set");
    keyboard.pressed.emit("Escape");
    expect(DialogHelper.front).toBeNull();
    // With no dialog left in front, the same key asks to leave. Since a round is running, that
    // starts a vote.
    keyboard.pressed.emit("Escape");
    await road.text("秒之后房间将自动解散");
  });
});

it("plays again for developers what a table has heard", async () => {
  await company.play();
  const press = (key: string) => {
    keyboard.pressed.emit(key);
    return road.clock.run(1000);
  };
  const cards = () => director.scene!.componentsBelow(CardPlace).map(({ code }) => code);
  // Taken before the keys are pressed. After KeyW and KeyR the table is back before the first
  // round, and KeyE plays the messages it has heard, which must lead to the same cards.
  const seen = cards();
  await press("KeyW");
  await press("KeyR");
  await road.text("未开局");
  await press("KeyE");
  await road.text("第 1/2 局");
  expect(cards()).toEqual(seen);
});
