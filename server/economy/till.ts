import type { BodyOf, Exactly } from "#protocol/bodies";
import type { Award } from "#protocol/bodies/lobby";
import type { Verdict } from "#protocol/bodies/login";
import type { Body } from "#protocol/codec";
import { ErrNo, type MessageId } from "#protocol/const";
import type { Accounts } from "../accounts/accounts";
import type { Database } from "../data/database";
import type { Player } from "../player";
import { Refusal } from "../read";
import type { Requests } from "../requests";
import { awardsOf } from "./awards";
import type { Change, Ledger } from "./ledger";
import { showMonthCards } from "./month-cards";
import { showGoods } from "./wardrobe";

/** What a claim tells when it has worked: `code` and `msg` say so by themselves. */
type Result<Id extends string> = Omit<BodyOf<Id>, keyof Verdict> & Partial<Verdict>;

/** Where players get and pay things. */
export class Till {
  constructor(
    private readonly database: Database,
    readonly accounts: Accounts,
  ) {}

  get ledger(): Ledger {
    return this.accounts.ledger;
  }

  /**
   * A request that brings the player something. All that `run` changes is kept, or nothing if it refuses; the answer
   * tells what it gives back, or why not.
   */
  claim<Id extends MessageId, Brought>(
    answer: Id,
    run: (player: Player, request: Body) => Exactly<Result<Id>, Brought>,
    refused: Partial<BodyOf<Id>> = {},
  ): Requests[string] {
    const tell = (player: Player, body: Verdict) => player.sendJson(answer, body as BodyOf<Id> & Verdict);
    return (player, request) => {
      try {
        const result = this.database.transaction(() => run(player, request));
        player.sendRecord();
        this.showGoods(player);
        tell(player, { code: ErrNo.OK, msg: "", ...result });
      } catch (error) {
        if (!(error instanceof Refusal)) throw error;
        tell(player, { code: error.code, msg: error.message, ...refused });
      }
    };
  }

  /** Tells a player what they own. */
  showGoods(player: Player): void {
    showMonthCards(this.ledger, player);
    showGoods(this.ledger, player);
  }

  /** Books what belongs together, `once` for good, and tells what it brings. For use in a `claim`. */
  give({ uid }: Player, changes: readonly Change[], reason: string, once: string): Award[] {
    for (const [i, change] of changes.entries()) this.accounts.book(uid, change, reason, i ? null : once);
    return changes.flatMap(awardsOf);
  }
}
