import { showMessage, showToast } from "#client/framework/dialogs/tell";
import type { Handlers } from "#client/online/handlers";
import { LoginAPI } from "#client/online/login-api";
import { Clocks, nobodysTurn } from "#client/table/clocks";
import { Moves } from "#client/table/moves";
import { OperationName } from "#client/table/operation-name";
import type { MatchRow } from "#client/table/results/result";
import { Results } from "#client/table/results/results";
import { Seats } from "#client/table/seats";
import type { Operations } from "#client/table/table-part";
import type { Node } from "#engine";
import type { BodyOf } from "#protocol/bodies";
import { NetId } from "#protocol/const";
import { CardGroupType, OperationType } from "../codes";
import {
  Reason,
  type ZipaiLaidCards,
  type ZipaiMatchResult,
  type ZipaiOffer,
  type ZipaiResult,
  type ZipaiTurn,
} from "../messages";
import { SHOWN } from "../pace";
import { ZipaiAnswers } from "./answers";
import { announce, CALLS, type Call, laidCall, nameCard, playSound } from "./calls";
import { matchRows, roundRows, type ZipaiRow } from "./result";
import { ZipaiRoundPicture } from "./round-picture";
import {
  afterCall,
  afterCard,
  afterDeal,
  afterDeath,
  afterDiscard,
  afterDraw,
  afterEnd,
  afterHostCard,
  afterOffer,
  afterOpening,
  afterRefusal,
  afterSending,
  afterStart,
  afterTurn,
  cleared,
  mayPlay,
} from "./state";

const W = OperationType;

/** What is said of groups that were dealt, where it isn't a ti. */
const OPENINGS: Partial<Record<CardGroupType, OperationType>> = {
  [CardGroupType.T_CAN]: W.WIK_CAN,
  [CardGroupType.T_LONG]: W.WIK_LONG,
  [CardGroupType.T_ZHA]: W.WIK_ZHA,
};

/** A round of a zipai game as the player sees and plays it. */
export class ZipaiRoundPart extends ZipaiRoundPicture {
  override get handlers(): Handlers {
    return {
      [NetId.S2C_PHZ_GAME_START]: (message) => this.netGameStart(message),
      [NetId.S2C_PHZ_INIT_CARD]: (message) => this.netInitCard(message),
      [NetId.S2C_PHZ_SHOW_HOST_CARD]: (message) => this.netShowHostCard(message),
      [NetId.S2C_PHZ_UPDATA_POINTS]: (message) => this.netUpdatePoints(message),
      [NetId.S2C_PHZ_OUT_CARD_NOTIFY]: (message) => this.netOutCardNotify(message),
      [NetId.S2C_PHZ_OUT_CARD]: (message) => this.netOutCard(message),
      [NetId.S2C_PHZ_DRAW_CARD]: (message) => this.netDrawCard(message),
      [NetId.S2C_PHZ_OPERATE_NOTIFY]: (offer) => this.netOperateNotify(offer),
      [NetId.S2C_PHZ_OPERATE_RESULT]: (message) => this.netOperateResult(message),
      [NetId.S2C_PHZ_DISCARD_CARD]: (message) => this.netDiscard(message),
      [NetId.S2C_PHZ_SI_SHOUT]: async ({ id }) => {
        void this.table.words.get(this.seatOf(id))?.say("死手");
        await this.change(afterDeath(this.state, id), () => this.table.wait(SHOWN.death));
      },
      [NetId.S2C_PHZ_TI_LONG_SCORE]: ({ chair_scores }) => this.pay(chair_scores),
      [NetId.S2C_PHZ_HU]: (message) => this.netHu(message),
    };
  }

  override get operations(): Operations {
    return {
      [OperationName.CHUPAI]: () => this.play(),
    };
  }

  override start(): void {
    super.start();
    const { hand } = this.table;
    hand.pulledOut.add(() => this.play());
    hand.selected.add(() => this.showChosen());
    hand.arranged.add(() => this.showSeats());
  }

  override resetUI(): void {
    // Before the first room there is nothing to clear.
    if (this.state) void this.change(cleared(this.state));
  }

