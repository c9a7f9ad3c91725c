/*
 * Plays a whole client against a server with the open games and checks what a player in the lobby
 * can read and press. A fresh client is put into the shared `road` before each test and ann gets
 * an account; logging in comes next, since the lobby exists only after it. Time passes through
 * `road.clock`, so waits are given in milliseconds of that clock. Messages of the server are
 * either provoked by what the player does or fed straight to the message delegate with `hear`.
 * What a link or an earlier game would leave behind is written directly into LoginInfo and
 * ClientRecord.
 */
import { afterEach, beforeEach, describe, expect, it, vi } from "vitest";
import { ClientRecord } from "#client/config/client-record";
import { HallNotice } from "#client/hall/marquee/hall-notice";
import { SMessageControllerDelegate } from "#client/messages/s-message-controller-delegate";
import { HallAPI } from "#client/online/hall-api";
import { LoginInfo } from "#client/session/login-info";
import { GameSceneController } from "#client/start/game-scene-controller";
import { director, keyboard, type Node, Toggle, vec } from "#engine";
import { AllGameID, ErrNo, HALL_LASTGAMETAF, type MessageId, NetId } from "#protocol/const";
import { openGames } from "#server/games";
import { startClient } from "./client";
import { purse, skipSignIn, takeGift } from "./gifts";

/**
 * Replaced before each test. The helpers below read it when they are called, so they look at the
 * client of the running test.
 */
let road: Awaited<ReturnType<typeof startClient>>;
beforeEach(async () => {
  road = await startClient({ games: openGames });
  await road.server!.players("ann");
});

/** The buttons that a player sees at a place of the lobby, by their names. */
const buttons = (path: string) =>
  road.inspector
    .find(path)
    .children.filter(({ active }) => active)
    .map(({ name }) => name);
/** A message of the server, out of the blue. */
const hear = (id: MessageId, message: object) => SMessageControllerDelegate.getInstance().emit(id, message);
/**
 * Looks once, at this moment, and accepts a part of a text: "网络" matches both "网络断开，正在重连" and
 * "网络连接失败，请检查您的网络!".
 */
const reads = (text: string) => road.inspector.texts.some((seen) => seen.includes(text));

