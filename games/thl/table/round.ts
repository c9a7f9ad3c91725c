/*
 * Takes the server's messages for a round and turns them into changes of the state, from which the
 * table is drawn. Most handlers only reshape a message and hand it to the shared trick round.
 * Plays, votes and results have methods of their own, since something has to happen after the
 * change, such as a payment, a toast or the result's dialog, and these wait for the change first.
 */
import { showToast } from "#client/framework/dialogs/tell";
import { GlobalFunc } from "#client/framework/global-func";
import type { Handlers } from "#client/online/handlers";
import { Results } from "#client/table/results/results";
import { Seats } from "#client/table/seats";
import { Label } from "#engine";
import { sidesOf } from "#games/shared/poker/rules/sides";
import type { NamedLook } from "#games/shared/poker/table/named-seat-view";
import { TrickRound } from "#games/shared/poker/table/trick-round";
import type { BodyOf } from "#protocol/bodies";
import { NetId } from "#protocol/const";
import type { ThlPlay, ThlResult } from "../messages";
import { groupWords, THLLogicType } from "../rules/groups";
import { thlRules } from "../rules/turn";
import { pilesOf } from "./hand";
import { OwnMoves } from "./own-moves";
import { matchRows, roundResult } from "./result";
import { afterVote, clear, dealt, pointsOf, readRoom, settled, type ThlState } from "./state";
import type { THLGameTable } from "./thl-game-table";

/** A round of Tonghua as the player sees and plays it. The messages speak of groups; the state knows their cards. */
export class ThlRound extends TrickRound<ThlState, THLGameTable> {
  override get handlers(): Handlers {
    return {
      [NetId.S2C_TONGHUALE_DEAL]: (deal) => {
        this.table.calls.begin();
        return this.deal(dealt(this.state, deal));
      },
      // The shared round knows the time as `opt_time` and the last play as plain cards, so both
      // are renamed or unwrapped here. Without a last play its key is left out, not set to
      // undefined. Each such notice also ends a vote that may still stand in the state.
      [NetId.S2C_TONGHUALE_OUT_CARD_NOTIFY]: ({ last_out_card, wait_time, can_surrender, ...notice }) =>
        this.netTurn(
          { ...notice, opt_time: wait_time, ...(last_out_card && { last_out_card: last_out_card.cards }) },
          { phase: "playing", vote: null, maySurrender: can_surrender === 1 },
        ),
      [NetId.S2C_TONGHUALE_OUT_CARD]: (play) => this.#netPlay(play),
      [NetId.S2C_TONGHUALE_TABLE_SCORE]: ({ round_zhua_score, all_scores }) =>
        this.change({ points: pointsOf(round_zhua_score), scores: all_scores }),
      [NetId.S2C_TONGHUALE_OUT_CARD_ROUND_END]: (report) =>
        this.netTrick(report, { scores: report.all_scores }),
      [NetId.S2C_TONGHUALE_GAME_ROUND_END]: (result) => this.#netResult(result),
      [NetId.S2C_TONGHUALE_GAME_TOTAL_END]: (match) =>
        this.table.part(Results).showMatch({ rows: matchRows(match, this.table.areTeams) }),
      [NetId.S2C_TONGHUALE_SURRENDER_NOTIFY]: (vote) => this.#netVote(vote),
      [NetId.S2C_TONGHUALE_SURRENDER_START]: ({ msg }) => showToast(msg),
      [NetId.S2C_TONGHUALE_SURRENDER]: ({ msg }) => showToast(msg),
    };
  }

  protected override readonly moves = OwnMoves;
  protected override readonly read = readRoom;
  protected override readonly clear = clear;
  protected override readonly trickSeconds = 0.5;

  protected override get countsShown(): boolean {
    return this.table.params.is_show_shen_yu_card_count === 1;
  }

  /** A hand has two hundred cards: the last one is no news. */
  protected override get tellsLastCard(): boolean {
    return false;
  }

  /** Everybody has a line. With partners it also tells what both have together. */
  protected override get scores() {
    const { scores } = this.state;
    const own = scores.map(({ zhua_score, xi_score }) => [zhua_score, xi_score]);
    if (!this.table.areTeams) return { titles: ["抓分", "喜分"], rows: this.rowsOf(own) };
    const sides = sidesOf(
      scores.map(({ zhua_score, xi_score }) => zhua_score + xi_score),
      true,
    );
    // `sides` has one sum for each team, and chairs alternate between them: index 0 and 2 read the
    // first, 1 and 3 the second. Partners thus show the same number in the third column.
    const rows = this.rowsOf(own.map((numbers, i) => [...numbers, sides[i % 2]!]));
    return { titles: ["抓分", "喜分", "全队"], rows };
  }

