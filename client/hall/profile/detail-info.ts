/*
 * Gathers what is known of the player, their props and their games into one ProfileFacts and hands
 * it to `show`. The tab, kind and prop buttons set a private field and call `refresh`, which
 * rebuilds the facts from LoginInfo, PropInfo and the switches. Choosing a sex, a picture or a
 * prop to wear sends a request instead and leaves the facts alone; the page follows when LoginInfo
 * or PropInfo raises its event.
 */
import { BundleInfo } from "#client/config/bundle-info";
import { GameSwitchConfig } from "#client/config/game-switch-config";
import { showToast } from "#client/framework/dialogs/tell";
import { GameSound } from "#client/framework/game-sound";
import { openHallDialog } from "#client/hall/hall-dialogs";
import { LobbyDialog } from "#client/hall/lobby-dialog";
import { isOffered } from "#client/hall/offered";
import { hasHostProfile, takeHostProfile } from "#client/hall/players/host-profile";
import { HallAPI } from "#client/online/hall-api";
import type { Handlers } from "#client/online/handlers";
import { askForScene } from "#client/online/question";
import { LoginInfo } from "#client/session/login-info";
import { PropInfo } from "#client/session/prop-info";
import type { EditBox } from "#engine";
import type { OwnProp, UserData } from "#protocol/bodies/login";
import { GameSwitchID, getPropType, NetId, PROP_NTYPE, ShopMType } from "#protocol/const";

/** The pages, by the numbers of their tabs. */
export const Page = { MAIN: 1, PACK: 2, HEADS: 3 } as const;
type Page = (typeof Page)[keyof typeof Page];

const { eShopClock, eShopGameBg, eShopHallBg, eShopHead, ePropGetDiamond } = ShopMType;
const { eDressClock, eDressGameBg, eDressHallBg, eDressHead, eShopDress } = GameSwitchID;
const { PROP_CLOCK, PROP_GAMEBG, PROP_HALLBG, PROP_HEAD, PROP_OTHER, PROP_PRAY } = PROP_NTYPE;
/** What the pack shows, tab by tab, where the shop has more of it, and the switches that hide it. */
const KINDS: readonly { kind: PROP_NTYPE; soldAs: ShopMType; hiddenBy: readonly GameSwitchID[] }[] = [
  { kind: PROP_HEAD, soldAs: eShopHead, hiddenBy: [eShopDress, eDressHead] },
  { kind: PROP_CLOCK, soldAs: eShopClock, hiddenBy: [eShopDress, eDressClock] },
  { kind: PROP_GAMEBG, soldAs: eShopGameBg, hiddenBy: [eShopDress, eDressGameBg] },
  { kind: PROP_HALLBG, soldAs: eShopHallBg, hiddenBy: [eShopDress, eDressHallBg] },
  { kind: PROP_OTHER, soldAs: ePropGetDiamond, hiddenBy: [] },
];

export interface Possession {
  prop: OwnProp;
  isWorn: boolean;
  /** Anything else is used at the tables. */
  canWear: boolean;
}

/**
 * A snapshot for one drawing: `pack` and `chosen` belong to the current `kind`, while `worn` spans
 * all the tabs shown.
 */
export interface ProfileFacts {
  page: Page;
  player: UserData;
  games: { total_num: number; win_num: number };
  canChangeHead: boolean;
  /** The host knows another name and picture. */
  hasHostProfile: boolean;
  kinds: readonly PROP_NTYPE[];
  kind: PROP_NTYPE;
  pack: readonly Possession[];
  chosen: Possession | null;
  worn: readonly OwnProp[];
  /** There is more in the shop. */
  hasShop: boolean;
}

/**
 * PROP_PRAY has no tab of its own, so it is filed under PROP_OTHER; otherwise such props would be
 * in no tab at all.
 */
const kindOf = ({ prop_id }: OwnProp): PROP_NTYPE => {
  const kind = getPropType(prop_id);
  return kind === PROP_PRAY ? PROP_OTHER : kind;
};

/**
 * An empty slot name marks a prop that can't be worn, and is tested before `propSkin` is read.
 * While `propSkin` is missing nothing counts as worn, as undefined equals no id.
 */
const possessionOf = (prop: OwnProp): Possession => {
  const slot = PropInfo.getSkinName(getPropType(prop.prop_id));
  return { prop, canWear: slot !== "", isWorn: slot !== "" && PropInfo.propSkin?.[slot] === prop.prop_id };
};

/** Who the player is, and what they have. */
export class DetailInfo extends LobbyDialog<ProfileFacts> {
  static override __path = "dialog/DetailInfo/DetailInfo";
  static override __bundle = BundleInfo.PREFABS1;

  override get handlers(): Handlers {
    return {
      [NetId.S2C_QUERY_ROUND_INFO]: ({ inf }) => {
        this.#games = inf;
        this.refresh();
      },
      [NetId.S2C_UPDATE_USER_DATA]: ({ msg }) => {
        if (msg) void showToast(msg);
      },
    };
  }

