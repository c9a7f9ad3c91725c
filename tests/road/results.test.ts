/*
 * Plays whole rounds of the test game and checks what the player is shown when a round or match
 * ends. Ann acts through the client; her opponent is bob in a friends' room and a bot in a match
 * for gold. Stacked cards decide who wins, and the database is changed directly to bring her gold
 * near a limit. Many tests cut the connection at some point and expect the same result, offer or
 * button afterwards. The order matters there: cards and gold have to be set before the play that
 * depends on them.
 */
import { beforeEach, describe, expect, it, vi } from "vitest";
import { HostConfig } from "#client/config/host-config";
import { SMessageController } from "#client/messages/s-message-controller";
import { HallAPI, RoomMatch } from "#client/online/hall-api";
import { LoginAPI } from "#client/online/login-api";
import { browser, runOn } from "#client/platform/platform";
import { GameTable } from "#client/table/game-table";
import { Results } from "#client/table/results/results";
import { Seats } from "#client/table/seats";
import { director } from "#engine";
import { NetId } from "#protocol/const";
import type { Guest } from "#server/testing/guest";
import { TEST_GAMES, TestGame } from "../family";
import { startClient } from "./client";

let road: Awaited<ReturnType<typeof startClient>>;
let bob: Guest;

/**
 * A node that is missing counts as hidden, so this can be polled before the scene has built it.
 */
const shown = (path: string) => !!director.scene!.find(path)?.activeInHierarchy;
/**
 * In the order in which the seats were filled in, which puts the player's own score first in the
 * tests that rely on it.
 */
const scores = () => [...GameTable.instance!.part(Seats).playerData.values()].map(({ score }) => score);
/** What the player reads of the result. */
const result = () => {
  const { texts } = road.inspector;
  // Whatever stands before the verdict belongs to the table and is cut off. The verdict must be on
  // screen: without one findIndex gives -1, and slice(-1) would return just the last text.
  return texts.slice(texts.findIndex((text) => /胜利|惜败/.test(text))).filter(Boolean);
};

/** Ann plays a card as soon as it's her turn. */
async function play(): Promise<void> {
  // The turn mark comes before the tap because a card touched too early would not be played.
  await road.clock.until(() => shown("Player0/turn"), "Ann's turn");
  await road.tap("hand/card0");
}

/** The connection is lost, and made again. */
async function drop(): Promise<void> {
  SMessageController.getInstance().socket!.close();
  // Three seconds are enough for the client to connect again by itself and be told the state of
  // its table.
  await road.clock.run(3000);
}

beforeEach(async () => {
  road = await startClient();
  // Bob is created first, so he has the lower number and Ann the next. Ann is not kept as a guest,
  // as the client plays for her.
  [bob] = (await road.server!.players("bob", "ann")) as [Guest, Guest];
  await road.logIn("ann");
});

