import { nobodysTurn, type Turn, turnOf } from "#client/table/clocks";
import type { BodyOf } from "#protocol/bodies";
import type { NetId } from "#protocol/const";
import { INVALID_CARD } from "../cards";
import type { ZipaiCardGroup } from "../groups";
import type { Waits } from "../hu";
import type { ZipaiLaidCards, ZipaiOffer, ZipaiResult, ZipaiTurn } from "../messages";

/** What the player sees of a seat. */
export interface ZipaiSeatState {
  /** The cards in the hand, where the player may see them: their own, and everybody's in a replay or after the round. */
  hand: readonly number[];
  melds: readonly ZipaiCardGroup[];
  /** of the melds */
  xi: number;
  /** the cards that nobody wanted */
  row: readonly number[];
  /** can't chi or peng any more */
  isDead: boolean;
}

/** A card that somebody has played or turned up, before anybody has taken it or let it go. */
export interface MiddleCard {
  card: number;
  /** the chair that has brought it */
  by: number;
  from: "played" | "drawn";
}

/** All that the player knows of a round. Chairs count from 1, and 0 is nobody. */
export interface ZipaiState {
  isPlaying: boolean;
  /** Its cards still lie on the table. */
  isOver: boolean;
  /** the player's own chair */
  own: number;
  /** by chair, the first one's first */
  seats: readonly ZipaiSeatState[];
  banker: number;
  /** sits out this round */
  resting: number;
  /** how many cards can still be drawn */
  left: number;
  middle: MiddleCard | null;
  /** what the player may do with it */
  offer: ZipaiOffer | null;
  /** The player has to play a card; what the server says about each. */
  play: ZipaiTurn | null;
  /** the card that the player has just played, until the server has confirmed it */
  sent: number | null;
  /** the cards that complete the player's hand, with their hu-xi */
  waits: Waits;
  /** whoever has played the card that somebody has won with, or 0 */
  feeder: number;
  turn: Turn;
}

export const EMPTY: ZipaiSeatState = { hand: [], melds: [], xi: 0, row: [], isDead: false };
export const NOTHING_ASKED = { offer: null, play: null, sent: null } as const;
export const ownSeat = ({ seats, own }: ZipaiState): ZipaiSeatState => seats[own - 1]!;

/** It's up to the player to play a card. */
export const mayPlay = ({ play, sent }: ZipaiState): boolean => play !== null && sent === null;

/** The hand without these cards, as far as it has them: others' hands are hidden. */
function taken(hand: readonly number[], cards: readonly number[]): number[] {
  const gone = [...cards];
  return hand.filter((card) => {
    const at = gone.indexOf(card);
    if (at >= 0) gone.splice(at, 1);
    return at < 0;
  });
}

function changed(
  { seats }: ZipaiState,
  chair: number,
  change: (seat: ZipaiSeatState) => Partial<ZipaiSeatState>,
): readonly ZipaiSeatState[] {
  return seats.map((seat, i) => (i + 1 === chair ? { ...seat, ...change(seat) } : seat));
}

/** While others may think about the card in the middle: a drawn one is its drawer's first. */
export const turnAround = (middle: MiddleCard | null): Turn =>
  middle?.from === "drawn" ? turnOf([middle.by], 0) : nobodysTurn;

/** Nothing is left of the last round. */
export const cleared = (state: ZipaiState): ZipaiState => ({
  ...state,
  ...NOTHING_ASKED,
  isPlaying: false,
  isOver: false,
  middle: null,
  waits: {},
  turn: nobodysTurn,
  left: 0,
  seats: state.seats.map(() => EMPTY),
  resting: 0,
  feeder: 0,
});

export const afterStart = (
  state: ZipaiState,
  { host_id, shouxing_index }: BodyOf<typeof NetId.S2C_PHZ_GAME_START>,
): ZipaiState => ({ ...cleared(state), banker: host_id, resting: shouxing_index });

/** The player has their own cards. */
export const afterDeal = (
  state: ZipaiState,
  hand: readonly number[],
  left: number,
  waits: Waits = {},
): ZipaiState => ({
  ...state,
  isPlaying: true,
  left,
  waits,
  seats: changed(state, state.own, () => ({ hand })),
});

/** The banker's extra card goes to their hand. Only the player's own is known. */
export const afterHostCard = (state: ZipaiState, chair: number, card: number, left: number): ZipaiState => ({
  ...state,
  left,
  seats: changed(state, chair, ({ hand }) => ({ hand: chair === state.own ? [...hand, card] : hand })),
});

/** Somebody has laid cards down. `drawn` are those that they got for them. */
const afterLaying = (state: ZipaiState, laid: ZipaiLaidCards, drawn: readonly number[] = []): ZipaiState => ({
  ...state,
  seats: changed(state, laid.index, ({ hand }) => ({
    hand: hand.length ? taken([...hand, ...drawn], laid.tmp_dels) : hand,
    melds: laid.groups,
    xi: laid.out_xi,
    row: laid.outcards,
  })),
});

/** Groups are laid down before anybody plays. */
export function afterOpening(
  state: ZipaiState,
  { all_player_cards, bu_cards_list, left_num }: BodyOf<typeof NetId.S2C_PHZ_UPDATA_POINTS>,
): ZipaiState {
  const laid = all_player_cards.reduce(
    (before, cards) => afterLaying(before, cards, bu_cards_list[cards.index - 1]),
    state,
  );
  const { ting_cards = state.waits } = all_player_cards.find(({ index }) => index === state.own) ?? {};
  return { ...laid, left: left_num, waits: ting_cards };
}