  #page: Page = Page.MAIN;
  #kind: PROP_NTYPE = PROP_HEAD;
  /**
   * A prop id, 0 until one is pressed. It is kept when the kind changes, so coming back to that
   * kind finds the same prop chosen.
   */
  #chosen = 0;
  #games = { total_num: 0, win_num: 0 };

  override onLoad(): void {
    super.onLoad();
    const { REFRSH_SKIN, REFRESH_EMOJI } = PropInfo.Event;
    for (const event of [REFRSH_SKIN, REFRESH_EMOJI]) PropInfo.dispatch.on(this, event, () => this.refresh());
    LoginInfo.dispatch.on(this, LoginInfo.Event.USER_DATA, () => this.refresh());
    this.refresh();
    this.ask(NetId.S2C_QUERY_ROUND_INFO, HallAPI.queryRoundInfo);
  }

  refresh(): void {
    const player = LoginInfo.userData;
    if (!player) return;
    // What was had for some days and is now had for good is one thing.
    const all = PropInfo.allPropInfo.filter((prop) => PropInfo.getUsePropInfo(prop.prop_id) === prop);
    // A tab needs both: none of its switches on, and at least one prop of its kind. With
    // eShopDress on, the four dress tabs go and at most PROP_OTHER stays.
    const isShown = ({ kind, hiddenBy }: (typeof KINDS)[number]) =>
      !hiddenBy.some((id) => GameSwitchConfig.isGameSwitchByID(id)) &&
      all.some((prop) => kindOf(prop) === kind);
    // Keeps the order of KINDS. With no switch on, a player who has just a clock and a PROP_OTHER
    // prop gets [PROP_CLOCK, PROP_OTHER], and the initial PROP_HEAD then gives way to PROP_CLOCK.
    const kinds = KINDS.filter(isShown).map(({ kind }) => kind);
    // The last thing of a kind may have run out.
    if (!kinds.includes(this.#kind)) this.#kind = kinds[0] ?? PROP_OTHER;
    // Sorts the new array that `filter` and `map` made, so PropInfo's own list keeps its order.
    // Ids 30, 7 and 12 come out as 7, 12, 30: with #chosen at 12 the second is chosen, with 0 the
    // first.
    const pack = all
      .filter((prop) => kindOf(prop) === this.#kind)
      .map(possessionOf)
      .sort((a, b) => a.prop.prop_id - b.prop.prop_id);
    this.show({
      page: this.#page,
      player,
      games: this.#games,
      kinds,
      kind: this.#kind,
      pack,
      hasHostProfile: hasHostProfile(),
      canChangeHead: !GameSwitchConfig.isGameSwitchByID(GameSwitchID.eCanChangeHead),
      chosen: pack.find(({ prop }) => prop.prop_id === this.#chosen) ?? pack[0] ?? null,
      hasShop: isOffered("Shop"),
      worn: all.filter((prop) => possessionOf(prop).isWorn).filter((prop) => kinds.includes(kindOf(prop))),
    });
  }

  onBtnSelType(_: unknown, page: string): void {
    GameSound.playButtonClick();
    this.#page = Number(page) as Page;
    this.refresh();
  }

  onShowPropType(_: unknown, kind: string): void {
    GameSound.playButtonClick();
    this.#kind = Number(kind) as PROP_NTYPE;
    this.refresh();
  }

  onBtnShowDetailProp(_: unknown, id: string): void {
    GameSound.playButtonClick();
    this.#chosen = Number(id);
    this.refresh();
  }

  /** To the shelf with more of the same kind. */
  async onBtnShop(): Promise<void> {
    // The `!` holds after a refresh with user data, which leaves #kind at a kind from KINDS: one
    // that is shown, or PROP_OTHER.
    const shelf = KINDS.find(({ kind }) => kind === this.#kind)!.soldAs;
    (await openHallDialog("Shop"))?.onToggleBack(null, shelf);
  }

  /**
   * Sends the id under the same slot name that `possessionOf` reads, so the prop counts as worn
   * once `propSkin` has the new id.
   */
  onBtnUse(_: unknown, id: string): void {
    GameSound.playButtonClick();
    const prop = Number(id);
    HallAPI.setUserSkin([{ name: PropInfo.getSkinName(getPropType(prop)), value: prop }]);
  }

  onSelCheckSex(_: unknown, sex: string): void {
    GameSound.playButtonClick();
    if (Number(sex) !== LoginInfo.userData?.sex) this.#update("sex", Number(sex));
  }

  updateHeadInfoByWX(): void {
    GameSound.playButtonClick();
    void takeHostProfile();
  }

  onSelHead(_: unknown, head: string): void {
    GameSound.playButtonClick();
    this.#update("head", head);
  }

  /** When the player has done writing. */
  onSignature({ string }: EditBox): void {
    // A missing signature counts as empty text, so leaving an empty field as it was sends nothing.
    if (string !== (LoginInfo.userData?.signature ?? ""))
      askForScene(NetId.S2C_SIGNATURE, () => HallAPI.signature(string));
  }

  #update(name: string, value: string | number): void {
    this.ask(NetId.S2C_UPDATE_USER_DATA, () => HallAPI.updateUserData([{ name, value }]));
  }
}
