import { without } from "../../shared/cards";
import { type Random, shuffled } from "../../shared/random";
import { Kind, type Play, rankOf, readLastPlay } from "../rules/plays";
import { holdsBack, mayPass, type Round, turnOf } from "../rules/round";
import { offersFor } from "../rules/turn";
import { type Holding, holdingOf } from "./holding";
import { type Form, playOut, type Scene } from "./playout";

/** How many rounds a bot imagines, shared out among its moves, and how many of them are then still in question. */
const STAGES = [
  { rounds: 300, keep: 6 },
  { rounds: 600, keep: 1 },
];

/** One thing to do in a turn. */
interface Move {
  cards: readonly number[];
  /** What the next player finds on the table. */
  standing: Form;
  /** What stays in the hand. */
  left: Holding;
  isCareless: boolean;
  /** What it has brought in all deals so far. */
  points: number;
}

/**
 * What a bot plays; no cards when it passes. It deals the cards that it hasn't seen to the others again and again, plays
 * every move to the end of the round, and takes the one that brings most. It knows no more than its player can see.
 */
export function chooseCards(round: Round, random: Random): readonly number[] {
  const { seat, hands, rest, plays, owner, room } = round;
  const unseen = [...hands.filter((_, i) => i !== seat), rest].flat().map(rankOf);
  unseen.sort((a, b) => a - b);
  let moves = movesIn(round);
  for (const { rounds, keep } of STAGES) {
    for (let i = 0; moves.length > 1 && i * moves.length < rounds; i++) {
      const ranks = shuffled(unseen, random);
      const dealt = hands.map((hand, i) =>
        i === seat ? undefined : holdingOf(ranks.splice(0, hand.length)),
      );
      for (const move of moves) {
        const passes = move.cards.length === 0;
        const scene: Scene = {
          hands: dealt.map((holding) => (holding ?? move.left).slice()),
          plays: plays.map((n, i) => (i === seat && !passes ? n + 1 : n)),
          seat: (seat + 1) % room.players,
          owner: passes ? owner : seat,
          standing: move.standing,
          isCareless: move.isCareless,
        };
        move.points += playOut(scene, seat);
      }
    }
    moves = moves.sort((a, b) => b.points - a.points).slice(0, keep);
  }
  return moves[0]?.cards ?? [];
}

/** Everything worth a thought. Of plays that differ only in what they take along, it is the one that hints offer. */
function movesIn(round: Round): Move[] {
  const found = new Map<string, Move>();
  for (const play of offersFor(turnOf(round))) {
    const key = [play.kind, play.rank, play.cards.length].join();
    if (!found.has(key)) found.set(key, moveOf(round, play.cards, play));
  }
  const passes = mayPass(round) ? [moveOf(round, [], readLastPlay(round.standing, round.room)!)] : [];
  return [...found.values(), ...passes];
}

const moveOf = (round: Round, cards: readonly number[], standing: Play): Move => ({
  cards,
  standing: formOf(standing),
  left: holdingOf(without(round.hands[round.seat]!, cards)!.map(rankOf)),
  isCareless: holdsBack(round, cards),
  points: 0,
});

/** By kind: the equal cards of each rank, and how many there are with what they take along. */
const WIDTHS: Readonly<Record<number, readonly [equal: number, all: number]>> = {
  [Kind.SINGLE]: [1, 1],
  [Kind.DOUBLE]: [2, 2],
  [Kind.THREE]: [3, 3],
  [Kind.SINGLE_LINE]: [1, 1],
  [Kind.DOUBLE_LINE]: [2, 2],
  [Kind.THREE_LINE]: [3, 3],
  [Kind.THREE_TAKE_SINGLE]: [3, 4],
  [Kind.THREE_TAKE_DOUBLE]: [3, 5],
  [Kind.THREE_LINE_TAKE_SINGLE]: [3, 4],
  [Kind.THREE_LINE_TAKE_DOUBLE]: [3, 5],
  [Kind.FOUR_TAKE_THREE]: [4, 7],
  [Kind.BOMB]: [4, 4],
  [Kind.ROCKET]: [1, 1],
};

function formOf({ kind, rank, cards }: Play): Form {
  const size = cards.length;
  const [equal, all] = WIDTHS[kind]!;
  const length = Math.ceil(size / all);
  return { width: Math.min(equal, size), length, rank: rank - length + 1, size, isBomb: kind >= Kind.BOMB };
}
