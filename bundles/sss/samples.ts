/** Rounds for the gallery. */
import { seatWith } from "#client/table/fixtures";
import { GameTable } from "#client/table/game-table";
import type { Node } from "#engine";
import { noParams } from "#games/shared/options/table";
import { seeded, shuffled } from "#games/shared/random";
import type { SSSComparison, SSSRoomRecord, SSSSeatRecord } from "#games/sss/messages";
import { deckFor } from "#games/sss/rules/deck";
import { roomOf } from "#games/sss/rules/room";
import { scoresOf } from "#games/sss/rules/scoring";
import { recommend } from "#games/sss/rules/search";
import { SSSArranger } from "#games/sss/table/arranger";
import type { RoomRecord, RoomReply, SeatRecord } from "#protocol/bodies/rooms";
import { MainIDGame, RoomType, SSSSubGame } from "#protocol/const";

/**
 * Used twice: as the room's params in `roomWith` and through `roomOf` in `comparisonOf`, so the
 * points shown are worked out under the same options that the table is given.
 */
const PARAMS = {
  ...noParams,
  game_model: 1,
  lipai_time: 60,
  reward_score: 20,
  mvp_count: 3,
  is_mapai: 1,
  is_mapai1: 0x31,
};

/**
 * Each player gets 13 neighbouring cards of the shuffled deck: the second player has positions 13
 * to 25. The same players and seed give the same hands again, so `arranging` and `picking` can
 * show one and the same hand. Six players need a deck of at least 78 cards.
 */
const handsOf = (players: number, seed: number): number[][] => {
  const deck = shuffled(deckFor(players), seeded(seed));
  return Array.from({ length: players }, (_, i) => deck.slice(i * 13, (i + 1) * 13));
};

/**
 * Arranges every hand by the first recommendation and scores them against each other. Entries
 * stand in the order of the hands, so entry 0 belongs to chair 1.
 */
function comparisonOf(hands: readonly (readonly number[])[]): SSSComparison {
  const arranged = hands.map((hand) => recommend(hand)[0]!);
  const compare_data = scoresOf(arranged, roomOf(PARAMS)).map((score, i) => {
    const { rows, shots, isHomeRun, total } = score!;
    // The rows are taken by position, wei first and tou last, though the record below names them
    // the other way round.
    const [wei_score, zhong_score, tou_score] = rows;
    // A shot's target counts hands from 0, while `index` counts chairs from 1, hence the `+ 1`.
    return {
      group: arranged[i]!,
      tou_score,
      zhong_score,
      wei_score,
      mvp_score: 0,
      daqiang_player: shots.map(({ target, points }) => ({ index: target + 1, score: points })),
      is_quanleida: isHomeRun,
      total_score: total,
      zong_score: total,
    };
  });
  const user_score = compare_data.map(({ total_score }) => total_score);
  return { compare_data, user_score, mvp_counts: hands.map((_, i) => i % 3) };
}

/** The room as its first player sees it. */
function roomWith(
  players: number,
  roomInfo: Partial<RoomRecord & SSSRoomRecord>,
  self: Partial<SeatRecord & SSSSeatRecord>,
  more: (chair: number) => Partial<SeatRecord & SSSSeatRecord>,
): RoomReply<SSSRoomRecord, Partial<SSSSeatRecord>> {
  // `more` wins over the fixture's fields. It is asked for chair 1 too, where `self` then wins
  // over both.
  const seat = (index: number) => ({ ...seatWith(index), ...more(index) });
  return {
    roomInfo: {
      room_id: 226840,
      main_type: MainIDGame.GT_SSS,
      sub_type: SSSSubGame.SSS,
      base: 1,
      table_type: RoomType.srf,
      count_limit: players,
      cur_ju: 6,
      total_ju: 10,
      params: PARAMS,
      status: 3,
      room_status: 3,
      opt_time: 24,
      comparison: null,
      ...roomInfo,
    },
    selfInfo: { ...seat(1), ...self },
    othersInfo: Array.from({ length: players - 1 }, (_, i) => seat(i + 2)),
  };
}

/**
 * Takes the room first and the scene later, so that a sample can be prepared before there is a
 * node to build it on.
 */
const build = (room: RoomReply) => (node: Node) => node.need("", GameTable).build(room);

export const arranging = (players: number, seed: number, byHand = false) => {
  const hand = handsOf(players, seed)[0]!;
  const params = { ...PARAMS, is_shoudong: Number(byHand) };
  // By hand there are no recommended groups to start from, and `is_shoudong` becomes 1; otherwise
  // the recommendations come along.
  const self = { handcards: hand, hand_groups: byHand ? [] : recommend(hand), isLiPaied: false };
  const others = (chair: number) => ({ hasCards: true, isLiPaied: chair % 2 === 0 });
  return build(roomWith(players, { params }, self, others));
};

/** By hand, with one row filled. */
export const filling = (players: number, seed: number) => (node: Node) => {
  // The room has to be built first: the arranger has no hand to work on before that. Then its
  // handlers are called in turn, the pattern before the row.
  arranging(players, seed, true)(node);
  const arranger = node.need("arranger", SSSArranger);
  arranger.onPattern(null, "0");
  arranger.onRow(null, "2");
};

/** One card waits for the one to change places with. */
export const picking = (players: number, seed: number) => (node: Node) => {
  arranging(players, seed)(node);
  node.need("arranger", SSSArranger).onCard(null, "1 3");
};

/**
 * `user_score` starts at 0 and chairs at 1, so chair 1 reads entry 0. The first player needs
 * nothing in `self`, because `roomWith` asks `score` for chair 1 as well. Status 4 replaces the
 * default 3.
 */
export const compared = (players: number, seed: number) => {
  const comparison = comparisonOf(handsOf(players, seed));
  const score = (chair: number) => ({ score: comparison.user_score[chair - 1], hasCards: true });
  return build(roomWith(players, { status: 4, comparison }, {}, score));
};

/** Some have arranged, and the player with them. The match goes by the clock. */
export const waiting = (players: number, seed: number) => {
  const hand = handsOf(players, seed)[0]!;
  const self = { isLiPaied: true, out_cards_group: recommend(hand)[0]! };
  const timed = { total_ju: 0, game_time: 272 };
  // Chair 1 would count as not arranged here, but `self` overrides that. Of four players, 1 and 3
  // are done while 2 and 4 are not.
  return build(roomWith(players, timed, self, (chair) => ({ hasCards: true, isLiPaied: chair === 3 })));
};
