import { SceneName } from "#client/config/bundle-info";
import { SceneController } from "#client/framework/scene-controller";
import { HallAPI, RoomMatch } from "#client/online/hall-api";
import { GoldGames } from "./gold-room/gold-games";

/** Asks for a match again: at a table for the next one there, in the lobby for one of the last game. */
export function askNextMatch(): void {
  const { last } = GoldGames;
  if (SceneController.getInstance().localScene !== SceneName.HALL) HallAPI.roomMatch(RoomMatch.AFTER_PACK);
  else if (last) HallAPI.roomMatch(RoomMatch.QUICK, last.mainID, last.sub_type);
}
