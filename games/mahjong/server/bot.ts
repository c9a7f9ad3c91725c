import { without } from "../../shared/cards";
import { discards } from "../rules/actions";
import { allows } from "../rules/hu";
import type { MahjongRules } from "../rules/mahjong-rules";
import { isFour } from "../rules/melds";
import { MahjongOperationType as Op } from "../rules/operations";
import { lay, type MahjongSeat, type Offer } from "../rules/seat";
import { SCORING } from "../rules/start-hands";
import { countTiles, isSuited, KINDS, rankOf, SUIT_TILES, type TileCounts, tilePoints } from "../rules/tiles";
import { waits } from "../rules/waits";
import { aimsOf, type Lack } from "./aims";

/** What a bot knows: no more than its player can see. */
export interface Sight {
  own: MahjongSeat;
  rules: MahjongRules;
  /** All discards and the others' melds. */
  open: readonly number[];
  /** Tiles left in the wall. */
  left: number;
  /** How many others have declared that they wait, or opened a gang. */
  ready: number;
  players: number;
}

/** What a tile that may be won on costs, when the round is old. */
const FEAR = 0.0024;
/** How much better a hand is that has a gang and draws at once. */
const ANOTHER_TILE = 1.5;
/** How near the best a discard must be for a second look, and how many get one. */
const CLOSE = 0.6;
const MOST = 4;

/** How many of each kind a bot has not seen. Wildcards help every hand alike: they are left out. */
function unseenBy({ own, rules, open }: Sight): number[] {
  const seen = countTiles([...own.cards, ...open.filter((tile) => KINDS.includes(tile))]).counts;
  const all = (tile: number) => (rules.laizi.includes(tile) ? 0 : (rules.tiles.get(tile) ?? 0));
  return KINDS.map((tile, place) => Math.max(0, all(tile) - seen[place]!));
}

/** Whether a tile of the kind could stand with another one of the hand. */
function isNear({ counts, wild }: TileCounts, place: number): boolean {
  if (wild > 0 || counts[place]! > 0) return true;
  // Where honours make runs, any other one may be near.
  if (place >= SUIT_TILES.length)
    return counts.some((count, other) => count > 0 && other >= SUIT_TILES.length);
  const rank = place % 9;
  for (let step = -Math.min(2, rank); step <= Math.min(2, 8 - rank); step++)
    if (counts[place + step]! > 0) return true;
  return false;
}

/** How many tiles of each kind may still come: any that helps, and those that a hand can win with, by their worth. */
interface Chances {
  unseen: readonly number[];
  winning: readonly number[];
}

/** Where the last tile's points decide, those that win on a discard too come about three times as often. */
function chancesOf(sight: Sight): Chances {
  const unseen = unseenBy(sight);
  const { leastPoints } = sight.rules;
  if (!leastPoints) return { unseen, winning: unseen };
  const worth = (points: number) =>
    points < leastPoints.drawn ? 0 : (points / 8) * (points < leastPoints.fed ? 1 : 3);
  return { unseen, winning: unseen.map((count, place) => count * worth(tilePoints(KINDS[place]!))) };
}

/** How many unseen tiles bring a hand nearer that lacks `now`. Looking `further`, each counts by what comes after it. */
function chances(hand: TileCounts, lack: Lack, now: number, left: Chances, further = false): number {
  const { counts } = hand;
  let sum = 0;
  for (const [place, count] of (now === 1 ? left.winning : left.unseen).entries()) {
    if (count === 0 || !isNear(hand, place)) continue;
    counts[place]!++;
    if (lack(hand) < now) sum += further ? count * afterwards(hand, lack, now - 1, left) : count;
    counts[place]!--;
  }
  return sum;
}

/** The chances after the best discard, of some ten that a hand usually has then. */
function afterwards(hand: TileCounts, lack: Lack, now: number, left: Chances): number {
  const { counts } = hand;
  let best = 0;
  for (let place = 0; place < counts.length; place++) {
    if (counts[place] === 0) continue;
    counts[place]!--;
    if (lack(hand) === now) best = Math.max(best, chances(hand, lack, now, left));
    counts[place]!++;
  }
  return best / 10;
}

