/*
 * Checks `waits` and `tingData` against a search that tries each kind of tile. Each row of the
 * table pairs a room's rules and wildcards with a `Plain` that says anew how its hands win.
 * `someHand` makes forty hands a row, `readings` replaces their wildcards by real tiles, and
 * `isWin` judges each reading. The list found so must equal that of `waits`; then a tile is drawn,
 * and `tingData` has to tell the same waits for throwing it. When a variant's way of winning
 * changes, its `Plain` must follow.
 */
import { describe, expect, it } from "vitest";
import { copiesOf, without } from "../../shared/cards";
import { type Random, seeded, shuffled } from "../../shared/random";
import { type MahjongRules, wallOf } from "./mahjong-rules";
import { isChi, isConcealed, type Weave } from "./melds";
import { MahjongOperationType as Op } from "./operations";
import type { MahjongParams } from "./params";
import { DRAGONS, isSuited, KINDS, rankOf, WINDS } from "./tiles";
import { mahjongRules } from "./variants";
import { facesOf, tingData, waits } from "./waits";

/** How hands win, said as plainly as it can be: slow, and nothing of it is in the rules themselves. */
interface Plain {
  pair?(tile: number): boolean;
  /**
   * Takes the place of `inSuit`, so it has to accept ordinary runs too.
   */
  isRun?(tiles: readonly number[]): boolean;
  /**
   * Seven pairs win, four equal tiles counting as two of them.
   */
  pairs?: boolean;
  orphans?: boolean;
  /** Any other hand, and what every winning hand must have. All tiles are real ones. */
  also?(cards: readonly number[], weaves: readonly Weave[]): boolean;
  /**
   * Asked before anything else: false refuses seven pairs and orphans too.
   */
  must?(cards: readonly number[], weaves: readonly Weave[]): boolean;
  /** The fewest points of the winning tile. */
  least?: number;
}

const pointsOf = (tile: number) => (isSuited(tile) ? rankOf(tile) : 10);
/**
 * Needs ascending tiles. Only the first is tested for its suit: codes 10 to 16 are no tiles, so w8
 * w9 finds no third one.
 */
const inSuit = ([a, b, c]: readonly number[]) => isSuited(a!) && b === a! + 1 && c === a! + 2;
const isTriplet = ([a, b, c]: readonly number[]) => a === b && b === c;
const suitsOf = (cards: readonly number[], weaves: readonly Weave[]) => [
  ...cards.map((tile) => tile >> 4),
  ...weaves.flatMap(({ centerCard }) => [centerCard >> 4, centerCard >> 4, centerCard >> 4]),
];

/** Whether sorted tiles are groups, each one of `isGroup`. */
function isGrouped(cards: readonly number[], isGroup: (tiles: readonly number[]) => boolean): boolean {
  if (cards.length === 0) return true;
  for (let i = 1; i < cards.length; i++)
    for (let j = i + 1; j < cards.length; j++) {
      // The first tile has to go into some group, so only partners for it are tried. For 1 1 1 2 3
      // 4 the triplet goes first, then 2 3 4 leaves nothing, which succeeds. One or two tiles left
      // over make no group and fail.
      const group = [cards[0]!, cards[i]!, cards[j]!];
      if (isGroup(group) && isGrouped(without(cards, group)!, isGroup)) return true;
    }
  return false;
}

const isWhole = (
  cards: readonly number[],
  pair: (tile: number) => boolean,
  isGroup: (tiles: readonly number[]) => boolean,
) =>
  [...new Set(cards)].some(
    (tile) => pair(tile) && copiesOf(cards, tile) > 1 && isGrouped(without(cards, [tile, tile])!, isGroup),
  );

function isWin(sorted: readonly number[], weaves: readonly Weave[], plain: Plain): boolean {
  const { pair = () => true, isRun = inSuit } = plain;
  const kinds = new Set(sorted);
  if (plain.must?.(sorted, weaves) === false) return false;
  if (plain.also?.(sorted, weaves)) return true;
  if (plain.pairs && sorted.length === 14 && [...kinds].every((tile) => copiesOf(sorted, tile) % 2 === 0))
    return true;
  const isOrphan = (tile: number) => !isSuited(tile) || [1, 9].includes(rankOf(tile));
  // Fourteen tiles of 13 kinds: each orphan once, and one of them twice.
  if (plain.orphans && sorted.length === 14 && kinds.size === 13 && sorted.every(isOrphan)) return true;
  return isWhole(sorted, pair, (tiles) => isTriplet(tiles) || isRun(tiles));
}

