import { LoginAPI } from "#client/online/login-api";
import { OperationName } from "#client/table/operation-name";
import { areSame } from "../../cards";
import { companyOf } from "../rules/sides";
import { SheddingMoves } from "./shedding-moves";
import { handOf } from "./shedding-state";
import type { TrickState } from "./trick-state";
import type { TrickTable } from "./trick-table";

/** What the player does in such a round. */
export class TrickMoves<
  State extends TrickState = TrickState,
  Table extends TrickTable<State["room"]> = TrickTable<State["room"]>,
> extends SheddingMoves<State, Table> {
  /** Who plays together in this round. */
  protected companyOf(_state: State): Pick<ReturnType<typeof companyOf>, "partnerOf"> {
    return companyOf(this.table.playerCount, this.table.areTeams);
  }

  /** What lies in a partner's trick is the player's already. Only who is out with it beats a partner. */
  protected override get reasonToPass(): string {
    const state = this.state!;
    const { standing, seats, own } = state;
    const partner = seats[this.companyOf(state).partnerOf(own - 1) ?? -1];
    const isOurs = !!partner?.last?.length && areSame(partner.last, standing);
    if (!isOurs || !this.movesOf(state).includes(OperationName.BUYAO)) return "";
    const isLast = this.hints.some(({ cards }) => cards.length === handOf(state).length);
    return isLast ? "" : "队友最大，可以不出";
  }

  protected override send(cards: readonly number[]): void {
    LoginAPI.sendMsg(this.table.messages.play, { cards });
  }
}
