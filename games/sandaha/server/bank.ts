/*
 * Leads the banker from the won auction to the first trick: begin shows the bottom and asks for
 * the trumps, chooseTrump starts the betting where the room has it, and bury stores the cards and
 * calls end. The fields trump and betting record how far this has come, and choose reads them to
 * answer for a player. Seats count from 0, while chairs in messages and requests count from 1.
 */
import { type MessageId, NetId, RoomType } from "#protocol/const";
import type { Answer, Table } from "#server/game";
import { Refusal } from "#server/read";
import { without } from "../../shared/cards";
import { Betting } from "../../shared/poker/server/betting";
import { Bets } from "../messages";
import { type Bidding, type ChongGuan, chongGuan, chongGuanBid } from "../rules/bidding";
import { orderOf } from "../rules/order";
import { BOTTOM_SECONDS, fanSeconds } from "../rules/pace";
import type { SdhRoom } from "../rules/room";
import { SDH_Color } from "../rules/sdh-global";
import { chooseBuried, chooseTrump } from "./bot";
import { secondsAt } from "./seconds";

type Hands = readonly (readonly number[])[];

/** The banker takes the bottom, names the trumps and buries as many cards. */
export class Bank {
  /**
   * By seat. The banker's hand includes the bottom until bury takes as many cards out.
   */
  hands: Hands;
  /**
   * Test it against null, since 0 is a valid choice: diamonds.
   */
  trump: number | null = null;
  betting: Betting | null = null;
  buried: readonly number[] = [];
  /** 冲关: what the banker's dealt hand earns, with this bid; null for nothing */
  readonly chongGuan: ChongGuan | null;
  readonly #banker: number;
  readonly #bid: number;

  constructor(
    private readonly table: Table,
    private readonly rules: SdhRoom,
    { bidder, bid }: Bidding,
    dealt: Hands,
    private readonly bottom: readonly number[],
    private readonly end: () => void,
  ) {
    this.#banker = bidder;
    this.#bid = bid;
    const found = chongGuan(rules, dealt[bidder]!);
    // Judged on the dealt hand, before the bottom joins it; a bid above the limit for these times
    // earns nothing.
    this.chongGuan = found.times && bid <= chongGuanBid(found.times) ? found : null;
    this.hands = dealt.map((hand, seat) => (seat === bidder ? [...hand, ...bottom] : hand));
  }

  begin(): void {
    const banker_user = this.#banker + 1;
    const told = { banker_user, call_score: this.#bid };
    const open = { ...told, conceal_card: this.bottom };
    // Others learn the banker and the bid, but the bottom only where the room opens it.
    const sees = (chair: number) => this.rules.opensBottom || chair === banker_user;
    this.table.tellEach(NetId.S2C_SDH_BANKER_INFO, (chair) => (sees(chair) ? open : told), open);
    this.table.shows(BOTTOM_SECONDS);
    this.#ask(NetId.C2S_SDH_MAIN_COLOR, secondsAt(this.table).time_out_setting_trump_card);
  }

  #ask(move: MessageId, seconds: number): void {
    this.table.ask(this.#banker + 1, { moves: [move], seconds });
  }

  /**
   * The message carries the colour without its shift: 3 becomes 0x30, spades. 4 and 5 pass only if
   * the room offers 0x40 or 0x50.
   */
  chooseTrump(suit: number): void {
    const { table, rules } = this;
    const trump = suit << 4;
    const isOffered =
      trump <= SDH_Color.SDH_BLACK_COLOR_VALUE || rules.moreTrumps.some(({ main }) => main === trump);
    if (!isOffered) throw new Refusal();
    this.trump = trump;
    table.tell(NetId.S2C_SDH_SET_TRUMP_CARD, { trump_color: suit });
    // With betting, the request to bury has to wait until bet sees the last stake.
    if (rules.bets) {
      this.betting = new Betting(table);
      table.tell(NetId.S2C_SDH_BET, { chair_id: Bets.BEGIN });
      this.betting.ask(NetId.C2S_SDH_BET);
    } else this.#askToBury();
  }

  /** In gold rooms everybody may raise the stakes, once the trumps are known. */
  bet(chair: number, bet: number): void {
    // Needs the betting that chooseTrump creates, so it can't come before the trumps are named.
    const { table } = this;
    const betting = this.betting!;
    betting.take(chair, bet);
    table.tell(NetId.S2C_SDH_BET, { chair_id: chair, bet, bet_max: betting.highest });
    if (!betting.isOver) return;
    table.tell(NetId.S2C_SDH_BET, { chair_id: Bets.OVER });
    this.#askToBury();
  }

  #askToBury(): void {
    this.#ask(NetId.C2S_SDH_BURIED_CARD, secondsAt(this.table).time_out_putting_conceal_card);
  }

  bury(cards: readonly number[]): void {
    const { table, bottom } = this;
    const banker = this.#banker;
    // The hand already holds the bottom, so the banker may bury cards just taken from it. Both
    // checks come before any field changes, so a refused choice leaves the hands as they were.
    const left = without(this.hands[banker]!, cards);
    if (!left || cards.length !== bottom.length) throw new Refusal(`请埋 ${bottom.length} 张牌`);
    this.buried = cards;
    this.hands = this.hands.map((hand, seat) => (seat === banker ? left : hand));
    const open = { banker_conceal_card: cards };
    // The other players get an empty list, which tells them that the burying is done but not which
    // cards went.
    const hidden = { banker_conceal_card: [] };
    table.tellEach(NetId.S2C_SDH_PUT_CONCEAL_CARD, (chair) => (chair === banker + 1 ? open : hidden), open);
    table.shows(fanSeconds(cards.length, table.type === RoomType.gold));
    this.end();
  }

  /**
   * The order of the checks follows the round: no trump yet, then open bets, then burying. The
   * trump is shifted back for the message, 0x30 to 3, and orderOf gets a trump that is surely set.
   */
  choose(chair: number): Answer {
    const { rules, trump, betting, bottom } = this;
    const hand = this.hands[chair - 1]!;
    if (trump === null) return [NetId.C2S_SDH_MAIN_COLOR, { MainColor: chooseTrump(rules, hand) >> 4 }];
    if (betting && !betting.isOver) return [NetId.C2S_SDH_BET, { bet: 1 }];
    const BuriedData = chooseBuried(orderOf(rules, trump), hand, bottom.length);
    return [NetId.C2S_SDH_BURIED_CARD, { BuriedData }];
  }
}
