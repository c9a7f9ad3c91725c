/*
 * Runs a round of Penghu on top of the shared zipai round, adding payments during play, the report
 * of five groups and the banker's streak. What it adds is kept in one `#facts` record, which is
 * read from the room on entry, started afresh with each round and replaced whole on every change.
 * The message methods mostly update the facts first and then hand over to the base class, so the
 * overrides that supply texts, marks and moves already answer from the new facts. Storing a fact
 * draws nothing by itself: `show` or `change` has to follow.
 */
import { showMessage } from "#client/framework/dialogs/tell";
import type { TextDialog } from "#client/framework/dialogs/text-dialog";
import type { Handlers } from "#client/online/handlers";
import { LoginAPI } from "#client/online/login-api";
import { turnOf } from "#client/table/clocks";
import { OperationName } from "#client/table/operation-name";
import { signed } from "#client/table/results/amounts";
import type { MatchRow } from "#client/table/results/result";
import { Seats } from "#client/table/seats";
import type { Operations } from "#client/table/table-part";
import { Label } from "#engine";
import { OperationType } from "#games/shared/zipai/codes";
import type {
  ZipaiLaidCards,
  ZipaiMatchResult,
  ZipaiOffer,
  ZipaiResult,
  ZipaiTurn,
} from "#games/shared/zipai/messages";
import { announce, CALLS, type Call, playSound } from "#games/shared/zipai/table/calls";
import type { ZipaiRow } from "#games/shared/zipai/table/result";
import type { ZipaiState } from "#games/shared/zipai/table/state";
import { ZipaiRoundPart } from "#games/shared/zipai/table/zipai-round-part";
import type { BodyOf } from "#protocol/bodies";
import type { RoomReply } from "#protocol/bodies/rooms";
import { NetId } from "#protocol/const";
import { streakTimes } from "../rules/result";
import { PenghuBirds } from "./birds";
import { callOf, huCallOf } from "./calls";
import type { PengHZGameTable } from "./peng-hz-game-table";
import { afterPaying, afterResult, noFacts, type PenghuFacts, readFacts } from "./state";

const W = OperationType;

/** A round of Penghu: groups of equal cards are paid at once, and who has four may report that they play for five. */
export class PenghuRound extends ZipaiRoundPart {
  override get handlers(): Handlers {
    return {
      [NetId.S2C_PHZ_WU_FU_NOTIFY]: async ({ id, opt_time }) => {
        // Everybody gets this message, but only the player whose chair is named sees the question.
        // The others just see the turn pass to that chair.
        this.#know({ asksForFive: id === this.state.own });
        await this.change({ turn: turnOf([id], opt_time) });
      },
      [NetId.S2C_PHZ_WU_FU]: async ({ id }) => {
        // A report from any chair also ends the own question. The chair is added before `change`,
        // so its mark is known by then.
        this.#know({ forFive: [...this.#facts.forFive, id], asksForFive: false });
        void announce(this.table, this.table.part(Seats).getRelativeSelfPosition(id), ["五福", "op_baojing"]);
        await this.change({});
      },
    };
  }

  override get operations(): Operations {
    return {
      [OperationName.BAOJIN]: () => this.#confirmFive(),
      [OperationName.BUBAOJIN]: () => this.#answerFive(false),
    };
  }

  #facts: PenghuFacts = noFacts;

