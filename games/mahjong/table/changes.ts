/*
 * Works out how the player's view of a round changes with each message. `after` looks up the
 * function for a message id in `CHANGES`, and that function builds a new state from the old one
 * and the body. Where a message brings an offer, it is laid on last, over a state that `QUIET` has
 * already reset. `afterOwnDiscard` and `afterAnswer` run ahead of the server, whose next messages
 * then replace or complete what they assumed.
 */
import { nobodysTurn, turnOf } from "#client/table/clocks";
import type { BodyOf } from "#protocol/bodies";
import { type MessageId, NetId } from "#protocol/const";
import { without } from "../../shared/cards";
import type {
  MjDeal,
  MjDiscard,
  MjDraw,
  MjNotify,
  MjOpenedGang,
  MjOperation,
  MjRoundResult,
} from "../messages";
import { MahjongOperationType as Op } from "../rules/operations";
import { STAKE_SECONDS } from "../rules/pace";
import { shownTogether } from "../rules/start-hands";
import { SHOWN_HANDS } from "./choices";
import {
  afterTurn,
  cleared,
  type MjState,
  ownSeat,
  QUIET,
  seatFrom,
  staking,
  withOffer,
  withSeat,
  withWildcards,
} from "./state";

/** The players choose their stakes. */
const afterStakes = (state: MjState, stakes: readonly number[]): MjState => ({
  ...cleared(state),
  phase: "staking",
  stakes,
  staked: state.seats.map(() => undefined),
  turn: turnOf([state.own], STAKE_SECONDS),
});

/**
 * The player's own stake empties the options, which takes the buttons away; the stake of another
 * seat leaves them. Ids count from 1, `staked` from 0.
 */
const afterStake = (state: MjState, { id, opt }: BodyOf<typeof NetId.S2C_MJ_XIA_PAO>): MjState =>
  staking({
    ...state,
    stakes: id === state.own ? [] : state.stakes,
    staked: state.staked.map((before, i) => (i + 1 === id ? opt : before)),
  });

function afterDeal(state: MjState, deal: MjDeal): MjState {
  const { host_id, cur_id, nof_left, selfCards, othersCards, notify } = deal;
  // Hands are matched to seats by id below, so their order doesn't matter, but each seat must have
  // one.
  const hands = [selfCards, ...othersCards];
  const dealt: MjState = {
    ...state,
    ...QUIET,
    phase: "playing",
    banker: host_id,
    left: nof_left,
    thrower: 0,
    declared: state.seats.map(() => false),
    covered: null,
    scored: state.seats.map(() => []),
    rules: withWildcards(state.rules, { ...deal }),
    seats: state.seats.map((_, i) => seatFrom(hands.find(({ id }) => id === i + 1)!)),
    turn: turnOf([cur_id], 0),
  };
  return withOffer(dealt, notify);
}

/** The player has discarded. The server has still to say so, with what it looks like then. */
export function afterOwnDiscard(state: MjState, tile: number): MjState {
  const { cards, discards, melds } = ownSeat(state);
  // The tile must be in the hand, as there is no fallback for one that isn't.
  const seat = { cards: without(cards, [tile])!, discards: [...discards, tile], melds };
  return { ...withSeat(state, state.own, seat), ...QUIET, thrower: state.own };
}

function afterDiscard(state: MjState, discard: MjDiscard): MjState {
  const { out_card_player, out_card_plyer_cards, notify } = discard;
  // The seat is replaced whole, so a tile that `afterOwnDiscard` has already moved isn't added a
  // second time.
  const seen = withSeat(state, out_card_player, seatFrom(out_card_plyer_cards));
  return withOffer({ ...seen, ...QUIET, thrower: out_card_player }, notify);
}

function afterDraw(state: MjState, { id, card, nof_left, notify }: MjDraw): MjState {
  const seat = state.seats[id - 1]!;
  // The new card goes to the end of the hand, unsorted.
  const drawn = withSeat(state, id, { ...seat, cards: [...seat.cards, card] });
  return withOffer({ ...drawn, ...QUIET, left: nof_left, turn: turnOf([id], 0) }, notify);
}

