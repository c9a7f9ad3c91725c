import { ClientRecord } from "#client/config/client-record";
import type { OfferedGame } from "#client/config/game-catalogue";
import { HostConfig } from "#client/config/host-config";
import { HallAPI, RoomMatch } from "#client/online/hall-api";
import type { Question } from "#client/online/question";
import { GameSceneController } from "#client/start/game-scene-controller";
import { AllGameID, HALL_LASTGAMETAF, NetId, RoomType } from "#protocol/const";

const offered = (id: AllGameID | undefined): OfferedGame | undefined =>
  HostConfig.config.allGame.allGoldGame.find(({ subID }) => subID === id);

/** What the parts of the lobby that lead to gold rooms share. */
export const GoldGames = {
  /** The games that have a tab beside the levels: those of the entry that was pressed last. */
  GameCreateInfo: [] as readonly OfferedGame[],

  /** Asks for a game's levels, which open when they come. */
  askLevels(question: Question, { mainID, sub_type }: Pick<OfferedGame, "mainID" | "sub_type">): void {
    question.ask(NetId.S2C_GOLD_ROOM_CNF, () => HallAPI.goldRoomCNF(mainID, sub_type));
    GameSceneController.expectGame(mainID, sub_type);
  },

  /** Asks for a match on a level, or on the one of the game that suits the player best. */
  askMatch(question: Question, wanted: { level: number } | OfferedGame): void {
    question.ask(NetId.S2C_ROOM_MATCH, () => {
      if ("level" in wanted) HallAPI.roomMatch(wanted.level);
      else HallAPI.roomMatch(RoomMatch.QUICK, wanted.mainID, wanted.sub_type);
    });
  },

  /** The gold game that the player chose last on this device, as far as it is still offered. */
  get last(): OfferedGame | undefined {
    return offered(ClientRecord.getRecord<AllGameID>(HALL_LASTGAMETAF));
  },

  /** Where a quick start leads: to the last game, or to the one that most players choose. */
  get usual(): OfferedGame | undefined {
    return GoldGames.last ?? offered(AllGameID.SDH) ?? HostConfig.config.allGame.allGoldGame[0];
  },

  /** The player has chosen a game. */
  remember({ subID }: OfferedGame): void {
    ClientRecord.saveRecord(HALL_LASTGAMETAF, subID);
  },

  byTypes: (mainID: number, sub_type: number): OfferedGame | undefined =>
    HostConfig.getGameCfgByServer(sub_type, mainID, RoomType.gold),
};
