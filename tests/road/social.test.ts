/*
 * Checks what two players at a table do besides playing: chatting, throwing things, using props,
 * changing their profile and inviting each other. Bob is a guest on the server, while ann is the
 * real client. News reaches her in two ways: bob sends it through the server, or the test hands a
 * message straight to her client, which also allows what the server itself wouldn't send. The
 * tests then compare the nodes above the table, the texts, the sounds and the state of the seats.
 * Invitations run on a platform whose sharing and clipboard are replaced.
 */
import { afterEach, beforeEach, describe, expect, it, vi } from "vitest";
import { UserConfig } from "#client/config/user-config";
import { Head } from "#client/framework/head";
import { SMessageControllerDelegate } from "#client/messages/s-message-controller-delegate";
import { LoginAPI } from "#client/online/login-api";
import { platform, runOn, type ShareMessage } from "#client/platform/platform";
import { PropInfo } from "#client/session/prop-info";
import { GameSceneController } from "#client/start/game-scene-controller";
import { seatWith } from "#client/table/fixtures";
import { GameTable } from "#client/table/game-table";
import { Seats } from "#client/table/seats";
import { Button, director } from "#engine";
import { recordSounds } from "#engine/testing";
import type { BodyOf } from "#protocol/bodies";
import { ChatType, EffectiveMode, ErrNo, type MessageId, NetId, PropNo } from "#protocol/const";
import type { Guest } from "#server/testing/guest";
import { TestRoom } from "../family";
import { startClient } from "./client";

let road: Awaited<ReturnType<typeof startClient>>;
let bob: Guest;
let room: number;
let sounds: string[];

beforeEach(async () => {
  // Ann isn't logged in yet when this ends. The tests of invitations need that, because they
  // change the platform before her login.
  road = await startClient();
  [bob] = (await road.server!.players("bob", "ann")) as [Guest, Guest];
  room = await road.server!.openRoom([bob], { count_limit: 2, total_ju: 1 });
  sounds = recordSounds();
});

/** Ann is at bob's table: she sits on chair 2 and sees him opposite. */
async function sitDown(): Promise<void> {
  await road.logIn("ann");
  LoginAPI.joinRoom(room);
  await road.scene("HighCard");
  await road.text("bob");
}
/**
 * Takes the place on the screen, not the chair: 0 is ann herself and 2 is opposite. The server's
 * chairs are 1 for bob and 2 for ann, so index 1 in a message means bob and Player2 is where he is
 * seen.
 */
const seat = (number: number) => GameTable.instance!.part(Seats).playerData.get(number)!;
const reads = (text: string) => road.inspector.texts.some((seen) => seen.includes(text));
/** What is shown above the table. */
const shown = () => director.scene!.need("EffectNode").children.map(({ name }) => name);
/**
 * Goes through the server, so the wait covers the way to ann's client and the start of the effect.
 */
const say = async (msg_type: ChatType, msg_value: string) => {
  bob.say(NetId.C2S_ROOM_CHAT, { msg_type, msg_value });
  await road.clock.run(400);
};
/** A message as another server might send it. */
const hear = <Id extends MessageId>(id: Id, message: BodyOf<Id>) =>
  SMessageControllerDelegate.getInstance().emit(id, message);
/**
 * The value is turned into JSON here, as the client expects it for props and profiles. Leaves the
 * server out entirely.
 */
const hearChat = (index: number, msg_type: ChatType, value: unknown) =>
  hear(NetId.S2C_ROOM_CHAT, { index, msg_type, msg_value: JSON.stringify(value) });

