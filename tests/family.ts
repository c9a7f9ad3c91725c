import { type AllGameID, type Game, type GameFamily, type MainIDGame, RoomType } from "#protocol/const";
import type { Body } from "#protocol/wire";

/** The messages that lead into a room of the test games. */
export const TestRoom = { CREATE: "tr00", CREATED: "tr01", JOINED: "tr02", REJOINED: "tr03" } as const;

declare module "#protocol/bodies" {
  interface Bodies {
    [TestRoom.CREATE]: Body;
    [TestRoom.CREATED]: Body;
    [TestRoom.JOINED]: Body;
    [TestRoom.REJOINED]: Body;
  }
}

// Numbers that no real game has.
export const TEST_GAMES = 99 as MainIDGame;
export const TestGame = { HIGH_CARD: 1, SEALED_CARDS: 2 } as const;
export const TestGameID = { HIGH_CARD: 1901 as AllGameID, SEALED_CARDS: 1902 as AllGameID } as const;

const games: Game[] = [];

/** The games that only tests play. They join when the lists are made (`setup.ts`): the lobby doesn't know them. */
export const testFamily: GameFamily = {
  mainID: TEST_GAMES,
  games,
  createRoom: TestRoom.CREATE,
  created: TestRoom.CREATED,
  joined: TestRoom.JOINED,
  rejoined: TestRoom.REJOINED,
};

const packs = ["game", "poker", "high-card"].map((bundle) => ({ bundle, text: bundle }));
const add = (key: keyof typeof TestGame, name: string, scene: string) =>
  games.push({
    family: testFamily,
    mainID: TEST_GAMES,
    sub_type: TestGame[key],
    subID: TestGameID[key],
    name,
    note: "",
    variantOf: null,
    cards: [0x01],
    table: { scene, bundle: "high-card", packs },
    rooms: [RoomType.srf, RoomType.gold],
  });

add("HIGH_CARD", "比大小", "HighCard");
// The server's tests alone play this one: it has no scene.
add("SEALED_CARDS", "暗牌", "SealedCards");