/** Stands for a wildcard. */
const WILD = 0;

/** Every wildcard may be any tile; all that have nothing to do with the others are worth the same. */
function* readings(cards: readonly number[]): Generator<number[]> {
  const at = cards.indexOf(WILD);
  if (at < 0) yield [...cards].sort((a, b) => a - b);
  else for (const tile of standIns(cards)) yield* readings(cards.with(at, tile));
}
/**
 * Three codes up and down hold whatever can join a tile: for w5 that is w2 to w8, for east all
 * winds. Groups lie at least eight codes apart, so no suit reaches into the next. `tile &&` skips
 * other wildcards, whose 0 would bring in w1 to w3.
 */
const standIns = (cards: readonly number[]) =>
  KINDS.filter((kind) => kind === WINDS[0] || cards.some((tile) => tile && Math.abs(tile - kind) < 4));

/** A hand that is one tile short, and often waits. */
function someHand(rules: MahjongRules, random: Random): { cards: number[]; weaves: Weave[] } {
  const kinds = [...rules.tiles.keys()];
  const pick = <T>(from: readonly T[]): T => from[Math.floor(random() * from.length)]!;
  const near = shuffled(kinds, random).slice(0, 9);
  const groups = Array.from({ length: 4 }, () => {
    const low = pick(near);
    // Up to rank 7, since a run from 8 would leave the suit.
    return isSuited(low) && rankOf(low) < 8 && random() < 0.7 ? [low, low + 1, low + 2] : [low, low, low];
  });
  const melds = Math.floor(random() * 4);
  const weaves = groups.slice(0, melds).map(
    ([centerCard, next]): Weave => ({
      centerCard: centerCard!,
      provider_id: 2,
      weaveKind: next === centerCard ? Op.WIK_PENG : Op.WIK_LEFT,
    }),
  );
  const twin = pick(near);
  // One tile less than whole: with one meld, three groups and a pair are 11 tiles, and 10 stay.
  const cards = shuffled([...groups.slice(melds).flat(), twin, twin], random).slice(1);
  if (random() < 0.3) cards[0] = pick(kinds);
  if (rules.laizi.length > 0 && random() < 0.6) cards[cards.length - 1] = pick(rules.laizi);
  const all = [...cards, ...facesOf(weaves)];
  const isReal = all.every((tile) => copiesOf(all, tile) <= 4);
  // More wildcards would take the plain search too long.
  const wild = all.filter((tile) => rules.laizi.includes(tile)).length;
  return isReal && wild < 2 ? { cards, weaves } : someHand(rules, random);
}

const any =
  (...groups: (readonly number[])[]) =>
  (tiles: readonly number[]) =>
    inSuit(tiles) ||
    (new Set(tiles).size === 3 && groups.some((group) => tiles.every((t) => group.includes(t))));