/** What a hand between two turns is worth: how near a win is, and how many tiles bring it nearer. */
function worthOf(seat: MahjongSeat, rules: MahjongRules, left: Chances, further = false): number {
  const hand = countTiles(seat.cards, rules.laizi);
  let best = 0;
  for (const { lack, worth, step } of aimsOf(rules, seat)) {
    const now = lack(hand);
    const scale = worth * step ** now;
    if (scale * 136 < best) continue;
    best = Math.max(best, scale * (0.1 + chances(hand, lack, now, left, further && now === 2)));
  }
  return best;
}

/** How easily somebody may wait for a tile: by the unseen tiles that it could stand with. */
function dangerOf(tile: number, unseen: readonly number[]): number {
  const place = KINDS.indexOf(tile);
  const twins = unseen[place]!;
  if (!isSuited(tile)) return twins;
  const at = (step: number) => {
    const rank = rankOf(tile) + step;
    return rank > 0 && rank < 10 ? unseen[place + step]! : 0;
  };
  return twins + (at(-2) * at(-1) + at(-1) * at(1) + at(1) * at(2)) / 4;
}

/** Whether somebody may win on the tile that a bot discards. */
function isFeared(tile: number, { rules, ready, left, players }: Sight): boolean {
  if (!allows(rules.dianPao, 0)) return false;
  if (rules.leastPoints && tilePoints(tile) < rules.leastPoints.fed) return false;
  return ready > 0 || (!rules.mustDeclare && left < 14 * players);
}

/** What may go without loss: no wildcard, as long as there is anything else. */
export const spares = (own: MahjongSeat, rules: MahjongRules): readonly number[] =>
  discards(own, { ...rules, keepsLaizi: true });

/** What can be discarded, the best first. */
function choices(sight: Sight, left: Chances) {
  const { own, rules } = sight;
  return spares(own, rules)
    .map((tile) => {
      const after = { ...own, cards: without(own.cards, [tile])! };
      const fear = isFeared(tile, sight) ? FEAR * dangerOf(tile, left.unseen) : 0;
      return { tile, after, fear, worth: worthOf(after, rules, left) - fear };
    })
    .sort((a, b) => b.worth - a.worth);
}

/** The tile that a bot discards. Of those that seem equally good it looks further ahead. */
export function chooseDiscard(sight: Sight): number {
  const left = chancesOf(sight);
  const all = choices(sight, left);
  const [first] = all;
  const good = all.slice(0, MOST).filter(({ worth }) => worth > CLOSE * first!.worth);
  if (good.length < 2) return first!.tile;
  const worth = good.map(({ after, fear }) => worthOf(after, sight.rules, left, true) - fear);
  return good[worth.indexOf(Math.max(...worth))]!.tile;
}

/** Wins, and whatever else brings points for nothing. */
const SURE: ReadonlySet<number> = new Set([Op.WIK_CHI_HU, Op.WIK_TING_PAI, ...SCORING]);

/** What a bot takes of what it is offered; nothing when it would rather go on as it is. */
export function chooseOffer(sight: Sight, offers: readonly Offer[]): Offer | null {
  const { own, rules } = sight;
  const sure = offers.find(({ action_id }) => SURE.has(action_id));
  if (sure || offers.length === 0) return sure ?? null;
  // Who doesn't wait would only have to discard the last tile.
  if (offers[0]!.action_id === Op.WIK_NEED) return waits(own, rules).length > 0 ? offers[0]! : null;
  const gang = offers.find(({ action_id }) => isFour(action_id));
  // Where gangs are paid, one brings more than most wins.
  if (gang && !rules.gangs.some(({ opens }) => opens)) return gang;

  const left = chancesOf(sight);
  const isTurn = own.cards.length % 3 === 2;
  let best: Offer | null = null;
  let worth = isTurn ? choices(sight, left)[0]!.worth : worthOf(own, rules, left);
  for (const offer of offers) {
    const after = lay(own, offer, 1)!;
    const then = isFour(offer.action_id)
      ? ANOTHER_TILE * worthOf(after, rules, left)
      : choices({ ...sight, own: after }, left)[0]!.worth;
    if (then > worth) [best, worth] = [offer, then];
  }
  return best;
}
