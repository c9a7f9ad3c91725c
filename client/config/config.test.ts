/*
 * Checks how the client works out what it runs with: server address, offered games and gift packs,
 * hidden features, player's settings. Tests arrange settings, storage and platform before they
 * read, because HostConfig and UserConfig build their record at the first read and keep it until
 * `forget`. This state is static, so the setup before each test drops the host record and restores
 * storage and settings. The list in GameSwitchConfig has no such reset.
 */
import { beforeEach, describe, expect, it, vi } from "vitest";
import { browser, runOn } from "#client/platform/platform";
import { MemoryStore, onError, storage } from "#engine";
import {
  AllGameID,
  GameState,
  GameSwitchID,
  GameType,
  MainIDGame,
  PacketID,
  RoomType,
} from "#protocol/const";
import { GameSwitchConfig } from "./game-switch-config";
import { HostConfig } from "./host-config";
import { settings } from "./settings";
import { UserConfig } from "./user-config";

const { normal, lock, hide } = GameState;
/**
 * A shallow copy is enough to restore from: the tests replace `servers` as a whole and don't
 * change the object inside it.
 */
const unset = { ...settings };
let log: ReturnType<typeof vi.spyOn>;

beforeEach(() => {
  storage.use(new MemoryStore());
  Object.assign(settings, unset);
  runOn(browser);
  HostConfig.forget();
  log = vi.spyOn(console, "log").mockReturnValue();
  onError();
});

describe("the server's address", () => {
  // With an empty setting the page's origin counts: replacing "http" by "ws" turns "https" into
  // "wss", and the path is added. In the last row the secure page lifts a set ws: address to wss:,
  // while the http page of the third row leaves it alone.
  it.each([
    ["http://192.168.1.7:8080", "", "ws://192.168.1.7:8080/ws"],
    ["https://play.example", "", "wss://play.example/ws"],
    ["http://localhost:5173", "ws://localhost:8080/ws", "ws://localhost:8080/ws"],
    ["https://play.example", "ws://game.example/ws", "wss://game.example/ws"],
  ])("on a page of %s with the setting '%s' is %s", (origin, gameServer, address) => {
    runOn({ ...browser, origin });
    settings.gameServer = gameServer;
    expect(HostConfig.config.socketAddr).toBe(address);
    HostConfig.config.socketAddr = "ws://moved.example/ws";
    expect(HostConfig.config.socketAddr).toBe(`${address.split(":")[0]}://moved.example/ws`);
  });

  it("is another one when the device has chosen it", () => {
    Object.assign(settings, {
      servers: { test1: "wss://test.example/ws" },
      gameServer: "wss://game.example/ws",
    });
    storage.set("chooseServer", "nobody");
    expect(HostConfig.config.socketAddr).toBe("wss://game.example/ws");
    // The stored choice is read while the record is built, so without this the next read would
    // still give the first address.
    HostConfig.forget();
    storage.set("chooseServer", "test1");
    expect(HostConfig.config.socketAddr).toBe("wss://test.example/ws");
  });
});

it("logs the configuration without its addresses", () => {
  Object.assign(settings, { gameServer: "wss://game.example/ws" });
  expect(HostConfig.config.socketAddr).toBe(settings.gameServer);
  // Proves that something was logged at all; the check below would also pass on an empty log.
  expect(JSON.stringify(log.mock.calls)).toMatch(/ostrel_zp/);
  expect(JSON.stringify(log.mock.calls)).not.toMatch(/example/);
});

