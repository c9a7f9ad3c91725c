import { turnOf } from "#client/table/clocks";
import { pointsOf } from "#games/shared/poker/cards";
import type { TablePoints } from "#games/shared/poker/messages";
import { afterDeal, afterResult, type Phase } from "#games/shared/poker/table/shedding-state";
import {
  clearedTricks,
  emptyTrickSeat,
  noPoints,
  readTricks,
  type TrickState,
} from "#games/shared/poker/table/trick-state";
import type { RoomReply } from "#protocol/bodies/rooms";
import {
  type BbtzAnswer,
  type BbtzDeal,
  type BbtzPoints,
  type BbtzQuestion,
  type BbtzResult,
  type BbtzRoomRecord,
  type BbtzSeatRecord,
  chairOf,
  seatOn,
} from "../messages";
import {
  askedIn,
  nothingSaid,
  type Opening,
  opened,
  QUESTIONS,
  type Said,
  BBTZGameTablestatus as Status,
} from "../rules/opening";
import { type BBTZOptions, type BbtzParams, handSizes, JOKER } from "../rules/room";

/** All that the player knows of a round. It begins with questions. */
export interface BbtzState extends TrickState {
  phase: Phase | "asking";
  room: BBTZOptions;
  opening: Opening;
  /** the joker has been played */
  isOutKing: boolean;
  /** with the cards that bring the points */
  points: TablePoints & { cards?: readonly number[] };
  taken: BbtzPoints;
}

const takenOf = ({
  banker_score = 0,
  banker_score_cards = [],
  xian_score = 0,
  xian_score_cards = [],
}: Partial<BbtzPoints>): BbtzPoints => ({ banker_score, banker_score_cards, xian_score, xian_score_cards });

const nothingTaken = takenOf({});

export type BbtzReply = RoomReply<BbtzRoomRecord, BbtzSeatRecord, BbtzParams> & {
  score_card_list?: readonly number[];
};

/** The round as the room's record tells it. */
export function readRoom(reply: BbtzReply): BbtzState {
  const { roomInfo, selfInfo, othersInfo, score_card_list = [] } = reply;
  const { status, bankerIndex = 0, bigKingIndex = 0, opt_time = 0, isOutKing = false } = roomInfo;
  const records = [selfInfo, ...othersInfo];
  const isPlaying = status === Status.OUT_CARD_START || status === Status.FOLLOW;
  const state: BbtzState = {
    ...readTricks(reply, isPlaying),
    room: roomInfo.params,
    banker: Math.max(0, bankerIndex),
    isOutKing,
    opening: {
      status,
      king: seatOn(bigKingIndex),
      banker: seatOn(bankerIndex),
      said: [1, 2, 3].map((chair) => saidOf(records.find(({ index }) => index === chair))),
    },
    points: trickPoints(score_card_list),
    taken: takenOf(roomInfo),
  };
  if (status >= Status.HAMMER && status <= Status.LEI_DAO)
    return { ...state, phase: "asking", turn: turnOf(askedIn(state.opening).map(chairOf), opt_time) };
  return !isPlaying && selfInfo.ready > 0 ? { ...state, ...clear(state) } : state;
}

const saidOf = (record: Partial<Said> = {}): Said => {
  const { isHammer, isShoot, isDouDao, isLeiDao } = { ...nothingSaid, ...record };
  return { isHammer, isShoot, isDouDao, isLeiDao };
};

/** What lies in the trick. Here the cards themselves are shown, not how many there are. */
const trickPoints = (cards: readonly number[] = []) => ({ ...noPoints, score: pointsOf(cards), cards });

/** Nothing is left of the last round. */
export const clear = (state: BbtzState) => ({
  ...clearedTricks(state),
  opening: opened(),
  isOutKing: false,
  taken: nothingTaken,
});

/** Somebody is asked something. The first question of a round finds an empty table. */
export function asked(state: BbtzState, question: BbtzQuestion): BbtzState {
  const { status, bigKingIndex, bankerIndex, opt_time } = question;
  const before = status === Status.HAMMER ? { ...state, ...clear(state) } : state;
  const opening = { ...before.opening, status, king: seatOn(bigKingIndex), banker: seatOn(bankerIndex) };
  const turn = turnOf(askedIn(opening).map(chairOf), opt_time);
  return { ...before, phase: "asking", opening, turn, banker: Math.max(0, bankerIndex) };
}

/** Somebody has answered: what was said stays, and the others are still waited for. */
export function answered({ opening, turn }: BbtzState, answer: BbtzAnswer) {
  const { index, status } = answer;
  const { field } = QUESTIONS.find((question) => question.status === status)!;
  const said = opening.said.map((before, i) =>
    i + 1 === index ? { ...before, [field]: answer[field] } : before,
  );
  const chairs = turn.chairs.filter((chair) => chair !== index);
  return { opening: { ...opening, said }, turn: { ...turn, chairs } };
}

/** The cards are dealt. 锤 was said before that. */
export function dealt(state: BbtzState, { cur_ju, cards }: BbtzDeal): BbtzState {
  const { said, status } = state.opening;
  const opening = opened(Status.DEAL);
  return {
    ...state,
    ...clear(state),
    ...afterDeal(state, emptyTrickSeat, cards, handSizes(cur_ju)),
    phase: "asking",
    opening: status === Status.HAMMER ? { ...opening, said } : opening,
  };
}

/** Somebody is to play: all questions are answered. */
export const playing = ({ opening }: BbtzState) => ({
  phase: "playing" as const,
  opening: { ...opening, status: Status.OUT_CARD_START },
});

/** Cards were played. */
export const withPlay = (
  { isOutKing }: BbtzState,
  cards: readonly number[] = [],
  scoring: readonly number[] = [],
) => ({ isOutKing: isOutKing || cards.includes(JOKER), points: trickPoints(scoring) });

export const withTaken = (points: BbtzPoints) => ({ taken: takenOf(points) });

/** The round is over: what both sides have together, and what was left in the hands. */
export function settled(state: BbtzState, result: BbtzResult) {
  const { player_info, user_leftCards, bankerIndex, bigKingIndex, banker_info, xian_info } = result;
  const over = afterResult(state, user_leftCards);
  return {
    ...over,
    banker: Math.max(0, bankerIndex),
    isOutKing: false,
    points: noPoints,
    seats: over.seats.map((seat) => ({ ...seat, place: 0 })),
    opening: {
      status: Status.OVER,
      king: seatOn(bigKingIndex),
      banker: seatOn(bankerIndex),
      said: player_info.map(saidOf),
    },
    taken: takenOf({ banker_score: banker_info?.score, xian_score: xian_info?.score }),
  };
}
