import type { Table } from "#server/game";
import type { MjCards, MjNotify, MjOwnRecord, MjRoomRecord, MjSeatRecord, MjWildcards } from "../messages";
import { discards } from "../rules/actions";
import MahjongLogic from "../rules/mahjong-logic";
import { HIDDEN_TILE } from "../rules/tiles";
import { tingData } from "../rules/waits";
import type { Asking } from "./asking";
import type { Piao } from "./piao";
import type { Round } from "./round";

const { PlayStatus } = MahjongLogic;

/** What lies before a seat, as the player on seat `viewer` may see it. */
export function cardsOf(table: Table, round: Round, seat: number, viewer: number): MjCards {
  const { cards, weaves } = round.seats[seat]!;
  const { score } = table.seat(seat + 1);
  return {
    id: seat + 1,
    cards: seat === viewer ? cards : cards.map(() => HIDDEN_TILE),
    out_cards: [...round.discards[seat]!],
    weaves,
    score,
    score_f: score,
  };
}

/** What helps a player to discard: the tiles that must stay, and what each of the others leaves to wait for. */
export function hintsOf(round: Round, seat: number) {
  const own = round.seats[seat]!;
  const free = discards(own, round.rules);
  return {
    lock_cards: [...new Set(own.cards)].filter((tile) => !free.includes(tile)),
    TingDatas: tingData(own, round.rules, round.openTo(seat)).filter(({ out_card }) =>
      free.includes(out_card),
    ),
  };
}

/** The wildcards of the round, as they are told. */
export function wildcardsOf({ rules }: Round): MjWildcards {
  const [freedom_lai_zi, fj] = rules.laizi;
  return { ...(freedom_lai_zi && { freedom_lai_zi }), ...(fj && { fj }) };
}

/** What a seat is offered, with the tiles that an opened gang has turned up. */
export const noticeFor = (asking: Asking, { turnedUp }: Round, seat: number): MjNotify => ({
  ...asking.notify(seat),
  ...(turnedUp.length > 0 && { kgCards: turnedUp }),
});

/** The room as a player finds it who comes back. */
export class View {
  constructor(
    private readonly table: Table,
    private readonly asking: Asking,
    private readonly piao: Piao,
  ) {}

  /** `dealt` is the last round that was dealt: its wildcards still hold for a result that is told again. */
  room(round: Round | null, dealt: Round | null, banker: number): MjRoomRecord {
    const { subType: mj_type, players: count } = this.table.options;
    const params = { ...this.table.options.params, ...(dealt && wildcardsOf(dealt)) };
    const shared = { count, mj_type, params, host_id: banker + 1 };
    if (!round) {
      const { isOpen, secondsLeft: left_time } = this.piao;
      const play_status = isOpen ? PlayStatus.MJ_PlayStatus_xia_pao : PlayStatus.MJ_PlayStatus_Init;
      return { ...shared, play_status, left_card_num: 0, cur_id: 0, left_time };
    }
    const isTurn = this.asking.mayDiscard(round.turn);
    return {
      ...shared,
      ...(round.rules.mustDeclare && { params: { ...params, declared_at: round.declaredAt } }),
      play_status: isTurn ? PlayStatus.MJ_PlayStatus_chu_pai : PlayStatus.MJ_PlayStatus_pass,
      left_card_num: round.wall.length,
      cur_id: round.turn + 1,
      left_time: this.table.asked(round.turn + 1)?.secondsLeft ?? 0,
      out_card_player: round.thrower === null ? 0 : round.thrower + 1,
    };
  }

  /** Who had declared in the last round is told with its result, until the players choose their stakes for the next one. */
  seat(round: Round | null, dealt: Round | null, seat: number, viewer: number): MjSeatRecord {
    const { score } = this.table.seat(seat + 1);
    const told = this.piao.isOpen ? null : dealt;
    const { declared, fixed } = told?.seats[seat] ?? {};
    const nothing = { id: seat + 1, cards: [], out_cards: [], weaves: [], score, score_f: score };
    const all = round ? cardsOf(this.table, round, seat, viewer) : nothing;
    const open = seat === viewer ? [] : (round?.openTiles[seat] ?? []);
    return {
      score_f: score,
      all_cards: { ...all, cards: all.cards.slice(open.length) },
      qs_hu_cards: open,
      qs_hu_typs: (round?.shownHands[seat] ?? []).map(({ action_id }) => action_id),
      is_ting: told?.rules.mustDeclare === true && (declared ?? fixed) === true,
    };
  }

  more(round: Round | null, viewer: number): MjOwnRecord {
    return {
      ...this.piao.seen(viewer),
      ...(round && { notify: noticeFor(this.asking, round, viewer) }),
      ...(round && this.asking.mayDiscard(viewer) && hintsOf(round, viewer)),
    };
  }
}
