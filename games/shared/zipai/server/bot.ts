import { without } from "../../cards";
import { type Counts, countCards } from "../cards";
import { OperationType } from "../codes";
import { findWaits } from "../hu";
import type { Choice } from "../round/claims";
import type { ZipaiRound } from "../round/round";
import { needsEye, type PlayingSeat, surplus } from "../round/seats";
import type { RoundTerms } from "../round/terms";
import { type CalledSeat, type ChiChoice, makeCall, playable, type ZipaiCall, type ZipaiSeat } from "../seat";
import { HandValue, type Weights } from "./hand-value";

/** So many of the best cards to play are looked at closely. */
const CLOSE = 3;
/** What a card that would win is worth, for each copy that nobody has seen. */
const WAIT = 0.25;

/** What a player sees who has to play a card or is offered one. */
export interface ZipaiSight {
  readonly held: PlayingSeat;
  /** All cards that lie open: those of groups, those that nobody wanted, and the one in the middle. */
  readonly open: readonly number[];
  /** The cards that the player may play without harm. */
  readonly cards: readonly number[];
  readonly offered: readonly ZipaiCall[];
}

export function sightOf(round: ZipaiRound, seat: number): ZipaiSight {
  const { seats, middle, terms, offers } = round;
  const groups = seats.flatMap(({ melds }, other) =>
    melds.filter(({ typ }) => other === seat || !terms.hides?.(typ)),
  );
  const open = [...groups.flatMap(({ cards }) => cards), ...seats.flatMap(({ row }) => row)];
  if (middle && middle.from !== "dealt") open.push(middle.card);
  const punished = round.player === seat ? round.punishedOf(seat) : [];
  return {
    held: seats[seat]!,
    open,
    offered: offers.get(seat) ?? [],
    cards: round.player === seat ? round.choicesOf(seat).filter((card) => !punished.includes(card)) : [],
  };
}

/** A seat's view of its own cards. */
class Thoughts {
  readonly #value: HandValue;
  readonly #unseen: Counts;

  constructor(
    { held, open }: ZipaiSight,
    private readonly terms: RoundTerms,
    private readonly weights: Weights,
  ) {
    const { rules } = terms;
    const { hand, melds } = held;
    const xi = melds.reduce((sum, { typ, cards }) => sum + rules.xi(typ, cards[0]!), 0);
    this.#unseen = countCards([...hand, ...open]).map((copies) => 4 - copies);
    this.#value = new HandValue(
      rules,
      this.#unseen,
      xi < rules.minXi ? weights.needed : weights.spare,
      weights,
    );
  }

  value(held: ZipaiSeat): number {
    return this.#value.of(held, needsEye(held, this.terms));
  }

  /** The cards that the seat may play, the best ones first, with what the hand is worth then. */
  plays(held: ZipaiSeat, cards: readonly number[]): { card: number; rest: ZipaiSeat; value: number }[] {
    return cards
      .map((card) => ({ card, rest: { ...held, hand: without(held.hand, [card])! } }))
      .map((play) => ({ ...play, value: this.value(play.rest) - this.weights.risk * this.pairs(play.card) }))
      .sort((a, b) => b.value - a.value);
  }

  /** How many pairs of a card the others may have. */
  pairs(card: number): number {
    const copies = this.#unseen[card]!;
    return (copies * (copies - 1)) / 2;
  }

  /** What the hand may win with, by how likely it comes. */
  waits(held: ZipaiSeat): number {
    const waits = findWaits(held, (seat, won) =>
      this.#unseen[won.card] ? this.terms.hu(seat, won)?.xi : undefined,
    );
    return Object.keys(waits).reduce((sum, card) => sum + this.#unseen[Number(card)]!, 0) * WAIT;
  }

  /** The points that a call brings at once. */
  paid({ seat: { melds }, made }: CalledSeat): number {
    const { pays } = this.terms;
    return pays ? made.reduce((sum, { typ }) => sum + pays(typ, melds), 0) : 0;
  }

  /** What the seat has after a call, once it has played a card if it must. */
  after(called: ZipaiSeat): number {
    const { terms } = this;
    if (surplus(called, terms) !== 1) return this.value(called) + this.waits(called);
    const [best] = this.plays(called, playable(called.hand, terms.rules));
    return best ? best.value + this.waits(best.rest) : this.value(called);
  }
}

/** The card that a bot plays. */
export function chooseCard(sight: ZipaiSight, terms: RoundTerms, weights: Weights): number {
  const thoughts = new Thoughts(sight, terms, weights);
  const plays = thoughts.plays(sight.held, sight.cards).slice(0, CLOSE);
  const judged = plays.map(({ card, rest, value }) => ({ card, value: value + thoughts.waits(rest) }));
  return judged.sort((a, b) => b.value - a.value)[0]!.card;
}

/** Every way to answer an offer to chi. */
const paths = (choices: readonly ChiChoice[]): number[][] =>
  choices.flatMap(({ gid, groups }) => (groups ? paths(groups).map((path) => [gid, ...path]) : [[gid]]));

/** A hu, if there is one: nobody thinks about that. */
export const winning = (offered: readonly ZipaiCall[]): Choice =>
  offered.some(({ action_id }) => action_id === OperationType.WIK_HU)
    ? { action: OperationType.WIK_HU, path: [] }
    : null;

/** What a bot does with the card in the middle: it wins if it can, and takes the card if that makes the hand better. */
export function chooseCall(sight: ZipaiSight, terms: RoundTerms, weights: Weights): Choice {
  const { held, offered } = sight;
  const win = winning(offered);
  if (win) return win;
  const thoughts = new Thoughts(sight, terms, weights);
  let best: Choice = null;
  let most = thoughts.value(held) + thoughts.waits(held);
  for (const call of offered)
    for (const path of call.groups ? paths(call.groups) : [[]]) {
      const called = makeCall(held, call, path);
      if (!called) continue;
      const value = thoughts.after(called.seat) + thoughts.paid(called) * weights.point;
      if (value <= most) continue;
      most = value;
      best = { action: call.action_id, path };
    }
  return best;
}
