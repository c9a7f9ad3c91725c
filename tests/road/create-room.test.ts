/*
 * Drives the lobby's dialog for creating a room, from the choice of rules to the table that comes
 * of it. Before each test ann logs in, is offered the high card game and opens the dialog, while
 * bob is a guest who can come in by the room's number. The helpers press rules by their text and
 * read back which are marked, in the dialog as well as at the table, where the same rules can be
 * opened again. The last test starts a client of its own with mahjong, because it needs an amount
 * that is typed.
 */
import { beforeEach, describe, expect, it, vi } from "vitest";
import { DialogHelper } from "#client/framework/dialogs/dialog-opener";
import { CreateRoom } from "#client/hall/create-room/create-room";
import { SMessageController } from "#client/messages/s-message-controller";
import { HallAPI } from "#client/online/hall-api";
import { GameTable } from "#client/table/game-table";
import { Seats } from "#client/table/seats";
import { EditBox, type Node, TextWidget } from "#engine";
import mahjong from "#games/mahjong/server";
import paodekuai from "#games/pdk/server";
import { AllGameID, GameType, NetId } from "#protocol/const";
import { Refusal } from "#server/read";
import { TestRoom } from "../family";
import { highCard } from "../high-card/server";
import { startClient } from "./client";

let road: Awaited<ReturnType<typeof startClient>>;
let bob: Awaited<ReturnType<NonNullable<typeof road.server>["players"]>>[number];

const CREATE = "CreateRoom/content/create";

/** Presses what can be read among the rules. */
const choose = async (...texts: readonly string[]) => {
  for (const text of texts) {
    // Looked up anew for each text, so a press that rebuilds the rules does no harm. A text that
    // isn't shown makes the next line throw.
    const found = road.inspector
      .find("content/rules")
      .componentsBelow(TextWidget)
      .find(({ node, string }) => node.activeInHierarchy && string === text);
    // The node's own path has one segment more at the front than the paths that tap takes.
    await road.tap(found!.node.path.split("/").slice(1).join("/"));
  }
};
const open = async () => {
  await road.tap("rooms/CreateRoom");
  await road.text("小牌赢");
  await road.clock.run(500);
};
/** What is set in the open dialog, or at the table. */
const marked = () =>
  road.inspector
    .find("content/rules")
    .componentsBelow(TextWidget)
    .filter(({ node }) => node.activeInHierarchy && node.parent!.find("mark")?.active)
    .map(({ string }) => string);

beforeEach(async () => {
  road = await startClient({ games: [highCard, paodekuai] });
  [bob] = (await road.server!.players("bob", "ann")) as [typeof bob];
  await road.logIn("ann");
  road.offerHighCard();
  await open();
});

describe("creating a room", () => {
  it("leads to its table, where a friend comes in by the number and everybody reads what was chosen", async () => {
    await choose("2局", "3人", "小牌赢", "双倍");
    await road.tap(CREATE);
    await road.scene("HighCard");
    const { room_id } = GameTable.instance!.room;
    for (const text of ["2局", "3人", "小牌赢", "双倍"]) await road.text(text);
    // The card leaves room for the buttons, and they are on the screen.
    const [card, ready] = ["waitingPlace", "OperationBtnManager0/ready"].map((path) =>
      road.inspector.find(path),
    );
    expect(card!.children[0]!.worldBox.y).toBeGreaterThan(ready!.worldBox.top);
    expect(ready!.worldBox.y).toBeGreaterThan(0);
    const { roomInfo } = await bob.ask(NetId.C2S_JOIN_ROOM, { room_id }, TestRoom.JOINED);
    // Each choice arrives in its own field: 3人 as count_limit 3, 2局 as total_ju 2, and 小牌赢 and 双倍
    // as a 1 in params.
    expect(roomInfo).toMatchObject({ count_limit: 3, total_ju: 2, params: { low_wins: 1, double: 1 } });
    await road.text("bob");
    // The room is ann's.
    const owners = [...GameTable.instance!.part(Seats).playerData.values()].filter(({ master }) => master);
    expect(owners.map(({ nick }) => nick)).toEqual(["ann"]);

    // The rules can be read, not changed, and reading them leaves the player's own choice alone.
    await road.tap("right/btn_wanfa");
    await road.text("玩 法");
    const rules = marked();
    expect(rules).toEqual(expect.arrayContaining(["2局", "3人", "小牌赢"]));
    await choose("大牌赢");
    expect(marked()).toEqual(rules);

    // The menu leads to them, too.
    await road.tap("GameParams/content/close");
    await road.clock.run(100);
    await road.tap("right/btn_more");
    await road.tap("MoreMenu/content/wanfa");
    await road.text("玩 法");
  });

  it("asks once, however often the player presses, also over a lost connection", async () => {
    const ask = vi.spyOn(HallAPI, "gameRoomServer");
    const create = vi.spyOn(HallAPI, "createRoom");
    const dialog = DialogHelper.find(CreateRoom)!;
    // Nothing is awaited here, so the second press falls into the time when the first is still
    // under way. The third comes later, when the request for the room has already gone out.
    void dialog.onCreate();
    void dialog.onCreate();
    await road.clock.until(() => create.mock.calls.length, "the request");
    void dialog.onCreate();
    SMessageController.getInstance().socket!.close();
    await road.scene("HighCard");
    expect(ask).toHaveBeenCalledOnce();
    const { room_id } = GameTable.instance!.room;
    // The lost connection may make the client send its request again, so the number of calls is
    // left open. What counts is that each names the same room, the one where ann ends up.
    expect(create.mock.calls.every(([, body]) => (body as { room_id: number }).room_id === room_id)).toBe(
      true,
    );
    ask.mockRestore();
    create.mockRestore();
  });

  it("is over when the player closes the dialog", async () => {
    const create = vi.spyOn(HallAPI, "createRoom");
    const dialog = DialogHelper.find(CreateRoom)!;
    await dialog.onCreate();
    // onCreate returns before createRoom is called, and the dialog is closed in between. The two
    // seconds afterwards give a request that was still pending the time to show itself.
    dialog.onBtnClose();
    await road.clock.run(2000);
    expect(create).not.toHaveBeenCalled();
    expect(DialogHelper.find(CreateRoom)).toBeNull();
    create.mockRestore();
  });

  it("can be tried again after a refusal", async () => {
    // The check removes itself when it is first called, so it refuses one room and lets the second
    // attempt through. Later tests share this object and don't meet it either.
    highCard.check = () => {
      delete highCard.check;
      throw new Refusal("服务器维护中");
    };
    await road.tap(CREATE);
    await road.text("服务器维护中");
    await road.clock.run(3000);
    await road.tap(CREATE);
    await road.scene("HighCard");
  });
});

