import { BIG_JOKER, SMALL_JOKER } from "../../shared/poker/cards";
import { type Random, seeded, shuffled } from "../../shared/random";
import { type Order, orderOf, strongestFirst } from "./order";
import { packOf, sdhRoom } from "./room";
import { SDH_Color } from "./sdh-global";

const SUITS = "♦♣♥♠";
const VALUES = "-A23456789XJQK";

/** Cards as a tester writes them: "♠7 ♠7 ♥X 王 小" (X is the 10, 王 and 小 are the jokers). */
export const cards = (text: string): number[] =>
  text
    .split(" ")
    .filter(Boolean)
    .map((card) => {
      if (card === "王") return BIG_JOKER;
      if (card === "小") return SMALL_JOKER;
      return SUITS.indexOf(card[0]!) * 16 + VALUES.indexOf(card[1]!);
    });

/** The same the other way round, for readable failures. */
export const text = (codes: readonly number[]): string =>
  codes
    .map((code) =>
      code === BIG_JOKER ? "王" : code === SMALL_JOKER ? "小" : `${SUITS[code >> 4]}${VALUES[code & 15]}`,
    )
    .join(" ");

/** Every room of the family that plays by rules of its own, with every trump choice that it offers. */
export const ORDERS: { name: string; order: Order }[] = [
  { name: "长沙", room: sdhRoom(2) },
  { name: "长沙去6", room: sdhRoom(2, { less_6: 1 }) },
  { name: "湘潭", room: sdhRoom(3) },
  { name: "二七王", room: sdhRoom(4) },
  { name: "岳阳去王", room: sdhRoom(12, { DaXiaoWang: 1 }) },
  { name: "南县", room: sdhRoom(13) },
  { name: "二七鬼", room: sdhRoom(11, { tan72: 0 }) },
  { name: "二七鬼 tan72", room: sdhRoom(11, { tan72: 1 }) },
  { name: "二七鬼 EX", room: sdhRoom(112, { tan72: 0 }) },
  { name: "二七鬼 EX tan72", room: sdhRoom(112, { tan72: 1 }) },
].flatMap(({ name, room }) =>
  Object.values(SDH_Color)
    .filter((main) => main !== SDH_Color.SDH_NO_MAIN_COLOR_VALUE || room.variant.noTrumps)
    .map((main) => ({ name: `${name} 0x${main.toString(16)}`, order: orderOf(room, main) })),
);

/** Pairs of hands from one stretch of the order, mostly whole pairs, so that tractors meet all the time. */
export function* richDeals(order: Order, seed: number, rounds: number): Generator<[number[], number[]]> {
  const random: Random = seeded(seed);
  const ladder = [...new Set(packOf(order.room))].sort(strongestFirst(order));
  for (let round = 0; round < rounds; round++) {
    const start = Math.floor(random() * 12);
    const some = shuffled(ladder.slice(start, start + 10), random);
    const hand = (pairs: number[], singles: number[]) => [...pairs, ...pairs, ...singles];
    yield [hand(some.slice(0, 3), some.slice(6, 8)), hand(some.slice(3, 6), some.slice(7, 9))];
  }
}
