/*
 * Plays random but repeatable rounds of several games through the shared trick code, ten seeds for
 * each case. A case brings the rules, the room's options, the deck with its hand sizes, and the
 * company. openTricks starts a round, offersFor proposes plays, judge has to accept the one
 * picked, and afterMove carries it on until the round is over. In the end no card may be lost or
 * doubled.
 */
import { expect, it } from "vitest";
import * as bbtz from "../../../bbtz/rules/room";
import { bbtzRules } from "../../../bbtz/rules/turn";
import * as dtz from "../../../dtz/rules/room";
import { dtzRules } from "../../../dtz/rules/turn";
import * as qf from "../../../qf/rules/room";
import { qfRules } from "../../../qf/rules/turn";
import * as thl from "../../../thl/rules/room";
import { thlRules } from "../../../thl/rules/turn";
import { seeded, shuffled } from "../../random";
import { companyOf } from "./sides";
import { afterMove, openTricks } from "./tricks";
import type { PlayRules } from "./turn";

interface Dealt {
  deck: readonly number[];
  handSize: number;
}
const even = ({ deck, handSize }: Dealt, players: number) => ({ deck, sizes: Array(players).fill(handSize) });

/** A game, its room, its cards, and who plays with whom. */
// biome-ignore lint/suspicious/noExplicitAny: each game has rooms of its own
type Case = [string, PlayRules<any>, object, { deck: readonly number[]; sizes: number[] }, typeof alone];
const alone = companyOf(3);
const cases: readonly Case[] = [
  ["Qianfen", qfRules, {}, even(qf.dealOf({ is_liu67: 1 }), 3), alone],
  ["Tonghua for two", thlRules, { ji_fu_pai: 16 }, even(thl.dealOf({ ji_fu_pai: 16 }), 2), companyOf(2)],
  [
    "Tonghua in teams",
    thlRules,
    { ji_fu_pai: 21 },
    even(thl.dealOf({ ji_fu_pai: 21 }), 4),
    companyOf(4, true),
  ],
  ...[3, 4, 5].map((jiFuPai): Case => {
    const room = { jiFuPai, keDaiPai: jiFuPai < 5 ? 1 : 0, kouDiPai: 1 };
    // With 4 or 5 the four play in teams; with 3 everybody is alone, so the round lasts until
    // three are out.
    return [`Datongzi ${jiFuPai}`, dtzRules, room, even(dtz.dealOf(4, room), 4), companyOf(4, jiFuPai > 3)];
  }),
  [
    "BBTZ",
    bbtzRules,
    { K510Color: 0, siDai: 1 },
    { deck: bbtz.deck, sizes: bbtz.handSizes(1) },
    bbtz.companyOf(2),
  ],
];

it.each(cases)("plays whole rounds of %s by its own offers", (_, plays, rules, { deck, sizes }, company) => {
  for (let seed = 0; seed < 10; seed++) {
    const random = seeded(seed);
    const cards = shuffled(deck, random);
    // Splicing takes the cards off the deck, so no two hands share one. These hands stay as dealt,
    // for the comparison at the end.
    const hands = sizes.map((size) => cards.splice(0, size));
    let round = openTricks(hands, 0);
    for (let moves = 0; !round.isOver; moves++) {
      // A round that never ends fails here instead of hanging the test.
      expect(moves).toBeLessThan(2000);
      const turn = { hand: round.hands[round.seat]!, standing: round.standing, room: rules };
      const offers = plays.offersFor(turn);
      // A leader can't pass, so without an offer the pick below would have nothing to take.
      if (turn.standing.length === 0) expect(offers.length).toBeGreaterThan(0);
      const passes = turn.standing.length > 0 && (offers.length === 0 || random() < 0.3);
      const play = passes ? [] : offers[Math.floor(random() * offers.length)]!.cards;
      // A refusal would be a string.
      if (!passes) expect(plays.judge(play, turn)).toBeTypeOf("object");
      round = afterMove(round, play, company);
      if (!round.isOver) expect(round.last[round.seat], "of who is to act").toBeNull();
    }
    // Every card is in a trick that somebody has won, or still in a hand.
    expect([...round.taken, ...round.hands].flat().sort()).toEqual(hands.flat().sort());
  }
});
