import type { Handlers } from "#client/online/handlers";
import { LoginAPI } from "#client/online/login-api";
import { Clocks } from "#client/table/clocks";
import { Readiness } from "#client/table/readiness";
import { Results } from "#client/table/results/results";
import { RoundPart } from "#client/table/round-part";
import { Seats } from "#client/table/seats";
import type { Operations } from "#client/table/table-part";
import { Tips } from "#client/table/tips";
import { Label } from "#engine";
import type { BodyOf } from "#protocol/bodies";
import type { RoomReply } from "#protocol/bodies/rooms";
import { MahjongSubGame, NetId } from "#protocol/const";
import type { MjDeal, MjDiscard, MjOpenedGang, MjOperation, MjRoundResult } from "../messages";
import { stakesOf } from "../rules/variants";
import { AutoDiscard } from "./auto-discard";
import { MIDDLE_CALL, MjCalls } from "./calls";
import { after, afterAnswer, afterOwnDiscard, type Told } from "./changes";
import { ChoiceBar, LeavesRoom } from "./choice-bar";
import { choicesOf, hintFor, stakeName, type Way, wordFor } from "./choices";
import { MjDice } from "./dice";
import { MjBirds, MjHint, MjShownTiles, MjThrown, MjWaiting } from "./drawings";
import { isCrowded, laidTiles, thrownTile } from "./laid-tiles";
import type { MahjongTable } from "./mahjong-table";
import { OwnHand } from "./own-hand";
import { matchRow, roundRows } from "./result";
import { showdown } from "./showdown";
import { cleared, drawnTile, handOf, type MjState, ownSeat, readRoom, showsWaiting } from "./state";
import { TableTiles } from "./table-tiles";
import { viewOfTable } from "./view";
import { waitingFor, waitMarks } from "./waiting";

/** How long things are looked at, in seconds. */
const SECONDS = {
  dice: 1,
  deal: 0.8,
  /** a hand that somebody shows, and what it brings */
  shown: 1.8,
  turnedUp: 1.8,
  /** before somebody draws it */
  lastTile: 2,
};

/** The games of which there is most to know. */
const CHANGSHA: readonly number[] = [MahjongSubGame.CSMJ, MahjongSubGame.CSMJ_JD];

