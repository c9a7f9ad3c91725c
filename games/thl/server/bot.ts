import type { Answer } from "#server/game";
import { pointsOf } from "../../shared/poker/cards";
import { type companyOf, settled, sidesOf } from "../../shared/poker/rules/sides";
import { type Random, shuffled } from "../../shared/random";
import { thlMessages } from "../messages";
import { canPlay } from "../rules/groups";
import { dealOf, type THLOptions } from "../rules/room";
import type { ThlRound } from "../rules/round";
import { scoreRound } from "../rules/scoring";
import { thlRules } from "../rules/turn";
import { imagine, move, piecesOf, playOut } from "./playout";

/** How many rounds a bot imagines for each move. */
const ROUNDS = 12;
/** Of so many groups that it can play it thinks about: the weakest ones, and the strongest. */
const WEAKEST = 5;

interface Table {
  room: THLOptions;
  company: ReturnType<typeof companyOf>;
  random: Random;
}

/**
 * What a bot plays; no cards when it passes. It deals the cards that it hasn't seen to the others again and again, plays
 * every move to the end of the round, and takes the one that brings most. It knows no more than its player can see.
 */
export function chooseCards(round: ThlRound, { room, company, random }: Table): readonly number[] {
  const { seat, hands, standing, owner, pile, taken, xi, places } = round;
  const last = thlRules.readPlay(standing, room)?.group;
  const own = piecesOf(hands[seat]!, room);
  const plays = own.filter(({ group }) => canPlay(group, last));
  if (own.length === 1 || !plays.length) return plays[0]?.group.cards ?? [];
  const wanted = plays.filter((_, i) => i < WEAKEST || i === plays.length - 1);
  const moves = [...wanted, ...(last ? [undefined] : [])].map((play) => ({ play, worth: 0 }));
  const unseen = remaining(dealOf(room).deck, [...hands[seat]!, ...pile, ...taken.flat()]);
  const counts = taken.map((cards, i) => pointsOf(cards) + xi[i]!);
  for (let i = 0; i < ROUNDS; i++) {
    const cards = shuffled(unseen, random);
    const dealt = hands.map((hand, i) => (i === seat ? own : imagine(cards.splice(0, hand.length), room)));
    for (const one of moves) {
      const scene = {
        hands: [...dealt],
        seat,
        owner,
        standing: last,
        pile: pointsOf(pile),
        counts: [...counts],
        places: [...places],
      };
      move(scene, one.play, company);
      playOut(scene, company);
      const left = scene.hands.map((hand) => hand.flatMap(({ group }) => group.cards));
      const end = { taken: scene.counts, xi: [0, 0, 0, 0], order: scene.places, hands: left };
      one.worth += scoreRound(end, room).round_score[seat]!;
    }
  }
  return moves.sort((a, b) => b.worth - a.worth)[0]!.play?.group.cards ?? [];
}

/** Plays these cards, or passes. */
export function answerWith(cards: readonly number[], room: THLOptions): Answer {
  const play = thlRules.readPlay(cards, room);
  return [thlMessages.play, play ? { group_id: play.group.id } : {}];
}

/** The deck without what is gone: there are so many cards that looking for each would take long. */
function remaining(deck: readonly number[], gone: readonly number[]): number[] {
  const counts = new Map<number, number>();
  for (const card of gone) counts.set(card, (counts.get(card) ?? 0) + 1);
  return deck.filter((card) => {
    const count = counts.get(card) ?? 0;
    counts.set(card, count - 1);
    return count <= 0;
  });
}

/** Whether a bot lets somebody end the round: a partner, or when it is ahead. */
export function agrees({ taken, xi, hands }: ThlRound, seat: number, asker: number): boolean {
  const counts = taken.map((cards, i) => pointsOf(cards) + xi[i]!);
  const inTeams = hands.length === 4;
  const isPartner = inTeams && seat % 2 === asker % 2;
  return isPartner || settled(sidesOf(counts, inTeams), hands.length)[seat]! > 0;
}
