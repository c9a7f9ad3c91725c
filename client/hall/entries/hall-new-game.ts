import { HostConfig } from "#client/config/host-config";
import { GameSound } from "#client/framework/game-sound";
import { GoldGames } from "#client/hall/gold-room/gold-games";
import { Question } from "#client/online/question";
import { platform } from "#client/platform/platform";
import { Component } from "#engine";
import { AllGameID } from "#protocol/const";
import { gamesBehind, gameToOpen, type PosterGame } from "./posters";

/** A poster in the middle of the lobby: a press leads to the gold levels of its games. */
export class HallNewGame extends Component {
  poster: PosterGame = AllGameID.SDH;
  /** Takes the place of the mahjong games where a store takes none, for the poster's own family. */
  alone = false;

  /** A poster without a game would lead nowhere. */
  override onLoad(): void {
    const isWanted = !this.alone || !!platform().withoutMahjong;
    this.node.active = isWanted && this.#games.length > 0;
  }

  onSelBtn(): void {
    GameSound.playButtonClick();
    const games = this.#games;
    const game = gameToOpen(this.poster, games, GoldGames.last);
    if (!game) return;
    GoldGames.GameCreateInfo = games;
    GoldGames.askLevels(this.node.need("", Question), game);
  }

  get #games() {
    return gamesBehind(this.poster, HostConfig.config.allGame.allGoldGame, this.alone);
  }
}