describe("players at a table", () => {
  beforeEach(sitDown);

  it("hear each other's phrases and see each other's faces, for a moment", async () => {
    await road.tap("right/chat/btn_n_news");
    await road.tap("Chat/content/words/content/2");
    await road.clock.run(400);
    expect(bob.last(NetId.S2C_ROOM_CHAT)).toEqual({ index: 2, msg_type: ChatType.Words, msg_value: "2" });
    expect([reads("你的牌打的太好了"), sounds.at(-1)]).toEqual([true, "game/res/sounds/quickchat/m/2"]);
    // The times are set so that all three effects overlap at the check below: ann's phrase, bob's
    // face and her own face, in the order they began. Two seconds later all have gone.
    await road.clock.run(200);
    await say(ChatType.Emoji, "16");
    await road.tap("right/chat/btn_n_news");
    await road.tap("Chat/content/tabs/faces");
    await road.tap("Chat/content/faces/07");
    await road.clock.run(320);
    expect(shown()).toEqual(["words Player0", "face Player2", "face Player0"]);
    await road.clock.run(2000);
    expect(shown()).toEqual([]);
  });

  it("throw things at each other, one after another", async () => {
    // Counts the chat messages bob has heard, so a throw that never left ann's client doesn't
    // count.
    const thrown = () => bob.heard.filter(({ netId }) => netId === NetId.S2C_ROOM_CHAT).length;
    await road.tap("Player2");
    await road.tap("西红柿");
    await road.clock.run(700);
    // The thing goes to chair 1, bob's, though ann tapped Player2.
    expect(bob.last(NetId.S2C_ROOM_CHAT)?.msg_value).toBe('{"to":1,"motion":1}');
    expect([shown(), sounds.at(-1)]).toEqual([["thing"], "NewHall/res/sounds/audioButton1"]);
    await road.clock.run(1300);
    expect(sounds.at(-1)).toBe("game/res/sounds/hudong/prop2");

    await road.tap("Player2");
    await road.tap("炸弹");
    await road.clock.run(1000);
    // The second throw came too soon after the first: bob has still heard one. About two seconds
    // later the same button works, and the list has stayed open for it.
    expect([thrown(), shown()]).toEqual([1, []]);
    await road.clock.run(2000);
    await road.tap("炸弹");
    await road.clock.run(400);
    expect(thrown()).toBe(2);

    // What the server refuses was no throw.
    hear(NetId.S2C_CHAT_COST, { code: ErrNo.CHAT_NOT_ENOUGH_CARD, msg: "太贵了" });
    for (const text of ["太贵了", "钻石不足"]) await road.text(text);
    // The pause between throws is lifted after a refusal, so she can try again at once.
    expect(PropInfo.pauseLeft).toBe(0);
  });

  it("look no longer at who has left", async () => {
    await road.tap("Player2");
    await road.text("西红柿");
    GameTable.instance!.part(Seats).userLeave(1);
    await road.clock.run(50);
    expect(reads("西红柿")).toBe(false);
  });

  it("don't see the picture of who has left at who has none", async () => {
    const seats = GameTable.instance!.part(Seats);
    const head = () => director.scene!.need("Player2/head", Head).headUrl;
    seats.change(1, { head: "/heads/7.svg" });
    expect(head()).toBe("/heads/7.svg");
    seats.userLeave(1);
    // A new player takes the same chair without a picture of their own. The head must become empty
    // and not keep the one from before.
    seats.userEnter({ ...seatWith(1), uid: 7, head: "" });
    expect(head()).toBe("");
  });

  it("see how far they are from each other", async () => {
    // Bob's position is known and ann's isn't, so no distance can be told.
    Object.assign(seat(2), { lon: 112.94, lat: 28.23 });
    GameTable.instance!.onOperate(null, "location");
    await road.text("未知距离");
    // The two are 0.01 degrees of latitude apart on the same longitude. A degree of latitude is
    // about 111 km, which makes 1.11 km.
    Object.assign(seat(0), { lon: 112.94, lat: 28.24 });
    await road.tap("Location/content/close");
    await road.clock.run(50);
    // Opened anew, so that the distance is worked out with ann's position.
    GameTable.instance!.onOperate(null, "location");
    await road.text("1.11km");
  });

  it("see nothing of the others while they block them, which takes a month card", async () => {
    UserConfig.getConfig().isPinBiMotions = true;
    // The wish to block is set, but without the month card it has no effect, and bob's face still
    // shows.
    await say(ChatType.Emoji, "16");
    expect(shown()).toEqual(["face Player2"]);
    await road.clock.run(2000);

    hear(NetId.S2C_MOON_CARD_INFO, { info: [{ id: 1, privilege: [{ key: "moon_card_key_forbid_emoji" }] }] });
    // The clock counts in milliseconds and the card ends at a time in seconds, so this is one hour
    // from now.
    const expire_time = director.clock.now() / 1000 + 3600;
    hear(NetId.S2C_USER_MOON_CARD, { info: [{ moon_card_id: 1, expire_time }] });
    await say(ChatType.Emoji, "16");
    await say(ChatType.Words, "1");
    expect(shown()).toEqual([]);
    // Index 2 is ann herself. Blocking the others doesn't hide what concerns her.
    hearChat(2, ChatType.GameTip, "1");
    expect(shown()).toEqual(["words Player0"]);
  });

  it("change their own name and picture, and nobody else's", () => {
    // This bob is the seat on the screen and hides the guest of the same name for the rest of the
    // test.
    const [ann, bob] = [seat(0), seat(2)];
    const profile = (uid: number) => ({ uid, userinfo: { nickName: "<b>new", avatarUrl: "/heads/1.png" } });
    // All of these come from chair 1. The first names ann's uid, which bob may not change; the
    // others have no usable profile. None may alter a name or throw.
    for (const nonsense of [profile(ann.uid), null, [], "{", { uid: bob.uid }, { uid: bob.uid, userinfo: 5 }])
      hearChat(1, ChatType.PlayerInfo, nonsense);
    expect([ann.nick, bob.nick]).toEqual(["ann", "bob"]);
    hearChat(1, ChatType.PlayerInfo, profile(bob.uid));
    expect([ann.nick, bob.nick, bob.head]).toEqual(["ann", "<b>new", "/heads/1.png"]);
    // The tag appears as plain letters, so a name can't change how the text is drawn.
    expect(reads("<b>new")).toBe(true);
  });

  it("try their luck; what others use of theirs costs them nothing", async () => {
    await road.tap("right/chat/Pray");
    await road.text("免费");
    await road.tap("烧香");
    await road.text("焚香一柱，求财财到！");
    await road.clock.until(() => shown().length === 0, "the smoke is gone", 5000);

    const counted = { effective_mode: EffectiveMode.eCount, currency_id: 2, price: 100 };
    hear(NetId.S2C_CONFIG_GAME_EMOJI, { emoji_list: [{ ...counted, prop_id: 3001 }] });
    // Ann owns two of prop 3001. When bob uses his, her count stays 2 and nothing shows; when the
    // message names her own chair, the effect plays and the count falls to 1.
    const own = { id: 1, prop_id: 3001, prop_name: "", prop_describe: "", prop_count: 2 };
    const times = { valid_seconds: 0, end_date: 0, create_date: 0 };
    PropInfo.addProp([{ ...own, ...times, effective_mode: EffectiveMode.eCount }]);
    hearChat(1, ChatType.Prop, { motion: 3001 });
    expect([shown(), PropInfo.usePrayInfo[0]?.use_count]).toEqual([[], 2]);
    hearChat(2, ChatType.Prop, { motion: 3001 });
    expect([shown(), PropInfo.usePrayInfo[0]?.use_count]).toEqual([["luck", "words"], 1]);
  });

  it("are ready for the next round when the cards have been shuffled for them", async () => {
    // Somebody else's shuffle shows nothing to ann and doesn't make her ready, however long she
    // waits.
    hearChat(1, ChatType.Prop, { motion: PropNo.ePropXiPai });
    await road.clock.run(4000);
    expect([shown(), seat(0).ready]).toEqual([[], false]);
    hearChat(2, ChatType.Prop, { motion: PropNo.ePropXiPai });
    expect([shown(), sounds.at(-1)]).toEqual([["luck"], "game/res/sounds/pray/pukexipai"]);
    // Somebody else gets ready meanwhile.
    hear(NetId.S2C_READY, { index: 1, score: 0 });
    // Her own shuffle makes her ready between 3.4 and 3.6 seconds after it began. Bob's getting
    // ready in between must neither hurry that nor bring the button back.
    await road.clock.run(3400);
    expect([seat(0).ready, reads("准备")]).toEqual([false, false]);
    await road.clock.run(200);
    expect(seat(0).ready).toBe(true);
  });
});