/** Somebody has done something with tiles: a meld, a declared wait, a hand that is only shown. */
function afterOperation(state: MjState, operation: MjOperation): MjState {
  const { id, operate_player_cards: cards, relevant_player_cards: from, huCards, notify } = operation;
  // Who shows a hand takes it back at the next turn; what stays hidden is told without those tiles.
  const done = huCards ? state : withSeat(state, id, seatFrom(cards));
  // Tiles are laid out just for other seats; the player's own stay in the hand.
  const tiles = huCards && id !== state.own ? shownTogether(state.shown[id] ?? [], huCards) : [];
  // Showing a hand keeps what other seats show and replaces this seat's entry. Any other operation
  // starts from nothing and so clears them all.
  const shown = { ...(huCards && state.shown), ...(tiles.length > 0 && { [id]: tiles }) };
  const seen = from ? withSeat(done, from.id, seatFrom(from)) : done;
  // `WIK_SPEC` makes the acting seat the thrower. Otherwise a tile taken from a seat leaves no
  // thrower, and without one the thrower stays.
  const thrower = operation.action === Op.WIK_SPEC ? id : from ? 0 : state.thrower;
  const declares = (chair: number) => operation.action === Op.WIK_TING_PAI && chair === id;
  const declared = state.declared.map((before, i) => before || declares(i + 1));
  const lying = ownSeat(seen).discards.length;
  // `covered` is the number of own discards lying there when the player declared. Declared at 5,
  // it is dropped if a claim brings the count back to 5; a claim that leaves 6 doesn't touch it.
  const isClaimed = from?.id === state.own && lying === state.covered;
  const covered = declares(state.own) ? lying : isClaimed ? null : state.covered;
  const scored = huCards
    ? state.scored.map((before, i) => (i + 1 === id ? [...before, operation.action] : before))
    : state.scored;
  // Showing a hand interrupts nobody, so turn and waiting stay as they were. Anything else gives
  // the turn to the acting seat.
  const { turn, othersThink } = huCards ? state : { turn: turnOf([id], 0), othersThink: false };
  return withOffer(
    { ...seen, ...QUIET, shown, turn, othersThink, thrower, declared, covered, scored },
    notify,
  );
}

const afterOpenedGang = (state: MjState, { id, nof_left, kgCards }: MjOpenedGang): MjState => ({
  ...state,
  ...QUIET,
  turn: turnOf([id], 0),
  left: nof_left,
  turnedUp: kgCards,
});

/** Something is offered by itself. */
const afterNotify = (state: MjState, notify: MjNotify): MjState => withOffer(state, notify);

/** Others think about showing what they were dealt, or have done so. */
const afterWait = (state: MjState, othersThink: boolean): MjState => ({ ...state, othersThink });

/** The player has answered, and the server will say what comes of it. */
export function afterAnswer(state: MjState): MjState {
  if (state.phase === "staking") return staking({ ...state, stakes: [] });
  // The flag of the offer just answered is kept in `answered`; with no offer open the earlier flag
  // stays.
  const { offer, discards, answered } = state;
  // A shown hand offered to a player who isn't to discard: after the answer, the others are taken
  // to be still thinking about theirs.
  const wasDealt = !discards && !!offer?.actions.some(({ action_id }) => action_id in SHOWN_HANDS);
  // Who still has to discard keeps the turn after answering.
  const turn = discards ? state.turn : nobodysTurn;
  return {
    ...state,
    offer: null,
    answered: offer?.action_flag ?? answered,
    turn,
    othersThink: wasDealt,
  };
}

/** The round is over: all hands lie open. */
const afterRound = (state: MjState, { players, banker_id }: MjRoundResult): MjState => ({
  ...state,
  ...QUIET,
  phase: "over",
  banker: banker_id,
  left: 0,
  thrower: 0,
  covered: null,
  winners: players.flatMap(({ id, typ }) => (typ.length > 0 ? [id] : [])),
  seats: state.seats.map((seat, i) => {
    // A seat without cards in the result keeps what it had.
    const cards = players.find(({ id }) => id === i + 1)?.all_cards;
    return cards ? seatFrom(cards) : seat;
  }),
});

/** What each message makes of a round. */
const CHANGES = {
  [NetId.S2C_MJ_XIA_PAO_NOTIFY]: (state, { optlist }) => afterStakes(state, optlist),
  [NetId.S2C_MJ_XIA_PAO]: afterStake,
  [NetId.S2C_MJ_GAME_START]: afterDeal,
  [NetId.S2C_MJ_OUT_CARD_NOTIFY]: afterTurn,
  [NetId.S2C_MJ_OUT_CARD]: afterDiscard,
  [NetId.S2C_MJ_DRAW_CARD]: afterDraw,
  [NetId.S2C_MJ_OPERATE_NOTIFY]: afterNotify,
  [NetId.S2C_MJ_OPERATE_RESULT]: afterOperation,
  [NetId.S2C_MJ_EXP_OPERATE]: afterOpenedGang,
  [NetId.S2C_MJ_WAIT]: (state, { switch: wait }) => afterWait(state, wait === 1),
  [NetId.S2C_MJ_HU]: afterRound,
} satisfies { [Id in MessageId]?: (state: MjState, body: BodyOf<Id>) => MjState };

/**
 * Derived from the table above, so a new row there also widens what `after` accepts.
 */
export type Told = keyof typeof CHANGES;

/** The round after a message. */
export const after = <Id extends Told>(state: MjState, id: Id, body: BodyOf<Id>): MjState =>
  (CHANGES[id] as (state: MjState, body: BodyOf<Id>) => MjState)(state, body);
