import type { OfferedGame } from "#client/config/game-catalogue";
import { Dialog } from "#client/framework/dialogs/dialog";
import { GameSound } from "#client/framework/game-sound";
import { openHallDialog } from "#client/hall/hall-dialogs";
import { GameRule } from "#client/hall/rules/game-rule";
import { HallAPI } from "#client/online/hall-api";
import { Question } from "#client/online/question";
import { LoginInfo } from "#client/session/login-info";
import { MatchSign } from "./match-sign";

/** A page of the gold rooms, which covers the lobby. */
export abstract class GoldLayer extends Dialog {
  /** The game that a quick start would lead to, and whose rules are at hand. */
  protected abstract get game(): OfferedGame | undefined;

  protected get question(): Question {
    return this.node.need("", Question);
  }

  /** Whoever chooses a game wants no pop-ups. */
  override onLoad(): void {
    LoginInfo.shouldExecute = false;
  }

  async onShowGameRule(): Promise<void> {
    GameSound.playButtonClick();
    const rules = await openHallDialog("GameRule");
    if (rules instanceof GameRule && this.game) rules.setSelType(this.game.subID);
  }

  override onBack(): void {
    this.onSelBack();
  }

  /** A table that is still looked for would surprise whoever has turned to something else. */
  onSelBack(): void {
    GameSound.playButtonClick();
    const looks = this.node.componentsBelow(MatchSign).some(({ isLooking }) => isLooking);
    const asks = this.node.componentsBelow(Question).some(({ isOpen }) => isOpen);
    if (looks || asks) HallAPI.leaveMatch();
    LoginInfo.shouldExecute = true;
    this.close();
  }
}