  // --- what a game can have in its own way ---

  /** What is said when a seat has laid cards down, or has won. Some games have a word for a round that nobody wins. */
  protected callOf(action: number, laid: ZipaiLaidCards): Call | undefined {
    return laidCall(action, laid);
  }
  protected huCallOf({ id }: ZipaiResult): Call | undefined {
    return id ? CALLS[W.WIK_HU] : undefined;
  }

  /** What everybody sees of a great hand before the result, as long as the player is here. */
  protected async celebrate(_result: ZipaiResult, _isHere: () => boolean): Promise<void> {}

  /** How the round and the match have ended for everybody. */
  protected roundRows(result: ZipaiResult): ZipaiRow[] {
    return roundRows(result, this.table, this.state);
  }
  /** What players call what the end of the match brings on top of its rounds. */
  protected get settled(): string {
    return "";
  }
  protected matchRows(results: readonly ZipaiMatchResult[]): MatchRow[] {
    return matchRows(results, this.settled);
  }

  // --- the player ---

  protected play(): void {
    const { state, table } = this;
    const card = table.hand.chosen;
    if (card === null || !mayPlay(state)) return;
    if (state.play!.lockcards?.[card]) void showToast("这张牌不能出");
    else if (!state.play!.other_wei_cards?.includes(card)) this.#send(card);
    else
      void showMessage({
        text: "该牌已有玩家偎，打出该牌后将不能动张（无法吃碰），是否打出？",
        leftBtnTitle: "取消",
        leftBtnClick: (dialog) => dialog.close(),
        destroys: "right",
        rightBtnTitle: "确定",
        rightBtnClick: (dialog) => {
          dialog.close();
          if (this.state.play === state.play && mayPlay(this.state)) this.#send(card);
        },
      });
  }

