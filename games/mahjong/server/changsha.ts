/*
 * Adds three things to the common course of a round by overriding its steps and falling back on
 * `super` wherever they don't apply. `begin` holds the first turn back while seats may show dealt
 * hands, and `turnOffers` and `act` do the same for hands made by a draw. `afterGang` turns up two
 * tiles, and `next` asks who wants the last one. Questions go through `asking`: a handler is set
 * by `begin`, seats are asked, and `isOpen` then tells whether anybody has to answer at all.
 */
import { NetId } from "#protocol/const";
import { huTypes } from "../rules/hu";
import MahjongLogic from "../rules/mahjong-logic";
import { MahjongOperationType as Op } from "../rules/operations";
import { SHOWN } from "../rules/pace";
import { shownPoints } from "../rules/scoring";
import type { Offer } from "../rules/seat";
import { laterHands, type ScoringHand, startHands } from "../rules/start-hands";
import { Mahjong } from "./mahjong";

const { PlayStatus } = MahjongLogic;

/**
 * The first card stands for the hand, so two hands with the same action differ by it.
 */
const offerOf = ({ action_id, cards }: ScoringHand): Offer => ({ action_id, relevant_card: cards[0]! });
const isSame = (one: Offer, other: Offer): boolean =>
  one.action_id === other.action_id && one.relevant_card === other.relevant_card;

/** Changsha mahjong: hands that score without winning, opened gangs, and the question who takes the last tile. */
export class Changsha extends Mahjong {
  #isBeginning = false;

  // --- hands that score without winning ---

  /** Before the first turn, everybody may show what they were dealt. */
  protected override begin(): void {
    const { asking, telling } = this;
    const { seats, rules, turn } = this.round;
    const dealt = seats.map(({ cards }) => startHands(cards, rules));
    // Runs once for each answer. A seat that shows a hand is asked again about its others; one
    // that declines is asked nothing more.
    asking.begin((seat, offer, offers) => {
      const goOn = () => {
        // Compared by identity: the shown hand is dropped only if `offer` is the very object out
        // of `offers`.
        asking.ask(seat, offer ? offers.filter((other) => other !== offer) : []);
        if (!asking.isOpen) this.#endBeginning();
      };
      if (offer) this.#show(seat, dealt[seat]!.find((hand) => isSame(offerOf(hand), offer))!, goOn);
      else {
        goOn();
        // True only when this answer was the last one that the first turn waited for.
        if (!this.#isBeginning) telling.offer(turn);
      }
      telling.turn();
    });
    for (const [seat, hands] of dealt.entries()) asking.ask(seat, hands.map(offerOf));
    // Read after everybody has been asked: if nobody has a hand to show, the question isn't open
    // and the first turn starts at once.
    this.#isBeginning = asking.isOpen;
    if (!this.#isBeginning) super.begin();
  }

  protected override tellFirst(): void {
    if (this.#isBeginning)
      this.table.tellEach(NetId.S2C_MJ_WAIT, (chair) => ({
        switch: Number(this.asking.of(chair - 1).length === 0),
      }));
    else super.tellFirst();
  }

  #endBeginning(): void {
    this.#isBeginning = false;
    this.table.tell(NetId.S2C_MJ_WAIT, { switch: 0 });
    super.begin();
  }

  /** Pays for the hand and tells it. `ask` decides who is asked then. */
  #show(seat: number, hand: ScoringHand, ask: () => void): void {
    const { table, round } = this;
    // Comes before `ask`, because `#later` leaves out hands by what the round has noted as shown;
    // the other way round the same hand could be offered again.
    round.show(seat, hand);
    table.shows(SHOWN.hand);
    ask();
    const paid = table.pay(shownPoints(seat, round, this.stakes));
    for (const { chair, score } of table.seats())
      table.tell(NetId.S2C_GAME_USER_INFO, { index: chair, score, score_effect: paid[chair - 1]! });
    this.telling.show(seat, hand);
  }

  /** What a draw has just made of the hand. */
  #later(): ScoringHand[] {
    const { seats, turn, rules, shownHands } = this.round;
    const { cards, drawn } = seats[turn]!;
    // Without a drawn tile there is nothing that a draw could have made.
    if (drawn === undefined) return [];
    return laterHands(cards, rules, shownHands[turn]!).filter((hand) => hand.cards.includes(drawn));
  }

