import { SceneName } from "#client/config/bundle-info";
import { DialogHelper } from "#client/framework/dialogs/dialog-opener";
import { hideSpinner, showMessage, showToast } from "#client/framework/dialogs/tell";
import type { TextDialog } from "#client/framework/dialogs/text-dialog";
import { SceneController } from "#client/framework/scene-controller";
import { AgainGame } from "#client/online/again-game";
import type { Handlers } from "#client/online/handlers";
import { Part } from "#client/online/scene-listener";
import { GameSceneController } from "#client/start/game-scene-controller";
import { director, escapeRich } from "#engine";
import type { Verdict } from "#protocol/bodies/login";
import { ErrNo, NetId } from "#protocol/const";
import { MatchSign } from "./gold-room/match-sign";
import { findHallDialog, openHallDialog } from "./hall-dialogs";
import { HallInfo } from "./hall-info";
import { askNextMatch } from "./next-match";
import { isOffered } from "./offered";
import { isPoor } from "./welfare/relief-fund";

/** What becomes of the player's wish for a room or a match. */
export class Rooms extends Part {
  override get handlers(): Handlers {
    return {
      /** A number for the room that the player is about to create. Whoever has closed the dialog wants none any more. */
      [NetId.S2C_GAME_ROOM_SERVER]: ({ room_id }) => findHallDialog("CreateRoom")?.onCreateRoom(room_id),
      [NetId.S2C_JOIN_ROOM_RECV]: (message) => this.netJoinRoomRecv(message),
      [NetId.S2C_ROOM_MATCH]: (message) => this.netRoomMatch(message),
      /** The company of the last game wants to go on, or somebody doesn't. */
      [NetId.S2C_INVITE_JOIN_ROOM]: async (invitation) => {
        const { code, nickname } = invitation;
        if (code === ErrNo.TIPS) void showToast(`玩家${escapeRich(nickname)}拒绝再来一局`);
        else (await DialogHelper.getDialogAsync(AgainGame))?.setData(invitation);
      },
    };
  }

  /** Why the player can't have the room. */
  netJoinRoomRecv({ code, msg }: Verdict): void {
    if (code !== ErrNo.OK) void showToast(msg);
  }

  /** The server looks for a table, or tells why not. */
  netRoomMatch({ code, msg }: Verdict): void {
    hideSpinner();
    if (code === ErrNo.IN_LIST_MATCH) return;
    if (code === ErrNo.OK) {
      // Where a sign says so as long as it is true, once is enough.
      if (!director.scene?.componentsBelow(MatchSign).length) void showToast(msg);
    } else if (code === ErrNo.GOLD_NOT_ENOUGH && getsRelief()) void openHallDialog("ReliefFund");
    else this.#tellNoMatch(code, msg);
  }

  #tellNoMatch(code: string, text: string): void {
    const atTable = SceneController.getInstance().localScene !== SceneName.HALL;
    const retry = (dialog: TextDialog) => {
      askNextMatch();
      dialog.close();
    };
    const leave = () => void GameSceneController.toHall();
    void showMessage({
      title: "提示",
      text,
      ...(code === ErrNo.OTHER && { leftBtnClick: retry }),
      ...(code === ErrNo.GOLD_MATCH_TIME_OUT && atTable && { leftBtnClick: leave, closeBtnClick: leave }),
    });
  }
}

/** Whoever only lacks the gold for a higher level gets none. */
const getsRelief = (): boolean => HallInfo.reliefCount > 0 && isPoor() && isOffered("ReliefFund");