/** Somebody has to play a card. */
export function afterTurn(state: ZipaiState, turn: ZipaiTurn): ZipaiState {
  return {
    ...state,
    ...NOTHING_ASKED,
    middle: null,
    play: turn.id === state.own ? turn : null,
    turn: turnOf([turn.id], turn.opt_time),
  };
}

/** The player plays a card, before the server has said so. */
export function afterSending(state: ZipaiState, card: number): ZipaiState {
  const { own, play } = state;
  const played = afterCard(state, { id: own, relevant_card: card });
  return { ...played, play, sent: card, waits: play?.out_ting_cards?.[card] ?? {} };
}

/** The server didn't take the card: it comes back, and the player is to play another one. */
export function afterRefusal(state: ZipaiState): ZipaiState {
  const { sent, own, play } = state;
  if (sent === null) return state;
  return {
    ...state,
    sent: null,
    middle: null,
    seats: changed(state, own, ({ hand }) => ({ hand: [...hand, sent] })),
    turn: play ? turnOf([own], play.opt_time) : nobodysTurn,
  };
}

/** Somebody has played a card. The player's own may have gone already, or the server has played another one for them. */
export function afterCard(
  before: ZipaiState,
  { id = 0, relevant_card: card = 0, ting_cards }: BodyOf<typeof NetId.S2C_PHZ_OUT_CARD>,
): ZipaiState {
  const isOwn = id === before.own;
  const isKnown = isOwn && before.sent === card;
  const state = isOwn && !isKnown ? afterRefusal(before) : before;
  return {
    ...state,
    ...NOTHING_ASKED,
    middle: { card, by: id, from: "played" },
    turn: nobodysTurn,
    seats: isKnown ? state.seats : changed(state, id, ({ hand }) => ({ hand: taken(hand, [card]) })),
    waits: isOwn ? (ting_cards ?? {}) : state.waits,
  };
}

/** A seat has turned up the next card of the deck. */
export const afterDraw = (
  state: ZipaiState,
  { id, relevant_card: card, left_num }: BodyOf<typeof NetId.S2C_PHZ_DRAW_CARD>,
): ZipaiState => ({
  ...state,
  ...NOTHING_ASKED,
  left: left_num,
  middle: { card, by: id, from: "drawn" },
  turn: turnOf([id], 0),
});

/** The player may take the card in the middle, or may no longer. */
export function afterOffer(state: ZipaiState, offer: ZipaiOffer): ZipaiState {
  const isOpen = offer.actions.length > 0;
  return {
    ...state,
    offer: isOpen ? offer : null,
    turn: isOpen ? turnOf([state.own], offer.opt_time) : turnAround(state.middle),
  };
}

/** Somebody has taken the card in the middle. */
export function afterCall(
  state: ZipaiState,
  { id, operate_player_cards: cards }: BodyOf<typeof NetId.S2C_PHZ_OPERATE_RESULT>,
): ZipaiState {
  return {
    ...afterLaying(state, cards),
    ...NOTHING_ASKED,
    middle: null,
    turn: nobodysTurn,
    waits: id === state.own ? (cards.ting_cards ?? {}) : state.waits,
  };
}

/** Nobody wanted the card. */
export const afterDiscard = (
  state: ZipaiState,
  { id, outcards }: BodyOf<typeof NetId.S2C_PHZ_DISCARD_CARD>,
): ZipaiState => ({
  ...state,
  ...NOTHING_ASKED,
  middle: null,
  turn: nobodysTurn,
  seats: changed(state, id, () => ({ row: outcards })),
});

export const afterDeath = (state: ZipaiState, chair: number): ZipaiState => ({
  ...state,
  seats: changed(state, chair, () => ({ isDead: true })),
});

/** Nobody can do anything any more. */
const over = (state: ZipaiState): ZipaiState => ({
  ...state,
  ...NOTHING_ASKED,
  isOver: true,
  waits: {},
  feeder: 0,
  turn: nobodysTurn,
});

/** The same after a win. The card that has won is still in the middle. */
export const won = (state: ZipaiState): ZipaiState => ({
  ...over(state),
  feeder: state.middle?.from === "played" ? state.middle.by : 0,
});

/** Hands and melds are laid open for everybody. A winner's last card lies in the middle and not with them. */
export const afterEnd = (
  state: ZipaiState,
  { id, result }: Pick<ZipaiResult, "id" | "result">,
): ZipaiState => ({
  ...(id ? won(state) : over(state)),
  seats: state.seats.map((seat, i) => {
    const player = result.find(({ index }) => index === i + 1);
    if (!player) return seat;
    const melds = seat.melds.map((meld, place) => {
      const open = player.allcards.groups[place]?.cards ?? [];
      return { ...meld, cards: meld.cards.map((card, row) => (card === INVALID_CARD ? open[row]! : card)) };
    });
    return { ...seat, hand: player.hand, melds };
  }),
});

/** How many copies of a card the player hasn't seen yet. */
export function unseen({ seats, middle }: ZipaiState, card: number): number {
  const seen = seats.flatMap(({ hand, melds, row }) => [
    ...hand,
    ...melds.flatMap(({ cards }) => cards),
    ...row,
  ]);
  const count = [...seen, middle?.card].filter((other) => other === card).length;
  return Math.max(0, 4 - count);
}
