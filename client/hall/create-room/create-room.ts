import { BundleInfo } from "#client/config/bundle-info";
import { ClientRecord } from "#client/config/client-record";
import type { OfferedGame } from "#client/config/game-catalogue";
import { HostConfig } from "#client/config/host-config";
import { KivraDialog } from "#client/framework/dialogs/kivra-dialog";
import { openDialog } from "#client/framework/dialogs/open-dialog";
import { GameSound } from "#client/framework/game-sound";
import { showItems } from "#client/framework/show";
import { writeGameTab } from "#client/hall/game-tab";
import { GameRule } from "#client/hall/rules/game-rule";
import { HallAPI } from "#client/online/hall-api";
import { Question } from "#client/online/question";
import type { RuleView } from "#client/rules/rule-view";
import { LoginInfo } from "#client/session/login-info";
import { GameSceneController } from "#client/start/game-scene-controller";
import { EditBox, Layout, type ScrollView, Toggle } from "#engine";
import { afterReset, beginning } from "#games/shared/options/choosing";
import type { Options, OptionTable } from "#games/shared/options/table";
import { type AllGameID, GameState, GameType, NetId } from "#protocol/const";
import { createRequest } from "./create-request";
import { savedRules, saveRules } from "./saved-rules";
import { voiceMode, withVoice } from "./voice-rules";

/** The kind and the game of the last room. */
const LAST = { type: "HALL_LASTROOMTYPE", game: "HALL_LASTROOM" } as const;
const KINDS = [GameType.ZIPAI, GameType.MAHJONG, GameType.POKER] as const;

/** A game, and what can be chosen for its rooms. */
interface Offer {
  game: OfferedGame;
  table: OptionTable;
}

/** Creates a private room: its game on the left, its rules on the right. */
export class CreateRoom extends KivraDialog {
  static override __path = "dialog/createroom/CreateRoom";
  static override __bundle = BundleInfo.PREFABS1;

  tables: readonly OptionTable[] = [];
  /** One for each kind of games, as in `KINDS`. They are there when there are several. */
  kinds: readonly Toggle[] = [];
  games!: ScrollView;
  rules!: ScrollView;
  view!: RuleView;

  #kind: GameType = GameType.ZIPAI;
  #shown: Offer | null = null;
  #options: Options = {};
  /** The room that waits for its number. */
  #wanted: (Offer & { options: Options }) | null = null;
  #loads = false;

  override onLoad(): void {
    LoginInfo.shouldExecute = false;
    this.tables = this.tables.map(withVoice);
    this.view.onChange = (options) => this.#keep(options);
    this.initWithGameType(ClientRecord.getRecord(LAST.type), ClientRecord.getRecord(LAST.game));
  }

  // --- choosing ---

  onKind(_: unknown, kind: string): void {
    GameSound.playButtonClick();
    this.initWithGameType(Number(kind) as GameType);
  }

  onSelectGame(_: unknown, place: string): void {
    GameSound.playButtonClick();
    this.#showGame(this.#offersOf(this.#kind)[Number(place)]!);
  }

  onBtnReset(): void {
    GameSound.playButtonClick();
    EditBox.focused?.blur();
    if (!this.#shown) return;
    this.#keep(afterReset(this.#shown.table));
    this.view.show(this.#shown.table, this.#options);
  }

  async onShowGameRule(): Promise<void> {
    GameSound.playButtonClick();
    const page = await openDialog(GameRule);
    if (this.#shown) page?.setSelType(this.#shown.game.subID);
  }

  #offersOf(kind: GameType): Offer[] {
    const games = HostConfig.config.allGame.allSrfGame.get(kind) ?? [];
    return games.flatMap((game) => {
      const table = this.tables.find((one) => one.games.includes(game.subID));
      return table && game.state === GameState.normal ? { game, table } : [];
    });
  }

  /** Shows the games of a kind, and the rules of one of them; the first ones there are, if these can't be had. */
  initWithGameType(wantedKind?: GameType, wantedGame?: AllGameID): void {
    const open = KINDS.filter((kind) => this.#offersOf(kind).length > 0);
    const kind = open.find((one) => one === wantedKind) ?? open[0];
    if (kind === undefined) return;
    this.#kind = kind;
    for (const [i, toggle] of this.kinds.entries()) {
      toggle.node.active = open.includes(KINDS[i]!);
      toggle.isChecked = KINDS[i] === kind;
    }
    this.kinds[0]!.node.parent!.active = open.length > 1;
    const offers = this.#offersOf(kind);
    const found = Math.max(
      0,
      offers.findIndex(({ game }) => game.subID === wantedGame),
    );
    const list = this.games.content!;
    showItems(list, offers, (tab, { game }, i) => {
      writeGameTab(tab, game.name, game.subID);
      const toggle = tab.need("", Toggle);
      toggle.data = String(i);
      toggle.isChecked = i === found;
    });
    // How much of them is seen is known at once, too: the list would jump after its first frame.
    for (const node of [list, this.games.node.parent!]) node.need("", Layout).layOut();
    this.games.scrollToPercent({ y: offers.length > 1 ? found / (offers.length - 1) : 0 });
    this.#showGame(offers[found]!);
  }

  #showGame(offer: Offer): void {
    // What is still being typed belongs to the game that was shown before.
    EditBox.focused?.blur();
    this.#shown = offer;
    this.#options = beginning(offer.table, savedRules(offer.table));
    this.view.show(offer.table, this.#options);
    this.rules.scrollTo("top");
  }

  #keep(options: Options): void {
    this.#options = options;
    saveRules(this.#shown!.table, options);
  }

  // --- creating ---

  /** First comes the game's table: friends should not wait at it for its owner. Then the room gets a number. */
  async onCreate(): Promise<void> {
    GameSound.playButtonClick();
    // An amount counts when its typing ends, and with this tap it does so only afterwards.
    EditBox.focused?.blur();
    if (!this.#shown || this.#loads || this.#question.isOpen) return;
    const { game, table } = this.#shown;
    this.#wanted = { game, table, options: this.#options };
    this.#loads = true;
    const scene = await GameSceneController.preloadingGameAsync(game.mainID, game.sub_type);
    this.#loads = false;
    if (scene && this.isValid) this.#question.ask(NetId.S2C_GAME_ROOM_SERVER, () => HallAPI.gameRoomServer());
  }

  /** The room has its number. Who gets it ends the lobby, and this dialog with it; a refusal leaves all as it was. */
  onCreateRoom(room: number): void {
    if (!this.#wanted || !room) return;
    const { game, table, options } = this.#wanted;
    this.#wanted = null;
    ClientRecord.saveRecord(LAST.type, this.#kind);
    ClientRecord.saveRecord(LAST.game, game.subID);
    HallAPI.sendC2SUserAction("ct_room", voiceMode(options), String(game.sub_type * 256 + game.mainID));
    const request = createRequest(game, table, options, room);
    this.#question.ask(NetId.S2C_JOIN_ROOM_RECV, () => HallAPI.createRoom(game.netID, request));
  }

  get #question(): Question {
    return this.node.need("", Question);
  }

  override onBack(): void {
    this.onBtnClose();
  }

  onBtnClose(): void {
    GameSound.playButtonClick();
    LoginInfo.shouldExecute = true;
    this.close();
  }
}
