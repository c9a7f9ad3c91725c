import { describe, expect, it } from "vitest";
import { PHZSubGame } from "#protocol/const";
import { type Random, seeded, shuffled } from "../../shared/random";
import { deck } from "../../shared/zipai/cards";
import type { Choice } from "../../shared/zipai/round/claims";
import { ZipaiRound } from "../../shared/zipai/round/round";
import type { ChiChoice } from "../../shared/zipai/seat";
import { wonHand } from "./names";
import { roomOf } from "./room";
import { scoreOf } from "./scoring";
import { variants } from "./variants";

const silent = { opened() {}, drew() {}, played() {}, called() {}, letGo() {} };
const pick = <T>(list: readonly T[], random: Random): T => list[Math.floor(random() * list.length)]!;

function anyPath(groups: readonly ChiChoice[] | undefined, random: Random): number[] {
  if (!groups) return [];
  const choice = pick(groups, random);
  return [choice.gid, ...anyPath(choice.groups, random)];
}

/** Every card that can be seen or drawn in the round, wherever it is. */
const cardsOf = ({ seats, deck, middle }: ZipaiRound) => [
  ...seats.flatMap(({ hand, melds, row }) => [...hand, ...melds.flatMap(({ cards }) => cards), ...row]),
  ...deck,
  ...(middle && middle.from !== "dealt" ? [middle.card] : []),
];
const sorted = (cards: readonly number[]) => [...cards].sort((a, b) => a - b);

describe.each(Object.entries(PHZSubGame).filter(([, subType]) => subType in variants))("%s", (_, subType) => {
  it.each([2, 3, 4])("keeps all cards together, whatever %i players do", (players) => {
    const random = seeded(subType * 10 + players);
    let wins = 0;
    for (let game = 0; game < 60; game++) {
      const room = roomOf(subType, players, { choupai_count: 10, bu_ke_ming_zhang: game % 2 });
      const all = shuffled(deck(), random);
      const inPlay = sorted(players === 2 ? all.slice(0, 70) : all);
      const round = new ZipaiRound(room.terms, all, game % players, silent);
      round.start();
      for (let moves = 0; !round.isOver; moves++) {
        expect(moves).toBeLessThan(300);
        expect(sorted(cardsOf(round))).toEqual(inPlay);
        if (round.player !== null) {
          expect(round.play(round.player, pick(round.choicesOf(round.player), random))).toBe(true);
          continue;
        }
        const [seat, calls] = pick([...round.offers], random);
        const hu = calls.find(({ action_id }) => action_id === 100);
        const call = hu ?? pick([null, ...calls], random);
        const choice: Choice = call && { action: call.action_id, path: anyPath(call.groups, random) };
        expect(round.answer(seat, choice)).toBe(true);
      }
      if (!round.win) continue;
      wins++;
      const hand = wonHand(round);
      expect(hand.groups).toHaveLength((room.terms.handSize + 1) / 3);
      expect(scoreOf(hand, room.scoring).points).toBeGreaterThan(0);
    }
    console.log(subType, players, wins);
  });
});
