/*
 * Checks how option numbers become the rules, hand size and player count of a room.
 */
import { expect, it } from "vitest";
import { roomWith } from "./fixtures";
import { FirstLead, goldRoomOf } from "./room";

it("a room plays by its options", () => {
  expect(roomWith()).toMatchObject({ handSize: 16, splitBombs: true, mustBeat: false, leadGoesRound: false });
  const params = { first_rule: 3, host_type: 3, poke_type: 2, guan_mode: 1, zha_chai: 0 };
  // Variant 1 normally deals 16 cards; poke_type 2 alone brings that down to 15.
  expect(roomWith(params, 1, 2)).toMatchObject({
    players: 2,
    handSize: 15,
    firstLead: FirstLead.RANDOM,
    leadGoesRound: true,
    mustBeat: true,
    splitBombs: false,
  });
});

it("for gold everybody must beat, and some variants are for two", () => {
  const rooms = [1, 2, 3, 4, 5].map((subType) => {
    const { params, players } = goldRoomOf(subType);
    return roomWith(params, subType, players);
  });
  // Variants 3 and 5 are the ones for two players; the list follows the order of the variants
  // above.
  expect(rooms.map(({ players }) => players)).toEqual([3, 3, 2, 3, 2]);
  expect(rooms.every(({ mustBeat }) => mustBeat)).toBe(true);
});
