/*
 * Takes a client from the launch screen to the lobby and back, and checks what the player is told
 * when an account, a password, the connection or the configuration fails. A fresh client is put
 * into the shared `road` before each test; its form is filled with `road.type`, and `road.clock`
 * moves the time. Trouble is made at several depths: the server is stopped, the socket closed, the
 * dialling replaced by a scripted line, or the page's fetch and the key of the records held back.
 * The last block starts from a player who is already logged in and deals with reconnecting and
 * with a second device.
 */
import { beforeEach, describe, expect, it, vi } from "vitest";
import { ClientRecord, ClientRecordKey } from "#client/config/client-record";
import { HostConfig } from "#client/config/host-config";
import { createKey } from "#client/config/sealed-text";
import { UserConfig } from "#client/config/user-config";
import { SceneController } from "#client/framework/scene-controller";
import { SMessageController } from "#client/messages/s-message-controller";
import { surroundings } from "#client/messages/surroundings";
import { dialLocal } from "#client/messages/w-socket";
import { browser } from "#client/platform/platform";
import { LoginInfo } from "#client/session/login-info";
import { LoadingScene } from "#client/start/loading-scene";
import { director, EditBox, sounds } from "#engine";
import { decodeRequest, encodeReply } from "#protocol/codec";
import { ErrNo, NetId } from "#protocol/const";
import type { Passwords } from "#server/accounts/passwords";
import { readable } from "#server/testing/server";
import { startClient } from "./client";

let road: Awaited<ReturnType<typeof startClient>>;
beforeEach(async () => {
  road = await startClient();
});

/**
 * The remembered login as JSON text. An empty string is what remains once it has been forgotten.
 */
const saved = () => ClientRecord.getRecord<string>(ClientRecordKey.LOGIN_LOGININFO);

