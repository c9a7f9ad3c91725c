/*
 * Plays whole rounds through `deal` and `play` and checks whose turn follows, when passing is
 * allowed and what the points come to. A move returns the next round, or undefined when it isn't
 * legal, so the tests pass each result on to the next call. Fixed hands and short move strings
 * serve the exact cases, seeded random play the rules that must hold for any deal. Points are
 * taken once a round is over.
 */
import { describe, expect, it } from "vitest";
import { seeded } from "../../shared/random";
import { cardsOf, roomWith } from "./fixtures";
import { FirstLead, goldRoomOf, type PdkRoom } from "./room";
import { deal, mayPass, nextBanker, plainMove, play, type Round, turnOf } from "./round";
import { pointsOf } from "./scoring";
import { offersFor } from "./turn";

const SPADE_THREE = 0x33;
const plain = roomWith();

/** A round between three hands. The first leads; nobody has played yet. */
const roundOf = (
  hands: readonly string[],
  room: Partial<PdkRoom> = {},
  others: Partial<Round> = {},
): Round => ({
  ...deal({ ...plain, players: hands.length, ...room }, seeded(1), 0),
  hands: hands.map(cardsOf),
  ...others,
});

/** Plays "77 - KK": each the next one's cards, a dash for a pass. Every move has to be legal. */
const playOn = (round: Round, moves: string): Round =>
  moves.split(" ").reduce((now, move) => {
    const ranks = cardsOf(move === "-" ? "" : move);
    const hand = [...now.hands[now.seat]!];
    // A move names ranks only, so the suit is ignored when looking for the card in the hand. Each
    // match is taken out of a copy, so that the second 7 of 77 finds another card.
    const cards = ranks.map(
      (card) =>
        hand.splice(
          hand.findIndex((held) => held % 16 === card % 16),
          1,
        )[0]!,
    );
    const next = play(now, cards);
    if (!next) throw new Error(`${move} is not legal in ${moves}`);
    return next;
  }, round);

describe("the deal", () => {
  it.each([
    [1, 3, 16, 0],
    [2, 3, 15, 0],
    [3, 2, 16, 16],
    [4, 3, 16, 6],
    [5, 2, 15, 15],
  ])("of variant %i is for %i players with %i cards each and leaves %i", (sub_type, players, size, left) => {
    const gold = goldRoomOf(sub_type);
    const room = roomWith(gold.params, sub_type, gold.players);
    const { hands, rest } = deal(room, seeded(3));
    expect([hands.map((hand) => hand.length), rest.length]).toEqual([Array(players).fill(size), left]);
    // As sets, the hands and the rest must make up the deck; together with the sizes above, this
    // shows that no card is dealt twice.
    expect(new Set([...hands.flat(), ...rest])).toEqual(new Set(room.deck));
  });

  it("finds the first to lead, who leads with the three only where the room says so", () => {
    const random = seeded(4);
    const leaders = new Set<number>();
    for (let i = 0; i < 50; i++) {
      const first = (firstLead: number) => deal({ ...plain, firstLead }, random);
      const forced = first(FirstLead.WITH_THREE);
      // WITH_THREE sets `must` to the spade three; HOLDS_THREE only picks the seat by it and
      // leaves the lead free.
      expect(forced.must).toBe(SPADE_THREE);
      expect(forced.hands[forced.seat]).toContain(SPADE_THREE);
      const free = first(FirstLead.HOLDS_THREE);
      expect([free.must, free.hands[free.seat]!.includes(SPADE_THREE)]).toEqual([undefined, true]);
      expect(first(FirstLead.OWNER).seat).toBe(0);
      leaders.add(first(FirstLead.RANDOM).seat);
      expect(deal(plain, random, 2)).toMatchObject({ seat: 2, banker: 2, must: undefined });
    }
    // Over 50 random leads all three seats have to turn up.
    expect(leaders.size).toBe(3);
  });

  it("gives the next lead to the winner, or in turn", () => {
    const over = playOn(roundOf(["3 4", "5", "6"]), "3 5");
    expect(over).toMatchObject({ isOver: true, seat: 1 });
    expect(nextBanker(over)).toBe(1);
    // The winner is ignored here: after banker 2 of three players the lead wraps round to 0.
    expect(nextBanker({ ...over, banker: 2, room: { ...plain, leadGoesRound: true } })).toBe(0);
  });
});

