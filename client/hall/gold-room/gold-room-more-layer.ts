import { BundleInfo } from "#client/config/bundle-info";
import { HostConfig } from "#client/config/host-config";
import { GameSound } from "#client/framework/game-sound";
import { showRows } from "#client/framework/show";
import { platform } from "#client/platform/platform";
import { type Label, type ListView, type Node, Toggle } from "#engine";
import { GameType, gameTypeOf } from "#protocol/const";
import { GoldGameBtn } from "./gold-game-btn";
import { GoldGames } from "./gold-games";
import { GoldLayer } from "./gold-layer";

/** The tabs, by what their toggles hand over; null takes all games. */
const TABS: Readonly<Record<string, GameType | null>> = {
  all: null,
  pk: GameType.POKER,
  mj: GameType.MAHJONG,
  zp: GameType.ZIPAI,
};

/** The height of a game's button, with the space around it. */
const ROW = 250;

/** All gold games on one page. */
export class GoldRoomMoreLayer extends GoldLayer {
  static override __path = "prefabs/GoldRoomMoreLayer";
  static override __bundle = BundleInfo.LOBBYGOLDROOM;

  /** The toggles of the tabs. */
  tabs!: Node;
  list!: ListView;
  /** The game of the quick start. */
  txt_goGame!: Label;

  /** As long as the page is open, whatever the player looks at meanwhile: its name stands on the button. */
  protected override readonly game = GoldGames.usual;

  /** Begins with the kind of game that was played last. */
  override onLoad(): void {
    super.onLoad();
    this.list.node.on("size", this.#fitRows);
    this.#fitRows();
    this.txt_goGame.string = this.game?.name ?? "";
    const { last } = GoldGames;
    const type = last ? gameTypeOf(last.subID) : null;
    for (const toggle of this.tabs.componentsBelow(Toggle)) {
      toggle.isChecked = TABS[toggle.data] === type;
      if (toggle.data !== "mj" || !platform().withoutMahjong) continue;
      toggle.node.active = false;
      this.tabs.width -= toggle.node.width;
    }
    this.#show(type);
  }

  onCheckType(_: Toggle, tab: string): void {
    GameSound.playButtonClick();
    this.#show(TABS[tab]!);
  }

  onQucikGoGame(): void {
    GameSound.playButtonClick();
    if (this.game) GoldGames.askMatch(this.question, this.game);
  }

  /** On high screens, there are more games one below the other. */
  #fitRows = (): void => {
    const list = this.list;
    list.columns = Math.max(1, Math.floor(list.node.height / ROW));
    list.refresh();
  };

  #show(type: GameType | null): void {
    const { allGoldGame } = HostConfig.config.allGame;
    const games = allGoldGame.filter(({ subID }) => type === null || gameTypeOf(subID) === type);
    showRows(this.list, games, (node, game, index) => {
      const button = node.need("", GoldGameBtn);
      const family = games.filter(({ mainID }) => mainID === game.mainID);
      button.initData(game, family);
      button.setGamebg(index);
    });
    this.list.scrollTo("left");
  }
}
