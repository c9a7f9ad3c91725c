import { NetId } from "#protocol/const";
import type { Answer, Table } from "#server/game";
import { Refusal } from "#server/read";
import { NOBODY, type SdhCall } from "../messages";
import { type Bidding, beginBidding, call, choiceOf } from "../rules/bidding";
import { orderOf } from "../rules/order";
import type { SdhRoom } from "../rules/room";
import { chooseBid } from "./bot";
import { secondsAt } from "./seconds";

/** When so many deals have found no banker, the server bids for those who are away, too. */
const DEALS_IN_VAIN = 3;

/** The players bid, until one of them banks or nobody wants to. */
export class Auction {
  bidding: Bidding;

  constructor(
    private readonly table: Table,
    private readonly rules: SdhRoom,
    readonly hands: readonly (readonly number[])[],
    opener: number,
    /** how often these players have been dealt cards in vain */
    private readonly deals: number,
    private readonly end: () => void,
  ) {
    this.bidding = beginBidding(orderOf(rules), hands, opener);
  }

  /** -1 as long as nobody is */
  get banker(): number {
    return this.bidding.seat < 0 ? this.bidding.bidder : -1;
  }

  /** What the last bid was, and what can be said now. */
  callOf(last = -1): SdhCall {
    const { bidding } = this;
    const { bids, mayPass, mayRaise } = choiceOf(bidding);
    return {
      last_call_user: last < 0 ? NOBODY : last + 1,
      last_call_score: bidding.calls[last] ?? 0,
      current_call_user: bidding.seat < 0 ? NOBODY : bidding.seat + 1,
      call_score_max: Math.max(0, ...bids),
      call_score_min: bids.length ? Math.min(...bids) : 0,
      enable_no_call: mayPass,
      enable_jia_pai: mayRaise,
      jiao_fen_jia_pai_player: bidding.raiser < 0 ? NOBODY : bidding.raiser + 1,
    };
  }

  /** The next one is to bid, after the seat that has done so last. */
  ask(last?: number): void {
    const { table } = this;
    table.tell(NetId.S2C_SDH_CALL_SCORE, this.callOf(last));
    const seconds = secondsAt(table).time_out_calling_score;
    table.ask(this.bidding.seat + 1, { moves: [NetId.C2S_SDH_GRAB_BANKER], seconds });
  }

  bid(chair: number, bid: number, raises: boolean): void {
    const next = call(this.bidding, bid, raises);
    if (!next) throw new Refusal(bid ? `叫分要比别人${this.rules.rises ? "高" : "低"}` : "必须叫分");
    this.bidding = next;
    if (next.seat >= 0) {
      this.ask(chair - 1);
      return;
    }
    this.table.tell(NetId.S2C_SDH_CALL_SCORE, this.callOf(chair - 1));
    this.end();
  }

  /** Nobody banks, or doubles the round, because they have put the phone down. */
  choose(chair: number): Answer {
    const choice = choiceOf(this.bidding);
    const isAway = this.table.seat(chair).auto;
    const { bid, raises } =
      isAway && this.deals < DEALS_IN_VAIN
        ? { bid: 0, raises: false }
        : chooseBid(
            this.rules,
            this.hands[chair - 1]!,
            { ...choice, mayRaise: choice.mayRaise && !isAway },
            this.deals,
          );
    const BrabScore = choice.mayPass ? bid : bid || choice.bids[0]!;
    return [NetId.C2S_SDH_GRAB_BANKER, { BrabScore, jia_pai: raises }];
  }
}
