import { ClientRecord } from "#client/config/client-record";
import type { Handlers } from "#client/online/handlers";
import { LoginAPI } from "#client/online/login-api";
import { playGong } from "#client/table/gong";
import { Readiness } from "#client/table/readiness";
import { Results } from "#client/table/results/results";
import { RoundPart } from "#client/table/round-part";
import { Seats } from "#client/table/seats";
import type { Operations } from "#client/table/table-part";
import type { BodyOf } from "#protocol/bodies";
import { MahjongSubGame, NetId } from "#protocol/const";
import type {
  MjDeal,
  MjDiscard,
  MjDraw,
  MjOpenedGang,
  MjOperation,
  MjRoomReply,
  MjRoundResult,
} from "../messages";
import { MahjongOperationType as Op } from "../rules/operations";
import { SHOWN } from "../rules/pace";
import { stakesOf } from "../rules/variants";
import { AutoDiscard } from "./auto-discard";
import { MIDDLE_CALL } from "./calls";
import { after, afterAnswer, afterOwnDiscard, type Told } from "./changes";
import { stakeName, type Way, wordFor } from "./choices";
import { MjDrawn, MjShownTiles, MjThrown } from "./drawings";
import { GoldRain } from "./gold-rain";
import type { MahjongTable } from "./mahjong-table";
import { matchRow, roundRows } from "./result";
import { HAS_PLAYED, RoundPicture } from "./round-picture";
import { showdown } from "./showdown";
import { cleared, type MjState, ownSeat, readRoom, withSeat } from "./state";
import { hopeFor, waitingFor } from "./waiting";