describe("the lobby", () => {
  it("shows the player, the games, the news and only buttons that lead somewhere; again after a table", async () => {
    await road.logIn("ann");
    for (let visit = 0; visit < 2; visit++) {
      for (const text of ["ann", "3万", "扑克合集", "更多游戏", "欢迎来到"]) await road.text(text);
      const doors = [
        "Shop",
        "HallSetting",
        "Fuli",
        "help",
        "GameRecord",
        "TuiJianGuan",
        "ActivityMain",
        "Share",
      ];
      // toEqual compares order and length too, so one more active button at the doors fails the
      // test just as a missing one does.
      expect(buttons("doors")).toEqual(doors);
      expect([buttons("rooms"), buttons("gifts")]).toEqual([
        ["CreateRoom", "RoomJoin"],
        ["freeGold", "firstGiftPack", "SearchGameGuide"],
      ]);
      // A notice left over from the first visit would make this 2 on the second.
      expect(director.scene!.componentsBelow(HallNotice).length).toBe(1);
      await GameSceneController.toHall();
      await road.clock.run(100);
    }
  });

  it("leads from a poster to the levels of the game that was played last there", async () => {
    await road.logIn("ann");
    await road.tap("扑克合集");
    await road.text("底分");
    // With no last game saved in this test, the poster opens on the levels of this one.
    expect(reads("跑得快十五张")).toBe(true);
    await road.tap("GoldRoomListLayer/top/left/back");
    ClientRecord.saveRecord(HALL_LASTGAMETAF, AllGameID.PDK_15Z);
    // The spy lets the call through and counts from here on, so what the first visit asked for is
    // not part of "exactly once".
    const ask = vi.spyOn(HallAPI, "goldRoomCNF");
    await road.tap("扑克合集");
    expect(ask).toHaveBeenCalledExactlyOnceWith(6, 2);
    ask.mockRestore();
  });

  it("shows the whole tab of a game that is chosen at the edge of the list", async () => {
    await road.logIn("ann");
    await road.tap("rooms/CreateRoom");
    await road.clock.run(500);
    const list = road.inspector.find("CreateRoom/content/games/view");
    // Compares lower edges: a tab that reaches below the view is cut. The upper edge is not looked
    // at.
    const isWhole = ({ worldBox }: Node) => worldBox.y >= list.worldBox.y;
    // The list must be longer than its view. If no tab were cut, `cut` would be undefined and the
    // next line would throw.
    const cut = list.need("content").children.find((tab) => tab.active && !isWhole(tab))!;
    // Presses 5 below the top of the tab, because its centre may already lie outside the view.
    const finger = vec(cut.worldBox.center.x, cut.worldBox.top - 5);
    road.touches.start(9, finger);
    road.touches.end(9, finger);
    await road.clock.run(500);
    expect([cut.need("", Toggle).isChecked, isWhole(cut)]).toEqual([true, true]);
  });

  it("offers the day's sign-in when the player looks at nothing else", async () => {
    await road.logIn("ann");
    await road.tap("GameRecord");
    // Gives the sign-in time to appear while the record is open. It has to wait until the record
    // is closed.
    await road.clock.run(1500);
    expect(reads("每日签到")).toBe(false);
    await road.tap("GameRecord/content/close");
    await road.text("每日签到");
  });

  it("is left by the Escape key, but not while a dialog is on its way out", async () => {
    await road.logIn("ann");
    await road.tap("GameRecord");
    await road.text("这一天没有战绩");
    // No time passes between the three presses, so the second and third come while the dialog is
    // still there. They must not count as leaving the lobby.
    for (let press = 0; press < 3; press++) keyboard.pressed.emit("Escape");
    await road.clock.run(1000);
    expect(director.scene!.name).toBe("NewHall");
    expect(reads("这一天没有战绩")).toBe(false);
    // The sign-in and then the free gold come up once the record is gone. Both have to be closed
    // before Escape can mean the lobby itself.
    await road.tap("Sign/content/close");
    await road.tap("freeGold/content/close");
    await road.clock.run(1000);
    keyboard.pressed.emit("Escape");
    await road.scene("Loading");
  });

  it("says when it has no connection, and takes back what it has said when there is one again", async () => {
    await road.logIn("ann");
    road.stopServer();
    await road.text("网络断开，正在重连");
    await road.tap("doors/GameRecord");
    await road.text("网络连接失败，请检查您的网络!");
    road.restartServer();
    await road.clock.until(() => !reads("网络"), "nothing about the network is to be read");
  });

  it("tells why the server is gone", async () => {
    await road.logIn("ann");
    road.stopServer();
    await road.text("服务器维护，稍后就回来");
  });

  it("asks until it is answered: for the news, the day's sign-in, and who has brought the player", async () => {
    await road.server!.players("bob");
    LoginInfo.invitedByID = 100_001;
    await road.logIn("bob");
    // Cut off right after the login, so the requests of the lobby stay unanswered. The three texts
    // below can then appear only if the client goes on asking after the restart.
    road.stopServer();
    await road.clock.run(2000);
    expect(reads("欢迎来到")).toBe(false);
    road.restartServer();
    for (const text of ["绑定成功", "欢迎来到", "每日签到"]) await road.text(text);
  });

  it("follows a link to a friend's room, also over a lost connection, and goes on when there is none", async () => {
    // Set before the login, as a link would do it. No room has this number, so the answer is
    // "房间不存在", and the lobby must still be usable afterwards.
    LoginInfo.wx_roomid = 123456;
    await road.logIn("ann");
    road.stopServer();
    await road.clock.run(2000);
    road.restartServer();
    await road.text("房间不存在");
    await skipSignIn(road);
    await road.tap("GameRecord");
    await road.text("这一天没有战绩");
  });
});

