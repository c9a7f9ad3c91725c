/*
 * Draws the whole round anew from its state: the hand, the seats, the card in the middle, the
 * clock, and the answers or buttons. `show` runs through them in a fixed order, as later steps
 * read what earlier ones have set on the hand. What depends on the chosen card is kept apart in
 * `showChosen`. Games adapt the picture by overriding the small methods at the end.
 */
import { GlobalFunc } from "#client/framework/global-func";
import { Clocks } from "#client/table/clocks";
import { Moves } from "#client/table/moves";
import { OperationName } from "#client/table/operation-name";
import { Readiness } from "#client/table/readiness";
import { RoundPart } from "#client/table/round-part";
import { Seats } from "#client/table/seats";
import { Label } from "#engine";
import type { RoomReply } from "#protocol/bodies/rooms";
import { OperationType } from "../codes";
import { ZipaiAnswers } from "./answers";
import { readRoom } from "./read-room";
import { type MiddleCard, mayPlay, ownSeat, unseen, type ZipaiState } from "./state";
import { StockView, WaitsView } from "./views";
import type { ZipaiTable } from "./zipai-table";

/** The cards that are keys of a record. */
const cardsOf = (record: object = {}): number[] => Object.keys(record).map(Number);

/** What is seen of a round. */
export abstract class ZipaiRoundPicture extends RoundPart<ZipaiState, ZipaiTable> {
  protected override read(room: RoomReply): ZipaiState {
    return readRoom(room);
  }

  protected override show(): void {
    const { state, table } = this;
    const { hand } = table;
    // This comes before `showSeats`, which counts the player's own hu-xi from the columns that the
    // hand makes of these cards.
    hand.data = ownSeat(state).hand;
    this.#enableHand();
    this.showSeats();
    const { middle } = state;
    // Every seat is told, with null for all but the bringer's, so that an earlier card goes away.
    for (const [seat, brought] of table.broughtCards)
      brought.show(middle && this.seatOf(middle.by) === seat ? middle.card : null);
    table.node.need("bringer", Label).string = middle ? this.#bringerOf(middle) : "";
    table.node.need("dealt", Label).string = middle ? "" : this.#dealt;
    // Before the first card, somebody may think about those that they were dealt.
    const isNobodysTurn = state.isPlaying && !state.turn.chairs.length;
    // Nobody is waited for while the player has an offer, after the round, or in a replay. The
    // text names the situation by its card, its bringer and the stock.
    if ((middle || isNobodysTurn) && !state.offer && !state.isOver && !table.isReplay())
      void this.whenThoughtLong(`${middle?.card} ${middle?.by} ${state.left}`, (words) => {
        if (middle) table.node.need("bringer", Label).string = `${this.#bringerOf(middle)}，${words}`;
        else table.part(Readiness).waitForSomebody(words);
      });
    for (const name of ["logo", "stock"]) table.node.need(name).active = state.isPlaying;
    const liPai = table.node.find("liPai");
    if (liPai) liPai.active = state.isPlaying && !state.isOver && !table.isReplay();
    table.node.need("stock", StockView).show(state.isPlaying ? state.left : null);
    table.part(Clocks).show(state.turn);
    // Without an offer the answers have to be cleared, or those to the last one would stay.
    if (state.offer) table.part(ZipaiAnswers).show(state.offer);
    else table.part(ZipaiAnswers).clear();
    if (state.isPlaying) this.showChosen();
  }

  override start(): void {
    const { hand } = this.table;
    // The server begins to play for the player, or gives them their cards back.
    this.table.part(Seats).changed.add(() => {
      // `showSeats` changes seats too, so the hand is only touched when the answer differs. Before
      // the first state there is nothing to ask.
      if (this.state && hand.enabledOutCard !== this.#canPlay) this.#enableHand();
    });
  }

  get #canPlay(): boolean {
    const { state, table } = this;
    // The state alone isn't enough: while the server plays for the player, or in a replay, the
    // hand stays locked.
    return mayPlay(state) && !table.part(Seats).playerData.get(0)?.tuoguan && !table.isReplay();
  }