/** In what a hand's worth is told after a round for gold (番, 分), where players count it. */
const UNITS: Readonly<Record<number, string>> = {
  [MahjongSubGame.TDH]: "分",
  [MahjongSubGame.ZZMJ]: "",
  [MahjongSubGame.HZMJ]: "",
  [MahjongSubGame.HZMJV1]: "",
};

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
        void this.#calls.call(this.#seatOf(message.id), stakeName(message.opt, this.state.stakeWord));
        this.#change(NetId.S2C_MJ_XIA_PAO, message);
      },
      [NetId.S2C_MJ_GAME_START]: (message) => this.netGameStart(message),
      [NetId.S2C_MJ_OUT_CARD_NOTIFY]: (body, { late }, id) => this.#change(id, body, late),
      [NetId.S2C_MJ_OUT_CARD]: (message, { late }) => this.netOutCard(message, late),
      [NetId.S2C_MJ_DRAW_CARD]: (body, { late }, id) => this.#change(id, body, late),
      [NetId.S2C_MJ_OPERATE_NOTIFY]: (body, { late }, id) => this.#change(id, body, late),
      [NetId.S2C_MJ_OPERATE_RESULT]: (message, { late }) => this.netOperateResult(message, late),
      /** Somebody shows a hand: the message that says which comes next. */
      [NetId.S2C_GAME_USER_INFO]: ({ index, score = 0 }) =>
        void this.#paid.push({ chair: index, total: score }),
      [NetId.S2C_MJ_EXP_OPERATE]: (message) => this.netOpenedGang(message),
      [NetId.S2C_MJ_HAI_DI_CARD]: (message) => this.netLastTile(message),
      [NetId.S2C_MJ_WAIT]: (body, _, id) => this.#change(id, body),
      [NetId.S2C_MJ_HU]: (message) => this.netHu(message),
      [NetId.S2C_MJ_RESULT]: ({ stat }) => this.table.part(Results).showMatch({ rows: stat.map(matchRow) }),
    };
  }

  override get operations(): Operations {
    return {
      auto: () => {
        this.#auto.toggle();
        this.#showChosen();
      },
    };
  }

  /** Before what the player has done and the server hasn't confirmed. */
  #confirmed: MjState | null = null;
  /** What the players have now, after a payment during the round. */
  #paid: { chair: number; total: number }[] = [];
  /** The player's hand has begun to wait in this round, and that has been told. */
  #hasWaited = false;
  readonly #auto = new AutoDiscard(this.table, () => ({
    state: this.state,
    discard: (tile) => this.#discard(tile),
    answer: (way) => this.#answer(way),
  }));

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
    this.#paid = [];
    return readRoom(room);
  }

  override resetUI(): void {
    if (!this.state) return;
    this.state = cleared(this.state);
    this.show();
  }

  /** Something is seen that must not be interrupted. */
  override get isMoving(): boolean {
    return super.isMoving || this.#dice.isSeen;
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
    node
      .need("tips", Tips)
      .show(table.isGold() && state.phase === "waiting" && CHANGSHA.includes(table.room.sub_type));
    node.need("thrown", MjThrown).show(thrownTile(state, this.#seatOf));
    node.need("choices/hint", MjHint).show((!table.isReplay() && hintFor(state)) || null);
    this.choices.show(table.isReplay() ? [] : choicesOf(state));
    node.need("choices/buttons", LeavesRoom).isCrowded = isCrowded(state, viewOfTable());
    table.part(Clocks).show(state.turn);
    this.#showChosen();
  }

  /** What the players have staked, and who waits. */
  #markSeats(): void {
    const { state } = this;
    for (const [i, staked] of state.staked.entries()) {
      const seat = this.table.node.need(`Player${this.#seatOf(i + 1)}`);
      seat.need("staked").active = staked !== undefined;
      seat.need("staked/text", Label).string = stakeName(staked ?? 0, state.stakeWord);
      seat.need("waits").active = showsWaiting(state, i + 1);
    }
  }

  /** What the lifted tile would leave to wait for, and where others like it lie. */
  #showChosen(): void {
    const { state, table } = this;
    const { raised } = this.hand;
    const isAuto = this.#auto.isOn;
    const waiting = table.isReplay() ? null : waitingFor(state, raised ?? (isAuto ? drawnTile(state) : null));
    const auto = isAuto || !state.discards ? isAuto : null;
    table.node.need("waits", MjWaiting).show(waiting && { ...waiting, auto });
    this.#tiles.light(raised);
  }

  // --- the player ---

  /** The tile goes at once; the server only confirms it, or says why not. */
  #discard(tile: number): void {
    LoginAPI.sendMsg(NetId.C2S_MJ_OUT_CARD, { relevant_card: tile });
    this.#foresee(afterOwnDiscard(this.state, tile));
    this.#tellDiscard(0, tile);
    this.#tellWait();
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
    this.#calls.play("audio_card_out");
    this.#say(seat, tile);
  }

  /** The player's hand waits, for the first time in this round. Where that is declared, everybody hears it anyway. */
  #tellWait(): void {
    const { state, table } = this;
    if (this.#hasWaited || table.isReplay() || state.rules.mustDeclare || !waitingFor(state, null)) return;
    this.#hasWaited = true;
    void this.#calls.call(0, "听牌");
    this.#calls.play("hu_pai_guang");
  }

  // --- messages ---

  /** `late`: so many milliseconds the message has waited, while the clocks went on. */
  #change<Id extends Told>(id: Id, body: BodyOf<Id>, late = 0): void {
    this.#know(id, body, late);
    this.show();
    void this.#auto.playOn();
  }

  #know<Id extends Told>(id: Id, body: BodyOf<Id>, late = 0): void {
    const before = this.state.turn;
    const state = after(this.state, id, body);
    const { turn } = state;
    this.#confirmed = null;
    this.state = turn === before ? state : { ...state, turn: { ...turn, ends: turn.ends - late } };
    if (this.#paid.length > 0) void this.table.part(Results).pay(this.#paid, "payments");
    this.#paid = [];
  }

  /** Lets everybody look. False when the table has been built anew meanwhile, or is no more. */
  async #look(seconds: number): Promise<boolean> {
    const { table } = this;
    const { roomInfo } = table;
    return (await table.wait(seconds)) && table.isValid && table.roomInfo === roomInfo;
  }

  /** The dice, then the hands. */
  async netGameStart(deal: MjDeal): Promise<void> {
    const { table } = this;
    if (this.state.phase !== "staking") table.beginRound();
    this.#auto.end();
    this.#hasWaited = false;
    table.node.need("tips", Tips).show(false);
    void this.#calls.call(MIDDLE_CALL, "开局");
    this.#calls.play("sound_yxks");
    this.#know(NetId.S2C_MJ_GAME_START, deal);
    if (deal.roll_dice?.length) this.#dice.roll(deal.roll_dice);
    await this.change({}, () => this.#look(SECONDS.dice));
    if (!table.isValid) return;
    this.hand.deal();
    this.#tiles.deal();
    this.#calls.play("deal");
    await table.wait(SECONDS.deal);
  }

  netOutCard(message: MjDiscard, late: number): void {
    const seat = this.#seatOf(message.out_card_player);
    // The player's own discard has been seen already, unless the server has played for them.
    const isSeen = seat === 0 && this.#confirmed !== null;
    if (!isSeen) this.#tellDiscard(seat, message.relevant_card);
    this.#change(NetId.S2C_MJ_OUT_CARD, message, late);
    if (seat !== 0) this.table.node.need("thrown", MjThrown).appear();
    else if (!isSeen) this.#tellWait();
  }

  async netOperateResult(message: MjOperation, late: number): Promise<void> {
    const seat = this.#seatOf(message.id);
    const word = wordFor(message.action);
    if (word) {
      void this.#calls.call(seat, word);
      this.#say(seat, word);
    }
    this.#change(NetId.S2C_MJ_OPERATE_RESULT, message, late);
    if (message.huCards) await this.#look(SECONDS.shown);
  }

  /** First the dice, then the tiles. They stay until everybody has seen them. */
  async netOpenedGang(message: MjOpenedGang): Promise<void> {
    this.#know(NetId.S2C_MJ_EXP_OPERATE, message);
    if (message.roll_numbers.length) this.#dice.roll(message.roll_numbers);
    await this.change({}, () => this.#look(SECONDS.dice));
    if (!this.table.isValid) return;
    this.table.node.need("turnedUp", MjShownTiles).appear();
    await this.#look(SECONDS.turnedUp);
  }

  async netLastTile({ id, card }: BodyOf<typeof NetId.S2C_MJ_HAI_DI_CARD>): Promise<void> {
    void this.#calls.call(this.#seatOf(id), "海底");
    const last = this.table.node.need("lastTile", MjShownTiles);
    last.show(card);
    last.appear();
    if (await this.#look(SECONDS.lastTile)) this.show();
  }

  async netHu(result: MjRoundResult): Promise<void> {
    const { table } = this;
    const { params, sub_type } = table.room;
    this.#know(NetId.S2C_MJ_HU, result);
    this.show();
    const { rules } = this.state;
    // Who has come back meanwhile is told the result again.
    let isSeen = false;
    await this.change({}, async () => {
      isSeen = await showdown(table, result);
      return isSeen;
    });
    if (!isSeen) return;
    const unit = table.isGold() ? (UNITS[sub_type] ?? "番") : "";
    const rows = roundRows(result, { rules, stakes: stakesOf(sub_type, params), unit });
    await table.part(Results).showRound({ rows, isLast: result.result_stat > 0 });
  }
}
