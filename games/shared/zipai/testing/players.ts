/*
 * Plays whole rounds without a table, with interchangeable deciders in the seats. The loop at the
 * end starts a round and, until it is over, asks one seat at a time for a card or for an answer to
 * its offers, then hands that to the round, which accepts or refuses it. Deciders only read the
 * round and return a choice; the loop alone makes the moves. They range from random through a
 * fixed rule to the server's bot with given weights.
 */
import type { Random } from "../../random";
import { OperationType } from "../codes";
import type { Choice } from "../round/claims";
import { ZipaiRound } from "../round/round";
import type { RoundTerms } from "../round/terms";
import type { Witness } from "../round/witness";
import type { ChiChoice } from "../seat";
import { chooseCall, chooseCard, sightOf } from "../server/bot";
import type { Weights } from "../server/hand-value";

/** Decides for a seat of a round. */
export interface TestPlayer {
  card(round: ZipaiRound, seat: number): number;
  call(round: ZipaiRound, seat: number): Choice;
}

const { WIK_HU, WIK_PENG } = OperationType;
export const silent: Witness = { opened() {}, drew() {}, played() {}, called() {}, letGo() {} };

/** Does anything that is allowed, but never lets a win go by. */
export function anyPlayer(random: Random): TestPlayer {
  const pick = <T>(list: readonly T[]): T => list[Math.floor(random() * list.length)]!;
  const anyPath = (groups: readonly ChiChoice[] | undefined): number[] => {
    // A choice without further groups ends the path; otherwise one `gid` is added per level.
    if (!groups) return [];
    const { gid, groups: more } = pick(groups);
    return [gid, ...anyPath(more)];
  };
  return {
    card: (round, seat) => pick(round.choicesOf(seat)),
    call(round, seat) {
      const calls = round.offers.get(seat)!;
      // Without a win, passing weighs as much as each call: with two calls, null comes up one time
      // in three.
      const call = calls.find(({ action_id }) => action_id === WIK_HU) ?? pick([null, ...calls]);
      return call && { action: call.action_id, path: anyPath(call.groups) };
    },
  };
}

/** Plays the card that stands most alone in the sorted hand, and takes every peng. */
export const simplePlayer = (sorted: (hand: readonly number[]) => number[][]): TestPlayer => ({
  card(round, seat) {
    const cards = round.choicesOf(seat);
    // Shortest columns come first, so with lengths 3, 1 and 2 the single card is tried first, then
    // the pair.
    const columns = sorted(round.seats[seat]!.hand).sort((a, b) => a.length - b.length);
    return columns.flat().find((card) => cards.includes(card))!;
  },
  call(round, seat) {
    const calls = round.offers.get(seat)!.map(({ action_id }) => action_id);
    // The order of this list puts a win before a peng; anything else is passed.
    const action = [WIK_HU, WIK_PENG].find((one) => calls.includes(one));
    return action ? { action, path: [] } : null;
  },
});

export const bot = (weights: Weights): TestPlayer => ({
  card: (round, seat) => chooseCard(sightOf(round, seat), round.terms, weights),
  call: (round, seat) => chooseCall(sightOf(round, seat), round.terms, weights),
});

/** Plays a round to its end. `look` sees it before every move. */
export function playRound(
  terms: RoundTerms,
  deck: readonly number[],
  banker: number,
  players: readonly TestPlayer[],
  { witness = silent, look = () => {} }: { witness?: Witness; look?: (round: ZipaiRound) => void } = {},
): ZipaiRound {
  const round = new ZipaiRound(terms, deck, banker, witness);
  round.start();
  while (!round.isOver) {
    look(round);
    // While no seat has to play, the first one with an open offer answers; others get their turn
    // in later passes.
    const seat = round.player ?? [...round.offers.keys()][0]!;
    const player = players[seat]!;
    const isLegal =
      round.player === null
        ? round.answer(seat, player.call(round, seat))
        : round.play(seat, player.card(round, seat));
    // Going on after a refused move could ask the same seat forever.
    if (!isLegal) throw new Error(`Seat ${seat} has made an illegal move`);
  }
  return round;
}
