import { pointsOf } from "../../shared/poker/cards";
import type { RankedPlay as Play } from "../../shared/poker/rules/judging";
import { type Random, shuffled } from "../../shared/random";
import { readPlay } from "../rules/plays";
import type { QfRound } from "../rules/round";
import { offersFor } from "../rules/turn";
import { formOf, holdingOf, move, playOut } from "./playout";

/** How many rounds a bot imagines, shared out among its moves. */
const ROUNDS = 600;

/**
 * What a bot plays; no cards when it passes. It deals the cards that it hasn't seen to the others again and again, plays
 * every move to the end of the round, and takes the one that brings most. It knows no more than its player can see.
 */
export function chooseCards(round: QfRound, random: Random): readonly number[] {
  const { seat, hands, standing, owner, bottom, places } = round;
  const target = readPlay(standing);
  const plays: (Play | null)[] = offersFor({ hand: hands[seat]!, standing });
  const moves = (target ? [...plays, null] : plays).map((play) => ({ play, worth: 0 }));
  const unseen = [...hands.filter((_, other) => other !== seat), bottom].flat().sort((a, b) => a - b);
  for (let i = 0; i * moves.length < ROUNDS && moves.length > 1; i++) {
    const cards = shuffled(unseen, random);
    const dealt = hands.map((hand, other) => holdingOf(other === seat ? hand : cards.splice(0, hand.length)));
    for (const one of moves) {
      const scene = {
        hands: dealt.map((holding) => holding.slice()),
        left: hands.map(({ length }) => length),
        seat,
        owner,
        standing: target ? formOf(target) : null,
        pile: pointsOf(round.pile),
        bottom: pointsOf(cards),
        points: hands.map(() => 0),
        places: [...places],
      };
      move(scene, one.play && formOf(one.play));
      const points = playOut(scene, random);
      one.worth += points.length * points[seat]! - points.reduce((sum, each) => sum + each, 0);
    }
  }
  return moves.sort((a, b) => b.worth - a.worth)[0]!.play?.cards ?? [];
}
