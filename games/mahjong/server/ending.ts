import { handOf } from "../rules/hu";
import { isConcealed } from "../rules/melds";
import { birdsFor, type Ending, type Winner } from "../rules/scoring";
import type { Stakes } from "../rules/stakes";
import type { Round } from "./round";

/** Who wins, and on which tile when another seat has given it. */
export interface Win {
  seat: number;
  tile?: number;
}

/** Whose tile others could take: a discard, or the fourth of a gang. */
export interface Given {
  from: number;
  isGang?: boolean;
}

/** Ends a round: the winners get their tiles, and birds are turned up. */
export function endingOf(
  round: Round,
  wins: readonly Win[],
  given: Given | undefined,
  stakes: Stakes,
  { piao, streak }: Pick<Ending, "piao" | "streak">,
): Ending {
  const { rules, players, banker, gangs, moment } = round;
  const from = given ? (given.isGang ? "gang" : "discard") : "wall";
  for (const tile of new Set(wins.map((win) => win.tile)))
    if (given && tile) given.isGang ? round.rob(given.from, tile) : round.takeBack(given.from, tile);

  const winners = wins.map(({ seat, tile }): Winner => {
    const own = round.seats[seat]!;
    const cards = tile ? [...own.cards, tile] : own.cards;
    round.seats[seat] = { ...own, cards };
    return {
      seat,
      ...handOf(cards, own.weaves, rules, { ...moment, from }, ({ types, points }) =>
        stakes.win(types, !given, points),
      ),
      laizi: cards.filter((card) => rules.laizi.includes(card)).length,
      concealed: own.weaves.every(({ weaveKind }) => isConcealed(weaveKind)),
    };
  });
  const count = birdsFor({ winners }, stakes);
  const [winner] = winners;
  const isLastTile =
    winner !== undefined && round.wall.length === 0 && stakes.birds.lastHitsAll !== undefined;
  return {
    players,
    banker,
    winners,
    gangs,
    piao,
    streak,
    isLastTile,
    ...(given && {
      feeder: given.from,
      isRobbed: given.isGang,
      isReady: round.seats[given.from]!.fixed,
    }),
    birds: isLastTile && count > 0 ? [round.seats[winner.seat]!.cards.at(-1)!] : round.wall.splice(0, count),
  };
}
