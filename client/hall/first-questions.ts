import { showToast } from "#client/framework/dialogs/tell";
import { HallAPI } from "#client/online/hall-api";
import type { Handlers } from "#client/online/handlers";
import { Part } from "#client/online/scene-listener";
import { LoginInfo } from "#client/session/login-info";
import { NetId } from "#protocol/const";
import { isOffered } from "./offered";

/** What the lobby asks when it opens. Each new connection asks again for what the last one has not answered. */
export class FirstQuestions extends Part {
  override get handlers(): Handlers {
    return {
      /** The last question's answer. */
      [NetId.S2C_SIGN_IN_INFO]: () => {
        this.#isOpen = false;
      },
      [NetId.S2C_BIND_INVITE]: ({ msg }) => {
        LoginInfo.invitedByID = LoginInfo.invitedByGoodID = 0;
        if (msg) void showToast(msg);
      },
    };
  }

  #isOpen = true;

  override start(): void {
    this.socketOpen();
  }

  override socketOpen(): void {
    if (this.#isOpen) this.#ask();
    this.bindInviter();
  }

  #ask(): void {
    HallAPI.promotion();
    HallAPI.giftPackDailyInfo();
    HallAPI.enterHall();
    HallAPI.notifyGameFlag();
    HallAPI.broadClient();
    HallAPI.signInInfo();
  }

  /** The link that brought the player here names a friend. */
  bindInviter(): void {
    const { invitedByID, invitedByGoodID, invitedByWay, userData } = LoginInfo;
    if (invitedByID && !userData?.invite_id && isOffered("Invite"))
      HallAPI.bindInviter(invitedByID, invitedByGoodID, invitedByWay);
  }
}
