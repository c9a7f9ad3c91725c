import { BundleInfo } from "#client/config/bundle-info";
import type { OfferedGame } from "#client/config/game-catalogue";
import { GameSwitchConfig } from "#client/config/game-switch-config";
import { DialogHelper } from "#client/framework/dialogs/dialog-opener";
import { openDialog } from "#client/framework/dialogs/open-dialog";
import { showToast } from "#client/framework/dialogs/tell";
import { GameSound } from "#client/framework/game-sound";
import { showItems } from "#client/framework/show";
import { XWidget } from "#client/framework/x-widget";
import { closeHallDialog } from "#client/hall/hall-dialogs";
import { SMessageControllerDelegate } from "#client/messages/s-message-controller-delegate";
import { HallAPI } from "#client/online/hall-api";
import { LoginInfo } from "#client/session/login-info";
import { director, Label, Layout, type Node, type ScrollView, Toggle } from "#engine";
import type { BodyOf } from "#protocol/bodies";
import type { GoldRoomLevel } from "#protocol/bodies/lobby";
import { GameSwitchID, gameOf, LEVEL_NAMES, NetId } from "#protocol/const";
import { GoldGames } from "./gold-games";
import { GoldLayer } from "./gold-layer";
import { GoldRoomBtn } from "./gold-room-btn";
import { quickStart, recommended, suits } from "./gold-room-level";
import { GoldRoomMoreLayer } from "./gold-room-more-layer";

/** Between the edge of the screen, the tabs and the levels. */
const GAP = 40;
/** How far levels shrink so that all can be seen at once, and how far they grow. */
const [SMALLEST, LARGEST] = [0.82, 1.25];
/** One line is calmer than two, unless they show the levels so much larger. */
const WORTH_A_LINE = 1.15;

/** The levels of a gold game, with the games of the same entry beside them. */
export class GoldRoomListLayer extends GoldLayer {
  static override __path = "prefabs/GoldRoomListLayer";
  static override __bundle = BundleInfo.LOBBYGOLDROOM;

  sp_title!: Label;
  /** The tabs of the games, and what they lie on. */
  games!: Node;
  gamesView!: ScrollView;
  gamesPaper!: Node;
  levels!: Node;
  levelsView!: ScrollView;
  btn_quick!: Node;
  /** The level of the quick start. */
  lblLastGame!: Label;

  /** What is shown. */
  #levels: readonly GoldRoomLevel[] = [];
  #game: OfferedGame | undefined;
  #tabs: readonly OfferedGame[] | null = null;
  /** How many people play on each level, by its number. */
  #people = new Map<number, number>();

  /** Shows a game's levels, in the layer that is open or in a new one. */
  static async show(reply: BodyOf<typeof NetId.S2C_GOLD_ROOM_CNF>): Promise<GoldRoomListLayer | null> {
    if (!reply.data?.length) {
      void showToast("暂未开放");
      return null;
    }
    const layer = await openDialog(GoldRoomListLayer);
    layer?.initData(reply);
    return layer;
  }

  protected override get game(): OfferedGame | undefined {
    return this.#game;
  }

