import type { MatchRow, RoundRow } from "#client/table/results/result";
import type { MjMatchPlayer, MjPlayerResult, MjRoundResult, MjScoreInfo } from "../messages";
import type { MahjongRules } from "../rules/mahjong-rules";
import { meldTiles } from "../rules/melds";
import { inOrder, seatFrom } from "./state";

/** A tile that is turned up for the winners (鸟), and whether it has hit. */
export interface Bird {
  tile: number;
  hit: boolean;
}

/** How a round has ended for a player. */
export interface MjRow extends RoundRow {
  melds: readonly (readonly number[])[];
  cards: readonly number[];
  /** the tile that has won; it is not among the others */
  winning: number | null;
  birds: readonly Bird[];
}

/** What a hand has won with, in words. */
function handNames({ params }: MjPlayerResult): readonly string[] {
  let info: string | MjScoreInfo = "";
  try {
    info = JSON.parse(params).score_info ?? "";
  } catch {
    // A result without words is still a result.
  }
  const text = typeof info === "string" ? info : info.hu_type_string;
  return text.split(" ").filter((name) => name !== "");
}

export const birdsOf = ({ niao_cards }: MjRoundResult): readonly Bird[] =>
  niao_cards.map((bird) => ({ tile: Math.abs(bird), hit: bird < 0 }));

function rowOf(player: MjPlayerResult, result: MjRoundResult, rules: MahjongRules): MjRow {
  const seat = seatFrom(player.all_cards);
  const hasWon = player.typ.length > 0;
  const cards = inOrder(hasWon ? { ...seat, cards: seat.cards.slice(0, -1) } : seat, rules);
  const gangs = player.jie_gang_count + player.an_gang_count + player.peng_gang_count;
  const feeds = result.dian_pao === player.id;
  return {
    ...{ chair: player.id, gain: player.score, total: player.total_score, won: hasWon },
    banker: result.banker_id === player.id,
    tags: [...handNames(player), ...(feeds ? ["点炮"] : []), ...(gangs > 0 ? [`杠 ×${gangs}`] : [])],
    melds: seat.melds.map(({ weaveKind, centerCard }) => meldTiles(weaveKind, centerCard) ?? []),
    cards,
    winning: hasWon ? seat.cards.at(-1)! : null,
    birds: hasWon ? birdsOf(result) : [],
  };
}

export const roundRows = (result: MjRoundResult, rules: MahjongRules): MjRow[] =>
  result.players.map((player) => rowOf(player, result, rules));

export function matchRow(player: MjMatchPlayer): MatchRow {
  const counts = Object.entries({
    自摸: player.total_zi_mo_count,
    接炮: player.total_jie_pao_count,
    点炮: player.total_dian_pao_count,
    杠: player.total_gang_an_count + player.total_gang_ming_and_peng_count,
  });
  const told = counts.map(([name, count]) => `${name} ×${count}`);
  return { chair: player.id, total: player.total_score, counts, lines: told };
}
