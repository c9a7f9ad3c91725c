import { ClientRecord, ClientRecordKey } from "#client/config/client-record";
import { KivraDialog } from "#client/framework/dialogs/kivra-dialog";
import { GameSound } from "#client/framework/game-sound";
import { openPrivacyPolicy, openUserAgreement } from "./licences";

/** Asks for consent to the user agreement and the privacy policy, at every start until it is given. */
export class WeChatUserPrivateMent extends KivraDialog {
  static override __path = "prefabs/dialog/useragreement/WeChatUserPrivateMent";
  static override __bundle = "resources";

  onSure(): void {
    ClientRecord.saveRecord(ClientRecordKey.LOGIN_AGREE_USERMENT_NEW, true);
    this.close();
  }

  onCancel(): void {
    this.close();
  }

  onYonghuXieyi(): void {
    openUserAgreement();
  }

  onYinsi(): void {
    openPrivacyPolicy();
  }

  override close(): void {
    GameSound.playButtonClick();
    super.close();
  }
}
