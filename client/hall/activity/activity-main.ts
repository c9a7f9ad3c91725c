/*
 * Shows a board with two kinds of entries, one kind at a time, and marks those the player has not
 * opened yet. It starts from the promotion data already held, or asks for it and starts when the
 * answer comes. Each choice of a kind or an entry ends in `#show`, which notes the chosen entry as
 * read and then builds the facts for the view. `#kind` has to be set before that, since both the
 * note and the list depend on it.
 */
import { BundleInfo } from "#client/config/bundle-info";
import { ClientRecord } from "#client/config/client-record";
import { GameSwitchConfig } from "#client/config/game-switch-config";
import { showToast } from "#client/framework/dialogs/tell";
import { GameSound } from "#client/framework/game-sound";
import { LobbyDialog } from "#client/hall/lobby-dialog";
import { HallAPI } from "#client/online/hall-api";
import type { Handlers } from "#client/online/handlers";
import { ProMotionInfo, ProMotionType } from "#client/session/pro-motion-info";
import type { ProMotionTab } from "#protocol/bodies/lobby";
import { GameSwitchID, HALL_ACTANDNOTICE, NetId, PRELODING_VERSION } from "#protocol/const";
import { canJump, jump } from "./jump";

const { eAct, eNotice } = ProMotionType;
type Kind = typeof eAct | typeof eNotice;

export interface BoardFacts {
  kind: Kind;
  entries: readonly (ProMotionTab & { isNew: boolean })[];
  chosen: ProMotionTab | null;
  /** The button of the chosen entry has somewhere to go. */
  leads: boolean;
}

const SWITCHES = { [eAct]: GameSwitchID.eActivity, [eNotice]: GameSwitchID.eNotice } as const;

/**
 * A switch that is on empties its kind, and so does data that has not come, so callers need only
 * test the length.
 */
const entriesOf = (kind: Kind): readonly ProMotionTab[] =>
  GameSwitchConfig.isGameSwitchByID(SWITCHES[kind])
    ? []
    : (ProMotionInfo.findProMotionDataByType(kind)?.sub_data ?? []);

/** Where the device keeps that the player has read an entry. */
const seenKey = (kind: Kind, { tab_id }: ProMotionTab): string =>
  `${HALL_ACTANDNOTICE}${PRELODING_VERSION}${kind}${ProMotionInfo.spliceKey}${tab_id}`;

/** What goes on, and what the house has to say. */
export class ActivityMain extends LobbyDialog<BoardFacts> {
  static override __path = "prefabs/ActivityMain";
  static override __bundle = BundleInfo.LOBBY;

  /** The lobby keeps what there is. */
  override get handlers(): Handlers {
    return {
      [NetId.S2C_PROMOTION]: () => this.#begin(),
    };
  }

  #kind: Kind = eAct;

  override onLoad(): void {
    super.onLoad();
    if (ProMotionInfo.allProMotionData) this.#begin();
    else this.ask(NetId.S2C_PROMOTION, HallAPI.promotion);
  }

  #begin(): void {
    // Without activities the notices come up even if they are empty too; `#show` then gets null
    // and nothing is chosen.
    this.#showKind(entriesOf(eAct).length ? eAct : eNotice);
  }

  onBtnSelType(_: unknown, kind: string): void {
    GameSound.playButtonClick();
    // The cast checks nothing: the string must be the number of one of the two kinds.
    const wanted = Number(kind) as Kind;
    if (entriesOf(wanted).length) this.#showKind(wanted);
    else {
      void showToast(wanted === eAct ? "暂无活动" : "暂未开放");
      // This goes back to the first entry of the old kind, not to the one that was open.
      this.#showKind(this.#kind);
    }
  }

  /** Shows an entry, by its number: from now on it's no news. */
  refreshRight(_: unknown, tab: string): void {
    GameSound.playButtonClick();
    this.#show(ProMotionInfo.findProMotionDataByID(this.#kind, Number(tab)));
  }

  onBtnGo(_: unknown, key: string): void {
    GameSound.playButtonClick();
    void jump(key);
  }

  #showKind(kind: Kind): void {
    this.#kind = kind;
    this.#show(entriesOf(kind)[0] ?? null);
  }

  #show(chosen: ProMotionTab | null): void {
    const kind = this.#kind;
    // Saved before the list is built, so the chosen entry already counts as read there. Anything
    // but a stored false counts as new.
    if (chosen) ClientRecord.saveRecord(seenKey(kind, chosen), false);
    const entries = entriesOf(kind).map((entry) => ({
      ...entry,
      isNew: ClientRecord.getRecord(seenKey(kind, entry)) !== false,
    }));
    this.show({ kind, entries, chosen, leads: chosen !== null && canJump(chosen.jump_key) });
  }
}