describe("an invitation", () => {
  // Kept from before the tests, so that afterEach can undo the platform each of them puts in its
  // place.
  const browser = platform();
  afterEach(() => runOn(browser));

  it("is a link that leads into the room, where friends can still take the place of bots", async () => {
    const [cat] = await road.server!.players("cat");
    const roomid = String(await road.server!.openRoom([cat!], { count_limit: 4, total_ju: 8 }));
    const share = vi.fn(async (_: ShareMessage) => "copied" as const);
    const setClipboardText = vi.fn(async (_: string) => true);
    // Has to come before the login: the launch info holds the room, and the login then leads
    // straight to its table instead of the lobby.
    runOn({ ...browser, getLaunchInfo: () => ({ roomid }), share, setClipboardText });
    await road.logIn("ann");
    await road.scene("HighCard");
    await road.tap("copy");
    expect(setClipboardText).toHaveBeenCalledExactlyOnceWith(roomid);
    await road.clock.run(60_000);
    // Even after a minute no bot has come by itself. Two taps on the button add two, which with
    // cat and ann makes the four the room takes.
    expect(seat(2)).toBeUndefined();
    for (let i = 0; i < 2; i++) await road.tap("OperationBtnManager0/partner");
    const partner = road.inspector.find("OperationBtnManager0/partner").need("", Button);
    await road.clock.until(() => !partner.interactable, "the table is full");
    await road.clock.run(100);
    expect(seat(2)).toMatchObject({ isrobot: true, ready: true });
    await road.tap("OperationBtnManager0/invite");
    const des = `比大小 8局 房间号：${roomid}`;
    expect(share).toHaveBeenCalledExactlyOnceWith({ des, query: `roomid=${roomid}` });
    const [dan] = await road.server!.players("dan");
    // The table is full, yet dan gets in, since a bot gives up its place to him.
    await dan!.ask(NetId.C2S_JOIN_ROOM, { room_id: Number(roomid) }, TestRoom.JOINED);
    await road.text("dan");
  });

  it("to go on after a match stays over scenes until it's answered", async () => {
    await sitDown();
    bob.playAlone();
    await road.tap("OperationBtnManager0/ready");
    await road.clock.until(() => director.scene!.need("Player0/turn").active, "the turn");
    await road.tap("hand/card0");
    await road.clock.run(1000);
    // One round is the whole match, so after it bob may open a room for the next one. The answer
    // holds the number that ann's invitation has to show.
    const ask = () => bob.ask(NetId.C2S_NEXT_GAME, {}, TestRoom.CREATED);
    const { room_id } = (await ask()).roomInfo;
    await road.text(`bob 房间:${room_id}`);
    // The invitation was shown at the table and is answered in the lobby, so it must have outlived
    // the change of scene.
    await GameSceneController.toHall();
    await road.tap("AgainGame/bar/cancel");
    expect(await bob.hear(NetId.S2C_INVITE_JOIN_ROOM)).toMatchObject({ code: ErrNo.TIPS, nickname: "ann" });
    await road.clock.run(50);
    expect(reads("bob 房间")).toBe(false);

    await bob.ask(NetId.C2S_LEAVE_ROOM, {}, NetId.S2C_LEAVE_ROOM);
    await road.clock.run(10_000);
    const next = (await ask()).roomInfo.room_id;
    await road.tap("AgainGame/bar/ok");
    await road.scene("HighCard");
    // Accepting leads into the second room and not the one she refused, and the invitation is gone
    // there.
    expect([GameTable.instance!.room.room_id, reads("bob 房间")]).toEqual([next, false]);
    // The brackets in the name are escaped, because this text is drawn with markup and a nickname
    // mustn't set its size.
    hear(NetId.S2C_INVITE_JOIN_ROOM, { code: ErrNo.TIPS, nickname: "<size=99>cat" });
    await road.text("玩家&lt;size=99&gt;cat拒绝再来一局");
  });
});