describe("from the launch screen to the lobby", () => {
  it("registers, is in the lobby at once, and has the player's records", async () => {
    await road.server!.players("bob");
    road.type("register/account", "bob");
    road.type("register/password", "secret");
    await road.tap("btnRegister");
    await road.text("账号已存在");
    // Whatever happens to the server while the player only types is nobody's business.
    expect(SMessageController.getInstance().isConn()).toBe(false);
    // Only the account is typed anew; the password from the first try is still in its field.
    road.type("register/account", "ann");
    await road.tap("btnRegister");
    await road.scene("NewHall");
    expect(LoginInfo.userData).toMatchObject({ name: "ann" });
    expect(JSON.parse(saved()!)).toMatchObject({ account: "ann", code: "" });
    // The record is kept for the next start, but the password must not be readable in it.
    expect(saved()).not.toContain("secret");
  });

  it("knows a newcomer whose registration was never answered, but nobody with another password", async () => {
    await road.server!.players("bob");
    // Bob already has an account with another password, while ann is new. Both go through the same
    // lost registration, and only the second press tells them apart.
    for (const name of ["bob", "ann"]) {
      road.type("register/account", name);
      road.type("register/password", "mine!!");
      await road.tap("btnRegister");
      // The socket is closed while the client is in the background, so the answer to the
      // registration never gets to the player.
      director.inBackground = true;
      await road.clock.run(1000);
      SMessageController.getInstance().socket!.close();
      await road.clock.run(1000);
      director.inBackground = false;
      await road.clock.run(3000);
      // The same name and password once more. Ann's account was made by the first press and lets
      // her in; bob's password doesn't fit, so he reads that the account exists.
      await road.tap("btnRegister");
      if (name === "bob") await road.text("账号已存在");
    }
    await road.scene("NewHall");
    expect(LoginInfo.userData).toMatchObject({ name: "ann" });
  });

  it("leaves time to read the answers", async () => {
    await road.tap("btnLogin");
    await road.text("请输入账号和密码");
    // The first message is still fresh when the second replaces it. At the last check 2300 ms have
    // passed since the first but only 1000 since the second, which must have its full time.
    await road.clock.run(1300);
    road.type("register/account", "ann");
    road.type("register/password", "secret");
    await road.tap("btnLogin");
    await road.text("账号不存在，请先注册");
    await road.clock.run(1000);
    await road.text("账号不存在，请先注册");
  });

  it("makes all sounds as loud as the player wants them, whatever is heard first", async () => {
    // Starts from values that differ from both expected ones, so that an untouched volume would be
    // noticed.
    sounds.musicVolume = sounds.effectsVolume = 1;
    UserConfig.getConfig().effectVoice = 0;
    await LoadingScene.backToLogin();
    await road.clock.run(100);
    // The settings are shared. They are dropped before the check, so that a failure there can't
    // carry the 0 into another test.
    UserConfig.forget();
    expect([sounds.musicVolume, sounds.effectsVolume]).toEqual([0.3, 0]);
  });

  it("tells a wrong password, and forgets the account that was kept", async () => {
    await road.server!.players("ann");
    // Something has to be there to forget; otherwise the empty string at the end would prove
    // little.
    ClientRecord.saveRecord(ClientRecordKey.LOGIN_LOGININFO, "{}");
    road.type("register/account", "ann");
    road.type("register/password", "guess!");
    await road.tap("btnLogin");
    await road.text("密码错误");
    expect(saved()).toBe("");
  });

  it("tells that the server can't be reached, and logs in when it is back", async () => {
    await road.server!.players("ann");
    road.stopServer();
    road.type("register/account", "ann");
    road.type("register/password", "secret");
    await road.tap("btnLogin");
    await road.text("网络连接失败，请检查您的网络!");
    await road.clock.run(3000);
    // The old message must be gone by itself before the second try.
    expect(road.inspector.texts).not.toContain("网络连接失败，请检查您的网络!");
    road.restartServer();
    await road.tap("btnLogin");
    await road.scene("NewHall");
  });

  it("is begun anew by 修复 without the remembered account, but not when the page can't be had", async () => {
    const restart = vi.fn();
    // Takes the place of the client made in beforeEach. `restart` is a mock, so the test can count
    // restarts without the page being loaded again.
    road = await startClient({ host: { ...browser, restart } });
    ClientRecord.saveRecord(ClientRecordKey.LOGIN_LOGININFO, "{}");
    road.config = null;
    await road.tap("btnFix");
    await road.text("网络连接失败，请检查您的网络!");
    expect([saved(), restart.mock.calls.length]).toEqual(["{}", 0]);
    // A request can be lost for good, too.
    const { fetch } = globalThis;
    // This promise never settles, neither with an answer nor with an error, so only a time limit
    // of the client can bring up the message.
    globalThis.fetch = () => new Promise(() => {});
    // Lets the message of the first failure go away, so that the one awaited below belongs to this
    // press.
    await road.clock.run(3000);
    await road.tap("btnFix");
    await road.text("网络连接失败，请检查您的网络!");
    await road.clock.run(3000);
    expect([saved(), restart.mock.calls.length]).toEqual(["{}", 0]);
    // Put back before the last press, which needs a real answer: only then is the record emptied
    // and the restart called, once.
    globalThis.fetch = fetch;
    road.config = "{}";
    await road.tap("btnFix");
    await road.clock.run(100);
    expect([saved(), restart.mock.calls.length]).toEqual(["", 1]);
  });

  it.each([
    ["fills the form", "", "ann,known"],
    ["leaves who types alone", "bob", "bob,"],
  ])("reads the remembered login late on a busy device, and %s", async (_, typed, filled) => {
    const key = await createKey();
    ClientRecord.keyKeeper = async () => key;
    await ClientRecord.load();
    ClientRecord.saveRecord(ClientRecordKey.LOGIN_LOGININFO, '{"account":"ann","password":"known"}');
    // Saving goes on after saveRecord returns. Without this wait the record might not be stored
    // yet when it is loaded again.
    await ClientRecord.sealed;
    let answer = () => {};
    // From here on the key is held back until `answer` is called. The function assigned above is
    // only a placeholder until the promise is made.
    ClientRecord.keyKeeper = () => new Promise((resolve) => (answer = () => resolve(key)));
    // Run side by side: load() has to end although the key is still missing, and a wait on the
    // clock could not end if the clock stood still.
    await Promise.all([ClientRecord.load(), road.clock.run(5000)]);
    await LoadingScene.backToLogin();
    await road.clock.run(100);
    const form = () =>
      ["account", "password"].map((name) => road.inspector.find(`register/${name}`).need("", EditBox).string);
    // Two empty fields joined by a comma: the form is already on the screen, but the record can't
    // be read yet.
    expect(form().join()).toBe(",");
    // Typed before the key arrives. With "bob" in the form neither field may be filled, so the
    // result is "bob," and not bob with ann's password.
    if (typed) road.type("register/account", typed);
    answer();
    await ClientRecord.unsealed;
    expect(form().join()).toBe(filled);
  });

  it("takes no second press on the way, not even at the last moment", async () => {
    await road.server!.players("ann");
    road.type("register/account", "ann");
    road.type("register/password", "secret");
    await road.tap("btnLogin");
    // Stops between two moments: the way to the lobby has begun, but the button is still there to
    // be pressed.
    await road.clock.until(
      () => SceneController.getInstance().localScene === "NewHall",
      "the way to the lobby",
    );
    const { socket } = SMessageController.getInstance();
    const { center } = road.inspector.find("btnLogin").worldBox;
    road.touches.start(1, center);
    road.touches.end(1, center);
    await road.scene("NewHall");
    // Compares the object itself. A second login that dialled again would have left another socket
    // here.
    expect(SMessageController.getInstance().socket).toBe(socket);
  });

  it("comes to the lobby by itself when a crowd logs in and the answer takes half a minute", async () => {
    // Checks passwords as usual, but only after 30 seconds on the clock of the engine.
    const fits: Passwords["fits"] = async (...asked) => {
      await new Promise<void>((done) => void director.clock.after(30_000, done));
      return readable.fits(...asked);
    };
    road = await startClient({ passwords: { ...readable, fits } });
    // Registered through a separate guest, so that the client under test has only the slow login
    // to do.
    await road
      .server!.guest("ann")
      .ask(NetId.C2S_REGISTER, { account: "ann", password: "secret" }, NetId.S2C_REGISTER);
    road.type("register/account", "ann");
    road.type("register/password", "secret");
    await road.tap("btnLogin");
    // The player is told of trouble while the answer is still out. The login must go on all the
    // same and reach the lobby without another press.
    await road.text("网络连接失败，请退出重试..");
    await road.scene("NewHall");
  });

  it("tells that the connection was lost before the server has answered", async () => {
    // The line takes the first message and closes instead of answering.
    surroundings.dial = dialLocal((line) => {
      line.onMessage = () => line.close();
    });
    road.type("register/account", "ann");
    road.type("register/password", "secret");
    await road.tap("btnLogin");
    await road.text("网络连接失败，请检查您的网络!");
  });

  it("tells that the connection was lost before the player has seen the answer", async () => {
    await road.server!.players("ann");
    road.type("register/account", "ann");
    road.type("register/password", "secret");
    await road.tap("btnLogin");
    // Unlike in the test above, the server does answer. The client is in the background and loses
    // its socket before the player can see the result.
    director.inBackground = true;
    await road.clock.run(1000);
    SMessageController.getInstance().socket!.close();
    await road.clock.run(1000);
    director.inBackground = false;
    await road.text("网络连接失败，请检查您的网络!");
    await road.clock.run(3000);
    // The failed try must leave nothing behind that blocks a second one.
    await road.tap("btnLogin");
    await road.scene("NewHall");
    expect(SMessageController.getInstance().isConn()).toBe(true);
  });

  // Each row gives the configuration, the message, and the address that the client holds
  // afterwards. Null and "<html>" leave the address as it was; a `default_url` replaces it.
  it.each([
    ["can't be had", null, "网络连接失败，请退出重试....", "ws://localhost/ws"],
    ["can't be read", "<html>", "获取配置失败，请退出重试或联系客服...", "ws://localhost/ws"],
    [
      "names another server",
      '{"servercnf":{"default_url":"ws://other/ws"}}',
      "连接异常，请重新登陆",
      "ws://other/ws",
    ],
  ])("asks for the configuration during maintenance; it %s", async (_, config, told, address) => {
    surroundings.dial = dialLocal((line) => {
      line.onMessage = (frame) => {
        // Only the login is answered, with the maintenance text; other requests get no reply from
        // this line.
        if (decodeRequest(frame).netId === NetId.C2S_LOGIN)
          line.send(encodeReply(NetId.S2C_LOGIN, { code: ErrNo.LOGIN_ERROR, msg: "服务器维护中，请稍后" }));
      };
    });
    road.config = config;
    road.type("register/account", "ann");
    road.type("register/password", "secret");
    await road.tap("btnLogin");
    await road.text(told);
    expect(HostConfig.config.socketAddr).toBe(address);
  });
});