describe("waits are what trying every tile finds", () => {
  const changsha: Plain = {
    pair: (tile) => [2, 5, 8].includes(rankOf(tile)),
    pairs: true,
    // Triplets, one suit and four open melds take any pair; a hand of 2, 5 and 8 alone needs no
    // groups at all. That one and the triplets allow no chi.
    also: (cards, weaves) => {
      const free = !weaves.some(({ weaveKind }) => isChi(weaveKind));
      const isBig =
        (free && isWhole(cards, () => true, isTriplet)) ||
        ((new Set(suitsOf(cards, weaves)).size === 1 ||
          weaves.filter(({ weaveKind }) => !isConcealed(weaveKind)).length === 4) &&
          isWhole(
            cards,
            () => true,
            (tiles) => isTriplet(tiles) || inSuit(tiles),
          ));
      const all = [...cards, ...facesOf(weaves)];
      return isBig || (free && all.every((tile) => [2, 5, 8].includes(rankOf(tile))));
    },
  };
  const suitsHave = (least: number) => (cards: readonly number[], weaves: readonly Weave[]) => {
    const suits = suitsOf(cards, weaves);
    return [0, 1, 2].every((suit) => copiesOf(suits, suit) === 0 || copiesOf(suits, suit) >= least);
  };
  const lacksSuit = (cards: readonly number[], weaves: readonly Weave[]) =>
    new Set(suitsOf(cards, weaves).filter((suit) => suit < 3)).size < 3;

  it.each<[number, MahjongParams, readonly number[], Plain]>([
    [1, {}, [], {}],
    [1, { can_qi_xiao_dui: 1 }, [], { pairs: true }],
    [10, { can_shi_san_yao: 1 }, [], { pairs: true, orphans: true }],
    [10, { zhong_fa_bai_shun_zi: 1 }, [], { pairs: true, isRun: any(DRAGONS) }],
    [30, { can_qi_xiao_dui: 1 }, [65], { pairs: true }],
    [97, { daifeng: 1 }, [37], { pairs: true, orphans: true }],
    [97, { queyimen: 1 }, [5], { pairs: true, orphans: true, must: lacksSuit }],
    [98, {}, [], { pairs: true, orphans: true, least: 3 }],
    [
      98,
      { haozi: 1, fengzuizi: 1, can_qi_xiao_dui: 1 },
      [8],
      { orphans: true, isRun: any(WINDS, DRAGONS), least: 3 },
    ],
    [98, { haozi: 3 }, [8, 50], { pairs: true, orphans: true, least: 3 }],
    [99, {}, [], {}],
    [
      99,
      { qi_dui: 1, shi_san_yao: 1, ying_ba_zhang: 1 },
      [],
      { pairs: true, orphans: true, must: suitsHave(3) },
    ],
    [301, {}, [65], {}],
    [793, {}, [], changsha],
    [794, { jia_jiang_hu: 1 }, [], { ...changsha, pair: () => true }],
  ])("in %i with %j and wildcards %j", (subType, params, laizi, plain) => {
    // The row's wildcards replace those of the rules, so that both searches know the same ones.
    const rules = { ...mahjongRules(subType, params), laizi };
    const random = seeded(subType);
    let waiting = 0;
    for (let i = 0; i < 40; i++) {
      const { cards, weaves } = someHand(rules, random);
      const own = [...cards, ...facesOf(weaves)];
      // `own` keeps the real faces, because copies are counted by them.
      const held = cards.map((tile) => (laizi.includes(tile) ? WILD : tile));
      const wins = (tile: number) =>
        pointsOf(tile) >= (plain.least ?? 0) &&
        [...readings([...held, tile])].some((reading) => isWin(reading, weaves, plain));
      // A wildcard wins if one of the tiles it can stand for does, and it is that tile's points
      // that count.
      const found = KINDS.filter(
        (tile) =>
          copiesOf(own, tile) < (rules.tiles.get(tile) ?? 0) &&
          (laizi.includes(tile) ? standIns(held).some(wins) : wins(tile)),
      );
      const name = `${cards} ${JSON.stringify(weaves)}`;
      // The order is compared too: `waits` must answer in the order of `KINDS`.
      expect(waits({ cards, weaves }, rules), name).toEqual(found);

      // Before the discard that leads there, with what others have shown.
      const left = wallOf(rules);
      // `indexOf` gives -1 for a tile that the wall lacks, and `splice` would then take the last
      // one: a hand may hold no more copies than the wall has.
      for (const tile of own) left.splice(left.indexOf(tile), 1);
      const [drawn, ...open] = shuffled(left, random).slice(0, 40) as [number, ...number[]];
      const told = tingData({ cards: [...cards, drawn], weaves }, rules, open);
      const { Ting_cards = [], Count_cards = [] } = told.find(({ out_card }) => out_card === drawn) ?? {};
      // The drawn tile may be missing from what is told, but it may not be told where `found`
      // lacks it.
      expect(Ting_cards, name).toEqual(found.filter((tile) => tile !== drawn || Ting_cards.includes(tile)));
      // Of four copies with one in the hand, one drawn and one open, one is left.
      const unseen = (tile: number) => copiesOf(left, tile) - copiesOf([drawn, ...open], tile);
      expect(Count_cards, name).toEqual(Ting_cards.map(unseen));
      waiting += Number(found.length > 0);
    }
    // Empty lists agree as well, so at least 8 of the 40 hands have to wait.
    expect(waiting).toBeGreaterThan(7);
  });
});