  /** The card is played at once; the server only confirms it, or says why not. */
  #send(card: number): void {
    const { table } = this;
    const { hand } = table;
    LoginAPI.sendMsg(NetId.C2S_PHZ_OUT_CARD, { relevant_card: card });
    const isChosen = hand.chosen === card;
    void this.#bring(this.state.own, card, ...(isChosen ? [hand.chosenPlace] : []));
    if (isChosen) hand.preOutCard();
    this.state = afterSending(this.state, card);
    this.show();
  }

  // --- messages ---

  /** Groups are paid at once: `paid` is what everybody has won or lost, by chair. */
  protected pay(paid: readonly number[]): void {
    const seats = this.table.part(Seats);
    const rows = paid.map((gain, i) => ({ chair: i + 1, total: (seats.of(i + 1)?.score ?? 0) + gain }));
    void this.table.part(Results).pay(rows, "payments");
  }

  /** A card comes to the middle, and is called by its name. */
  #bring(
    chair: number,
    card: number,
    from: { node: Node; size?: number } = { node: this.playerOf(chair) },
  ): Promise<boolean> {
    const { table } = this;
    const seat = this.seatOf(chair);
    nameCard(table, seat, card);
    return table.broughtCards.get(seat)!.bring(card, from.node, from.size);
  }

  /** The card in the middle goes to a seat, once everybody has read it. Nobody is asked about it any more meanwhile. */
  async #take(chair: number): Promise<boolean> {
    const { middle } = this.state;
    this.table.part(ZipaiAnswers).clear();
    this.table.part(Moves).offer([]);
    this.table.part(Clocks).show(nobodysTurn);
    if (!middle) return true;
    const to = this.table.seatViews.get(this.seatOf(chair))!.node;
    return this.table.broughtCards.get(this.seatOf(middle.by))!.leave(to);
  }

  /** Where a player's cards come from and go to. */
  protected playerOf(chair: number): Node {
    const { table } = this;
    const seat = this.seatOf(chair);
    return seat === 0 ? table.hand.middle : table.part(Seats).players.get(seat)!.node;
  }

  async netGameStart(start: BodyOf<typeof NetId.S2C_PHZ_GAME_START>): Promise<void> {
    this.table.beginRound();
    await this.change(afterStart(this.state, start));
  }

  async netInitCard(deal: BodyOf<typeof NetId.S2C_PHZ_INIT_CARD>): Promise<void> {
    const { cards, left_num, ting_cards } = deal;
    playSound("fapai");
    await this.change(afterDeal(this.state, cards, left_num, ting_cards), () =>
      this.table.hand.sendCard(cards),
    );
  }

  async netShowHostCard(message: BodyOf<typeof NetId.S2C_PHZ_SHOW_HOST_CARD>): Promise<void> {
    const { host_id, relevant_card: card, left_num } = message;
    await this.change(afterHostCard(this.state, host_id, card, left_num), () =>
      this.showHostCard(host_id, card),
    );
  }

  /** The banker's extra card lies there for everybody to see before it goes to their hand. */
  protected async showHostCard(banker: number, card: number): Promise<boolean> {
    const brought = this.table.broughtCards.get(this.seatOf(banker))!;
    return (await this.#bring(banker, card)) && brought.leave(this.playerOf(banker));
  }

  async netUpdatePoints(message: BodyOf<typeof NetId.S2C_PHZ_UPDATA_POINTS>): Promise<void> {
    for (const laid of message.all_player_cards) {
      const action = OPENINGS[laid.tmp_groups[0]!.typ] ?? W.WIK_TI;
      void announce(this.table, this.seatOf(laid.index), this.callOf(action, laid));
    }
    await this.change(afterOpening(this.state, message));
  }

  async netOutCardNotify(turn: ZipaiTurn): Promise<void> {
    await this.change(afterTurn(this.state, turn));
  }

  async netOutCard(message: BodyOf<typeof NetId.S2C_PHZ_OUT_CARD>): Promise<void> {
    const { id, relevant_card: card = 0, err } = message;
    if (id === undefined) {
      if (err) void showToast(err);
      await this.change(afterRefusal(this.state));
      return;
    }
    const isSeen = id === this.state.own && this.state.sent === card;
    await this.change(afterCard(this.state, message), isSeen ? undefined : () => this.#bring(id, card));
  }

  async netDrawCard(message: BodyOf<typeof NetId.S2C_PHZ_DRAW_CARD>): Promise<void> {
    await this.change(afterDraw(this.state, message), () => this.#bring(message.id, message.relevant_card));
  }

  async netOperateNotify(offer: ZipaiOffer): Promise<void> {
    await this.change(afterOffer(this.state, offer));
  }

  async netOperateResult(message: BodyOf<typeof NetId.S2C_PHZ_OPERATE_RESULT>): Promise<void> {
    const call = this.callOf(message.action, message.operate_player_cards);
    void announce(this.table, this.seatOf(message.id), call);
    const moves = this.#take(message.id);
    await this.change(afterCall(this.state, message), () => moves);
  }

  async netDiscard(message: BodyOf<typeof NetId.S2C_PHZ_DISCARD_CARD>): Promise<void> {
    const moves = this.#take(message.id);
    await this.change(afterDiscard(this.state, message), () => moves);
  }

  async netHu(result: ZipaiResult): Promise<void> {
    const { table } = this;
    const { roomInfo } = table;
    const { id, reason, gameresult } = result;
    table.part(Results).roundEnds();
    await this.change(afterEnd(this.state, result));
    if (reason !== Reason.DISMISSED)
      await announce(table, this.seatOf(id ?? this.state.own), this.huCallOf(result));
    // The player may have come back to another round meanwhile.
    const isHere = () => table.roomInfo === roomInfo;
    if (id && isHere()) await this.celebrate(result, isHere);
    if (!isHere()) return;
    const part = table.part(Results);
    if (reason !== Reason.DISMISSED) {
      const rows = this.roundRows(result);
      const verdict = id ? {} : { verdict: "nobody" as const };
      if (!(await part.showRound({ rows, isLast: !!gameresult, ...verdict }))) return;
      playSound(!id ? "huangzhuang" : id === this.state.own ? "shengli" : "shibai");
    }
    if (gameresult) part.showMatch({ rows: this.matchRows(gameresult) });
  }
}
