import { NetId } from "#protocol/const";
import type { Table } from "#server/game";
import { Refusal } from "#server/read";
import { STAKE_SECONDS } from "../rules/pace";
import type { MahjongParams } from "../rules/params";

/** `piao_fen` of a room: chosen before each round, or once; every other number is a fixed stake. */
const Kind = { NONE: 0, EACH_ROUND: 1, FIRST_ROUND: 2 } as const;

const CHOICES = [0, 1, 2, 3];

/** What players stake on top of every win (飘, 铺). */
export class Piao {
  readonly #kind: number;
  /** By seat; null for who still thinks. What is chosen once holds for the whole match. */
  readonly #piao: { chosen: (number | null)[] };

  constructor(private readonly table: Table<MahjongParams>) {
    this.#piao = table.memory({ chosen: [] });
    const { piao_fen, dui_pu } = table.options.params;
    this.#kind = piao_fen || dui_pu || 0;
  }

  /** Asks everybody, where the players choose before this round. */
  begin(): void {
    const { table } = this;
    const asks =
      this.#kind === Kind.EACH_ROUND || (this.#kind === Kind.FIRST_ROUND && this.#piao.chosen.length === 0);
    if (!asks) return;
    this.#piao.chosen = table.seats().map(() => null);
    for (const { chair } of table.seats())
      table.ask(chair, { moves: [NetId.C2S_MJ_XIA_PAO], seconds: STAKE_SECONDS, isForced: true });
    table.tell(NetId.S2C_MJ_XIA_PAO_NOTIFY, { optlist: CHOICES });
  }

  get isOpen(): boolean {
    return this.#piao.chosen.includes(null);
  }

  /** The time of all who still think: they were asked at once. */
  get secondsLeft(): number {
    return this.table.asked(this.#piao.chosen.indexOf(null) + 1)?.secondsLeft ?? 0;
  }

  choose(seat: number, opt: number): void {
    if (!CHOICES.includes(opt)) throw new Refusal();
    this.#piao.chosen[seat] = opt;
    this.table.tell(NetId.S2C_MJ_XIA_PAO, { id: seat + 1, opt });
  }

  of(seat: number): number {
    return this.#kind > Kind.FIRST_ROUND ? this.#kind - Kind.FIRST_ROUND : (this.#piao.chosen[seat] ?? 0);
  }

  /** For who comes back: what can be chosen, and what the others have. */
  seen(viewer: number) {
    const isAsked = this.#piao.chosen[viewer] === null;
    // A fixed stake is also that of who has yet to come.
    const told = Array.from({ length: this.table.options.players }, (_, seat) => seat).flatMap((seat) => {
      const isChosen = this.#kind > Kind.FIRST_ROUND || typeof this.#piao.chosen[seat] === "number";
      return isChosen ? { id: seat + 1, xia_pao: this.of(seat) } : [];
    });
    return {
      xia_pao_flag: Number(isAsked),
      ...(isAsked && { optlist: CHOICES }),
      ...(told.length > 0 && { xia_pao_info: JSON.stringify(told) }),
    };
  }
}
