import type { Handlers } from "#client/online/handlers";
import { LoginAPI } from "#client/online/login-api";
import { Clocks } from "#client/table/clocks";
import { Readiness } from "#client/table/readiness";
import { Results } from "#client/table/results/results";
import { RoundPart } from "#client/table/round-part";
import { Seats } from "#client/table/seats";
import { Label } from "#engine";
import type { BodyOf } from "#protocol/bodies";
import type { RoomReply } from "#protocol/bodies/rooms";
import { NetId } from "#protocol/const";
import type { MjDeal, MjDiscard, MjOperation, MjRoundResult } from "../messages";
import { MjCalls } from "./calls";
import { after, afterAnswer, afterOwnDiscard, type Told } from "./changes";
import { ChoiceBar } from "./choice-bar";
import { choicesOf, SHOWN_HANDS, stakeName, type Way, wordFor } from "./choices";
import { MjDice } from "./dice";
import { MjBirds, MjShownTiles, MjWaiting } from "./drawings";
import { laidTiles } from "./laid-tiles";
import type { MahjongTable } from "./mahjong-table";
import { OwnHand } from "./own-hand";
import { birdsOf, matchRow, roundRows } from "./result";
import { cleared, handOf, type MjState, ownSeat, readRoom, showsWaiting } from "./state";
import { TableTiles } from "./table-tiles";
import { viewOfTable } from "./view";
import { waitingFor, waitMarks } from "./waiting";

/** Seconds in which everybody looks at the open hands, and at the birds. */
const SHOWDOWN = 1.6;
const BIRDS = 0.8;
/** The same for the last tile, before somebody draws it. */
const LAST_TILE = 2;

/** A round of mahjong as the player sees and plays it. */
export class MjRound extends RoundPart<MjState, MahjongTable> {
  override get handlers(): Handlers {
    return {
      [NetId.S2C_MJ_TABLE_USER_INFO]: (record) => this.table.part(Readiness).netTableUserInfo(record),
      [NetId.S2C_MJ_XIA_PAO_NOTIFY]: (message) => {
        this.table.beginRound();
        this.#change(NetId.S2C_MJ_XIA_PAO_NOTIFY, message);
      },
      [NetId.S2C_MJ_XIA_PAO]: (message) => {
        this.#calls.call(this.#seatOf(message.id), stakeName(message.opt));
        this.#change(NetId.S2C_MJ_XIA_PAO, message);
      },
      [NetId.S2C_MJ_GAME_START]: (message) => this.netGameStart(message),
      [NetId.S2C_MJ_OUT_CARD_NOTIFY]: (body, _, id) => this.#change(id, body),
      [NetId.S2C_MJ_OUT_CARD]: (message) => this.netOutCard(message),
      [NetId.S2C_MJ_DRAW_CARD]: (body, _, id) => this.#change(id, body),
      [NetId.S2C_MJ_OPERATE_NOTIFY]: (body, _, id) => this.#change(id, body),
      [NetId.S2C_MJ_OPERATE_RESULT]: (message) => this.netOperateResult(message),
      [NetId.S2C_MJ_EXP_OPERATE]: (message) => {
        this.#change(NetId.S2C_MJ_EXP_OPERATE, message);
        if (message.roll_numbers.length) this.#dice.roll(message.roll_numbers);
      },
      [NetId.S2C_MJ_HAI_DI_CARD]: (message) => this.netLastTile(message),
      [NetId.S2C_MJ_WAIT]: (body, _, id) => this.#change(id, body),
      [NetId.S2C_MJ_HU]: (message) => this.netHu(message),
      [NetId.S2C_MJ_RESULT]: ({ stat }) => this.table.part(Results).showMatch({ rows: stat.map(matchRow) }),
    };
  }

  /** Before what the player has done and the server hasn't confirmed. */
  #confirmed: MjState | null = null;
  /** Open hands that are being looked at; who comes back sees them again. */
  #showdowns = 0;

  override start(): void {
    const { hand, choices } = this;
    hand.played.add((tile) => this.#discard(tile));
    hand.chosen.add(() => this.#showChosen());
    choices.picked.add((way) => this.#answer(way));
  }

  get hand(): OwnHand {
    return this.table.node.need("ownRow/hand", OwnHand);
  }
  get choices(): ChoiceBar {
    return this.table.node.need("choices", ChoiceBar);
  }
  get #tiles(): TableTiles {
    return this.table.node.need("tiles", TableTiles);
  }
  get #dice(): MjDice {
    return this.table.node.need("dice", MjDice);
  }
  get #calls(): MjCalls {
    return this.table.node.need("calls", MjCalls);
  }
  #seatOf = (chair: number): number => this.table.part(Seats).getRelativeSelfPosition(chair);

  protected override read(room: RoomReply): MjState {
    this.#confirmed = null;
    return readRoom(room);
  }

  override resetUI(): void {
    if (!this.state) return;
    this.state = cleared(this.state);
    this.show();
  }

  /** Something is seen that must not be interrupted. */
  override get isMoving(): boolean {
    return this.#showdowns > 0 || this.#dice.isSeen;
  }

