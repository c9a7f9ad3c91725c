import { showMessage } from "#client/framework/dialogs/tell";
import { LoginAPI } from "#client/online/login-api";
import { Choice } from "#client/table/choice";
import { Moves } from "#client/table/moves";
import { OperationName } from "#client/table/operation-name";
import { type Operations, TablePart } from "#client/table/table-part";
import { Arrival, director } from "#engine";
import { NetId } from "#protocol/const";
import { OperationType } from "../codes";
import type { ZipaiOffer } from "../messages";
import type { ChiChoice, ZipaiCall } from "../seat";
import { ChiView } from "./views";
import type { ZipaiTable } from "./zipai-table";

const W = OperationType;

/** The button of each call. */
const BUTTONS: Readonly<Record<number, string>> = {
  [W.WIK_CHI]: OperationName.CHI,
  [W.WIK_PENG]: OperationName.PENG,
  [W.WIK_WEI]: OperationName.WEI,
  [W.WIK_CHOU_WEI]: OperationName.WEI,
  [W.WIK_TI]: OperationName.TI,
  [W.WIK_PAO]: OperationName.PAO,
  [W.WIK_ZHA]: OperationName.ZHA,
  [W.WIK_HU]: OperationName.HU,
};

const FOURS: readonly number[] = [W.WIK_TI, W.WIK_PAO, W.WIK_ZHA];

/** A second tap so soon belongs to the first one. */
const DOUBLE_TAP_MS = 400;

/** The choices on every level along a path, those that come next included. */
export function levelsOf(choices: readonly ChiChoice[], path: readonly number[]): (readonly ChiChoice[])[] {
  const next = choices.find(({ gid }) => gid === path[0])?.groups;
  return [choices, ...(next ? levelsOf(next, path.slice(1)) : [])];
}

/** What the player does with the card in the middle. */
export class ZipaiAnswers extends TablePart<ZipaiTable> {
  override get operations(): Operations {
    return {
      ...Object.fromEntries(Object.values(BUTTONS).map((name) => [name, () => this.#press(name)])),
      [OperationName.CANCEL]: () =>
        this.#unlessHu(() => this.#send({ action_id: W.WIK_PASS, relevant_card: 0 })),
      /** One of the ways to chi: its level, and its `gid` there. */
      way: (choice) => {
        const [level, gid] = choice.split(" ").map(Number) as [number, number];
        this.#choose([...this.#path!.slice(0, level), gid]);
      },
    };
  }

  /** A card is laid down at once where there is one way only. */
  protected readonly takesOnlyWay: boolean = true;

  #offer: ZipaiOffer | null = null;
  /** The player chooses how to chi, and has got so far. */
  #path: readonly number[] | null = null;
  /** when the player has asked for the ways to do so */
  #asked = Number.NEGATIVE_INFINITY;
  /** The same, for who is asked again after a lost connection. */
  #way = new Choice<readonly number[]>();

  /** The buttons for an offer. */
  show(offer: ZipaiOffer): void {
    if (offer === this.#offer) return;
    this.#offer = offer;
    this.#choose(this.#way.of(this.#question));
    this.#showButtons();
  }

  /** The offer is over. */
  clear(): void {
    this.#offer = null;
    this.#choose(null);
  }

  override resetUI(): void {
    this.clear();
  }

  /** Tells it from all others of the round. */
  get #question(): readonly number[] {
    const { action_flag, actions } = this.#offer!;
    return [action_flag, ...actions.flatMap(({ action_id, relevant_card }) => [action_id, relevant_card])];
  }

  /** While the player chooses, the chi button leads back to the others. */
  #showButtons(): void {
    const { actions } = this.#offer!;
    const names = this.#path
      ? [OperationName.CHI]
      : actions.flatMap(({ action_id }) => BUTTONS[action_id] ?? []);
    this.table.part(Moves).offer([...names, OperationName.CANCEL]);
  }

  #press(name: string): void {
    const now = director.clock.elapsed();
    if (this.#path) {
      if (now - this.#asked < DOUBLE_TAP_MS) return;
      this.#forget();
      this.#showButtons();
      return;
    }
    const call = this.#offer?.actions.find(({ action_id }) => BUTTONS[action_id] === name);
    if (!call) return;
    this.#asked = now;
    if (name === OperationName.HU) this.#send(call);
    else this.#unlessHu(() => (call.groups ? this.#choose([], call) : this.#send(call)));
  }

  /** Who could win is asked before they let it go. */
  #unlessHu(act: () => void): void {
    const offer = this.#offer;
    if (!offer?.actions.some(({ action_id }) => action_id === W.WIK_HU)) {
      act();
      return;
    }
    void showMessage({
      text: "是否放弃胡牌",
      leftBtnTitle: "取消",
      leftBtnClick: (dialog) => dialog.close(),
      destroys: "right",
      rightBtnTitle: "确定",
      rightBtnClick: (dialog) => {
        dialog.close();
        if (this.#offer === offer) act();
      },
    });
  }

  /** The player chooses how to chi. */
  #choose(path: readonly number[] | null, call = this.#chi): void {
    const view = this.table.node.need("chi", ChiView);
    if (!path || !call?.groups) {
      this.#path = null;
      view.show(null);
      return;
    }
    const levels = levelsOf(call.groups, path);
    const open = levels[path.length];
    if (!open) this.#send(call, path);
    else if (open.length === 1 && this.takesOnlyWay) this.#choose([...path, open[0]!.gid]);
    else {
      this.#path = path;
      this.#way.keep(this.#question, path);
      view.show({ levels, path });
      // The next panel opens where the finger has chosen, and may come down twice.
      if (path.length) Arrival.of(view.node);
      this.#showButtons();
    }
  }

  get #chi(): ZipaiCall | undefined {
    return this.#offer?.actions.find(({ groups }) => groups);
  }

  /** Whatever makes four equal cards names its groups too: there are none to choose from. */
  #send({ action_id, relevant_card }: ZipaiCall, path?: readonly number[]): void {
    const group = path ?? (FOURS.includes(action_id) ? [] : undefined);
    const { action_flag } = this.#offer!;
    LoginAPI.sendMsg(NetId.C2S_PHZ_OPERATE_REQUEST, {
      action_flag,
      action_id,
      relevant_card,
      ...(group && { group }),
    });
    this.table.part(Moves).offer([]);
    this.#forget();
  }

  #forget(): void {
    this.#way = new Choice();
    this.#choose(null);
  }
}
