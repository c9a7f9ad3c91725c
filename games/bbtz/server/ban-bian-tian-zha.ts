/*
 * Runs the rounds of a room on the server, from the questions before the first card to the
 * settlement. The opening state decides what comes next: each answer yields a new state, and when
 * its status changes the game deals, asks again, starts the tricks or settles a surrender. The
 * inherited trick play handles the cards and calls back for details and for the finish. Both ways
 * to end a round meet in one settlement, which scores the stakes and tells the result. Seats count
 * from 0 in the rules and chairs from 1 at the table.
 */
import { NetId } from "#protocol/const";
import type { Answer as Move, Table } from "#server/game";
import { whole } from "#server/read";
import { pointsOf, sortByRank } from "../../shared/poker/cards";
import { rankOf } from "../../shared/poker/ranks";
import { openTricks } from "../../shared/poker/rules/tricks";
import { TrickPlay } from "../../shared/poker/server/trick-play";
import {
  type BbtzPoints,
  type BbtzResult,
  type BbtzRoomRecord,
  type BbtzSeatRecord,
  type BbtzSide,
  bbtzMessages,
  chairOf,
  questionMessages,
} from "../messages";
import {
  Answer,
  afterAnswer,
  askedIn,
  NOBODY,
  type Opening,
  opened,
  questionIn,
  BBTZGameTablestatus as Status,
  stakesOf,
} from "../rules/opening";
import {
  type BBTZOptions,
  type BbtzParams,
  companyOf,
  deck,
  FIRST_CARD,
  handSizes,
  JOKER,
} from "../rules/room";
import { scoreRound, scoreSides } from "../rules/scoring";
import { bbtzRules } from "../rules/turn";
import { type BbtzRound, chooseCards, saysYes } from "./bot";

/** To answer a question before the first card. Whoever says nothing says no. */
const QUESTION_SECONDS = 15;

/** The rounds of a room. */
export class BanBianTianZha extends TrickPlay<BbtzRound, BBTZOptions, typeof bbtzMessages> {
  /**
   * Replaced as a whole with each step, never changed in place. It outlives the settlement, so the
   * room can still show who banked and what was said until the next round begins.
   */
  #opening: Opening = opened();

  constructor(table: Table<BbtzParams>) {
    const { params: room } = table.options;
    super(table, { messages: bbtzMessages, rules: bbtzRules, room, company: companyOf(NOBODY) });
  }

  // --- before the first card ---

  protected override begin(): void {
    // There are no hands during the hammer question, so whatever runs that early must cope with a
    // missing round.
    this.round = null;
    this.#opening = opened(this.game.room.canHummer ? Status.HAMMER : Status.DEAL);
    this.#goOn();
  }