describe("the dialog", () => {
  it("remembers each choice at once, and forgets them when the player resets", async () => {
    const usual = marked();
    await choose("4局", "小牌赢", "双倍");
    const chosen = marked();
    expect(chosen).not.toEqual(usual);
    // No room has been created, so what the dialog shows when it opens again can only come from
    // choices that were saved as they were pressed.
    await road.tap("CreateRoom/content/close");
    await road.clock.run(100);
    await open();
    expect(marked()).toEqual(chosen);
    await road.tap("CreateRoom/content/reset");
    expect(marked()).toEqual(usual);
  });
});

it("an amount that is still being typed counts, whatever the player presses next", async () => {
  // Takes the place of the client from beforeEach. The helpers above read the same variable and so
  // follow the new one.
  road = await startClient({ games: [mahjong] });
  await road.server!.players("ann");
  await road.logIn("ann");
  await road.tap("rooms/CreateRoom");
  await road.clock.run(500);
  DialogHelper.find(CreateRoom)!.initWithGameType(GameType.MAHJONG, AllGameID.SXTDHMJ);
  await road.clock.run(100);
  // Looked up at each use, because another game brings other rules, and with them perhaps another
  // box.
  const amount = () => road.inspector.find("content/rules").componentsBelow(EditBox).find(isSeen)!;
  // Leaves the box without confirming the amount, so that the next press finds it still being
  // typed.
  const type = (text: string) => {
    amount().focus();
    amount().type(text);
  };
  const press = async ({ node }: { node: Node }) => {
    const { center } = node.worldBox;
    road.touches.start(9, center);
    road.touches.end(9, center);
    await road.clock.run(100);
  };
  const game = (name: string) =>
    road.inspector
      .find("content/games")
      .componentsBelow(TextWidget)
      .find(({ string }) => string === name)!;

  type("5");
  await press({ node: amount().node.parent!.need("more") });
  // The typed 5 counts before the button adds one. Were it lost, the usual 1 would become 2.
  expect(amount().string).toBe("6");
  type("7");
  await press(game("拐三角"));
  // The other game has an amount of its own, still at 1. The 7 belongs to the game that was left,
  // and is there again on the way back.
  expect(amount().string).toBe("1");
  await press(game("山西推倒胡"));
  expect(amount().string).toBe("7");
  type("8");
  await road.tap("CreateRoom/content/reset");
  expect(amount().string).toBe("1");
  type("5");
  await road.tap(CREATE);
  await road.scene("MJ");
  expect(road.server!.tableOf("ann")!.options.params).toMatchObject({ points_beishu: 5 });
});

/**
 * Being a const, this exists only once the whole module has been read. That is early enough,
 * because it is used only while a test runs.
 */
const isSeen = ({ node }: { node: Node }) => node.activeInHierarchy;