  override onLoad(): void {
    super.onLoad();
    closeHallDialog("NoviceGuide");
    SMessageControllerDelegate.getInstance().on(this, NetId.S2C_TOTAL_ONLINE_NUM, this.refreshAllOnlineNum);
    LoginInfo.dispatch.on(this, LoginInfo.Event.USER_DATA, () => this.refreshSelRoom());
    this.levelsView.node.on("size", () => this.#fitLevels());
    this.btn_quick.active = !GameSwitchConfig.isGameSwitchByID(GameSwitchID.eQuickGame);
  }

  initData(reply: BodyOf<typeof NetId.S2C_GOLD_ROOM_CNF>): void {
    this.#levels = reply.data!;
    const { game_type, sub_type } = this.#levels[0]!.params;
    this.#game = GoldGames.byTypes(game_type, sub_type);
    if (this.#game) LoginInfo.goldRoomList.set(this.#game.subID, reply);
    this.sp_title.string = gameOf(game_type, sub_type)?.name ?? "";
    showItems(this.levels, this.#levels, (node, level) => node.need("", GoldRoomBtn).initData(level));
    this.#fitLevels();
    this.levelsView.scrollTo("left");
    if (!this.#tabs) this.#showTabs();
    this.#markTab();
    this.refreshSelRoom();
    this.#showPeople();
    HallAPI.goldRoomPepleNum([{ game_type, sub_type }]);
  }

  refreshAllOnlineNum({ online_num }: BodyOf<typeof NetId.S2C_TOTAL_ONLINE_NUM>): void {
    for (const { room_type, people_num } of online_num?.[0]?.rooms ?? [])
      this.#people.set(room_type, people_num);
    this.#showPeople();
  }

  /** Points out the level for the player's gold. */
  refreshSelRoom(): void {
    const { gold = 0, novice = 0 } = LoginInfo.userData ?? {};
    const best = recommended(this.#levels, { gold, novice }, director.clock.now());
    for (const [i, level] of this.#levels.entries()) {
      this.#button(i).setSuitable(suits(level, { gold, novice }));
      this.#button(i).setAntAble(level === best);
    }
    // Where no level has room on both sides, the server takes the best one that lets the player in.
    this.lblLastGame.string = LEVEL_NAMES[(this.#quickStart ?? best)?.params.lvl ?? 1]!;
  }

  // --- buttons ---

  onCheckGame(_: unknown, id: string): void {
    const game = this.#tabs!.find(({ subID }) => subID === Number(id))!;
    if (game === this.#game) return;
    GameSound.playButtonClick();
    const known = LoginInfo.goldRoomList.get(game.subID);
    if (known) this.initData(known as BodyOf<typeof NetId.S2C_GOLD_ROOM_CNF>);
    else {
      // Until the answer comes, if it does, the levels are still the other game's.
      this.#markTab();
      GoldGames.askLevels(this.question, game);
    }
  }

  onQucikGoGame(): void {
    GameSound.playButtonClick();
    if (!this.#game) return;
    GoldGames.remember(this.#game);
    const level = this.#quickStart;
    GoldGames.askMatch(this.question, level ? { level: Number(level.cnf_id) } : this.#game);
  }

  /** To the lobby, or to the page of all games that lies below. */
  override onSelBack(): void {
    super.onSelBack();
    LoginInfo.goldGameBtnCanClick = true;
    LoginInfo.shouldExecute = !DialogHelper.find(GoldRoomMoreLayer);
  }

  /** Novices begin where they are shown to. */
  get #quickStart(): GoldRoomLevel | null {
    const { gold = 0, novice = 0 } = LoginInfo.userData ?? {};
    const now = director.clock.now();
    return novice === 1
      ? recommended(this.#levels, { gold, novice }, now)
      : quickStart(this.#levels, gold, now);
  }

  #button(index: number): GoldRoomBtn {
    return this.levels.children[index]!.need("", GoldRoomBtn);
  }

  #showPeople(): void {
    for (const [i, { cnf_id }] of this.#levels.entries()) {
      const people = this.#people.get(Number(cnf_id));
      if (people !== undefined) this.#button(i).refreshOnlineNum(people);
    }
  }

  /** In one line or two, as large as they can be; what is still too wide begins at the left and scrolls. */
  #fitLevels(): void {
    const levels = this.levels;
    const { width, height } = this.levelsView.node;
    const layout = levels.need("", Layout);
    const [across, down] = [
      levels.children[0]!.width + layout.spacing,
      levels.children[0]!.height + layout.spacing,
    ];
    const inLine = (lines: number) => Math.ceil(this.#levels.length / lines);
    const widthOf = (lines: number) => inLine(lines) * across + layout.spacing;
    const scaleFor = (lines: number) => Math.min(LARGEST, width / widthOf(lines), height / (lines * down));
    const lines = scaleFor(2) > WORTH_A_LINE * scaleFor(1) ? 2 : 1;
    const scale = Math.max(SMALLEST, scaleFor(lines));
    const room = height / scale;
    levels.scale = scale;
    levels.setSize(Math.max(widthOf(lines), width / scale), room);
    layout.columns = inLine(lines);
    layout.padding = { top: (room - lines * down + layout.spacing) / 2 };
  }

  /** Once, when the layer opens. One game alone needs no tabs and leaves their room to the levels. */
  #showTabs(): void {
    const tabs = GoldGames.GameCreateInfo;
    this.#tabs = tabs;
    const { gamesPaper: paper, levelsView: view } = this;
    paper.active = tabs.length > 1;
    const beside = view.node.need("", XWidget);
    beside.config.alignFrame.left = paper.active ? paper.width + GAP : 0;
    beside.applyAlign();
    showItems(this.games, tabs, (node, { name, subID }) => {
      node.need("text", Label).string = name;
      node.need("", Toggle).data = String(subID);
    });
    this.games.need("", Layout).layOut();
    this.gamesView.scrollToPercent({ y: tabs.indexOf(this.#game!) / Math.max(1, tabs.length - 1) });
  }

  #markTab(): void {
    for (const toggle of this.games.componentsBelow(Toggle))
      toggle.isChecked = Number(toggle.data) === this.#game?.subID;
  }
}