describe("gold that is bought", () => {
  let match: ReturnType<typeof vi.spyOn>;
  beforeEach(async () => {
    await road.logIn("ann");
    await skipSignIn(road);
    // Replaced by a function that does nothing: the calls are counted, but no match is really
    // asked for.
    match = vi.spyOn(HallAPI, "roomMatch").mockReturnValue();
    // A last game is needed so that there is something to start. With PDK the call is [-1, 6, 1],
    // as the next test shows.
    ClientRecord.saveRecord(HALL_LASTGAMETAF, AllGameID.PDK);
  });
  afterEach(() => match.mockRestore());

  it("starts no game, also when its answer finds the shop closed", async () => {
    await road.tap("Shop");
    await road.tap("Shop/content/shelf2/cards/10001");
    await road.tap("TextDialog/content/ly/left");
    // Closed straight after the purchase is confirmed, so that the answer finds no shop.
    await road.tap("Shop/content/close");
    await takeGift(road);
    expect(match).not.toHaveBeenCalled();
  });

  it("leads to the match for which it was offered, also over a lost connection", async () => {
    const products = [{ product_id: 10_001, price: 10, num: 10_000 }];
    // Changes only what the client believes. The server still has the 30,000 that the lobby shows
    // as "3万".
    LoginInfo.userData!.gold = 0;
    hear(NetId.S2C_POPUP_FOR_RELIEF, { items: ["pay_products"], products });
    await road.text("【10钻石】");
    // The line is cut before the offer is accepted, so the purchase must outlast the break and the
    // match has to wait for it.
    road.stopServer();
    await road.tap("TextDialog/content/ly/left");
    road.restartServer();
    await road.clock.until(() => match.mock.calls.length, "the match");
    // 30,000 and the 10,000 bought make 40,000, and the price of 10 leaves 90. Paying twice or
    // matching twice would show here.
    expect([purse(), match.mock.calls]).toEqual([[40_000, 90], [[-1, 6, 1]]]);
  });
});

describe("the server", () => {
  beforeEach(() => road.logIn("ann"));

  // Each row gives the code, whether the message is shown, and the arguments of the match asked
  // for after the left button, or null where no button is pressed.
  it.each([
    ["that a table is looked for", ErrNo.OK, true, null],
    ["nothing new to who waits already", ErrNo.IN_LIST_MATCH, false, null],
    ["that there is too little gold", ErrNo.GOLD_NOT_ENOUGH, true, null],
    ["what is wrong, and offers the last game again", ErrNo.OTHER, true, [-1, 6, 1]],
  ])("tells a player who wants a match %s", async (_, code, told, asked) => {
    const match = vi.spyOn(HallAPI, "roomMatch").mockReturnValue();
    ClientRecord.saveRecord(HALL_LASTGAMETAF, AllGameID.PDK);
    hear(NetId.S2C_ROOM_MATCH, { code, msg: "匹配的消息" });
    await road.clock.run(300);
    expect(reads("匹配的消息")).toBe(told);
    if (asked) await road.tap("TextDialog/content/ly/left");
    // For the rows with null this also proves that the client doesn't ask for a match by itself.
    expect(match.mock.calls).toEqual(asked ? [asked] : []);
    match.mockRestore();
  });

  it("asks the player, and hears the answer", async () => {
    const answer = vi.spyOn(HallAPI, "serverAsk").mockReturnValue();
    hear(NetId.S2C_SERVER_ASK, { id: 7, opt_id: "x", opt: [1, 2], msg: "继续吗？" });
    await road.text("继续吗？");
    await road.tap("TextDialog/content/ly/right");
    // The right button stands for the second entry of `opt`, here 2. `id` and `opt_id` go back as
    // they came.
    expect(answer).toHaveBeenCalledExactlyOnceWith({ id: 7, opt: 2, opt_id: "x" });
    answer.mockRestore();
  });

  it("sends the player back to the launch screen before it closes", async () => {
    // This message isn't put to the player as a question: the dialog has a text of its own, and
    // its left button leads to the launch screen.
    hear(NetId.S2C_SERVER_ASK, { id: 7, opt_id: "x", opt: [1], msg: "服务器即将维护，请稍后" });
    await road.text("连接异常，请重新登录");
    await road.tap("TextDialog/content/ly/left");
    await road.scene("Loading");
  });
});
