import { nobodysTurn, type Turn, turnOf } from "#client/table/clocks";
import type { MjCards, MjNotify, MjRoomReply, MjTurn, MjWildcards } from "../messages";
import MahjongLogic from "../rules/mahjong-logic";
import type { MahjongRules } from "../rules/mahjong-rules";
import { isFour, type Weave } from "../rules/melds";
import { isOpened } from "../rules/seat";
import { HIDDEN_TILE } from "../rules/tiles";
import { mahjongRules } from "../rules/variants";
import type { TingData } from "../rules/waits";

const { PlayStatus } = MahjongLogic;

/** What lies before a player. */
export interface MjSeat {
  /** 255 for a tile that the player may not see */
  cards: readonly number[];
  discards: readonly number[];
  melds: readonly Weave[];
}

/** All that the player knows of a round. Chairs count from 1, and 0 is nobody. */
export interface MjState {
  /** "staking": the players choose what they stake on top (飘). */
  phase: "waiting" | "staking" | "playing" | "over";
  /** with the wildcard of this round */
  rules: MahjongRules;
  /** the player's own chair */
  own: number;
  /** by chair, the first one's first */
  seats: readonly MjSeat[];
  banker: number;
  /** how many tiles the wall still has */
  left: number;
  turn: Turn;
  /** The player may discard. */
  discards: boolean;
  /** own tiles that may not go now */
  locked: readonly number[];
  /** what each discard leaves to wait for */
  waits: readonly TingData[];
  /** what the player may do beside discarding */
  offer: MjNotify | null;
  /** the last offer that the player has answered (`action_flag`) */
  answered: number;
  /** what a stake is called here (飘, 铺) */
  stakeWord: string;
  /** what the player can stake now */
  stakes: readonly number[];
  /** what the players have staked, by chair, the first one's first; nothing for who hasn't chosen */
  staked: readonly (number | undefined)[];
  /** who has declared that their hand waits (报听), by chair */
  declared: readonly boolean[];
  /** the place of the player's own discard with which they have declared: it lies face down for them */
  covered: number | null;
  /** the hands that players have shown in this round without winning (`MahjongOperationType`), by chair */
  scored: readonly (readonly number[])[];
  /** whose discard was the last one; nobody's when it has been claimed */
  thrower: number;
  /** tiles that an opened gang has turned up */
  turnedUp: readonly number[];
  /** What others have just shown for a hand that scores without winning, by chair. The next turn hides it again. */
  shown: Readonly<Record<number, readonly number[]>>;
  /** who has won the round that is over, by chair */
  winners: readonly number[];
  /** Others think about showing what they were dealt. */
  othersThink: boolean;
}

export const NOTHING: MjSeat = { cards: [], discards: [], melds: [] };

/** Nobody has anything to do, until the next message says who. */
export const QUIET = {
  turn: nobodysTurn,
  discards: false,
  locked: [],
  waits: [],
  offer: null,
  stakes: [],
  turnedUp: [],
  shown: {},
  winners: [],
  othersThink: false,
} satisfies Partial<MjState>;

export const seatFrom = ({ cards, out_cards, weaves }: MjCards): MjSeat => ({
  cards,
  discards: out_cards,
  melds: weaves,
});

/** The player's own tiles. */
export const ownSeat = ({ seats, own }: MjState): MjSeat => seats[own - 1]!;

/** A hand with the tile that it must give: its last one stands apart. */
export const isWhole = ({ cards }: MjSeat): boolean => cards.length % 3 === 2;

/** A whole hand has drawn its last tile, unless it has just claimed one for a run or a peng. */
const hasDrawn = (seat: MjSeat, { thrower }: MjState): boolean => {
  const meld = seat.melds.at(-1);
  return isWhole(seat) && (thrower !== 0 || !meld || isFour(meld.weaveKind));
};

/** The tile that the player has drawn and not discarded yet. */
export function drawnTile(state: MjState): number | null {
  const own = ownSeat(state);
  return hasDrawn(own, state) ? own.cards.at(-1)! : null;
}

/** Everybody may know that this player's hand waits, until all hands lie open. */
export const showsWaiting = ({ phase, seats, declared }: MjState, chair: number): boolean =>
  phase === "playing" &&
  (declared[chair - 1]! || seats[chair - 1]!.melds.some(({ weaveKind }) => isOpened(weaveKind)));

/** What the players have staked, as the room's record tells it. */
function stakedFrom(told: unknown, players: number): MjState["staked"] {
  const known: { id: number; xia_pao: number }[] = typeof told === "string" ? JSON.parse(told) : [];
  return Array.from({ length: players }, (_, i) => known.find(({ id }) => id === i + 1)?.xia_pao);
}

/** The rules with the round's wildcards, as the deal or the room's record tells them. */
export function withWildcards(rules: MahjongRules, { freedom_lai_zi, fj }: MjWildcards): MahjongRules {
  const laizi = [freedom_lai_zi, fj].map(Number).filter(Boolean);
  return laizi.length > 0 ? { ...rules, laizi } : rules;
}