describe("in the lobby", () => {
  beforeEach(async () => {
    await road.server!.players("ann");
    await road.logIn("ann");
  });

  const KICKED = "账号已在其它设备上登录，是否重新登入";

  it("comes back by itself when the server was down", async () => {
    road.stopServer();
    // The server stays away for 20 seconds, so the client has to go on trying long after the first
    // failure.
    await road.clock.run(20_000);
    road.restartServer();
    await road.clock.run(4000);
    // The new server knows the client: somebody else takes its place.
    await road.server!.guest("ann").logIn();
    await road.text(KICKED);
  });

  it("comes back also when the first login fails on the server", async () => {
    // Lets the first requests of the lobby finish. One of them could otherwise use up the single
    // failure prepared below.
    await road.clock.run(100);
    vi.spyOn(console, "error").mockReturnValueOnce();
    // Throws once only: the first login after the break fails and the next one finds the database
    // working.
    vi.spyOn(road.server!.database, "get").mockImplementationOnce(() => {
      throw new Error("busy");
    });
    SMessageController.getInstance().socket!.close();
    await road.text("服务器出错了，请稍后再试");
    await road.clock.run(4000);
    await road.server!.guest("ann").logIn();
    await road.text(KICKED);
  });

  it("is found again by name alone where the device can't keep passwords", async () => {
    // Without the record only the name known from this session is left, so the form shows ann and
    // an empty password.
    ClientRecord.saveRecord(ClientRecordKey.LOGIN_LOGININFO, "");
    void LoadingScene.backToLogin();
    await road.scene("Loading");
    const typed = ["account", "password"].map((field) => road.inspector.find(`register/${field}`));
    expect(typed.map((field) => field.need("", EditBox).string)).toEqual(["ann", ""]);
  });

  it("asks when the account is used elsewhere: back in at once, or to the launch screen", async () => {
    const other = road.server!.guest("ann");
    await other.logIn();
    await road.text(KICKED);
    await road.tap("ly/left");
    // Logging in again turns the tables: now the other device is told that it was put out.
    await road.clock.until(() => other.last(NetId.S2C_LOGIN)?.code === ErrNo.KICK);
    // The question is gone with the next frame.
    await road.clock.run(100);

    await other.logIn();
    await road.text(KICKED);
    await road.clock.run(100);
    await road.tap("ly/right");
    await road.scene("Loading");
    // Nothing is typed here. The launch screen must have filled the form with the remembered
    // login.
    await road.tap("btnLogin");
    await road.scene("NewHall");
  });

  it.each([
    ["has just been asked", 0],
    ["has been waited for", 1000],
  ])("nothing lies over that question, and what %s is answered after the new login", async (_, ms) => {
    // Silences this one socket, so the request for the record is never answered. The text at the
    // end can come only if it is asked again over the connection of the new login.
    SMessageController.getInstance().socket!.send = () => {};
    await road.tap("doors/GameRecord");
    await road.clock.run(ms);
    await road.server!.guest("ann").logIn();
    await road.text(KICKED);
    // Long enough for the unanswered request to bring up the reconnecting message, which must not
    // cover the question.
    await road.clock.run(15_000);
    expect(road.inspector.texts).not.toContain("网络断开，正在重连");
    await road.tap("ly/left");
    await road.text("这一天没有战绩");
  });
});
