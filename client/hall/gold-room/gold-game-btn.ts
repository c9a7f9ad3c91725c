import type { OfferedGame } from "#client/config/game-catalogue";
import { GameSound } from "#client/framework/game-sound";
import { Question } from "#client/online/question";
import {
  type Color,
  Component,
  instantiate,
  type Label,
  type Node,
  type Picture,
  type Prefab,
  type Sprite,
} from "#engine";
import type { AllGameID } from "#protocol/const";
import { GoldGames } from "./gold-games";

/** A sheet, and the letters that go with it. */
export interface Tier {
  sheet: Picture;
  ink: Color;
}

/** A gold game among all others. Its levels open with the other games of its family beside them. */
export class GoldGameBtn extends Component {
  bg!: Sprite;
  tiers: readonly Tier[] = [];
  txt_GameName!: Label;
  /** Where the game's cards lie, and those of all games. */
  icon!: Node;
  icons: Readonly<Partial<Record<AllGameID, Prefab>>> = {};

  #game: OfferedGame | null = null;
  #family: readonly OfferedGame[] = [];

  initData(game: OfferedGame, family: readonly OfferedGame[]): void {
    this.#game = game;
    this.#family = family;
    this.txt_GameName.string = game.name;
    this.icon.destroyChildren();
    const cards = this.icons[game.subID];
    if (cards) this.icon.addChild(instantiate(cards));
  }

  /** Neighbours above one another have the same colour, those beside them another one. */
  setGamebg(index: number): void {
    const { sheet, ink } = this.tiers[Math.floor(index / 2) % this.tiers.length]!;
    this.bg.picture = sheet;
    this.txt_GameName.color = ink;
  }

  onSelBtn(): void {
    GameSound.playButtonClick();
    GoldGames.GameCreateInfo = this.#family;
    GoldGames.askLevels(this.node.need("", Question), this.#game!);
  }
}