  protected override lookOf(index: number, seat: number): NamedLook {
    // A seat that has laid nothing has no `last`, and the rules then read an empty list. Only a
    // group that is found puts a name on the look.
    const group = thlRules.readPlay(this.state.seats[index]!.last ?? [], this.state.room)?.group;
    const look = super.lookOf(index, seat);
    const { vote, turn } = this.state;
    // While somebody thinks about an end of the round, a clock stands where the play was.
    if (vote && turn.chairs.includes(index + 1)) return { ...look, last: null, isBest: false };
    return { ...look, ...(group && { name: groupWords(group) }) };
  }

  protected override show(): void {
    const { state, table } = this;
    const { vote, phase } = state;
    // How the hand falls into piles depends on the room's options, so the hand gets its grouping
    // before `super.show()` draws.
    table.hand.groups = pilesOf(state.room);
    super.show();
    const isRunning = phase === "playing" || phase === "voting";
    // Outside of play and voting the board gets null, which hides it.
    table.points.show(isRunning ? state.points : null);
    table.points.last(thlRules.readPlay(state.standing, state.room)?.group);
    // Without a vote, or with nobody found on the asker's chair, the question below stays empty.
    const asker = vote && table.part(Seats).of(vote.index);
    const isOwn = vote?.index === state.own;
    table.node.need("question", Label).string = !asker
      ? ""
      : isOwn
        ? "等待其他玩家同意投降"
        : `${GlobalFunc.trimName(asker.nick)} 请求投降，同意就按现在的得分结算`;
  }

  // --- messages ---

  async #netPlay({ card_group, ...report }: ThlPlay): Promise<void> {
    // A report with a `msg` passes on no `cards` key at all. Without one, a missing group becomes
    // an empty list, so that the shared round still gets cards.
    const cards = report.msg === undefined ? (card_group?.cards ?? []) : undefined;
    await this.netPlayed({ ...report, ...(cards && { cards }) });
    // Everybody pays for a tong hua at once.
    if (card_group?.type !== THLLogicType.TONG_HUA) return;
    const seats = this.table.part(Seats);
    const nodeOf = (seat: number) => seats.players.get(seat)!.node;
    // The report names a chair, while players and nodes are kept by seat as seen from the player's
    // own. If the winner sits on seat 0 of 0 to 3, seats 1, 2 and 3 pay.
    const winner = seats.getRelativeSelfPosition(report.index);
    const payers = [...seats.playerData.keys()].filter((seat) => seat !== winner);
    this.table.points.pay(nodeOf(winner), payers.map(nodeOf));
  }

  async #netVote(vote: BodyOf<typeof NetId.S2C_TONGHUALE_SURRENDER_NOTIFY>): Promise<void> {
    // With an `index` the vote goes on: it has just begun or somebody has agreed. Without one it
    // is over, and `is_success` tells how.
    if (vote.index !== undefined) {
      await this.change(afterVote(this.state, vote));
      return;
    }
    // Nobody says who has refused. When all others had agreed, it's clear.
    const { turn, own } = this.state;
    // These are the chairs that had not agreed, read before the vote is cleared. If only chair 3
    // is left, its player is named; with 2 and 3 left it could be either, so nobody is. The
    // player's own refusal gets no name either.
    const [chair, ...more] = turn.chairs;
    const name = more.length || chair === own ? undefined : this.table.part(Seats).of(chair!)?.nick;
    await this.change({ phase: "playing", vote: null });
    const refused = `${name ? `${GlobalFunc.trimName(name)} ` : "玩家"}拒绝投降，投降失败。`;
    void showToast(vote.is_success ? "玩家投降成功" : refused);
  }

  async #netResult(result: ThlResult): Promise<void> {
    const { table } = this;
    // Whoever comes back to a result has seen how it came about.
    const isNews = this.state.phase !== "over";
    // `isNews` has to be read before this, because settling the round replaces the state it looks
    // at.
    await this.change(settled(this.state, result));
    const { state } = this;
    table.part(Results).roundEnds();
    if (isNews) await table.calls.over();
    // The call takes a while. If the table has gone or the state has been replaced meanwhile, by a
    // new deal for example, this result is out of date and isn't shown.
    if (!table.isValid || this.state !== state) return;
    const told = roundResult(result, {
      areTeams: table.areTeams,
      belowZero: table.params.is_dao_fu_jie_suan === 1,
    });
    if (!(await table.part(Results).showRound(told))) return;
    // Chairs count from 1, the list from 0. A score of exactly 0 is neither won nor lost and gets
    // no call.
    const { round_score } = result.chair_infos[this.state.own - 1]!;
    if (round_score !== 0) table.calls.end(round_score > 0);
  }
}
