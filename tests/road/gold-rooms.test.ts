/*
 * Walks a client through the gold-room pages and checks what is on the screen and which calls go
 * out. A new client is started before each test, ann logs in, and four gold games are put into
 * HostConfig. The helpers then build on one another: the page of games is opened and its buttons
 * are named, a game is tapped, its levels are awaited and named, and a level is tapped. Time
 * passes as the tests run road.clock. Spies on static methods outlive a client, so the tests that
 * set them restore them.
 */
import { beforeEach, describe, expect, it, vi } from "vitest";
import { HostConfig } from "#client/config/host-config";
import { DialogHelper } from "#client/framework/dialogs/dialog-opener";
import { levelWith, openAt } from "#client/hall/gold-room/fixtures";
import { GoldGameBtn } from "#client/hall/gold-room/gold-game-btn";
import { GoldGames } from "#client/hall/gold-room/gold-games";
import { GoldRoomBtn } from "#client/hall/gold-room/gold-room-btn";
import { GoldRoomListLayer } from "#client/hall/gold-room/gold-room-list-layer";
import { GoldRoomMoreLayer } from "#client/hall/gold-room/gold-room-more-layer";
import { HallInfo } from "#client/hall/hall-info";
import { HallAPI, RoomMatch } from "#client/online/hall-api";
import { LoginInfo } from "#client/session/login-info";
import { GameSceneController } from "#client/start/game-scene-controller";
import { director, Label, onError, Toggle } from "#engine";
import thirteenCards from "#games/sss/server";
import { AllGameID, GameState, MahjongSubGame, MainIDGame, PDKSubGame, SSSSubGame } from "#protocol/const";
import { startClient } from "./client";

/**
 * Set anew by beforeEach and read by the helpers as well, which therefore work only while a test
 * is running.
 */
let road: Awaited<ReturnType<typeof startClient>>;

/**
 * The entries differ only in mainID and sub_type: sortID and state are the same for each of them.
 */
const listed = (mainID: MainIDGame, sub_type: number) => ({
  mainID,
  sub_type,
  sortID: 1,
  state: GameState.normal,
});

/** Opens the page of all gold games and gives their buttons the games' names. */
async function openAllGames(): Promise<void> {
  // The buttons are looked for in the scene, so the page has to be there first. Afterwards a test
  // can tap a game by the name it shows, such as 十三张.
  await DialogHelper.getDialogAsync(GoldRoomMoreLayer);
  for (const { node } of director.scene!.componentsBelow(GoldGameBtn))
    node.name = node.need("txt_GameName", Label).string;
}

/** Levels are pictures: their ranges tell them apart. */
function nameLevels(): void {
  // Names follow the order of the children, from level0 on. The levels must have arrived by then,
  // and a page that is opened again needs its names again.
  for (const [i, level] of road.inspector.find("GoldRoomListLayer/view/content").children.entries())
    level.name = `level${i}`;
}

/** Nobody reads faster. */
async function closeMessage(): Promise<void> {
  await road.clock.run(500);
  await road.tap("TextDialog/content/close");
}

// The order matters: ann must be known to the server before she logs in, and the list of games is
// set when that is done.
beforeEach(async () => {
  road = await startClient({ games: [thirteenCards] });
  await road.server!.players("ann");
  await road.logIn("ann");
  const { GT_SSS, GT_PAO_DE_KUAI, GT_MA_JIANG } = MainIDGame;
  // One mahjong game, one of thirteen cards and two of Paodekuai: four buttons in all, one under
  // the mahjong tab, and one family with two games to change between.
  const games = [
    listed(GT_MA_JIANG, MahjongSubGame.CSMJ),
    listed(GT_SSS, SSSSubGame.SSS),
    ...[PDKSubGame.PDK, PDKSubGame.PDK_15Z].map((sub) => listed(GT_PAO_DE_KUAI, sub)),
  ];
  HostConfig.setAllGameCfg({ allGoldCfg: games });
});

/** Company for thirteen cards is being looked for. */
async function seekTable(): Promise<void> {
  // Ends with the search under way. The range of the first level is awaited before nameLevels,
  // because until then there may be no children to name.
  await openAllGames();
  await road.tap("十三张");
  await road.text("1万~30万");
  nameLevels();
  await road.tap("level0");
  await road.text("正在为您匹配牌友...");
}

