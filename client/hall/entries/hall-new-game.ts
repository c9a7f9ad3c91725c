import { HostConfig } from "#client/config/host-config";
import { GameSound } from "#client/framework/game-sound";
import { GoldGames } from "#client/hall/gold-room/gold-games";
import { Question } from "#client/online/question";
import { Component } from "#engine";
import { AllGameID } from "#protocol/const";
import { gamesBehind, gameToOpen, type PosterGame } from "./posters";

/** A poster in the middle of the lobby: a press leads to the gold levels of its games. */
export class HallNewGame extends Component {
  poster: PosterGame = AllGameID.SDH;

  /** A poster without a game would lead nowhere. */
  override onLoad(): void {
    this.node.active = gamesBehind(this.poster, this.#offered).length > 0;
  }

  onSelBtn(): void {
    GameSound.playButtonClick();
    const game = gameToOpen(this.poster, this.#offered, GoldGames.last);
    if (!game) return;
    GoldGames.GameCreateInfo = gamesBehind(this.poster, this.#offered);
    GoldGames.askLevels(this.node.need("", Question), game);
  }

  get #offered() {
    return HostConfig.config.allGame.allGoldGame;
  }
}