  /**
   * Must run only when the status has changed: for a question it tells and asks everybody
   * concerned anew.
   */
  #goOn(): void {
    const { status } = this.#opening;
    if (status === Status.DEAL) this.#dealCards();
    else if (status === Status.OUT_CARD_START) this.askNext();
    else if (status === Status.OVER) this.#surrender();
    else this.#ask();
  }

  #dealCards(): void {
    const { table } = this;
    const cards = table.shuffled(deck);
    // Each hand is cut off the front of the shuffled deck, so no card can reach two seats.
    const hands = handSizes(table.round).map((size) => cards.splice(0, size));
    const holderOf = (card: number) => hands.findIndex((hand) => hand.includes(card));
    // Whoever holds the first card is set to lead, whoever banks later. The hands are also kept as
    // dealt, because the result shows them beside the cards that are left.
    this.round = { ...openTricks(hands, holderOf(FIRST_CARD)), banker: NOBODY, dealt: hands };
    table.record();
    this.showDeal(hands);
    table.tellEach(NetId.S2C_TIANZHA_GAME_START, (chair) => ({
      cur_ju: table.round,
      cards: hands[chair - 1]!,
    }));
    // Set only after the cards are told, so the holder of the joker knows the hand before the
    // question comes.
    this.#opening = { ...this.#opening, status: Status.KING_SHOOT, king: holderOf(JOKER) };
    this.#ask();
  }

  #ask(): void {
    const { status, king, banker } = this.#opening;
    const { ask, answer } = questionMessages[status]!;
    this.table.tell(ask, {
      status,
      opt_time: QUESTION_SECONDS,
      bigKingIndex: chairOf(king),
      bankerIndex: chairOf(banker),
    });
    // A question can go to several seats at once, and each of them answers for itself.
    for (const seat of askedIn(this.#opening))
      this.table.ask(chairOf(seat), { moves: [answer], seconds: QUESTION_SECONDS, isForced: true });
  }

  protected override get ownMoves() {
    // One handler serves all questions. The name of the field to read comes from the question that
    // is open when the answer arrives, so it relies on there being one.
    const answer = (chair: number, body: object) => {
      const { field } = questionIn(this.#opening)!;
      this.#answer(chair, whole((body as Record<string, unknown>)[field], Answer.NO, Answer.YES));
    };
    return Object.fromEntries(Object.values(questionMessages).map(({ answer: id }) => [id, answer]));
  }

  #answer(chair: number, answer: number): void {
    // Status and field are read before the state is replaced, because the message below must name
    // the question that was answered and not the next one.
    const { status } = this.#opening;
    const { field } = questionIn(this.#opening)!;
    const after = afterAnswer(this.#opening, chair - 1, answer);
    this.#opening = after;
    // From here on the round and the company at the table both know the banker. They are set
    // together, before anything further is told or asked.
    if (after.banker !== NOBODY) {
      this.round = { ...this.round!, banker: after.banker };
      this.game.company = companyOf(after.banker);
    }
    this.table.tell(questionMessages[status]!.told, { index: chair, status, [field]: answer });
    // An unchanged status means that others have yet to answer the same question. Going on then
    // would ask them all over again.
    if (after.status !== status) this.#goOn();
  }

  // --- tricks ---

  protected override turnDetails({ owner, seat, banker }: BbtzRound) {
    // Before anybody owns the trick the message also names the seat whose turn it is.
    return { bankerIndex: chairOf(banker), ...(owner < 0 && { heiTaoSanIndex: chairOf(seat) }) };
  }

  protected override playDetails({ pile }: BbtzRound) {
    return { score_card_list: scoring(pile) };
  }

  protected override trickDetails(round: BbtzRound): BbtzPoints {
    const { banker, others } = sidesOf(round);
    return {
      banker_score: pointsOf(banker),
      banker_score_cards: scoring(banker),
      xian_score: pointsOf(others),
      xian_score_cards: scoring(others),
    };
  }

  // --- the end ---

  /** Whoever has the joker wouldn't bank, and neither would the others. */
  #surrender(): void {
    // No cards are counted here. The surrender goes to the settlement as a lost bank, without the
    // points of the two sides.
    this.round = { ...this.round!, isOver: true };
    this.#settle(false);
  }

  protected override finish(round: BbtzRound): void {
    const sides = sidesOf(round);
    const taken = { banker: pointsOf(sides.banker), others: pointsOf(sides.others) };
    // Cards left in the hands count for the banker if the banker is out, otherwise for the others.
    // With 45 taken against 50 and 5 left, a banker who is out reaches 50 to 50, and wins the tie.
    const { chaoScore, bankerWins } = scoreSides(taken, round.hands, round.banker);
    const infoOf = (side: "banker" | "others"): BbtzSide => ({
      zhuaScore: taken[side],
      chaoScore: chaoScore[side],
      score: taken[side] + chaoScore[side],
    });
    this.#settle(bankerWins, { banker_info: infoOf("banker"), xian_info: infoOf("others") });
  }

  /**
   * Needs the hands and the answers of the round still in place. The sides are left out after a
   * surrender, and then the result doesn't carry them.
   */
  #settle(bankerWins: boolean, sides: Pick<BbtzResult, "banker_info" | "xian_info"> = {}): void {
    const { table, game } = this;
    const { banker, king, said } = this.#opening;
    const { hands, dealt } = this.round!;
    this.#opening = { ...this.#opening, status: Status.OVER };
    // The table gets the scores first. The result lists the gains that it returns, and the totals
    // are read only after that.
    const gains = table.endRound(scoreRound(stakesOf(this.#opening), bankerWins, game.room));
    const result = {
      player_info: gains.map((round_score, seat) => ({
        index: seat + 1,
        round_score,
        total_score: table.seat(seat + 1).score,
        ...said[seat]!,
        handCards: dealt[seat]!,
      })),
      user_leftCards: hands,
      bankerIndex: chairOf(banker),
      bigKingIndex: chairOf(king),
      ...sides,
      is_game_over: table.isLastRound,
      opt_time: 0,
    };
    // The time to read differs by chair, so each gets its own copy. The plain result with a time
    // of 0 goes along as the last argument.
    const resultFor = (chair: number) => ({ ...result, opt_time: table.secondsToRead(chair) });
    table.tellEach(NetId.S2C_TIANZHA_GAME_ROUND_END, resultFor, result);
    // After the last round the closing account follows the result at once.
    if (table.isLastRound) this.dismissed();
  }

  dismissed(): void {
    const { table } = this;
    // The last field tells whether at least one round has been finished, since a room can close
    // before that.
    table.tell(NetId.S2C_TIANZHA_GAME_TOTAL_END, {
      player_info: table.seats().map(({ chair, score }) => ({
        index: chair,
        total_score: score,
        ju_score_list: this.roundsOf(chair),
      })),
      daLeYiJu: table.results.length > 0,
    });
  }

  // --- who plays for those who are away ---

  choose(chair: number): Move {
    // An open question goes before any card. The hand may still be missing at this point, as in
    // the hammer question, and then counts as empty.
    const question = questionIn(this.#opening);
    if (!question) return [bbtzMessages.play, { cards: chooseCards(this.round!, this.game.room) }];
    // Nobody raises the stakes for a player who is away.
    const isYes =
      this.table.seat(chair).bot &&
      saysYes(this.#opening, this.round?.hands[chair - 1] ?? [], this.table.random);
    const { answer } = questionMessages[question.status]!;
    return [answer, { [question.field]: isYes ? Answer.YES : Answer.NO }];
  }

  plain(): Move {
    const question = questionIn(this.#opening);
    if (question) return [questionMessages[question.status]!.answer, { [question.field]: Answer.NO }];
    const turn = this.turnOf(this.round!);
    // Passes whenever there is something to beat. Who leads can't pass and plays the first offer,
    // which needs a hand that isn't empty.
    return [bbtzMessages.play, { cards: turn.standing.length ? [] : bbtzRules.offersFor(turn)[0]!.cards }];
  }

  // --- what the table looks like ---

  override room(): BbtzRoomRecord {
    const { round, secondsLeft: opt_time } = this;
    const { status, king, banker } = this.#opening;
    // Clients see a status of their own while there are cards to beat. The opening state itself
    // doesn't change for that.
    const follows = status === Status.OUT_CARD_START && round!.standing.length > 0;
    return {
      ...super.room(),
      status: follows ? Status.FOLLOW : status,
      ...(opt_time !== undefined && { opt_time }),
      bigKingIndex: chairOf(king),
      bankerIndex: chairOf(banker),
      ...(round && king !== NOBODY && { isOutKing: !round.hands[king]!.includes(JOKER) }),
      ...(round && banker !== NOBODY && this.trickDetails(round)),
    };
  }

  /** The cards in the running trick that bring points. */
  more() {
    // Empty before the cards are dealt, so the field is there in any case.
    return { score_card_list: scoring(this.round?.pile ?? []) };
  }

  override seat(chair: number, viewer: number): BbtzSeatRecord {
    // What the seat has said so far is laid over the common record, so somebody who comes back
    // sees the stakes again.
    return { ...super.seat(chair, viewer), ...this.#opening.said[chair - 1]! };
  }
}

/** The cards that bring points, highest first. */
const scoring = (cards: readonly number[]): number[] =>
  sortByRank(
    cards.filter((card) => pointsOf([card]) > 0),
    rankOf,
  );

/** What the banker has taken, and what the two others have. */
const sidesOf = ({ taken, banker }: BbtzRound) => ({
  banker: taken[banker]!,
  others: taken.filter((_, seat) => seat !== banker).flat(),
});
