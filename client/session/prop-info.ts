import { Dispatch } from "#client/framework/dispatch";
import { director, type Timer } from "#engine";
import type { OwnProp, PrayProp } from "#protocol/bodies/login";
import { EffectiveMode, PROP_NTYPE, PropNo, ShopMType } from "#protocol/const";
import { FREE_PROPS } from "./free-props";
import { LoginInfo } from "./login-info";
import type { Skins } from "./player-records";

/** What a player can do with a prop that is not counted. */
export const PROP_STATE = { eUseForever: -1, eUseTime: -2, eUseFree: -3, euseNo: -4 } as const;

const Event = {
  /** the player's props were set */
  PROP_INGO: "PROP_INGO",
  /** and what can be used of them is known */
  REFRESH_EMOJI: "REFRESH_EMOJI",
  /** the skins in use were set; true when one has changed */
  REFRSH_SKIN: "REFRSH_SKIN",
  /** something that was had for some days is over: ask for the player's props again */
  PROP_ENDED: "PROP_ENDED",
} as const;

const DEFAULT_SKINS: Readonly<Skins> = {
  bg: PropNo.ePropHallBg0,
  clock: PropNo.ePropClock0,
  cloth: PropNo.ePropGameBg0,
  headk: PropNo.ePropHead0,
};

const SKIN_OF_SHOP: Readonly<Partial<Record<number, keyof Skins>>> = {
  [ShopMType.eShopClock]: "clock",
  [ShopMType.eShopGameBg]: "cloth",
  [ShopMType.eShopHallBg]: "bg",
  [ShopMType.eShopHead]: "headk",
};
const SKIN_OF_KIND: Readonly<Partial<Record<number, keyof Skins>>> = {
  [PROP_NTYPE.PROP_CLOCK]: "clock",
  [PROP_NTYPE.PROP_GAMEBG]: "cloth",
  [PROP_NTYPE.PROP_HALLBG]: "bg",
  [PROP_NTYPE.PROP_HEAD]: "headk",
};

/** Of several records of one prop, the first of these modes counts. */
const BEST_FIRST = [EffectiveMode.eLast, EffectiveMode.eFree, EffectiveMode.eDay, EffectiveMode.eCount];

const DAY_MS = 24 * 60 * 60 * 1000;
/** The server has taken the thing off by then. */
const GRACE_MS = 10_000;

/** The player's props: what they own, what they wear, and what they can use at a table. */
class Props {
  readonly Event = Event;
  readonly dispatch = new Dispatch<{
    PROP_INGO: [props: readonly OwnProp[]];
    REFRESH_EMOJI: [];
    REFRSH_SKIN: [changed: boolean];
    PROP_ENDED: [];
  }>();
  /** Names of props are shown up to this mark. */
  readonly findChar = "(";

  /** How long nothing may be thrown after a throw, in seconds. */
  game_expression_time = 0;
  #thrown = Number.NEGATIVE_INFINITY;

  #own: readonly OwnProp[] = FREE_PROPS;
  #skins: Skins | null = null;
  #end: Timer | null = null;
  #pray: readonly PrayProp[] = [];
  #usablePray: (PrayProp & { use_count: number })[] = [];

  constructor() {
    LoginInfo.dispatch.on(this, LoginInfo.Event.NEW_PLAYER, () => this.clearInfo());
  }

  clearInfo(): void {
    this.#end?.stop();
    this.#own = FREE_PROPS;
    this.#skins = null;
    this.#pray = [];
    this.#usablePray = [];
    this.endPause();
  }

  // --- what the player owns ---

  /** All that the player has, the free things included. */
  get allPropInfo(): readonly OwnProp[] {
    return this.#own;
  }
  set allPropInfo(props: readonly OwnProp[] | null | undefined) {
    const own = props ?? [];
    const missing = FREE_PROPS.filter(({ prop_id }) => !own.some((prop) => prop.prop_id === prop_id));
    this.#own = [...missing, ...own];
    this.#waitForEnd();
    this.dispatch.emit(Event.PROP_INGO, this.#own);
    this.#countPray();
    this.dispatch.emit(Event.REFRESH_EMOJI);
  }

  /** The props come with every login, so only an end within a day is worth a timer. */
  #waitForEnd(): void {
    this.#end?.stop();
    const now = director.clock.now();
    const left = this.#own
      .filter(({ effective_mode }) => effective_mode === EffectiveMode.eDay)
      .map(({ end_date }) => end_date * 1000 + GRACE_MS - now)
      .filter((ms) => ms > 0 && ms < DAY_MS);
    if (left.length)
      this.#end = director.clock.after(Math.min(...left), () => this.dispatch.emit(Event.PROP_ENDED));
  }

