import { nobodysTurn, turnOf } from "#client/table/clocks";
import type { RoomReply } from "#protocol/bodies/rooms";
import { NetId } from "#protocol/const";
import type { ZipaiOffer, ZipaiRoomRecord, ZipaiSeatRecord, ZipaiTurn } from "../messages";
import {
  afterOffer,
  afterTurn,
  cleared,
  EMPTY,
  type MiddleCard,
  NOTHING_ASKED,
  turnAround,
  won,
  type ZipaiState,
} from "./state";

/** `last_card_type` of a card that was played from a hand. */
const PLAYED = 1;
/** `status` of a room that waits for players, or for the next round. */
const WAITING = 2;

/** The round as the room's record tells it. */
export function readRoom({ roomInfo, selfInfo, othersInfo }: RoomReply): ZipaiState {
  const { status, host_id, shouxing_index, left_num, cur_id, opt_time, count_limit } =
    roomInfo as ZipaiRoomRecord;
  const records = [selfInfo, ...othersInfo] as readonly ZipaiSeatRecord[];
  const { index: own, allcards, lastpacket } = records[0]!;
  const bringer = records.find((record) => record.allcards?.last_card);
  const middle: MiddleCard | null = bringer
    ? {
        card: bringer.allcards!.last_card,
        by: bringer.index,
        from: bringer.allcards!.last_card_type === PLAYED ? "played" : "drawn",
      }
    : null;
  const state: ZipaiState = {
    isPlaying: !!allcards,
    isOver: false,
    own,
    banker: host_id ?? 0,
    resting: shouxing_index ?? 0,
    left: left_num ?? 0,
    seats: Array.from({ length: count_limit }, (_, i) => {
      const record = records.find(({ index }) => index === i + 1);
      if (!record?.allcards) return EMPTY;
      const { cards, groups, out_xi, outcards } = record.allcards;
      return { hand: cards, melds: groups, xi: out_xi, row: outcards, isDead: record.is_si_shou === 1 };
    }),
    ...NOTHING_ASKED,
    middle,
    waits: allcards?.ting_cards ?? {},
    feeder: 0,
    turn: nobodysTurn,
  };
  if (!allcards) return state;
  // The round is over. Whoever is ready for the next one has cleared the table.
  if (status <= WAITING) return selfInfo.ready > 0 ? cleared(state) : won(state);
  if (lastpacket?.cmd === NetId.S2C_PHZ_OPERATE_NOTIFY) return afterOffer(state, lastpacket as ZipaiOffer);
  if (lastpacket?.cmd === NetId.S2C_PHZ_OUT_CARD_NOTIFY) return afterTurn(state, lastpacket as ZipaiTurn);
  if (!middle) return { ...state, turn: cur_id ? turnOf([cur_id], opt_time) : nobodysTurn };
  return { ...state, turn: turnAround(middle) };
}
