/*
 * Checks who takes a trick and what remains of a throw, in a Changsha room with spades as trumps.
 * Each table row is text that cards parses before the call; an empty string there gives an empty
 * hand.
 */
import { describe, expect, it } from "vitest";
import { pointsOf } from "../../shared/poker/cards";
import { orderOf } from "./order";
import { sdhRoom } from "./room";
import { cards, text } from "./testing";
import { leadThatStands, winnerOf } from "./tricks";

const order = orderOf(sdhRoom(2), 0x30);

it("counts 5s, 10s and kings", () => expect(pointsOf(cards("♥5 ♠X ♦K 王 小 ♣J"))).toBe(25));

describe("who wins a trick", () => {
  // The number is the winner's place in the list, from 0. Only a strictly higher play of the same
  // form replaces the best one, so ♥7 at place 1 keeps the trick against the equal ♦7 and ♣7.
  it.each([
    ["the highest of the suit", ["♥9", "♥J", "♥X", "♥5"], 1],
    ["no other suit", ["♦9", "♥A", "♣K", "♦8"], 0],
    ["any trump", ["♥A", "♠5", "♥K", "♣A"], 1],
    ["the higher trump", ["♥A", "♠5", "♦2", "♠A"], 2],
    ["of equal trumps the first", ["♠8", "♥7", "♦7", "♣7"], 1],
    ["a pair beats a pair, not higher singles", ["♥9 ♥9", "♥A ♥K", "♥X ♥X", "王 小"], 2],
    ["a tractor only falls to a tractor", ["♥9 ♥9 ♥8 ♥8", "♥A ♥A ♥Q ♥Q", "♠6 ♠6 ♠5 ♠5", "♥K ♥K ♥Q ♥Q"], 2],
    ["a throw that stands", ["王 小", "♠A ♠K", "♥7 ♥7", "♠5 ♠6"], 0],
  ])("%s", (_, plays, winner) => expect(winnerOf(order, plays.map(cards))).toBe(winner));
});

describe("a throw", () => {
  // A beaten throw shrinks to its single weakest card, even if that was half of a pair: ♥2 ♥2
  // beats ♠A ♠A, and one ♠A is played.
  it.each([
    ["stands when nobody beats a part", "王 王 小", ["♠7 ♠7 小", "♥A"], "王 王 小"],
    ["falls to a higher single", "王 ♠7", ["小", "♥A"], "♠7"],
    ["falls to a higher pair", "王 ♠A ♠A", ["♥2 ♥2", ""], "♠A"],
    ["is safe from singles when it is all pairs", "♠A ♠A ♠Q ♠Q", ["王 小 ♠K", ""], "♠A ♠A ♠Q ♠Q"],
    ["keeps its tractor whole", "♠K ♠K ♠Q ♠Q ♠9 ♠9", ["♠A ♠A", ""], "♠9"],
    ["with a tractor is safe from a pair between", "王 王 ♠K ♠K ♠Q ♠Q", ["♠A ♠A", ""], "王 王 ♠K ♠K ♠Q ♠Q"],
    ["falls to a higher tractor", "王 王 ♠K ♠K ♠Q ♠Q", ["♦2 ♦2 ♠A ♠A", ""], "♠Q"],
    ["is no matter for other plays", "♥9", ["♥A", ""], "♥9"],
  ])("%s", (_, play, others, played) =>
    expect(text(leadThatStands(order, cards(play), others.map(cards)))).toBe(played),
  );
});