  override show(): void {
    const { state, table } = this;
    const { node } = table;
    const own = ownSeat(state);
    const seats = table.part(Seats);
    const isRunning = state.phase === "playing" || state.phase === "over";
    for (const i of state.seats.keys()) seats.change(i + 1, { zhuang: i + 1 === state.banker });
    this.#markSeats();
    this.#tiles.show(laidTiles(state, this.#seatOf, viewOfTable()));
    if (state.phase !== "over") node.need("birds", MjBirds).show(null);
    node.need("lastTile", MjShownTiles).show(null);
    this.hand.show({
      codes: state.phase === "over" ? [] : handOf(own, state),
      melds: own.melds.length,
      mayPlay: state.discards && !table.isReplay(),
      locked: state.locked,
      wild: state.rules.laizi,
      marks: waitMarks(state),
    });
    node.need("middle").active = state.phase === "playing";
    node.need("middle/left", Label).string = `余 ${state.left}`;
    node.need("turnedUp", MjShownTiles).show(state.turnedUp.length > 0 ? state.turnedUp : null);
    // Where it is always the same one, everybody knows it.
    const { laizi, laiziFrom } = state.rules;
    node.need("wild", MjShownTiles).show(isRunning && laizi.length && laiziFrom.length > 1 ? laizi : null);
    node.need("othersThink").active = state.othersThink;
    this.choices.show(table.isReplay() ? [] : choicesOf(state));
    table.part(Clocks).show(state.turn);
    this.#showChosen();
  }

  /** What the players have staked, and who waits. */
  #markSeats(): void {
    const { state } = this;
    for (const [i, staked] of state.staked.entries()) {
      const seat = this.table.node.need(`Player${this.#seatOf(i + 1)}`);
      seat.need("staked").active = staked !== undefined;
      seat.need("staked/text", Label).string = stakeName(staked ?? 0);
      seat.need("waits").active = showsWaiting(state, i + 1);
    }
  }

  /** What the lifted tile would leave to wait for, and where others like it lie. */
  #showChosen(): void {
    const { raised } = this.hand;
    const waiting = this.table.isReplay() ? null : waitingFor(this.state, raised);
    this.table.node.need("waits", MjWaiting).show(waiting);
    this.#tiles.light(raised);
  }

  // --- the player ---

  /** The tile goes at once; the server only confirms it, or says why not. */
  #discard(tile: number): void {
    LoginAPI.sendMsg(NetId.C2S_MJ_OUT_CARD, { relevant_card: tile });
    this.#foresee(afterOwnDiscard(this.state, tile));
    this.#tellDiscard(0, tile);
  }

  #answer({ request: [id, body] }: Way): void {
    LoginAPI.sendMsg(id, body);
    this.#foresee(afterAnswer(this.state));
  }

  #foresee(state: MjState): void {
    this.#confirmed = this.state;
    this.state = state;
    this.show();
  }

  /** What the player wanted to do can't be done: all is as before. */
  refused(): void {
    if (!this.#confirmed) return;
    this.state = this.#confirmed;
    this.#confirmed = null;
    this.show();
  }

  #say(seat: number, name: string | number): void {
    this.#calls.say(this.table.part(Seats).playerData.get(seat)?.sex, name);
  }

  #tellDiscard(seat: number, tile: number): void {
    this.#calls.knock();
    this.#say(seat, tile);
  }

  // --- messages ---

  #change<Id extends Told>(id: Id, body: BodyOf<Id>): void {
    this.#confirmed = null;
    this.state = after(this.state, id, body);
    this.show();
  }

  netGameStart(deal: MjDeal): void {
    if (this.state.phase !== "staking") this.table.beginRound();
    this.#change(NetId.S2C_MJ_GAME_START, deal);
    if (deal.roll_dice?.length) this.#dice.roll(deal.roll_dice);
  }

  netOutCard(message: MjDiscard): void {
    const seat = this.#seatOf(message.out_card_player);
    // The player's own discard has been seen already, unless the server has played for them.
    if (seat !== 0 || !this.#confirmed) this.#tellDiscard(seat, message.relevant_card);
    this.#change(NetId.S2C_MJ_OUT_CARD, message);
  }

  netOperateResult(message: MjOperation): void {
    const seat = this.#seatOf(message.id);
    const word = wordFor(message.action);
    if (word) {
      this.#calls.call(seat, SHOWN_HANDS[message.action] ?? word);
      this.#say(seat, word);
    }
    this.#change(NetId.S2C_MJ_OPERATE_RESULT, message);
  }

  async netLastTile({ card }: BodyOf<typeof NetId.S2C_MJ_HAI_DI_CARD>): Promise<void> {
    const { table } = this;
    const { roomInfo } = table;
    table.node.need("lastTile", MjShownTiles).show(card);
    await table.wait(LAST_TILE);
    if (table.isValid && table.roomInfo === roomInfo) this.show();
  }

  async netHu(result: MjRoundResult): Promise<void> {
    const { table } = this;
    const { roomInfo } = table;
    this.#change(NetId.S2C_MJ_HU, result);
    const { rules } = this.state;
    const winners = result.players.filter(({ typ }) => typ.length > 0);
    for (const winner of winners) {
      const word = result.dian_pao ? "胡" : "自摸";
      this.#calls.call(this.#seatOf(winner.id), word);
      this.#say(this.#seatOf(winner.id), word);
    }
    if (winners.length === 0) this.#calls.call(2, "流局");
    const birds = birdsOf(result);
    if (birds.length > 0) table.node.need("birds", MjBirds).show(birds);
    this.#showdowns++;
    await table.wait(SHOWDOWN + (birds.length > 0 ? BIRDS : 0));
    this.#showdowns--;
    // Who has come back meanwhile is told the result again.
    if (!table.isValid || table.roomInfo !== roomInfo) return;
    await table.part(Results).showRound({ rows: roundRows(result, rules), isLast: result.result_stat > 0 });
  }
}