describe("gold rooms", () => {
  it("lead from all games to the levels of one, and to a table", async () => {
    // The scene change is replaced by a promise of success, so the pages stay where they are and
    // the attempts to enter a table can be counted.
    const enter = vi.spyOn(GameSceneController, "toGameAsync").mockResolvedValue(true);
    await seekTable();
    // That stays until the table appears.
    await road.clock.run(2500);
    // After 2.5 seconds nobody has entered a table and the message still stands. Both are compared
    // at once, so a failure shows both values.
    expect([enter.mock.calls.length, road.inspector.texts.includes("正在为您匹配牌友...")]).toEqual([
      0,
      true,
    ]);
    await road.clock.until(() => enter.mock.calls.length, "the table");
    expect(enter).toHaveBeenCalledExactlyOnceWith(MainIDGame.GT_SSS, SSSSubGame.SSS);
    expect(LoginInfo.roomInfo).toMatchObject({ roomInfo: { table_type: 2 } });
    expect(GoldGames.last?.subID).toBe(AllGameID.SSS);
    enter.mockRestore();
  });

  it("look for no table any more when the player goes back", async () => {
    const enter = vi.spyOn(GameSceneController, "toGameAsync").mockResolvedValue(true);
    await seekTable();
    await road.tap("GoldRoomListLayer/top/left/back");
    // Five seconds are twice the time for which the first test sees the search go on, so a search
    // that had survived would have time to show.
    await road.clock.run(5000);
    expect(road.inspector.texts).not.toContain("正在为您匹配牌友...");
    expect(enter).not.toHaveBeenCalled();

    // Nor when they do so before the server has answered.
    await road.tap("十三张");
    await road.text("1万~30万");
    nameLevels();
    await road.tap("level0");
    // This tap isn't awaited, unlike those by road.tap, so the way back is pressed right after the
    // level, with no run of the clock written between them.
    road.inspector.tap("GoldRoomListLayer/top/left/back");
    await road.clock.run(5000);
    expect(enter).not.toHaveBeenCalled();

    // A table that is on its way can't be put off.
    const leave = vi.spyOn(HallAPI, "leaveMatch");
    // Asked for directly, without a level's button. The spy on toGameAsync has no calls up to
    // here, so the wait below ends with this very table.
    HallAPI.roomMatch(RoomMatch.QUICK, MainIDGame.GT_SSS, SSSSubGame.SSS);
    await road.clock.until(() => enter.mock.calls.length, "the table");
    await road.tap("GoldRoomMoreLayer/top/left/back");
    expect(leave).not.toHaveBeenCalled();
    for (const spy of [enter, leave]) spy.mockRestore();
  });

  it("begin the game that the button names, whatever the player has looked at since", async () => {
    const match = vi.spyOn(HallAPI, "roomMatch").mockReturnValue();
    await openAllGames();
    // Read before another game is opened. 长沙麻将 is the first entry of the list, and the quick start
    // must still mean it after the visit to thirteen cards.
    const name = road.inspector.find("GoldRoomMoreLayer").need("", GoldRoomMoreLayer).txt_goGame.string;
    expect(name).toBe("长沙麻将");
    await road.tap("十三张");
    await road.text("1万~30万");
    nameLevels();
    await road.tap("level0");
    await road.tap("GoldRoomListLayer/top/left/back");
    await road.tap("GoldRoomMoreLayer/quick");
    // Only the latest call counts here, because the tap on level0 may have reached the same mock
    // with thirteen cards.
    expect(match).toHaveBeenLastCalledWith(RoomMatch.QUICK, MainIDGame.GT_MA_JIANG, MahjongSubGame.CSMJ);
    match.mockRestore();
  });

  it("are listed by kind", async () => {
    const failed = vi.fn();
    onError(failed);
    await openAllGames();
    // Buttons of other kinds may stay in the scene while hidden, so only those active in the
    // hierarchy count: four at first, one after the tap on the mj tab.
    const names = () => {
      const labels = director.scene!.componentsBelow(GoldGameBtn).map(({ txt_GameName }) => txt_GameName!);
      return labels.filter(({ node }) => node.activeInHierarchy).map(({ string }) => string);
    };
    expect(names()).toHaveLength(4);
    const tabs = road.inspector.find("GoldRoomMoreLayer/tabs").componentsBelow(Toggle);
    tabs.find(({ data }) => data === "mj")!.click();
    expect(names()).toEqual(["长沙麻将"]);
    onError();
    expect(failed).not.toHaveBeenCalled();
  });

  it("tell why a level is refused, and let the player choose another one", async () => {
    await openAllGames();
    await road.tap("十三张");
    await road.text("1万~30万");
    nameLevels();
    const inDusk = road.inspector
      .find("GoldRoomListLayer/view/content")
      .componentsBelow(GoldRoomBtn)
      .map(({ bg, farSheets }) => farSheets.includes(bg.picture!));
    // Five levels, the last three with a picture from farSheets. The first of these, level2, is
    // the one refused below: 6万 are 60,000 gold.
    expect(inDusk).toEqual([false, false, true, true, true]);
    // There is relief today, but not for who only lacks the gold for this level.
    HallInfo.reliefCount = 3;
    await road.tap("level2");
    await road.text("金币不足，本场至少需要6万金币");
    await closeMessage();
    await road.clock.run(1000);
    // The refusal must leave the page usable: the same list accepts a second choice and starts the
    // search.
    await road.tap("level0");
    await road.text("正在为您匹配牌友...");
  });

  it("tell what the server makes of nonsense", async () => {
    HallAPI.goldRoomCNF(-1, 1);
    await road.text("操作无效");
  });

  it("say so when a level is closed, or pressed again and again", async () => {
    const match = vi.spyOn(HallAPI, "roomMatch").mockReturnValue();
    const hour = new Date(road.clock.now()).getHours();
    // Two hours ahead, and past midnight where needed: at 23 o'clock (23 + 2) % 24 gives 1:00. As
    // the opening begins and ends at that hour, the level is closed now.
    const later = `${(hour + 2) % 24}:00`;
    const closed = levelWith(1, { gold_time_kaifang: openAt([later, later]) });
    await GoldRoomListLayer.show({ data: [levelWith(0), closed] });
    nameLevels();
    await road.text(`${later}-${later}`);
    await road.tap("level1");
    await road.text("暂未到开放时间段!");
    for (let i = 0; i < 4; i++) await road.tap("level0");
    await road.text("点击过于频繁,请重试!");
    // Five taps, one call: the closed level sends nothing, and of the four taps on level0 only one
    // gets through.
    expect(match.mock.calls).toEqual([[100]]);
    match.mockRestore();
  });

  it("name the level to which the quick start leads", async () => {
    // The two ranges overlap from 10,000 to 60,000. With 30,000 gold both levels would do and the
    // second is named, while 0 and 5000 lead to the first.
    await GoldRoomListLayer.show({ data: [levelWith(0, { max: 60_000 }), levelWith(1, { min: 10_000 })] });
    const named = (gold: number) => {
      // The label is read straight after the gold has changed, without running the clock.
      LoginInfo.userData!.gold = gold;
      return road.inspector.find("quick/what").need("", Label).string;
    };
    expect([0, 5000, 30_000].map(named)).toEqual(["新手场", "新手场", "初级场"]);
  });

  it("change between the games of a family, and ask for the levels of each once", async () => {
    const ask = vi.spyOn(HallAPI, "goldRoomCNF");
    const title = (text: string) =>
      road.clock.until(
        () => road.inspector.find("GoldRoomListLayer/top/left/title").need("", Label).string === text,
        text,
      );
    await openAllGames();
    await road.tap("跑得快");
    await road.text("1万~30万");
    const [first, second] = road.inspector.find("GoldRoomListLayer/games/list/view/content").children;
    [first!.name, second!.name] = ["first", "second"];
    await road.tap("second");
    await title("跑得快十五张");
    await road.tap("first");
    await title("跑得快");
    await road.tap("second");
    await title("跑得快十五张");
    // Levels are shown four times, on opening and after three changes, but each of the two games
    // is asked for once: the later visits use what has already come.
    expect(ask).toHaveBeenCalledTimes(2);
    ask.mockRestore();
  });

  it("mark the game whose levels are shown, also when those of another one can't be had", async () => {
    await openAllGames();
    await road.tap("跑得快");
    await road.text("1万~30万");
    const [first, second] = road.inspector.find("GoldRoomListLayer/games/list/view/content").children;
    second!.name = "second";
    road.stopServer();
    await road.tap("second");
    await road.text("提示");
    // The mark must stay with the first game, whose levels are still shown, although the second
    // tab was the one tapped.
    expect([first, second].map((tab) => tab!.need("", Toggle).isChecked)).toEqual([true, false]);
  });

  it("come when a lost connection is back; when it stays away, the player is told and can ask again", async () => {
    await openAllGames();
    // The connection is gone before the game is tapped. Once the server is back the levels appear
    // without another tap, so the request has outlived the gap.
    road.stopServer();
    await road.tap("十三张");
    await road.clock.run(1000);
    road.restartServer();
    await road.text("1万~30万");
    await road.tap("GoldRoomListLayer/top/left/back");

    road.stopServer();
    await road.tap("十三张");
    await road.text("提示");
    await closeMessage();
    road.restartServer();
    // Gives the client five seconds to connect again before the game is tapped a second time.
    await road.clock.run(5000);
    await road.tap("十三张");
    await road.text("1万~30万");
  });
});