  get #penghu(): PengHZGameTable {
    return this.table as PengHZGameTable;
  }

  override build(room: RoomReply): void {
    const { broughtCards, hand, rules } = this.#penghu;
    hand.pace = rules.pace;
    // The brought cards take only the `times` of the pace, while the hand takes the whole of it.
    for (const brought of broughtCards.values()) brought.pace = rules.pace.times;
    super.build(room);
  }

  protected override read(room: RoomReply): ZipaiState {
    // Entering a room replaces all facts, so nothing is left over from what was known before.
    this.#facts = readFacts(room);
    return super.read(room);
  }

  // --- what is seen ---

  protected override show(): void {
    super.show();
    // Friends see by the light whose turn it is, once the cards are dealt.
    for (const seat of this.table.seatViews.keys())
      if (seat)
        this.table.node.need(`Head${seat}/clock`).active = this.table.isGold() || !this.state.isPlaying;
    const { banker } = this.state;
    const seat = this.table.part(Seats).getRelativeSelfPosition(banker);
    // Chair 0 stands for no banker, and then the seal is left as it is.
    if (banker) this.table.node.need(`Player${seat}/zhuang/text`, Label).string = this.#seal;
    this.table.node.need("question", Label).string = this.#facts.asksForFive ? "是否报五福" : "";
  }

  /** The banker's seal: how often their wins and losses count, once they have won. */
  get #seal(): string {
    // A factor of 2 shows "x2"; a factor of 1 shows the plain banker's sign.
    const times = streakTimes(this.#penghu.rules, this.#facts.wins);
    return times > 1 ? `x${times}` : "庄";
  }

  protected override standing(chair: number): string {
    // Chairs count from 1 and the list from 0: chair 2 reads `points[1]`. Before anything is paid
    // the list is empty and everybody stands at 0.
    return `本局 ${signed(this.#facts.points[chair - 1] ?? 0)}`;
  }

  protected override markOf(chair: number): string {
    const { forFive, withoutPair, offered } = this.#facts;
    const offer = offered.find(({ index }) => index === chair);
    // An open offer hides the lasting marks until it is cleared. Actions without an entry in
    // `CALLS` add an empty text.
    if (offer) return offer.actions.map(({ action_id }) => CALLS[action_id]?.[0] ?? "").join(" ");
    return forFive.includes(chair) ? "五福" : withoutPair.includes(chair) ? "无对" : "";
  }

  protected override get moves(): readonly string[] {
    // While the question is open these two replace all other moves. Both names need their entry in
    // `operations`.
    return this.#facts.asksForFive ? [OperationName.BUBAOJIN, OperationName.BAOJIN] : super.moves;
  }

  protected override callOf(action: number, laid: ZipaiLaidCards): Call | undefined {
    return callOf(action, laid);
  }
  protected override huCallOf(result: ZipaiResult): Call {
    return huCallOf(result, this.#facts.wins, result.id === this.state.banker);
  }

  protected override roundRows(result: ZipaiResult): ZipaiRow[] {
    return super.roundRows(result).map((row) => {
      // Every row's chair must occur in the result, or this throws.
      const { niao_score } = result.result.find(({ index }) => index === row.chair)!;
      const bird = niao_score ? [`鸟${niao_score}分`] : [];
      // A winner who was dealt no pair gets more for it.
      const dealt = row.won && this.#facts.withoutPair.includes(row.chair) ? ["无对"] : [];
      const won = result.tempPoints?.[row.chair - 1] ?? 0;
      // The gain is split in two: of a gain of 12 with 8 in `tempPoints`, 4 came from groups paid
      // during play and 8 from the win.
      const remark = `碰偎跑提 ${signed(row.gain - won)}　胡牌 ${signed(won)}`;
      return { ...row, remark, seal: this.#seal, tags: [...(row.tags ?? []), ...dealt, ...bird] };
    });
  }
  protected override matchRows(results: readonly ZipaiMatchResult[]): MatchRow[] {
    return super.matchRows(results).map((row, i) => {
      // Rows and results are matched by position, so the base class has to keep their order.
      const { hu_count, zhong_zhuang_count, dianpao_count, zong_hu_xi } = results[i]!;
      const remark = `胡${hu_count} 中庄${zhong_zhuang_count} 点炮${dianpao_count} 胡息${zong_hu_xi}`;
      return { ...row, remark };
    });
  }

  // --- messages ---

  #know(facts: Partial<PenghuFacts>): void {
    this.#facts = { ...this.#facts, ...facts };
  }

  /** Replays: the card has gone to somebody, or nobody. Whoever could have taken it before them has let it go. */
  #tellWhoLetGo(taker = 0, action = 0): void {
    const { offered } = this.#facts;
    // The offers are cleared at once, so a later message can't make the same players pass again.
    this.#know({ offered: [] });
    // A higher action id goes first. If chair 2 takes the card with action 3, a chair that was
    // offered 5 says "过", and one that was offered only 2 stays silent. With the defaults nobody
    // took it, and everyone who was offered an action above 0 says it.
    for (const { index, actions } of offered)
      if (index !== taker && actions.some(({ action_id }) => action_id > action))
        void this.table.words.get(this.seatOf(index))?.say("过");
  }

  protected override pay(paid: readonly number[] = []): void {
    // `afterPaying` goes by the length of `paid`, so an empty list would wipe the points instead
    // of leaving them.
    if (!paid.length) return;
    // Payments add up by chair: 4, -2, -2 and then -2, 4, -2 leave 2, 2, -4.
    this.#know(afterPaying(this.#facts, paid));
    super.pay(paid);
  }

  override async netGameStart(start: BodyOf<typeof NetId.S2C_PHZ_GAME_START>): Promise<void> {
    // A new round forgets points, marks and questions; only the banker's streak comes with the
    // message.
    this.#facts = { ...noFacts, wins: start.zhuang_count ?? 0 };
    await super.netGameStart(start);
    this.table.part(PenghuBirds).begun();
  }

  override async netInitCard(deal: BodyOf<typeof NetId.S2C_PHZ_INIT_CARD>): Promise<void> {
    this.#know({ withoutPair: deal.wu_dui ?? [] });
    await super.netInitCard(deal);
  }

  /** Nobody else sees the card, or hears its name. */
  protected override async showHostCard(banker: number, card: number): Promise<boolean> {
    const { broughtCards, node } = this.table;
    const brought = broughtCards.get(this.seatOf(banker))!;
    // The card only goes on to the banker if bringing it succeeded; otherwise the answer is false.
    return (await brought.bring(card, node.need("stock"))) && brought.leave(this.playerOf(banker));
  }

  override async netUpdatePoints(message: BodyOf<typeof NetId.S2C_PHZ_UPDATA_POINTS>): Promise<void> {
    this.pay(message.tempPoints);
    // Both run side by side, so this takes as long as the slower one and never less than the
    // pause.
    await Promise.all([super.netUpdatePoints(message), this.table.wait(this.#penghu.rules.pace.opening)]);
  }

  override async netDrawCard(message: BodyOf<typeof NetId.S2C_PHZ_DRAW_CARD>): Promise<void> {
    playSound("zhuapai");
    await super.netDrawCard(message);
  }

  override async netOperateNotify(offer: ZipaiOffer): Promise<void> {
    // The offers stay until the card is discarded, taken or won with, and `#tellWhoLetGo` needs
    // them then.
    this.#know({ offered: offer.offers ?? [] });
    await super.netOperateNotify(offer);
  }

  override async netDiscard(message: BodyOf<typeof NetId.S2C_PHZ_DISCARD_CARD>): Promise<void> {
    // No taker is given: the card went to nobody.
    this.#tellWhoLetGo();
    await super.netDiscard(message);
  }

  override async netOperateResult(message: BodyOf<typeof NetId.S2C_PHZ_OPERATE_RESULT>): Promise<void> {
    // This has to come before the base class handles the call, so that the passes are heard no
    // later than the call they made way for.
    this.#tellWhoLetGo(message.id, message.action);
    this.pay(message.tempPoints);
    await Promise.all([super.netOperateResult(message), this.table.wait(this.#penghu.rules.pace.call)]);
  }

  override async netOutCardNotify(turn: ZipaiTurn): Promise<void> {
    // Once somebody is to play a card, the question is over, answered or not.
    this.#know({ asksForFive: false });
    await super.netOutCardNotify(turn);
  }

  override async netHu(result: ZipaiResult): Promise<void> {
    this.#tellWhoLetGo(result.id, W.WIK_HU);
    // The points of the result replace the running ones and are not added to them.
    this.#know(afterResult(this.#facts, result));
    await super.netHu(result);
  }

  /** It's the hardest hand of all: who plays for it is asked once more. */
  #confirmFive(): void {
    const answer = (isbj: boolean) => (dialog: TextDialog) => {
      dialog.close();
      // The question may have ended while the dialog was open. A late answer is then dropped and
      // nothing is sent.
      if (this.#facts.asksForFive) this.#answerFive(isbj);
    };
    void showMessage({
      text: "报警后可胡五福，确定报警？",
      leftBtnTitle: "取消",
      leftBtnClick: answer(false),
      rightBtnTitle: "确定",
      rightBtnClick: answer(true),
    });
  }

  #answerFive(isbj: boolean): void {
    LoginAPI.sendMsg(NetId.C2S_PHZ_WU_FU, { id: this.state.own, isbj });
    // Only the question is closed here. The own chair joins `forFive` when the server's message
    // names it.
    this.#know({ asksForFive: false });
    this.show();
  }
}