  /** Adds what the player got. */
  addProp(props: readonly OwnProp[]): void {
    const own = [...this.#own];
    for (const got of props) {
      const at = own.findIndex(
        ({ prop_id, effective_mode }) => prop_id === got.prop_id && effective_mode === got.effective_mode,
      );
      if (at < 0) own.push(got);
      else own[at] = merged(own[at]!, got);
    }
    this.allPropInfo = own;
  }

  /** How much of the prop the player has in one mode: a number of pieces or a `PROP_STATE`. */
  getUseProCount(id: number, mode: EffectiveMode): number {
    const own = this.#find(id, mode);
    if (!own) return PROP_STATE.euseNo;
    if (mode === EffectiveMode.eCount) return own.prop_count;
    return mode === EffectiveMode.eDay ? PROP_STATE.eUseTime : PROP_STATE.eUseForever;
  }

  /** The player's best record of the prop that has not run out. */
  getUsePropInfo(id: number): OwnProp | null {
    const now = Math.ceil(director.clock.now() / 1000);
    const holds = (prop: OwnProp | undefined) =>
      prop && (prop.effective_mode !== EffectiveMode.eDay || prop.end_date >= now);
    return BEST_FIRST.map((mode) => this.#find(id, mode)).find(holds) ?? null;
  }

  #find(id: number, mode: EffectiveMode): OwnProp | undefined {
    return this.#own.find(({ prop_id, effective_mode }) => prop_id === id && effective_mode === mode);
  }

  // --- things to throw ---

  /** The player has thrown something. */
  beginPause(): void {
    this.#thrown = director.clock.elapsed();
  }
  /** The last throw was refused: the next one need not wait. */
  endPause(): void {
    this.#thrown = Number.NEGATIVE_INFINITY;
  }
  /** What is left of the pause after a throw: 1 at its beginning, 0 when the next throw may come. */
  get pauseLeft(): number {
    const passed = (director.clock.elapsed() - this.#thrown) / 1000;
    return passed < this.game_expression_time ? 1 - passed / this.game_expression_time : 0;
  }

  // --- luck ---

  /** The props of luck that the server offers. */
  set prayInfo(props: readonly PrayProp[]) {
    this.#pray = props;
    this.#countPray();
  }

  /** The same with what the player has of each: a number of pieces or a `PROP_STATE`. */
  get usePrayInfo(): readonly (PrayProp & { use_count: number })[] {
    return this.#usablePray;
  }

  /** One was used. */
  setUsePrayInfo(id: number): void {
    for (const prop of this.#usablePray)
      if (prop.prop_id === id && prop.effective_mode === EffectiveMode.eCount && prop.use_count > 0)
        prop.use_count -= 1;
  }

  #countPray(): void {
    this.#usablePray = this.#pray.map((prop) => ({ ...prop, use_count: this.#usable(prop.prop_id) }));
  }

  #usable(id: number): number {
    if (this.#find(id, EffectiveMode.eFree)) return PROP_STATE.eUseFree;
    const modes = [EffectiveMode.eLast, EffectiveMode.eDay, EffectiveMode.eCount];
    return this.getUseProCount(id, modes.find((mode) => this.#find(id, mode)) ?? EffectiveMode.eCount);
  }

  // --- skins ---

  /** The skins in use; null until the server has told them. */
  get propSkin(): Readonly<Skins> | null {
    return this.#skins;
  }
  set propSkin(skins: Readonly<Skins>) {
    const slots = Object.keys(DEFAULT_SKINS) as (keyof Skins)[];
    const chosen = Object.fromEntries(slots.map((slot) => [slot, skins[slot] || DEFAULT_SKINS[slot]]));
    const changed = slots.some((slot) => chosen[slot] !== this.#skins?.[slot]);
    this.#skins = chosen as unknown as Skins;
    this.dispatch.emit(Event.REFRSH_SKIN, changed);
  }

  /** Whether the player wears the prop, which the shop sells under this type. */
  checkUseSkin(id: number, shopType: ShopMType): boolean {
    const slot = this.getUserSkinName(shopType);
    return slot !== "" && this.#skins?.[slot] === id;
  }

  /** The skin that a shop type is for; empty for other types. */
  getUserSkinName(shopType: ShopMType): keyof Skins | "" {
    return SKIN_OF_SHOP[shopType] ?? "";
  }

  /** The skin that a kind of prop is for; empty for other kinds. */
  getSkinName(kind: PROP_NTYPE): keyof Skins | "" {
    return SKIN_OF_KIND[kind] ?? "";
  }
}

/** Pieces are counted anew, times are renewed, and what is free or lasts adds up. */
function merged(own: OwnProp, { prop_count, valid_seconds, end_date }: OwnProp): OwnProp {
  if (own.effective_mode === EffectiveMode.eCount) return { ...own, prop_count };
  if (own.effective_mode === EffectiveMode.eDay)
    return { ...own, valid_seconds, end_date: Math.max(own.end_date, end_date) };
  return { ...own, prop_count: own.prop_count + prop_count };
}

export const PropInfo = new Props();