  #enableHand(): void {
    const { hand } = this.table;
    const { play } = this.state;
    // Set before `mark`, since this is a plain field and it's `mark` that makes the hand draw
    // itself again. Without a `play`, both lists are empty and old marks vanish.
    hand.enabledOutCard = this.#canPlay;
    hand.mark(cardsOf(play?.lockcards), cardsOf(play?.out_ting_cards));
  }

  protected showSeats(): void {
    const { state, table } = this;
    const seats = table.part(Seats);
    for (const [i, { hand, melds, xi, row }] of state.seats.entries()) {
      // Seats are listed from 0, chairs count from 1: the first entry is chair 1.
      const [chair, isOwn] = [i + 1, i + 1 === state.own];
      const seat = seats.getRelativeSelfPosition(chair);
      // The player's own cards are already seen in the hand, so only the others' are grouped here.
      const columns = isOwn ? [] : table.hand.style!.group(hand);
      table.seatViews.get(seat)!.show({ melds, row, hand: columns, players: table.playerCount });
      // Counted by the columns as the player has arranged them, so the same cards can be worth
      // different amounts.
      const ownXi = isOwn ? table.columnsXi(table.hand.columns) : 0;
      const isIn = state.isPlaying && chair !== state.resting;
      const head = table.node.need(`Head${seat}`);
      head.need("xi", Label).string = isIn ? this.standing(chair, xi + ownXi) : "";
      // What the round itself says about a player goes before a game's own mark; there is room for
      // one.
      const mark = this.#signOf(chair) || this.markOf(chair);
      head.need("mark").active = mark !== "";
      head.need("mark/text", Label).string = mark;
      seats.change(chair, { zhuang: chair === state.banker });
    }
  }

  /** The buttons while nothing is offered, and what the hand waits for: after the chosen card, or now. */
  protected showChosen(): void {
    const { state, table } = this;
    const { chosen } = table.hand;
    const isOwnTurn = mayPlay(state);
    // While something is offered, the buttons belong to the answers.
    if (!state.offer) table.part(Moves).offer(this.moves);
    // In the player's turn the waits depend on the chosen card: if `out_ting_cards` is { 5: { 7:
    // 10 } }, choosing 5 shows card 7 with a worth of 10, and choosing nothing shows no waits.
    // Otherwise the hand's present waits count.
    const waits = isOwnTurn ? (chosen !== null && state.play!.out_ting_cards?.[chosen]) || {} : state.waits;
    const facts = Object.entries(waits).map(([code, xi]) => ({
      card: Number(code),
      worth: xi,
      unit: table.worthUnit,
      left: unseen(state, Number(code)),
    }));
    table.node.need("waits", WaitsView).show(facts.length ? facts : null);
  }

  /** What the player is asked about the dealt cards. */
  get #dealt(): string {
    const { offer, own, banker } = this.state;
    if (!offer) return "";
    // The first action decides, so an offer must have at least one.
    if (offer.actions[0]!.action_id !== OperationType.WIK_HU) return "起手有四张，摆下来补一张牌";
    return own === banker ? "起手胡了" : "可以胡庄家亮出来的牌";
  }

  #bringerOf({ by, from }: MiddleCard): string {
    const nick = by === this.state.own ? "您" : (this.table.part(Seats).of(by)?.nick ?? "");
    return `${GlobalFunc.seatName(nick)}${from === "drawn" ? "翻开" : "打出"}`;
  }

  #signOf(chair: number): string {
    const { seats, resting, feeder } = this.state;
    // The order matters where several apply: feeding goes before resting, and resting before a
    // dead hand. A feeder of 0 matches no chair.
    if (chair === feeder) return "放炮";
    return chair === resting ? "休息" : seats[chair - 1]!.isDead ? "死手" : "";
  }

  protected seatOf(chair: number): number {
    return this.table.part(Seats).getRelativeSelfPosition(chair);
  }

  // --- what a game can have in its own way ---

  /** How a player stands in the round. */
  protected standing(_chair: number, xi: number): string {
    return `胡息 ${xi}`;
  }

  /** What is special about a player in this round. */
  protected markOf(_chair: number): string {
    return "";
  }

  /** What the player can do while nothing is offered to them. */
  protected get moves(): readonly string[] {
    // By default there is one button, and only once a card is chosen in the player's turn.
    return mayPlay(this.state) && this.table.hand.chosen !== null ? [OperationName.CHUPAI] : [];
  }
}
