import { platform } from "#client/platform/platform";
import { storage } from "#engine";
import {
  type AllGameID,
  GameState,
  GameType,
  gameByID,
  gameTypeOf,
  PacketID,
  RoomType,
  ServerPath,
} from "#protocol/const";
import { type Edition, type EditionKey, editions } from "#protocol/editions";
import { firstGames } from "./first-games";
import { catalogueOf, type GameCatalogue, type GameLists, type OfferedGame } from "./game-catalogue";
import { settings } from "./settings";

/** A gift pack that the lobby may show. */
export interface PackRecord {
  packetID: PacketID;
  sortID: number;
  state: GameState;
}

/** What the client runs with. The remote configuration and the server change its fields while the client runs. */
export interface HostRecord {
  /** The game server; every attempt to connect reads it anew. */
  socketAddr: string;
  /** The remote configuration. */
  reviewUrl: string;
  /** Takes voice messages. */
  uploadAudioUrl: string;
  channel: string;
  /** how the server knows the edition */
  game: string;
  allGame: GameCatalogue;
  allPacket: readonly PackRecord[];
  /** While it equals `s_review_version_game`, a store reviews the client, and there is no shop. */
  review_version_game: string;
  /** "1" shows the daily deal. */
  showBtn_dailyDeal: string;
}

const ofEditions = <Field extends keyof Edition>(field: Field) =>
  Object.fromEntries(Object.entries(editions).map(([key, edition]) => [key, edition[field]])) as Readonly<
    Record<EditionKey, Edition[Field]>
  >;

/** The edition and what the client runs with: addresses, live games, thresholds. */
export class HostConfig {
  /** The edition of this build. */
  static s_gameName: EditionKey = settings.edition;
  static readonly s_gameNameMap = ofEditions("title");
  /** The style of the lobby. */
  static readonly s_hallMap = ofEditions("hall");
  static readonly s_review_version_game = "1.0.0";
  /** Sent with every login, behind the digit of the device's kind. */
  static readonly spread_code = settings.spreadCode;

  /** Who has less gold is bankrupt and may ask for relief. The server sets it. */
  static pochanGold = 2000;
  /** Results mark a seat with this score or less as bankrupt. */
  static readonly pochanShowGold = 0;

  static #config: HostRecord | null = null;

  /** Always the same record. */
  static get config(): HostRecord {
    HostConfig.#config ??= build();
    return HostConfig.#config;
  }

  /** Tests begin with a new one. */
  static forget(): void {
    HostConfig.#config = null;
  }

  /** Takes over the games and gift packs that the server has chosen. */
  static setAllGameCfg(chosen: GameLists & { allPackCfg?: readonly PackRecord[] }): void {
    const { config } = HostConfig;
    config.allGame = onThisHost(chosen);
    const firstPack = chosen.allPackCfg?.findLast(({ packetID }) => packetID === PacketID.firstPack);
    if (firstPack)
      config.allPacket = config.allPacket.map((pack) =>
        pack.packetID === PacketID.firstPack ? firstPack : pack,
      );
  }

  /** The live game of a room's types. */
  static getGameCfgByServer(sub_type: number, mainID: number, roomType: RoomType): OfferedGame | undefined {
    return gamesFor(roomType).find((game) => game.sub_type === sub_type && game.mainID === mainID);
  }

  /** The live game of an `AllGameID`, also of one that was stored as text. */
  static getGameCfgBySubID(subID: AllGameID | string | undefined, roomType: RoomType): OfferedGame | null {
    const found = gamesFor(roomType).find((game) => game.subID === Number(subID));
    if (!found) console.log("getGameCfgBySubID 没有找到对应的游戏", subID, roomType);
    return found ?? null;
  }

  /** The game whose rules are shown for this one: a variant has no page of its own. */
  static changeSubID(subID: AllGameID): AllGameID {
    return gameByID(subID)?.variantOf ?? subID;
  }
  /** Whether the list of rules has an own page for the game. */
  static haveGameRoom(subID: AllGameID): boolean {
    return HostConfig.changeSubID(subID) === subID;
  }
}

function gamesFor(roomType: RoomType): readonly OfferedGame[] {
  const { allSrfGame, allGoldGame } = HostConfig.config.allGame;
  if (roomType === RoomType.gold) return allGoldGame;
  return roomType === RoomType.srf ? [...allSrfGame.values()].flat() : [];
}

/** The games, as far as the host's store takes them. */
function onThisHost(chosen: GameLists): GameCatalogue {
  const all = catalogueOf(chosen);
  const isTaken = ({ subID }: OfferedGame) =>
    !platform().withoutMahjong || gameTypeOf(subID) !== GameType.MAHJONG;
  return { ...all, allGoldGame: all.allGoldGame.filter(isTaken) };
}

function build(): HostRecord {
  const { origin } = platform();
  const web = settings.webServer || origin;
  let socketAddr = reachable(firstServer(origin), origin);
  const shown = {
    channel: "wechat_game",
    game: editions[HostConfig.s_gameName].game,
    review_version_game: "",
    showBtn_dailyDeal: "1",
  };
  console.log("配置文件=", shown);
  return {
    ...shown,
    get socketAddr() {
      return socketAddr;
    },
    set socketAddr(address) {
      socketAddr = reachable(address, origin);
    },
    reviewUrl: web + ServerPath.config,
    uploadAudioUrl: web + ServerPath.voice,
    allGame: onThisHost(firstGames),
    allPacket: [
      { packetID: PacketID.giftbag, sortID: 10, state: GameState.normal },
      { packetID: PacketID.firstPack, sortID: 3, state: GameState.normal },
      { packetID: PacketID.monthCard, sortID: 5, state: GameState.normal },
    ],
  };
}

/** The server that was chosen on this device, else the one that was set, else the one that the page comes from. */
const firstServer = (origin: string): string =>
  settings.servers[storage.get("chooseServer") ?? ""] ||
  settings.gameServer ||
  origin.replace(/^http/, "ws") + ServerPath.game;

/** Browsers let a secure page speak only securely. */
const reachable = (address: string, origin: string): string =>
  origin.startsWith("https:") ? address.replace(/^ws:/, "wss:") : address;