  protected override turnOffers(): Offer[] {
    return [...this.#later().map(offerOf), ...super.turnOffers()];
  }

  protected override act(seat: number, offer: Offer): void {
    // Worked out anew from the hand as it is, so an offer that matches nothing here is an ordinary
    // one and goes to `super`.
    const hand = this.#later().find((one) => isSame(offerOf(one), offer));
    if (hand) {
      this.#show(seat, hand, () => this.offerTurn());
      this.telling.turn();
    } else super.act(seat, offer);
  }

  // --- opened gangs ---

  /** Two tiles are turned up. Who has opened the gang may win with one of them; otherwise both are discards. */
  protected override afterGang(seat: number): void {
    const { round, asking, table } = this;
    if (!round.afterGang) {
      super.afterGang(seat);
      return;
    }
    const tiles = round.turnUp(2);
    // Two dice: a random number from 0 up to 1 gives 1 to 6, so 0.5 gives 1 + 3 = 4.
    const roll_numbers = [1, 2].map(() => 1 + Math.floor(table.random() * 6));
    table.tell(NetId.S2C_MJ_EXP_OPERATE, {
      id: seat + 1,
      nof_left: round.wall.length,
      kgCards: tiles,
      roll_numbers,
    });
    table.shows(SHOWN.dice + SHOWN.turnedUp);
    const { cards, weaves } = round.seats[seat]!;
    // Two equal tiles give one offer. The tile counts as drawn from the wall, not as somebody's
    // discard.
    const wins = [...new Set(tiles)].filter(
      (tile) => huTypes([...cards, tile], weaves, round.rules, { ...round.moment, from: "wall" }).length > 0,
    );
    asking.begin((_, offer) => {
      if (offer) {
        // `finish` gets no tile here, and a win without one is counted on the cards as they lie,
        // so the tile has to be taken in first.
        round.takeTurnedUp(seat, offer.relevant_card);
        this.finish([{ seat }]);
      } else this.#discardTurnedUp(seat);
    });
    asking.ask(
      seat,
      wins.map((relevant_card) => ({ action_id: Op.WIK_CHI_HU, relevant_card })),
    );
    // With no winning tile the question never opens, and the handler above isn't called; the tiles
    // go at once.
    if (asking.isOpen) this.telling.offer(seat);
    else this.#discardTurnedUp(seat);
  }

  #discardTurnedUp(seat: number): void {
    const tiles = new Set(this.round.discardTurnedUp(seat));
    this.table.shows(SHOWN.thrown);
    // Both tiles are up for claims together, so another seat may get offers for either; the set
    // keeps equal tiles from being offered twice.
    this.give({ from: seat }, (other) => [...tiles].flatMap((tile) => this.claimsOn(tile, seat, other)));
    this.telling.operation(seat, { action_id: Op.WIK_SPEC, relevant_card: 0 });
    if (!this.asking.isOpen) this.pass();
  }

  // --- the last tile ---

  protected override next(seat: number): void {
    // Exactly one: once the last tile has been taken the wall is empty, and the common course
    // decides what follows.
    if (this.round.wall.length === 1) this.#offerLast(seat, this.round.players);
    else super.next(seat);
  }

  /** Asks one after the other who wants it. So many have not been asked. */
  #offerLast(seat: number, left: number): void {
    if (left === 0) {
      this.finish([]);
      return;
    }
    // With two players, seat 0 is asked with 2 left, seat 1 with 1, and at 0 the round ends
    // without a winner.
    this.asking.begin((_, offer) => {
      if (offer) this.#takeLast(seat);
      else this.#offerLast(this.round.after(seat), left - 1);
    });
    this.asking.ask(seat, [{ action_id: Op.WIK_NEED, relevant_card: 0 }]);
    this.telling.offer(seat);
  }

  /** Everybody sees it. It wins, or goes. */
  #takeLast(seat: number): void {
    const { round, table } = this;
    // Told before the draw, while the tile still lies in the wall.
    table.tell(NetId.S2C_MJ_HAI_DI_CARD, { id: seat + 1, card: [round.wall[0]!] });
    table.shows(SHOWN.lastTile);
    round.seats[seat] = { ...round.seats[seat]!, fixed: true };
    this.draw(seat);
  }

  override room() {
    // Who comes back while hands may still be shown has to find that state, not an ordinary turn.
    const room = super.room();
    return this.#isBeginning ? { ...room, play_status: PlayStatus.MJ_PlayStatus_judge_qs_hu } : room;
  }
}