/** So long a tile that the player may have hoped for is looked at. The server's time for it runs already. */
const DRAWN_SECONDS = 0.8;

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
        const seat = this.picture.seatOf(message.id);
        const name = stakeName(message.opt, this.state.stakeWord);
        void this.picture.calls.call(seat, name);
        this.#say(seat, name);
        this.#change(NetId.S2C_MJ_XIA_PAO, message);
      },
      [NetId.S2C_MJ_GAME_START]: (message) => this.netGameStart(message),
      [NetId.S2C_MJ_OUT_CARD_NOTIFY]: (body, _, id) => this.#change(id, body),
      [NetId.S2C_MJ_OUT_CARD]: (message) => this.netOutCard(message),
      [NetId.S2C_MJ_DRAW_CARD]: (message) => this.netDrawCard(message),
      [NetId.S2C_MJ_OPERATE_NOTIFY]: (body, _, id) => this.#change(id, body),
      [NetId.S2C_MJ_OPERATE_RESULT]: (message) => this.netOperateResult(message),
      /** Somebody shows a hand: the message that says which comes next. */
      [NetId.S2C_GAME_USER_INFO]: ({ index, score = 0 }) =>
        void this.#paid.push({ chair: index, total: score }),
      [NetId.S2C_MJ_EXP_OPERATE]: (message) => this.netOpenedGang(message),
      [NetId.S2C_MJ_HAI_DI_CARD]: (message) => this.netLastTile(message),
      [NetId.S2C_MJ_WAIT]: (body, _, id) => this.#change(id, body),
      [NetId.S2C_MJ_HU]: (message, delivery) => {
        this.#ended = this.netHu(message);
        // The match's result is heard meanwhile: a lost connection would take it along.
        if (message.result_stat > 0) delivery.continue();
        return this.#ended;
      },
      [NetId.S2C_MJ_RESULT]: async ({ stat }, delivery) => {
        const { table } = this;
        const { roomInfo } = table;
        delivery.continue();
        await this.#ended;
        // Who has come back meanwhile is told both results again.
        if (table.isValid && table.roomInfo === roomInfo)
          table.part(Results).showMatch({ rows: stat.map(matchRow) });
      },
    };
  }

  override get operations(): Operations {
    return {
      auto: () => {
        this.#auto.toggle();
        this.picture.showChosen();
      },
    };
  }

  /** Before what the player has done and the server hasn't confirmed. */
  #confirmed: MjState | null = null;
  /** What the players have now, after a payment during the round. */
  #paid: { chair: number; total: number }[] = [];
  /** Until everybody has seen how the last round has ended. */
  #ended: Promise<void> = Promise.resolve();
  /** The player's hand has begun to wait in this round, and that has been told. */
  #hasWaited = false;
  readonly #auto = new AutoDiscard(this.table, () => ({
    state: this.state,
    discard: (tile) => this.#discard(tile),
    answer: (way) => this.#answer(way),
  }));

  readonly picture = new RoundPicture(this.table, () => this.#auto.isOn);

  override start(): void {
    const { hand, choices } = this.picture;
    hand.played.add((tile) => {
      ClientRecord.saveRecord(HAS_PLAYED, true);
      this.#discard(tile);
    });
    hand.chosen.add(() => this.picture.showChosen());
    choices.picked.add((way) => this.#answer(way));
  }

  override build(room: MjRoomReply): void {
    super.build(room);
    void this.#auto.playOn();
  }

  protected override read(room: MjRoomReply): MjState {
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
    return super.isMoving || this.picture.dice.isSeen;
  }

  override show(): void {
    const { state, table } = this;
    this.picture.show(state);
    const isNobodysTime = state.phase === "playing" && !state.turn.seconds && !state.othersThink;
    if (isNobodysTime && !table.isReplay())
      void this.whenThoughtLong(`${state.thrower} ${state.left}`, (words) =>
        table.part(Readiness).waitForSomebody(words),
      );
  }

  // --- the player ---

  /** The tile goes at once; the server only confirms it, or says why not. */
  #discard(tile: number): void {
    LoginAPI.sendMsg(NetId.C2S_MJ_OUT_CARD, { relevant_card: tile });
    const isCovered = this.state.covered === ownSeat(this.state).discards.length;
    this.#foresee(afterOwnDiscard(this.state, tile));
    this.#tellDiscard(0, tile, isCovered);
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
    this.picture.calls.say(this.table.part(Seats).playerData.get(seat)?.sex, name);
  }

  /** The last discard, as everybody can read it. */
  get #large(): MjThrown {
    return this.table.node.need("thrown", MjThrown);
  }

  #tellDiscard(seat: number, tile: number, isCovered = false): void {
    this.picture.calls.play("audio_card_out");
    if (!isCovered) this.#say(seat, tile);
  }

  /** The player's hand waits, for the first time in this round. Where that is declared, everybody hears it anyway. */
  #tellWait(): void {
    const { state, table } = this;
    if (this.#hasWaited || table.isReplay() || state.rules.mustDeclare || !waitingFor(state, null)) return;
    this.#hasWaited = true;
    void this.picture.calls.call(0, "听牌");
    this.picture.calls.play("hu_pai_guang");
  }

  // --- messages ---

  #change<Id extends Told>(id: Id, body: BodyOf<Id>): void {
    this.#know(id, body);
    this.show();
    void this.#auto.playOn();
  }

  #know<Id extends Told>(id: Id, body: BodyOf<Id>): void {
    this.#confirmed = null;
    // What was recorded is offered to who has acted, and not to the viewer.
    const told = this.table.isReplay() ? { ...body, notify: undefined } : body;
    this.state = after(this.state, id, told);
    if (this.#paid.length > 0) void this.table.part(Results).pay(this.#paid, "payments");
    this.#paid = [];
  }

  /** Lets everybody look. False when the table has been built anew meanwhile, or is no more. */
  async #look(seconds: number): Promise<boolean> {
    const { table } = this;
    const { roomInfo } = table;
    return (await table.wait(seconds)) && table.isValid && table.roomInfo === roomInfo;
  }

  /** What is known is drawn when the movement has come to its end. False when it has been broken off. */
  async #seen(movement: () => Promise<boolean>): Promise<boolean> {
    let isOver = false;
    await this.change({}, async () => {
      isOver = await movement();
      return isOver;
    });
    return isOver;
  }

  /** The dice, then the hands. */
  async netGameStart(deal: MjDeal): Promise<void> {
    const { table } = this;
    if (this.state.phase !== "staking") table.beginRound();
    this.#auto.end();
    this.#hasWaited = false;
    void this.picture.calls.call(MIDDLE_CALL, "开局");
    playGong();
    this.#know(NetId.S2C_MJ_GAME_START, deal);
    this.picture.prepare(this.state);
    if (deal.roll_dice?.length) this.picture.dice.roll(deal.roll_dice);
    if (!(await this.#seen(() => this.#look(SHOWN.dice)))) return;
    this.picture.deal(this.state);
    this.picture.calls.play("deal");
    await this.#seen(() => this.#look(SHOWN.deal));
  }

  netOutCard(message: MjDiscard): void {
    const seat = this.picture.seatOf(message.out_card_player);
    // The player's own discard has been seen already, unless the server has played for them.
    const isSeen = seat === 0 && this.#confirmed !== null;
    if (!isSeen) this.#tellDiscard(seat, message.relevant_card);
    this.#change(NetId.S2C_MJ_OUT_CARD, message);
    if (seat !== 0) this.#large.appear();
    else if (!isSeen) this.#tellWait();
  }

  /** Where the player may hope for it, the tile is looked at first. */
  async netDrawCard(message: MjDraw): Promise<void> {
    const { state, table } = this;
    const isPlayed = table.isReplay() || this.#auto.isOn || table.part(Seats).self.tuoguan;
    const hope = message.id === state.own && !isPlayed ? hopeFor(message.card, state) : null;
    if (hope) {
      const drawn = table.node.need("drawn", MjDrawn);
      drawn.show(hope);
      drawn.appear();
      if (!(await this.#look(DRAWN_SECONDS))) return;
    }
    this.#change(NetId.S2C_MJ_DRAW_CARD, message);
  }

  async netOperateResult(message: MjOperation): Promise<void> {
    if (message.action === Op.WIK_SPEC) {
      await this.#throwTurnedUp(message);
      return;
    }
    const seat = this.picture.seatOf(message.id);
    const word = wordFor(message.action);
    if (word) {
      void this.picture.calls.call(seat, word);
      this.#say(seat, word);
    }
    this.#change(NetId.S2C_MJ_OPERATE_RESULT, message);
    if (!message.huCards) return;
    if (!this.table.isReplay()) {
      const shown = this.table.node.need("shownHand", MjShownTiles);
      shown.show(message.huCards);
      shown.appear();
      this.table.node.need("goldRain", GoldRain).pour();
      this.picture.calls.play("goldRain");
    }
    if (await this.#look(SHOWN.hand)) this.show();
  }

  /** What an opened gang has turned up wins nothing: the tiles are thrown as others are, one after the other. */
  async #throwTurnedUp(message: MjOperation): Promise<void> {
    const { id, operate_player_cards: cards } = message;
    const before = this.state.seats[id - 1]!;
    const thrown = cards.out_cards.slice(before.discards.length);
    const say = (tile: number) => this.#tellDiscard(this.picture.seatOf(id), tile);
    for (const [i, tile] of thrown.slice(0, -1).entries()) {
      const discards = [...before.discards, ...thrown.slice(0, i + 1)];
      const seen = withSeat(this.state, id, { ...before, discards });
      this.state = { ...seen, thrower: id, turnedUp: thrown.slice(i + 1) };
      this.show();
      say(tile);
      this.#large.appear();
      if (!(await this.#look(SHOWN.thrown))) return;
    }
    thrown.slice(-1).forEach(say);
    this.#change(NetId.S2C_MJ_OPERATE_RESULT, message);
    this.#large.appear();
  }

  /** First the dice, then the tiles. They stay until everybody has seen them. */
  async netOpenedGang(message: MjOpenedGang): Promise<void> {
    this.#know(NetId.S2C_MJ_EXP_OPERATE, message);
    if (message.roll_numbers.length) this.picture.dice.roll(message.roll_numbers);
    if (!(await this.#seen(() => this.#look(SHOWN.dice)))) return;
    this.table.node.need("turnedUp", MjShownTiles).appear();
    await this.#look(SHOWN.turnedUp);
  }

  async netLastTile({ id, card }: BodyOf<typeof NetId.S2C_MJ_HAI_DI_CARD>): Promise<void> {
    void this.picture.calls.call(this.picture.seatOf(id), "海底");
    const last = this.table.node.need("lastTile", MjShownTiles);
    last.show(card);
    last.appear();
    if (await this.#look(SHOWN.lastTile)) this.show();
  }

  async netHu(result: MjRoundResult): Promise<void> {
    const { table } = this;
    const { params, sub_type } = table.room;
    table.part(Results).roundEnds();
    this.#know(NetId.S2C_MJ_HU, result);
    this.show();
    const { rules, declared } = this.state;
    const stakes = stakesOf(sub_type, params);
    const isLast = result.result_stat > 0;
    table.isFinish = isLast;
    await this.change({}, async () => {
      // Who has come back meanwhile is told the result again.
      if (!(await showdown(table, result, stakes))) return false;
      const unit = table.isGold() ? (UNITS[sub_type] ?? "番") : "";
      const rows = roundRows(result, { rules, stakes, declared, unit, seatOf: this.picture.seatOf });
      const isDrawn = rows.every(({ won }) => !won);
      // Gangs may have been paid all the same.
      const verdict = isDrawn ? { verdict: "nobody" as const } : {};
      if (!(await table.part(Results).showRound({ rows, isLast, ...verdict }))) return false;
      const own = rows.find(({ chair }) => chair === this.state.own);
      if (table.isGold() && !isDrawn && own?.gain) this.picture.calls.play(own.gain > 0 ? "win" : "lose");
      return true;
    });
  }
}