/** The round as the room's record tells it. */
export function readRoom(reply: MjRoomReply): MjState {
  const { roomInfo, selfInfo, othersInfo } = reply;
  const { play_status, host_id = 0, cur_id = 0, left_card_num = 0, left_time = 0 } = roomInfo;
  const { out_card_player: thrower = 0, sub_type, params } = roomInfo;
  const { notify, lock_cards = [], TingDatas = [], optlist = [], xia_pao_info } = reply;
  const records = [selfInfo, ...othersInfo];
  const own = selfInfo.index;
  const seats = Array.from({ length: roomInfo.count_limit }, (_, i): MjSeat => {
    const { all_cards, qs_hu_cards = [] } = records.find(({ index }) => index === i + 1) ?? {};
    if (!all_cards) return NOTHING;
    const seat = seatFrom(all_cards);
    return { ...seat, cards: [...seat.cards, ...qs_hu_cards.map(() => HIDDEN_TILE)] };
  });
  const before = {
    ...QUIET,
    rules: withWildcards(mahjongRules(sub_type, params), params),
    own,
    seats,
    answered: 0,
    thrower,
    shown: Object.fromEntries(
      records.flatMap(({ index, qs_hu_cards }) => (qs_hu_cards?.length ? [[index, qs_hu_cards]] : [])),
    ),
    stakeWord: params.dui_pu ? "铺" : "飘",
    staked: stakedFrom(xia_pao_info, seats.length),
    declared: seats.map((_, i) => records.some(({ index, is_ting }) => index === i + 1 && is_ting === true)),
    covered: params.declared_at?.[own - 1] ?? null,
    scored: seats.map((_, i) => records.find(({ index }) => index === i + 1)?.qs_hu_typs ?? []),
  };
  const state: MjState = { ...before, phase: "waiting", banker: 0, left: left_card_num };
  if (play_status === PlayStatus.MJ_PlayStatus_xia_pao)
    return staking({ ...state, phase: "staking", stakes: optlist, turn: timedTurn(own, left_time) });
  if (!seats.some(({ cards }) => cards.length > 0)) return state;

  const running: MjState = { ...state, phase: "playing", banker: host_id };
  if (play_status === PlayStatus.MJ_PlayStatus_chu_pai) {
    const turn = { id: cur_id, wait_time: left_time, lock_cards, TingDatas };
    return afterTurn(withOffer(running, notify), turn);
  }
  const othersThink = play_status === PlayStatus.MJ_PlayStatus_judge_qs_hu;
  const turn = isWhole(seats[cur_id - 1]!) ? turnOf([cur_id], 0) : nobodysTurn;
  return withOffer({ ...running, othersThink, turn }, notify);
}

/** Everybody chooses at once. The player sees their own time, and then for whom they wait. */
export function staking(state: MjState): MjState {
  const { own, stakes, staked, turn } = state;
  const others = staked.flatMap((points, i) => (points === undefined && i + 1 !== own ? [i + 1] : []));
  return { ...state, turn: { ...turn, chairs: stakes.length > 0 ? [own] : others } };
}

/** Who has run out of time still thinks: their clock stays, at 0. */
const timedTurn = (chair: number, left: number): Turn => turnOf([chair], left, Math.max(1, left));

/**
 * What a message offers the player. Whoever has something to choose is on turn. Messages that were on their way when the
 * player answered still carry the old offer.
 */
export function withOffer(state: MjState, notify: MjNotify | undefined): MjState {
  const seen = { ...state, turnedUp: notify?.kgCards ?? state.turnedUp };
  if (!notify?.actions.length || notify.action_flag <= state.answered) return { ...seen, offer: null };
  return { ...seen, offer: notify, turn: timedTurn(state.own, notify.wait_time), othersThink: false };
}

export const withSeat = (state: MjState, chair: number, seat: MjSeat): MjState => ({
  ...state,
  seats: state.seats.map((old, i) => (i + 1 === chair ? seat : old)),
});

/** Between the rounds. */
export const cleared = (state: MjState): MjState => ({
  ...state,
  ...QUIET,
  phase: "waiting",
  banker: 0,
  left: 0,
  thrower: 0,
  seats: state.seats.map(() => NOTHING),
  declared: state.seats.map(() => false),
  covered: null,
  scored: state.seats.map(() => []),
});

/** Somebody may discard. What the player was offered beside that still stands. */
export function afterTurn(state: MjState, { id, wait_time, lock_cards, TingDatas }: MjTurn): MjState {
  const isOwn = id === state.own;
  return {
    ...state,
    turn: timedTurn(id, wait_time),
    discards: isOwn,
    othersThink: false,
    locked: isOwn ? lock_cards : [],
    waits: isOwn ? TingDatas : [],
  };
}

/** The tiles of a seat as it holds them. */
export const handOf = (seat: MjSeat, state: MjState): readonly number[] =>
  inOrder(seat, state.rules, hasDrawn(seat, state));

/** Tiles in the order in which a hand holds them: wildcards first. A drawn one stands last. */
export function inOrder(
  seat: MjSeat,
  { laizi }: Pick<MahjongRules, "laizi">,
  hasDrawn = isWhole(seat),
): readonly number[] {
  const held = hasDrawn ? seat.cards.slice(0, -1) : [...seat.cards];
  const rank = (tile: number) => (laizi.includes(tile) ? tile - HIDDEN_TILE : tile);
  return [...held.sort((a, b) => rank(a) - rank(b)), ...seat.cards.slice(held.length)];
}
