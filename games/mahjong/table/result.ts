import type { MatchRow, RoundRow } from "#client/table/results/result";
import { copiesOf } from "../../shared/cards";
import type { MjMatchPlayer, MjPlayerResult, MjRoundResult, MjScoreInfo } from "../messages";
import type { MahjongRules } from "../rules/mahjong-rules";
import { meldTiles } from "../rules/melds";
import { birdSeat } from "../rules/scoring";
import type { Stakes } from "../rules/stakes";
import { SHOWN_HANDS } from "./choices";
import { inOrder, seatFrom } from "./state";

/** A tile that is turned up for the winners, and whether it has hit. */
export interface Bird {
  /** what the game calls it: 鸟, 码 */
  name: string;
  tile: number;
  hit: boolean;
}

/** How a round has ended for a player. */
export interface MjRow extends RoundRow {
  /** where the player sits: 下家 */
  seat: string;
  melds: readonly (readonly number[])[];
  cards: readonly number[];
  /** the tile that has won; it is not among the others */
  winning: number | null;
  /** tiles that count as any other */
  wild: readonly number[];
  /** those that are counted to this player */
  birds: readonly Bird[];
  /** hands that were shown without winning, each as often as it was */
  shown: readonly string[];
}

/** What a result is read with. */
export interface Terms {
  /** the seat at which a chair is seen */
  seatOf: (chair: number) => number;
  rules: MahjongRules;
  stakes: Stakes;
  /** who has declared that their hand waits, by chair */
  declared?: readonly boolean[];
  /** in what a hand's worth is told (番, 分); empty where it isn't */
  unit: string;
}

/** What a hand has won with, in words, and what it is worth. */
function handNames({ params }: MjPlayerResult, { unit }: Terms): readonly string[] {
  let info: string | MjScoreInfo = "";
  try {
    info = JSON.parse(params).score_info ?? "";
  } catch {
    // A result without words is still a result.
  }
  const { hu_type_string: text, score } =
    typeof info === "string" ? { hu_type_string: info, score: 0 } : info;
  const names = text.split(" ").filter((name) => name !== "");
  return unit && score > 0 ? [...names, `合计 ${score}${unit}`] : names;
}

export const birdsOf = ({ niao_cards }: MjRoundResult, { birds }: Stakes): readonly Bird[] =>
  niao_cards.map((bird) => ({ name: birds.name ?? "鸟", tile: Math.abs(bird), hit: bird < 0 }));

/** Counted round the table, each bird sits with somebody, winner or not; otherwise they are the winners'. */
function birdsFor({ id, typ }: MjPlayerResult, result: MjRoundResult, { stakes }: Terms): readonly Bird[] {
  const { players, banker_id, dian_pao, hu_card } = result;
  const birds = birdsOf(result, stakes);
  const [first, ...more] = birds;
  const hitsAll = stakes.birds.lastHitsAll && more.length === 0 && first?.tile === hu_card;
  if (stakes.birds.by !== "seats" || hitsAll) return typ.length > 0 ? birds : [];
  const winners = players.flatMap((player) => (player.typ.length > 0 ? [{ seat: player.id - 1 }] : []));
  const base = { banker: banker_id - 1, winners, feeder: dian_pao - 1, players: players.length };
  return birds.filter(({ tile }) => birdSeat(tile, base, stakes) === id - 1);
}

const counted = (names: readonly string[]): string[] =>
  [...new Set(names)].map((name) => {
    const times = copiesOf(names, name);
    return times > 1 ? `${name} ×${times}` : name;
  });

/** By seat, from the player's own on. */
const SEATS = ["本家", "下家", "对家", "上家"];

function rowOf(player: MjPlayerResult, result: MjRoundResult, terms: Terms): MjRow {
  const { rules, stakes, seatOf, declared = [] } = terms;
  const seat = seatFrom(player.all_cards);
  const hasWon = player.typ.length > 0;
  const cards = inOrder(hasWon ? { ...seat, cards: seat.cards.slice(0, -1) } : seat, rules);
  const gangs = player.jie_gang_count + player.an_gang_count + player.peng_gang_count;
  const feeds = result.dian_pao === player.id;
  const fedGangs = stakes.feederPaysGang && stakes.gangs.ming > 0 ? player.dian_gang_count : 0;
  return {
    chair: player.id,
    gain: player.score,
    total: player.total_score,
    won: hasWon,
    seat: SEATS[seatOf(player.id)]!,
    banker: result.banker_id === player.id,
    tags: [
      ...handNames(player, terms),
      ...(declared[player.id - 1] && !hasWon ? ["已听牌"] : []),
      ...(feeds ? ["点炮"] : []),
      ...(gangs > 0 ? [`杠 ×${gangs}`] : []),
      ...(fedGangs > 0 ? [`点杠 ×${fedGangs}`] : []),
    ],
    melds: seat.melds.map(({ weaveKind, centerCard }) => meldTiles(weaveKind, centerCard) ?? []),
    cards,
    winning: hasWon ? seat.cards.at(-1)! : null,
    wild: rules.laizi,
    birds: birdsFor(player, result, terms),
    shown: counted(player.qs_hu_typs?.map((kind) => SHOWN_HANDS[kind] ?? "") ?? []),
  };
}

export const roundRows = (result: MjRoundResult, terms: Terms): MjRow[] =>
  result.players.map((player) => rowOf(player, result, terms));

export function matchRow(player: MjMatchPlayer): MatchRow {
  const counts = Object.entries({
    自摸: player.total_zi_mo_count,
    接炮: player.total_jie_pao_count,
    点炮: player.total_dian_pao_count,
    明杠: player.total_gang_ming_and_peng_count,
    暗杠: player.total_gang_an_count,
  });
  const told = counts.map(([name, count]) => `${name} ×${count}`);
  return { chair: player.id, total: player.total_score, counts, lines: told };
}