describe("a round", () => {
  it("goes on with whoever played last when the others pass", () => {
    const round = playOn(roundOf(["3 4 5", "K 4 5", "8 9 T"]), "3 K - -");
    // Both others have passed on the king, so the table is cleared for seat 1. Passes don't count
    // as plays, which leaves the third player at 0, and a leader can't pass.
    expect(round).toMatchObject({ seat: 1, owner: 1, standing: [], plays: [1, 1, 0] });
    expect([mayPass(round), play(round, [])]).toEqual([false, undefined]);
  });

  it("lets nobody pass who can beat, where one must", () => {
    const hands = ["6 3 3", "7 4 4", "5 5 5"];
    const [free, forced] = [false, true].map((mustBeat) => playOn(roundOf(hands, { mustBeat }), "6"));
    expect([mayPass(free!), mayPass(forced!)]).toEqual([true, false]);
    // The 7 over the 6 was forced, but the third hand holds only fives, so even here it may pass.
    expect(mayPass(playOn(forced!, "7"))).toBe(true);
  });

  it("ends with the same cards that it began with, and with points that add up to nothing", () => {
    const random = seeded(8);
    for (let i = 0; i < 100; i++) {
      const sub_type = 1 + (i % 5);
      const params = { guan_mode: i % 2, si_san: 1, san_yi: 1, aaa: 1 };
      let round = deal(roomWith(params, sub_type, 2 + (i % 2)), random);
      const dealt = round.hands.flat().length;
      let laid = 0;
      while (!round.isOver) {
        const offers = offersFor(turnOf(round));
        // An empty list of offers gives undefined at index 0, which becomes a pass. A player with
        // offers always plays one of them.
        const cards = offers[Math.floor(random() * offers.length)]?.cards ?? [];
        laid += cards.length;
        round = play(round, cards)!;
      }
      // Cards laid plus cards still held must equal the cards dealt at the start; the undealt rest
      // is not part of the sum.
      expect(laid + round.hands.flat().length).toBe(dealt);
      expect(pointsOf(round, 2).reduce((sum, points) => sum + points)).toBe(0);
      expect(play(round, [])).toBeUndefined();
    }
  });
});

it("is played by who thinks of nothing but the rules without ever paying for the others", () => {
  const random = seeded(9);
  let minded = 0;
  for (let i = 0; i < 300; i++) {
    const params = { guan_mode: i % 2, si_san: 1, aaa: 1, zha_chai: Number(i % 3 > 0) };
    let round = deal(roomWith(params, 1 + (i % 2)), random);
    while (!round.isOver) {
      const next = round.hands[(round.seat + 1) % 3]!;
      // Counts the turns before a player with one card left. The check at the end needs over 100
      // of them, since otherwise the loop could pass without ever meeting the case.
      minded += Number(next.length === 1);
      round = play(round, plainMove(round))!;
      expect(round.isCareless).toBe(false);
    }
  }
  expect(minded).toBeGreaterThan(100);
});

describe("the points are", () => {
  // In the bomb row the winner gets 10 from each; the second player, who never played, adds 2
  // cards doubled, and the third holds a single card, which costs nothing: 14 + 10 = 24. In the
  // last row only the sixes earn the 10, not the beaten fives.
  it.each<[string, string[], string, number[]]>([
    ["one for a card", ["3 4", "567", "89T"], "3 5 8 - - 9 - - T", [0, -2, 2]],
    ["nothing for a last card", ["3 4", "56", "7 8 9"], "3 5 7 - - 8 - - 9", [0, 0, 0]],
    ["double for a shut-out", ["34567", "33", "888"], "34567", [10, -4, -6]],
    ["10 from each for a bomb, the last play too", ["5555", "33", "8"], "5555", [24, -14, -10]],
    ["nothing for a beaten bomb", ["5555 3", "6666 4 4", "8 8"], "5555 6666 - - 44", [-10, 24, -14]],
  ])("%s", (_, hands, moves, points) => expect(pointsOf(playOn(roundOf(hands), moves))).toEqual(points));

  it("multiplied as the players have agreed", () =>
    expect(pointsOf(playOn(roundOf(["5555", "33", "8"]), "5555"), 4)).toEqual([96, -56, -40]));

  // The first player sits before one with a single card; the third has three cards.
  it.each<[string, string, string, string, number[]]>([
    ["leads low and could have led high", "3K", "T", "3 T", [-3, 3, 0]],
    ["leads low and could have led a pair", "3K55", "2", "3 2", [-6, 6, 0]],
    ["leads low, but nothing would have helped", "3K4", "2", "3 2", [-2, 5, -3]],
    ["leads its highest", "3K55", "A", "K A", [-3, 6, -3]],
    ["passes and could have beaten", "3K", "T", "- T", [-4, 4, 0]],
    ["passes because it must", "33", "T", "- T", [-2, 4, -2]],
    ["beats with a low card", "9K3", "T", "9 T", [-4, 4, 0]],
  ])("one player's to pay who %s", (_, hand, last, moves, points) => {
    // When the tested player has to follow, the third player leads an 8 first and keeps 66, so two
    // cards are left there instead of three.
    const follows = moves.startsWith("-") || moves.startsWith("9");
    const third = follows ? "8 66" : "8 7 6";
    // One earlier play for everybody keeps the doubling for a shut-out out of these sums. In the
    // first row the lone king costs nothing and the third hand costs 3, all of it charged to the
    // first player: -3, 3, 0.
    const round = roundOf([hand, last, third], {}, { plays: [1, 1, 1], seat: follows ? 2 : 0 });
    expect(pointsOf(playOn(round, follows ? `8 ${moves}` : moves))).toEqual(points);
  });

  it("each player's own where two play", () =>
    expect(pointsOf(playOn(roundOf(["3K4", "T"], {}, { plays: [1, 1] }), "3 T"))).toEqual([-2, 2]));
});
