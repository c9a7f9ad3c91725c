import { ClientRecord } from "#client/config/client-record";
import { Clocks } from "#client/table/clocks";
import type { GameTable } from "#client/table/game-table";
import { Seats } from "#client/table/seats";
import { Label } from "#engine";
import { MjCalls } from "./calls";
import { ChoiceBar } from "./choice-bar";
import { choicesOf, hintFor, scoredName, stakeName } from "./choices";
import { MjDice } from "./dice";
import { MjBirds, MjDrawn, MjShownTiles, MjThrown, MjWaiting } from "./drawings";
import { laidTiles, thrownTile } from "./laid-tiles";
import { OwnHand } from "./own-hand";
import { drawnTile, handOf, type MjState, ownSeat, showsWaiting } from "./state";
import { TableTiles } from "./table-tiles";
import { DeskByView, viewOfTable } from "./view";
import { waitingFor, waitMarks } from "./waiting";

/** The record of who has played a tile, and needs to be told no more how. */
export const HAS_PLAYED = "MAHJONG_HAS_PLAYED";

/** What is seen of a round, whatever was there before. */
export class RoundPicture {
  #state: MjState | null = null;

  /** `isAuto`: the player's hand is played by itself. */
  constructor(
    private readonly table: GameTable,
    private readonly isAuto: () => boolean,
  ) {}

  get hand(): OwnHand {
    return this.table.node.need("ownRow/hand", OwnHand);
  }
  get choices(): ChoiceBar {
    return this.table.node.need("choices", ChoiceBar);
  }
  get tiles(): TableTiles {
    return this.table.node.need("tiles", TableTiles);
  }
  get dice(): MjDice {
    return this.table.node.need("dice", MjDice);
  }
  get calls(): MjCalls {
    return this.table.node.need("calls", MjCalls);
  }
  seatOf = (chair: number): number => this.table.part(Seats).getRelativeSelfPosition(chair);

  show(state: MjState): void {
    const { table } = this;
    this.#state = state;
    const { node } = table;
    const seats = table.part(Seats);
    const isRunning = state.phase === "playing" || state.phase === "over";
    for (const i of state.seats.keys()) seats.change(i + 1, { zhuang: i + 1 === state.banker });
    this.#markSeats(state);
    this.#lay(state);
    if (state.phase !== "over") node.need("birds", MjBirds).show(null);
    for (const name of ["lastTile", "shownHand"]) node.need(name, MjShownTiles).show(null);
    node.need("drawn", MjDrawn).show(null);
    node.need("middle").active = state.phase === "playing" || state.phase === "staking";
    node.need("middle/left", Label).string = state.phase === "playing" ? `余 ${state.left}` : state.stakeWord;
    node.need("turnedUp", MjShownTiles).show(state.turnedUp.length > 0 ? state.turnedUp : null);
    // Where it is always the same one, everybody knows it.
    const { laizi, laiziFrom } = state.rules;
    node.need("wild", MjShownTiles).show(isRunning && laizi.length && laiziFrom.length > 1 ? laizi : null);
    node.need("othersThink").active = state.othersThink;
    node.need("thrown", MjThrown).show(thrownTile(state, this.seatOf));
    if (table.isReplay()) this.choices.show([], "");
    else this.choices.show(choicesOf(state), this.#hint(state));
    table.part(Clocks).show(state.turn);
    this.showChosen();
  }

  /** The tiles on the table and in the hand. */
  #lay(state: MjState): void {
    const { table } = this;
    // In replays everything lies open.
    const laid = table.isReplay() ? { ...state, covered: null } : state;
    const view = viewOfTable();
    table.node.find("Background/desk", DeskByView)?.show(view);
    this.tiles.show(laidTiles(laid, this.seatOf, view));
    this.tiles.node.opacity = 255;
    const own = ownSeat(state);
    this.hand.show({
      codes: state.phase === "over" ? [] : handOf(own, state),
      melds: own.melds.length,
      mayPlay: state.discards && !table.isReplay(),
      locked: state.locked,
      wild: state.rules.laizi,
      marks: waitMarks(state),
    });
  }

  /** Has the dealt tiles ready before anybody sees them: to make so many takes longer than a movement waits. */
  prepare(state: MjState): void {
    this.#lay(state);
    this.tiles.node.opacity = 0;
    this.hand.hide();
  }

  /** What has just been shown comes tile by tile, and what counts as any other is seen large first. */
  deal(state: MjState): void {
    this.tiles.deal();
    this.hand.deal(ownSeat(state).cards);
    this.table.node.need("wild", MjShownTiles).appear();
  }

  #hint(state: MjState): string {
    const isFirst = state.discards && !ClientRecord.getRecord(HAS_PLAYED);
    return hintFor(state) || (isFirst ? "点两下打出" : "");
  }

  /** What the players have staked, or scored without winning, and who waits. */
  #markSeats(state: MjState): void {
    for (const [i, staked] of state.staked.entries()) {
      const seat = this.table.node.need(`Player${this.seatOf(i + 1)}`);
      const scored = state.phase === "playing" ? scoredName(state.scored[i]!) : "";
      const told = scored || (staked === undefined ? "" : stakeName(staked, state.stakeWord));
      seat.need("told").active = told !== "";
      seat.need("told/text", Label).string = told;
      seat.need("waits").active = showsWaiting(state, i + 1);
    }
  }

  /** What the lifted tile would leave to wait for, and where others like it lie. */
  showChosen(): void {
    const { table } = this;
    const state = this.#state!;
    const { raised } = this.hand;
    const isAuto = this.isAuto();
    const waiting = table.isReplay() ? null : waitingFor(state, raised ?? (isAuto ? drawnTile(state) : null));
    const auto = isAuto || !state.discards ? isAuto : null;
    table.node.need("waits", MjWaiting).show(waiting && { ...waiting, auto });
    this.tiles.light(raised);
  }
}
