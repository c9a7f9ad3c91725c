import { showToast } from "#client/framework/dialogs/tell";
import type { GameTable } from "#client/table/game-table";
import { Seats } from "#client/table/seats";
import { isMeld } from "../rules/melds";
import { passing, type Way } from "./choices";
import { drawnTile, isWhole, type MjState, ownSeat } from "./state";
import { waitingFor } from "./waiting";

/** Seconds in which a drawn tile is seen before it goes by itself. */
const SECONDS = 1;

/** What goes by itself: a tile, or everything that is offered. Words say why nothing can go. */
type Move = { discard: number } | { pass: Way } | { refusal: string } | null;

/** Who waits may let all go that doesn't win. Whatever else is offered, the player decides. */
export function autoMove(state: MjState): Move {
  const { offer, discards, locked } = state;
  if (offer && !offer.actions.every(({ action_id }) => isMeld(action_id))) return null;
  if (!discards) return offer && { pass: passing(offer) };
  const tile = drawnTile(state);
  if (tile === null) return { refusal: "本轮无法自动出牌，请手动操作" };
  return locked.includes(tile) ? { refusal: "当前牌不能打出，请手动操作" } : { discard: tile };
}

/** What the player does at the table: the round sends it. */
interface Player {
  state: MjState;
  discard(tile: number): void;
  answer(way: Way): void;
}

/** Plays for a hand that waits, as long as its player has switched that on, and never into the next round. */
export class AutoDiscard {
  /** The round in which it is on. */
  #round: string | null = null;

  constructor(
    private readonly table: GameTable,
    private readonly player: () => Player,
  ) {}

  get isOn(): boolean {
    return this.#round === this.#thisRound;
  }
  get #thisRound(): string {
    const { room_id, cur_ju } = this.table.room;
    return `${room_id}.${cur_ju}`;
  }

  end(): void {
    this.#round = null;
  }

  toggle(): void {
    if (!this.isOn && this.player().state.discards) {
      void showToast("本轮无法自动出牌，请手动操作");
      return;
    }
    this.#round = this.isOn ? null : this.#thisRound;
    void this.playOn();
  }

  /** Does what there is to do now, unless something else happens meanwhile. */
  async playOn(): Promise<void> {
    const { table } = this;
    const { state } = this.player();
    // With what the hand waited for, the switch has gone.
    if (this.isOn && !isWhole(ownSeat(state)) && !waitingFor(state, null)) this.end();
    if (!this.isOn || table.isReplay() || table.part(Seats).self.tuoguan) return;
    const move = autoMove(state);
    if (move && "refusal" in move) void showToast(move.refusal);
    if (!move || "refusal" in move || !(await table.wait(SECONDS))) return;
    const player = this.player();
    if (player.state !== state || !this.isOn) return;
    if ("discard" in move) player.discard(move.discard);
    else player.answer(move.pass);
  }
}