describe("a match among friends", () => {
  it("shows each round and then the match, also to who comes back, and goes on with the same company", async () => {
    let copied = "";
    // Everything but the clipboard stays as in the browser. The assignment doubles as the answer:
    // a text that isn't empty gives true, which stands for success.
    runOn({ ...browser, setClipboardText: async (text) => !!(copied = text) });
    const room = await road.server!.openRoom([bob], { count_limit: 2, total_ju: 2 });
    // Ann wins both rounds.
    for (const _ of "ab") road.server!.stack(2, 3, 4, 0x3b, 0x3c, 0x3d);
    LoginAPI.joinRoom(room);
    await road.scene("HighCard");
    bob.playAlone();
    await road.tap("OperationBtnManager0/ready");
    await play();
    // A tap on the table leads to the result at once.
    await road.tap("gains");
    await road.clock.run(100);
    expect(road.inspector.texts).toContain("比大小 · 第1局");
    // The result is given a second to finish appearing, since it is compared word for word with
    // what is shown after the reconnection.
    await road.clock.run(1000);
    const first = result();
    // The result leads on, and nothing covers the table behind it.
    expect(shown("OperationBtnManager0/ready")).toBe(false);
    await drop();
    // The scores are compared as well, because coming back must not book the round twice: it would
    // then read 2 and -2.
    expect([result(), scores()]).toEqual([first, [1, -1]]);

    await road.tap("btncontinue");
    await road.text("第 2/2 局");
    await play();
    await road.tap("btncontinue");
    await road.text("大赢家");
    // Her own row is marked as hers, and no other is.
    expect(road.inspector.texts.filter((text) => text === "我")).toHaveLength(1);
    await road.tap("copy");
    await road.text("战绩已复制");
    // The device's own time, wherever it is.
    const midnight = new Date("2027-01-01T00:00Z").toLocaleString("sv").slice(0, "2027-01-01 00:00".length);
    // Two rounds at one point each make 2 and -2. The empty last entry makes the text end with a
    // line break.
    expect(copied).toBe(
      [
        HostConfig.s_gameNameMap[HostConfig.s_gameName],
        midnight,
        `比大小-2人 房号:${room} 2局`,
        "======玩家战绩======",
        "昵称:bob",
        "ID:100001",
        "积分:-2",
        "-".repeat(29),
        "昵称:ann",
        "ID:100002",
        "积分:2",
        "-".repeat(29),
        "",
      ].join("\n"),
    );
    // Now the connection is lost over the match result. The way back leads through the button for
    // it rather than straight to the table.
    await drop();
    await road.text("查看战绩");
    await road.tap("btncontinue");
    await road.text("大赢家");
    // The server has forgotten the room by now, and is even another one, but she still reads.
    await road.clock.run(60_000);
    road.stopServer();
    road.restartServer();
    // The restarted server knows bob's account but has no connection to him, so he has to log in
    // again before an invitation can reach him.
    bob = road.server!.guest("bob");
    await bob.logIn();
    await road.clock.run(3000);
    await road.tap("again");
    await road.text("未开局");
    // Playing again opens a new room, and the friend from the last match is invited without Ann
    // choosing anybody.
    expect(bob.last(NetId.S2C_INVITE_JOIN_ROOM)).toMatchObject({ nickname: "ann" });
  });
});

it("who loses the connection while points rise from the seats can tap at once when they are back", async () => {
  const room = await road.server!.openRoom([bob], { count_limit: 2, total_ju: 2 });
  LoginAPI.joinRoom(room);
  await road.scene("HighCard");
  bob.playAlone();
  await road.tap("OperationBtnManager0/ready");
  await play();
  await road.clock.until(() => shown("gains"), "the points");
  // The loss is timed to fall into the movement of the points. If that were left unfinished, the
  // button would not lead on afterwards.
  SMessageController.getInstance().socket!.close();
  await road.clock.until(() => !shown("gains"), "the points are gone", 700);
  await road.tap("btncontinue");
  await road.text("第 2/2 局");
});

