/*
 * Types room numbers on the pad in the lobby and follows what the client asks of the server.
 * Before each test bob opens a room for two, which leaves one chair, and Ann opens the dialog. The
 * first test replaces the join request and looks at the digits alone; the others let it reach the
 * server and replace only the step into the game, so no table is loaded. The sixth digit sends the
 * request without a further button.
 */
import { beforeEach, describe, expect, it, vi } from "vitest";
import { DialogHelper } from "#client/framework/dialogs/dialog-opener";
import { RoomJoin } from "#client/hall/room-join";
import { SMessageController } from "#client/messages/s-message-controller";
import { LoginAPI } from "#client/online/login-api";
import { GameSceneController } from "#client/start/game-scene-controller";
import { Label } from "#engine";
import { NetId } from "#protocol/const";
import { TEST_GAMES, TestGame, TestRoom } from "../family";
import { startClient } from "./client";

let road: Awaited<ReturnType<typeof startClient>>;
/** A friend's room with one free chair. */
let room: number;

const type = async (digits: string | number) => {
  // Given as a string, a number keeps its leading zeros: "01" is two taps, while 1 would be one.
  for (const digit of String(digits)) await road.tap(`keyboard/num_${digit}`);
};
const cells = () =>
  [1, 2, 3, 4, 5, 6].map((n) => road.inspector.find(`number/lab_${n}`).need("", Label).string).join("");
const hasPlaceholder = () => road.inspector.texts.includes("请输入房间号");

beforeEach(async () => {
  road = await startClient();
  const [bob] = await road.server!.players("bob", "ann");
  ({ room_id: room } = await bob!.ask(NetId.C2S_GAME_ROOM_SERVER, {}, NetId.S2C_GAME_ROOM_SERVER));
  const params = JSON.stringify({ count_limit: 2 });
  const request = { room_id: room, sub_type: TestGame.HIGH_CARD, total_ju: 1, params };
  await bob!.ask(TestRoom.CREATE, request, TestRoom.CREATED);
  await road.logIn("ann");
  await DialogHelper.getDialogAsync(RoomJoin);
  await road.clock.run(500);
});

describe("the number pad", () => {
  it("takes six digits, takes them back, and asks once for each whole number", async () => {
    const join = vi.spyOn(LoginAPI, "joinRoom").mockReturnValue();
    expect(hasPlaceholder()).toBe(true);
    // Taking back from an empty number must do nothing, and the digits typed next start at the
    // first cell.
    await road.tap("btnDel");
    await type("01");
    expect([cells(), hasPlaceholder()]).toEqual(["01", false]);
    await road.tap("btnDel");
    await road.tap("btnDel");
    expect([cells(), hasPlaceholder()]).toEqual(["", true]);
    await type("0123457");
    // The seventh digit, 7, finds no free cell and is ignored.
    expect(cells()).toBe("012345");
    await road.tap("btnDel");
    await type("6");
    await road.tap("btnClear");
    expect(hasPlaceholder()).toBe(true);
    // The request carries a number, so 012345 is sent as 12345. Replacing the 5 by 6 completes the
    // number again and asks once more, while the ignored 7 caused no request.
    expect(join.mock.calls).toEqual([[12345], [12346]]);
    join.mockRestore();
  });

  it("tells when there is no such room or no chair in it, and stays open for another number", async () => {
    const enter = vi.spyOn(GameSceneController, "toGameAsync").mockResolvedValue(true);
    // Picks a number that is surely not bob's room.
    await type(room === 100_000 ? 100_001 : 100_000);
    await road.text("房间不存在");
    const [cat] = await road.server!.players("cat");
    // Cat takes the last chair, so the same room now answers that it is full.
    await cat!.ask(NetId.C2S_JOIN_ROOM, { room_id: room }, TestRoom.JOINED);
    await road.tap("btnClear");
    await type(room);
    await road.text("房间已满");
    cat!.say(NetId.C2S_LEAVE_ROOM);
    await road.clock.run(10);
    await road.tap("btnDel");
    // With room 123456, the deletion leaves 12345 and the 6 is typed again. Completing the same
    // number a second time has to ask anew.
    await type(room % 10);
    await road.clock.until(() => enter.mock.calls.length, "the table");
    // Once in total: neither of the two refusals may have led towards a table.
    expect(enter).toHaveBeenCalledExactlyOnceWith(TEST_GAMES, TestGame.HIGH_CARD);
    enter.mockRestore();
  });

  it("leads to the room although the connection is lost on the way", async () => {
    const enter = vi.spyOn(GameSceneController, "toGameAsync").mockResolvedValue(true);
    await type(room);
    // Cut right after the last digit, while the request is under way. The client has to get to the
    // room after reconnecting, with no digit typed again.
    SMessageController.getInstance().socket!.close();
    await road.clock.until(() => enter.mock.calls.length, "the table");
    enter.mockRestore();
  });
});
