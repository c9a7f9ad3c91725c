import { expect, it } from "vitest";
import { FirstLead, goldRoomOf, roomOf } from "./room";

it("reads a room's options, the usual ones where there are none", () => {
  const room = (params: object, count_limit = 3) =>
    roomOf({ roomInfo: { params: JSON.stringify(params), count_limit } });
  expect(room({})).toMatchObject({ handSize: 16, splitBombs: true, mustBeat: false, leadGoesRound: false });
  expect(room({ first_rule: 3, host_type: 3, poke_type: 2, guan_mode: 1, zha_chai: 0 }, 2)).toMatchObject({
    players: 2,
    handSize: 15,
    firstLead: FirstLead.RANDOM,
    leadGoesRound: true,
    mustBeat: true,
    splitBombs: false,
  });
});

it("reads a gold room's options from its level; there everybody must beat", () => {
  const gold = roomOf({ roomInfo: { params: { zha_chai: 1, cnf: { params: { aaa: 1, zha_chai: 0 } } } } });
  expect(gold).toMatchObject({ threeAces: true, splitBombs: false, mustBeat: true });
  expect([1, 2, 3, 4, 5].map((subType) => goldRoomOf(subType).players)).toEqual([3, 3, 2, 3, 2]);
});