describe("a match for gold", () => {
  /** Alone with bots. */
  async function sitDown(): Promise<void> {
    HallAPI.roomMatch(RoomMatch.QUICK, TEST_GAMES, TestGame.HIGH_CARD);
    await road.scene("HighCard");
    await play();
    await road.text("继续游戏");
    await road.clock.run(1000);
  }

  it.each(["at the table", "in a pocket"])(
    "counts for nothing when the server ends meanwhile, as the lobby tells, %s",
    async (place) => {
      HallAPI.roomMatch(RoomMatch.QUICK, TEST_GAMES, TestGame.HIGH_CARD);
      await road.scene("HighCard");
      // The server must have begun the round, or there would be nothing to call off. Before she is
      // seated there is no table yet, hence the optional access.
      await road.clock.until(() => road.server!.tableOf("ann")?.playing, "the round begins");
      director.inBackground = place === "in a pocket";
      road.stopServer();
      road.restartServer();
      if (director.inBackground) {
        // There it's connected again, and once more, before somebody reads it.
        await road.clock.run(10_000);
        // By now the first reconnection has brought the news that the round doesn't count. A
        // second one must not lose it before the player looks at the screen again.
        SMessageController.getInstance().socket!.close();
        await road.clock.run(10_000);
        director.inBackground = false;
      }
      await road.scene("NewHall");
      await road.text("服务器重启了，刚才的一局不算，金币不变");
    },
  );

  it("is followed by the next one, until the player leaves", async () => {
    // She has hardly more than her level takes.
    road.server!.database.run`UPDATE accounts SET gold = 10010 WHERE account = 'ann'`;
    // Here Ann is dealt to first, so the low cards are hers and she loses. In the friends' match
    // the same deck made her win, as bob sat first.
    road.server!.stack(2, 3, 4, 0x3b, 0x3c, 0x3d);
    await sitDown();
    expect(result()).toEqual(expect.arrayContaining(["惜败", "金币 9960", "−50"]));
    // With what is left she can't stay there. On another device she is offered the same.
    await road.clock.until(() => shown("HappyPack/content"), "the offer");
    // Scenes are told apart by name. Under another one, the client that comes back no longer finds
    // itself at this table, just like a device that has not opened it.
    director.scene!.name = "elsewhere";
    await drop();
    await road.tap("HappyPack/content/close");
    // Calls still go through to the server. The spy is set only now, so it doesn't count the match
    // that brought her here.
    const asked = vi.spyOn(HallAPI, "roomMatch");
    // With 5 left she can lose no more than that: the result says −5 and not −50, and her gold
    // stops at 0.
    road.server!.database.run`UPDATE accounts SET gold = 5 WHERE account = 'ann'`;
    road.server!.stack(2, 3, 4, 0x3b, 0x3c, 0x3d);
    await road.tap("btncontinue");
    await play();
    await road.text("继续游戏");
    await road.clock.run(1000);
    expect(result()).toEqual(expect.arrayContaining(["惜败", "金币 0", "−5", "破产"]));
    await road.tap("ReliefFund/content/close");
    await road.tap("btncontinue");
    // The two ways on differ. After the pack was offered the client asks with AFTER_PACK, and
    // after the relief with NEXT.
    expect(asked.mock.calls).toEqual([[RoomMatch.AFTER_PACK], [RoomMatch.NEXT]]);
    asked.mockRestore();
    // The next match would begin in a moment.
    await road.tap("btnquit");
    await road.scene("NewHall");
    // Long enough for a next match to have begun, had leaving not called it off.
    await road.clock.run(10_000);
    expect(director.scene!.name).toBe("NewHall");
  });

  it("leads to the login, and into no lobby without a connection, who gives up waiting for it and leaves at once", async () => {
    await sitDown();
    road.stopServer();
    // The client has given up by itself here, so closing the message leaves her at the table
    // without a connection.
    await road.text("多次重连失败");
    await road.tap("TextDialog/content/close");
    road.inspector.tap("btnquit");
    await road.clock.run(1000);
    // Without a server the lobby would have nothing to show, so the way out ends at the login.
    expect(director.scene!.name).toBe("Loading");
  });

  describe("that leaves the player neither the gold for their level nor hardly any other", () => {
    beforeEach(async () => {
      road.server!.stack(2, 3, 4, 0x3b, 0x3c, 0x3d);
      HallAPI.roomMatch(RoomMatch.QUICK, TEST_GAMES, TestGame.HIGH_CARD);
      await road.scene("HighCard");
      await road.clock.until(() => shown("Player0/turn"), "Ann's turn");
      // Changed only when she is already seated, so the level was chosen by the gold she had
      // before. The loss then leaves her short for that level and for nearly everything else.
      road.server!.database.run`UPDATE accounts SET gold = 55 WHERE account = 'ann'`;
      await play();
      await road.text("继续游戏");
    });

    it("is followed by all that they are offered, and then by the next one, however soon they go on", async () => {
      const asked = vi.spyOn(HallAPI, "roomMatch");
      // The first tap on the button brings the offers, one after the other, and asks for no match.
      // Only when both are closed does a second tap ask, and then once.
      await road.tap("btncontinue");
      for (const offer of ["HappyPack", "ReliefFund"]) await road.tap(`${offer}/content/close`);
      expect(asked).not.toHaveBeenCalled();
      await road.tap("btncontinue");
      expect(asked).toHaveBeenCalledOnce();
      asked.mockRestore();
    });

    it("has no more offers over the next one's cards, which may come by themselves", async () => {
      await road.clock.until(() => shown("HappyPack/content"), "the first offer");
      // As when gold for it has been paid.
      HallAPI.roomMatch(RoomMatch.NEXT);
      await road.clock.until(() => shown("Player0/turn"), "Ann's turn");
      // The second offer would have followed the first. A second into the new round, with cards to
      // play, it must not have come up.
      await road.clock.run(1000);
      expect(road.inspector.texts).not.toContain("领取救济");
    });
  });

  it("is not covered by what was offered in the lobby: that waits until the round is over", async () => {
    // Little enough to be offered relief, but still enough to be given a table.
    road.server!.database.run`UPDATE accounts SET gold = 500 WHERE account = 'ann'`;
    HallAPI.roomMatch(RoomMatch.QUICK, TEST_GAMES, TestGame.HIGH_CARD);
    await road.scene("HighCard");
    await road.clock.until(() => shown("Player0/turn"), "Ann's turn");
    // She has left the lobby before the answers could reach her there.
    HallAPI.enterHall();
    HallAPI.daily(3);
    // The answers have arrived during the round, and the offer they lead to has to wait.
    await road.clock.run(1000);
    expect(road.inspector.texts).not.toContain("领取救济");
    road.server!.stack(2, 3, 4, 0x3b, 0x3c, 0x3d);
    await play();
    await road.text("继续游戏");
    await road.clock.run(1000);
    // The result comes first: a second after the round's end the offer is still held back, and the
    // next line waits for it to appear.
    expect(road.inspector.texts).not.toContain("领取救济");
    await road.text("领取救济");
    // What she gets is at her seat at once.
    const [before] = scores();
    await road.tap("ReliefFund/content/get");
    await road.clock.until(() => scores()[0]! > before!, "the gold at her seat");
  });

  it("offers the loss back once, also to who comes back", async () => {
    road.server!.stack(2, 3, 4, 0x3b, 0x3c, 0x3d);
    await sitDown();
    await drop();
    await road.text("本局免输");
    await road.tap("buttons/offer");
    // The offer is confirmed here, and the award is acknowledged after it.
    await road.tap("TextDialog/content/ly/left");
    await road.tap("GetAward/content/sure");
    await drop();
    await road.text("继续游戏");
    // Once accepted, the offer must not come back with the table's state. The button to go on
    // shows that the result itself is there.
    expect(road.inspector.texts).not.toContain("本局免输");
  });

  it("offers the loss back no longer to who comes back", async () => {
    road.server!.stack(2, 3, 4, 0x3b, 0x3c, 0x3d);
    await sitDown();
    await road.text("本局免输");
    // After 50 seconds the offer still stands, even across a reconnection. After another 70 it is
    // gone, while the button to go on stays.
    await road.clock.run(50_000);
    await drop();
    await road.text("本局免输");
    await road.clock.run(70_000);
    expect(road.inspector.texts).toContain("继续游戏");
    expect(road.inspector.texts).not.toContain("本局免输");
  });

  it("is no draw for who only looks on while others win and lose", async () => {
    await sitDown();
    const table = GameTable.instance!;
    const { self, playerData } = table.part(Seats);
    const chairs = [...playerData.values()].map(({ chairID }) => chairID);
    // Somebody other than the viewer, whose own row therefore keeps a gain of 0 in both cases.
    const winner = chairs.find((chair) => chair !== self.chairID);
    // Ann gains 0 both times. When another wins 5 the heading is neutral, and only when nobody has
    // gained anything is it a draw.
    for (const [gain, verdict] of [
      [5, "结算"],
      [0, "平局"],
    ] as const) {
      // Clears the previous result, so the second verdict can't be confused with what the first
      // left behind.
      table.resetUI();
      await road.clock.run(100);
      const rows = chairs.map((chair) => ({
        chair,
        gain: chair === winner ? gain : 0,
        total: 30_000,
        card: 2,
      }));
      // Not awaited, because the text it brings up is what the test waits for.
      void table.part(Results).showRound({ rows });
      await road.text(verdict);
    }
  });
});
