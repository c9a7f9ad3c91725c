import { DialogHelper } from "#client/framework/dialogs/dialog-opener";
import { openDialog } from "#client/framework/dialogs/open-dialog";
import { showToast } from "#client/framework/dialogs/tell";
import type { Handlers } from "#client/online/handlers";
import { Part } from "#client/online/scene-listener";
import { LoginInfo } from "#client/session/login-info";
import { GameSceneController } from "#client/start/game-scene-controller";
import type { Replay } from "#protocol/bodies/records";
import { ErrNo, NetId } from "#protocol/const";
import { GameRecord } from "./game-record";
import { RecordSearch } from "./record-search";
import { RecordShowDetail } from "./record-show-detail";

/** What the server tells about games of the past. */
export class RecordedGames extends Part {
  override get handlers(): Handlers {
    return {
      [NetId.S2C_PLAY_GAME_LOG]: (reply) =>
        void openDialog(RecordShowDetail).then((dialog) => dialog?.refreshDetaiData(reply)),
      /** To the game's table, which plays the round back. */
      [NetId.S2C_ROUND_GAME_LOG]: (reply) => {
        if (reply.code === ErrNo.OK) void this.#play(reply as Replay);
        else void showToast(reply.msg);
      },
      /** For the search that asked; a player who has closed it does not want to see it again. */
      [NetId.S2C_QUERY_USER_INFO]: (reply) => DialogHelper.find(RecordSearch)?.showFindResult(reply),
    };
  }

  /** Whoever has watched a round is back among the others of its match. */
  override start(): void {
    const { watchedMatch } = LoginInfo;
    LoginInfo.watchedMatch = 0;
    if (watchedMatch) void openDialog(GameRecord).then((records) => records?.showRounds(watchedMatch));
  }

  async #play(replay: Replay): Promise<void> {
    LoginInfo.recordInfo = replay;
    LoginInfo.watchedMatch = DialogHelper.find(GameRecord)?.getCurLogDataID() ?? 0;
    const { main_type, sub_type } = replay.roomInfo;
    const entered = await GameSceneController.toGameAsync(main_type, sub_type);
    if (!entered && LoginInfo.recordInfo === replay) LoginInfo.recordInfo = null;
  }
}