describe("the live games", () => {
  const names = (type: GameType) => HostConfig.config.allGame.allSrfGame.get(type)!.map(({ name }) => name);
  const listed = (mainID: number, sub_type: number, sortID = 1, state: GameState = normal) => ({
    mainID,
    sub_type,
    sortID,
    state,
  });

  it("are the client's own choice before a server has told its", () => {
    expect([names(GameType.MAHJONG), names(GameType.ZIPAI)]).toEqual([["长沙麻将"], ["碰胡"]]);
    expect(names(GameType.POKER).slice(-3)).toEqual(["十三张", "经典510K", "鄂州510K"]);
    const gold = HostConfig.config.allGame.allGoldGame.map(({ name }) => name);
    // The one entry with sortID 1 leads, five of GT_PAO_DE_KUAI follow, so GT_SAN_DA_HA begins at
    // index 6.
    expect([gold.length, gold[0], gold[6], gold.at(-1)]).toEqual([26, "碰胡", "三打哈", "十三张"]);
  });

  it("are the server's choice, in its order", () => {
    HostConfig.setAllGameCfg({
      allPrivateCfg: [
        listed(MainIDGame.GT_PAOHUZI, 10, 3, lock),
        listed(MainIDGame.GT_PAOHUZI, 19, 2),
        listed(MainIDGame.GT_PAOHUZI, 33, 1, hide),
        listed(MainIDGame.GT_MA_JIANG, 87),
        listed(MainIDGame.GT_MA_JIANG, 10),
      ],
      allGoldCfg: [listed(MainIDGame.GT_PAOHUZI, 10), listed(MainIDGame.GT_PAOHUZI, 13)],
    });
    // Type 19 precedes type 10 because sortID 2 is below 3. A locked game stays on offer, the
    // hidden 33 drops out, and so do both mahjong entries, for which the client has no game to
    // offer.
    expect([names(GameType.ZIPAI), names(GameType.MAHJONG)]).toEqual([["常德跑胡子", "邵阳剥皮"], []]);
    expect(HostConfig.getGameCfgByServer(10, 18, RoomType.srf)).toEqual({
      mainID: 18,
      sub_type: 10,
      subID: AllGameID.BOPI,
      name: "邵阳剥皮",
      netID: "4900",
      sortID: 3,
      state: lock,
    });
    const bopi = HostConfig.getGameCfgBySubID("2005", RoomType.gold);
    expect(bopi).toBe(HostConfig.getGameCfgBySubID(AllGameID.BOPI, RoomType.gold));
    expect(bopi).toMatchObject({ sub_type: 10, state: normal });
    // Number(undefined) is NaN, which equals no subID.
    expect(HostConfig.getGameCfgBySubID(undefined, RoomType.gold)).toBeNull();
    expect(HostConfig.getGameCfgByServer(19, 18, RoomType.gold)).toBeUndefined();
  });

  it("leave the other gift packs where they are", () => {
    const pack = (packetID: PacketID, state: GameState) => ({ packetID, sortID: 1, state });
    const allPackCfg = [pack(PacketID.monthCard, hide), pack(PacketID.firstPack, lock)];
    // Of the two entries for the first pack the last one wins, and it takes the old one's position
    // in the list.
    HostConfig.setAllGameCfg({ allPackCfg: [...allPackCfg, pack(PacketID.firstPack, hide)] });
    expect(HostConfig.config.allPacket.map(({ packetID, state }) => [packetID, state])).toEqual([
      [PacketID.giftbag, normal],
      [PacketID.firstPack, hide],
      [PacketID.monthCard, normal],
    ]);
  });
});

it("hides a feature only when the server's first word on it is to hide it", () => {
  const { eShop, eMail, eSign, eRelief } = GameSwitchID;
  const hidden = () => [eShop, eMail, eSign, eRelief].map((id) => GameSwitchConfig.isGameSwitchByID(id));
  // Holds as long as no earlier test has set the static list.
  expect(hidden()).toEqual([false, false, false, false]);
  const allBtnCfg = [
    { id: eShop, state: normal },
    { id: eShop, state: hide },
    { id: eMail, state: hide },
    { id: eSign, state: lock },
  ];
  GameSwitchConfig.setGameSwitchItems({ allBtnCfg });
  GameSwitchConfig.setGameSwitchItems({});
  // The first entry for eShop says normal, so the later hide doesn't count; lock isn't hide, and
  // eRelief isn't mentioned. The empty call before this left the list as it was.
  expect(hidden()).toEqual([false, true, false, false]);
});

describe("the player's settings", () => {
  beforeEach(() => UserConfig.forget());

  it("come back after a restart, the rest as usual", () => {
    UserConfig.getConfig().musicVoice = 0;
    UserConfig.saveConfig();
    UserConfig.forget();
    // The stored 0 survives because loading drops null values, not falsy ones.
    expect(UserConfig.getConfig()).toMatchObject({ musicVoice: 0, effectVoice: 0.3, twoDMode: false });
  });

  it("are the usual ones when the device has damaged them", () => {
    const report = vi.fn();
    onError(report);
    storage.set("APP_CONFIG", '{"musicVoice":');
    expect(UserConfig.getConfig().musicVoice).toBe(0.3);
    expect(report).toHaveBeenCalledOnce();
  });
});
