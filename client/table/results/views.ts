import { HostConfig } from "#client/config/host-config";
import { GlobalFunc } from "#client/framework/global-func";
import { LoginInfo } from "#client/session/login-info";
import { director } from "#engine";
import { endOf } from "../clocks";
import type { GameTable } from "../game-table";
import { Seats } from "../seats";
import {
  type MatchResult,
  type MatchView,
  Offer,
  type RoundResult,
  type RoundRow,
  type RoundView,
  type Seated,
  type Verdict,
} from "./result";

/** What is drawn of a round's result: each row with its player, the player's own first. */
export function roundView(table: GameTable, result: RoundResult): RoundView {
  const { isLast = false, seconds = 0 } = result;
  const rows = seated(table, result.rows).sort((a, b) => (a.place ?? 0) - (b.place ?? 0));
  const own = rows.find((row) => row.own)?.gain ?? 0;
  const best = rows.reduce<RoundRow | null>((top, row) => (row.gain > (top?.gain ?? 0) ? row : top), null);
  const forGold = table.isGold();
  return {
    game: table.getGameName(),
    round: forGold ? table.stake : `第${table.room.cur_ju}局`,
    verdict: result.verdict ?? verdictOf(own, best !== null),
    forGold,
    isReplay: table.isReplay(),
    rows: rows.map((row) => ({
      ...row,
      won: row.won ?? row.chair === best?.chair,
      // Nobody wins more than they had.
      capped: row.capped ?? (forGold && row.gain > 0 && row.total === 2 * row.gain),
      bankrupt: forGold && row.total <= HostConfig.pochanShowGold,
    })),
    ...(forGold ? offerOfAdvert() : { offer: Offer.NONE }),
    isLast,
    ends: seconds && endOf(seconds),
  };
}

/** The server has said it before the result. */
function offerOfAdvert(): Pick<RoundView, "offer" | "offerEnds"> {
  const { settlement_data: offer } = LoginInfo;
  if (!offer) return { offer: Offer.NONE };
  return {
    offer: offer.type === 1 ? Offer.DOUBLING : Offer.NO_LOSS,
    offerEnds: offer.ends,
  };
}

function verdictOf(gain: number, hasWinner: boolean): Verdict {
  if (gain !== 0) return gain > 0 ? "won" : "lost";
  return hasWinner ? "apart" : "drawn";
}

/** What is drawn of a match's result, chair by chair. Several may have won most. */
export function matchView(table: GameTable, result: MatchResult): MatchView {
  const { room_id, total_ju, cur_ju, count_limit } = table.room;
  const rows = seated(table, result.rows).sort((a, b) => a.chair - b.chair);
  const most = Math.max(...rows.map(({ total }) => total));
  const reached = `第${cur_ju}局`;
  const rounds = total_ju ? `${total_ju}局` : reached;
  return {
    game: table.getGameName(),
    players: `${count_limit}人`,
    rounds,
    copiedRounds: table.copiesLastRound ? reached : rounds,
    room: room_id,
    time: GlobalFunc.forMathAllTime(director.clock.now() / 1000).slice(0, -3),
    rules: table.ruleTexts(),
    rows: rows.map((row) => ({ ...row, best: row.total > 0 && row.total === most })),
  };
}

/** The rows with their players, as they sit from the player on. Whoever has left meanwhile has none. */
function seated<Row extends { chair: number }>(table: GameTable, rows: readonly Row[]): Seated<Row>[] {
  const seats = table.part(Seats);
  const after = ({ chair }: Row) => (chair - seats.self.chairID + table.playerCount) % table.playerCount;
  return rows
    .flatMap((row) => {
      const player = seats.of(row.chair);
      return player ? [{ ...row, player, own: player === seats.self }] : [];
    })
    .sort((a, b) => after(a) - after(b));
}
