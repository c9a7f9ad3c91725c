import { BundleInfo } from "#client/config/bundle-info";
import { friendsGames } from "#client/config/game-catalogue";
import { HostConfig } from "#client/config/host-config";
import { KivraDialog } from "#client/framework/dialogs/kivra-dialog";
import { GameSound } from "#client/framework/game-sound";
import { GlobalFunc } from "#client/framework/global-func";
import { instantiate, Label, Layout, type Node, type RichText, type ScrollView, Toggle } from "#engine";
import { type AllGameID, GameState } from "#protocol/const";
import { type GoldRoom, type HowToPlay, rulesFor } from "./how-to-play";

const SCROLL_SECONDS = 0.5;

/** The rules of the games on offer: their names on the left, what is to be read on the right. */
export class GameRule extends KivraDialog {
  static override __path = "dialog/rule/GameRule";
  static override __bundle = BundleInfo.PREFABS1;

  rules: HowToPlay = {};
  /** How a heading is written: `$1` is its text. */
  heading = "$1";
  txt_content!: RichText;
  ruleScrollView!: ScrollView;
  leftView!: ScrollView;
  /** The toggle that each game's is copied from. */
  toggleGame!: Node;

  #toggles = new Map<AllGameID, Toggle>();
  /** Where the rules are read, if that's at a gold table. */
  #room: (GoldRoom & { subID: AllGameID }) | null = null;

  override onLoad(): void {
    const { allGame } = HostConfig.config;
    for (const game of [...friendsGames(allGame), ...allGame.allGoldGame])
      if (game.state === GameState.normal && HostConfig.haveGameRoom(game.subID) && this.rules[game.subID])
        this.#addToggle(game.subID, game.name);
    const shown = [
      ...allGame.allGoldGame.map(({ subID }) => HostConfig.changeSubID(subID)),
      ...this.#toggles.keys(),
    ];
    const first = shown.find((id) => this.#toggles.has(id));
    if (first) this.setSelType(first);
  }

  /** Shows the rules of a gold room's game as it's played there. */
  setRoom(subID: AllGameID, room: GoldRoom): void {
    this.#room = { ...room, subID };
    this.setSelType(subID);
  }

  /** Shows a game's rules, and where it stands in the list. */
  setSelType(subID: AllGameID): void {
    const ids = [...this.#toggles.keys()];
    const page = this.#toggles.has(subID) ? subID : HostConfig.changeSubID(subID);
    for (const [id, toggle] of this.#toggles) toggle.isChecked = id === page;
    this.#show(subID);
    const place = ids.indexOf(page);
    if (place < 0 || ids.length < 2) return;
    this.leftView.content!.need("", Layout).layOut();
    this.leftView.scrollToPercent({ y: place / (ids.length - 1) }, SCROLL_SECONDS);
  }

  onToggleEvent(_: unknown, subID: string): void {
    GameSound.playButtonClick();
    this.#show(Number(subID) as AllGameID);
  }

  onBtnClose(): void {
    GameSound.playButtonClick();
    this.close();
  }

  #show(subID: AllGameID): void {
    const text = this.rules[subID] ?? this.rules[HostConfig.changeSubID(subID)] ?? "这个游戏还没有规则说明。";
    const read = this.#room?.subID === subID ? rulesFor(this.#room, text) : text;
    this.txt_content.string = read.replace(/^【(.+)】$/gm, this.heading);
    this.ruleScrollView.scrollTo("top");
  }

  #addToggle(subID: AllGameID, name: string): void {
    if (this.#toggles.has(subID)) return;
    const node = instantiate(this.toggleGame);
    const toggle = node.need("", Toggle);
    node.active = true;
    toggle.data = String(subID);
    node.need("text", Label).string = GlobalFunc.adaptionTxt(name);
    this.toggleGame.parent!.addChild(node);
    this.#toggles.set(subID, toggle);
  }
}
