/** Rounds in the middle and at the end, for the gallery. */
import { FRIENDS_ROUND, seated, seatWith } from "#client/table/fixtures";
import { RoundSummary } from "#client/table/results/round-summary";
import type { Node } from "#engine";
import {
  NOBODY,
  type SdhGameState,
  type SdhResult,
  type SdhRoomRecord,
  type SdhSeatRecord,
  Status,
} from "#games/sandaha/messages";
import type { SdhParams } from "#games/sandaha/rules/params";
import { packOf, sdhRoom } from "#games/sandaha/rules/room";
import { cards } from "#games/sandaha/rules/testing";
import { variantOf } from "#games/sandaha/rules/variants";
import { SuitMark } from "#games/sandaha/table/panel";
import { rowsOf } from "#games/sandaha/table/result";
import { SDHGameTable } from "#games/sandaha/table/sdh-game-table";
import { readRoom } from "#games/sandaha/table/state";
import { keepView } from "#games/sandaha/table/views";
import { noParams } from "#games/shared/options/table";
import { RecorderPlace } from "#games/shared/poker/table/card-recorder";
import type { RoomReply } from "#protocol/bodies/rooms";
import { MainIDGame, RoomType, SDHSubGame } from "#protocol/const";

/**
 * 21 cards, the hand of one among four. With the bottom of 8 that makes 4 × 21 + 8 = 92, as many
 * as 3 × 28 + 8 among three.
 */
const HAND = "王 小 小 ♦7 ♥2 ♠K ♠9 ♠8 ♠8 ♥J ♥X ♥8 ♣A ♣A ♣K ♣K ♣J ♦J ♦8 ♦8 ♦6";
const BOTTOM = "♠2 ♥J ♥X ♥6 ♠9 ♣9 ♣8 ♣5";
/**
 * Eight cards again, as many as the bottom: what the banker has laid away in exchange.
 */
const BURIED = "♠Q ♠J ♠9 ♣9 ♣8 ♦Q ♦J ♦5";

/**
 * The state that the scenes start from: the player on chair 1 is asked for a bid. Bids fall here,
 * so with 50 standing the highest one still open is 45. Scenes replace whole fields of it. To
 * change a part of CALL_SCORE they have to spread the old one first, or the rest of it is lost.
 */
const asked: SdhGameState = {
  game_status: Status.BIDDING,
  game_config: {
    time_out_calling_score: 15,
    time_out_setting_trump_card: 20,
    time_out_putting_conceal_card: 30,
    time_out_bet: 10,
    time_out_out_card: 15,
    time_out_first_out_card: 20,
  },
  time_out: 12,
  call_score: [null, 60, 0, 50],
  CALL_SCORE: {
    last_call_user: NOBODY,
    last_call_score: 0,
    current_call_user: 1,
    call_score_max: 45,
    call_score_min: 5,
    enable_no_call: true,
    enable_jia_pai: true,
    jiao_fen_jia_pai_player: NOBODY,
  },
  current_call_score: 50,
  banker_user: NOBODY,
  bet_data: [],
  surrender_times: 0,
  shou_color: [null, null, null, null],
  color_laps: [[], [], [], []],
};

/**
 * Makes the server's reply for a table as seen from chair 1. Each argument is laid over defaults
 * and wins: more over the state of the bidding, own over the player's record with the usual hand,
 * and options over the room's params. These are shallow merges, so a nested object is replaced as
 * a whole.
 */
function room(
  more: Partial<SdhGameState>,
  own: SdhSeatRecord = {},
  sub_type: number = SDHSubGame.SDH,
  options: SdhParams = {},
): RoomReply<SdhRoomRecord, SdhSeatRecord> {
  // The variant decides how many sit at the table. With three, chair 4 falls away, and count_limit
  // follows.
  const { players } = variantOf(sub_type);
  const chairs = [1, 2, 3, 4].slice(0, players);
  // The first chair is the player's own and the rest are the others. The scores only have to
  // differ: -3, 0, 3 and 6.
  const [selfInfo, ...othersInfo] = chairs.map((chair) => seatWith(chair, { score: 3 * chair - 6 }));
  return {
    roomInfo: {
      room_id: 508_316,
      main_type: MainIDGame.GT_SAN_DA_HA,
      sub_type,
      table_type: RoomType.srf,
      count_limit: players,
      cur_ju: 2,
      total_ju: 8,
      base: 1,
      status: 3,
      room_status: 3,
      params: { ...noParams, Iswuzhu: 1, jiao_fen_jia_pai: 1, ...options },
      game_state_info: { ...asked, ...more },
    },
    selfInfo: { ...selfInfo!, hand_card_data: cards(HAND), ...own },
    othersInfo,
  };
}

/**
 * Hearts are trumps and chair 4 is the banker. A table of three has no such chair, so scenes there
 * have to name another banker after spreading this.
 */
const HEARTS = { trump_color: 2, banker_user: 4 };
/**
 * The plays stand in the order they were made, beginning with the leader: with leader 3, ♥J is
 * from chair 3 and ♥A from chair 4. The winner isn't worked out from the cards but has to be given
 * to match them. Unless told otherwise, it is the player's own turn.
 */
const trick = (played: readonly string[], leader: number, winner: number, next = 1) => ({
  round_num: 8,
  current_out_user: next,
  current_score: 50,
  multiple: -1,
  history: [],
  first_out_user: leader,
  turn_out_cards: played.map(cards),
  turn_winner: winner,
});

/**
 * Replaces the usual hand by another one and adds the bottom to the record.
 */
const own = (hand: string): SdhSeatRecord => ({ hand_card_data: cards(hand), conceal_card: cards(BOTTOM) });

/**
 * Gives back a function, as the table is there only once the gallery hands over its scene.
 */
const build = (reply: RoomReply) => (scene: Node) => scene.need("", SDHGameTable).build(reply);

/** The 28 cards of a hand among three. */
const LONG = `${HAND} ♠A ♠Q ♥K ♥9 ♣9 ♦A ♦9`;

/** With the card recorder in use. */
function counting(scene: Node): void {
  const color_laps = [[], [3], [], [4, 1]];
  const reply = room(
    { ...HEARTS, color_laps, game_status: Status.TRICKS, DISCARD: trick(["♥J", "♥A"], 3, 4) },
    own("王 ♦7 ♥2 ♥J ♥X ♥8 ♠K"),
  );
  // Spreads the reply and its roomInfo so that one more field can be set. The 1 is the player's
  // own chair.
  build({ ...reply, roomInfo: { ...reply.roomInfo, use_recorder: [1] } })(scene);
  const place = scene.need("GameCountCard", RecorderPlace);
  // Both nodes start switched off: the recorder with its button, and the content that slides in.
  // With only one of them on, no counts would be seen.
  place.node.active = place.content.active = true;
  // The first list is the whole pack and the second what the player has seen, here 29 cards. ♣A is
  // among them twice, so its count is two less than the pack holds.
  place.show(packOf(sdhRoom(SDHSubGame.SDH)), cards(`${HAND} ${BOTTOM}`));
}

/** Before the first round. */
const empty = room({}, {}, SDHSubGame.SDH, {
  no_shuffle_mode: 1,
  less_6: 1,
  DanjinShuangchu: 1,
  kandipai: 1,
  bao_fu_liu_shou: 1,
  wu_ji_dong_qing_guang: 1,
  liu_ji_dong_bi_cai: 1,
});
// Done afterwards, because room lays its argument over the state of the bidding and so can't leave
// the state out.
Object.assign(empty.roomInfo, { status: 0, room_status: 0, cur_ju: 0, game_state_info: undefined });
// room has dealt the usual hand, and before the first round there is none.
empty.selfInfo.hand_card_data = [];

/** Somebody is still missing, and may come to the other side of the table. */
const incomplete = { ...empty, othersInfo: empty.othersInfo.slice(0, 1) };

/** For gold the bottom can be seen before the bids. */
const peeking = (fill: (scene: Node) => void) => (scene: Node) => {
  // The table comes first and the node is switched on after it, so that the build doesn't have the
  // last word on it.
  fill(scene);
  scene.need("peek").active = true;
};

/**
 * Chair 1 has to follow a pair of trumps with a hand that holds none: no heart, no joker, no 7 and
 * no 2. Two scenes share this reply, one for the marks and one for the question.
 */
const outOfTrumps = room(
  {
    ...HEARTS,
    game_status: Status.TRICKS,
    DISCARD: trick(["♥J ♥J", "♥K ♥K", "♥Q ♥Q"], 2, 3),
    color_laps: [[4], [4], [4], []],
    shou_color: [null, 3, 255, null],
    banker_baofu: 12,
  },
  own("♠K ♠9 ♠8 ♠8 ♦J ♦8 ♦8 ♣J"),
  SDHSubGame.SDH,
  { bao_fu_liu_shou: 1 },
);

/**
 * Each entry is a function that fills the scene it gets. Tables of three use the long hand, and
 * its length has to fit what has been played: after ♥A ♥A the player holds 28 - 2 = 26 cards, and
 * after one trick of single cards 27. Whoever changes a trick should look at the hand beside it
 * too. Only counting and chongGuan make their reply when they are called; the other entries use
 * one made on loading.
 */
export const scenes = {
  counting,
  king: build(room({ call_score: [null, 60, 0] }, { hand_card_data: cards(LONG) }, SDHSubGame.S27K)),
  kingPeek: peeking(
    build(room({ call_score: [null, 60, 0] }, { hand_card_data: cards(LONG) }, SDHSubGame.S27K)),
  ),
  firstLead: build(
    room(
      { ...HEARTS, banker_user: 1, game_status: Status.TRICKS, DISCARD: trick([], 1, NOBODY) },
      { ...own(HAND), banker_conceal_card: cards(BURIED) },
    ),
  ),
  kingTrump: build(
    room(
      { game_status: Status.TRUMP, banker_user: 1, call_score: [60, 0, 0] },
      own(`${LONG} ${BOTTOM}`),
      SDHSubGame.S27K,
    ),
  ),
  kingTurn: build(
    room(
      { trump_color: 2, banker_user: 3, game_status: Status.TRICKS, DISCARD: trick(["♥Q ♥Q"], 3, 3) },
      own(LONG),
      SDHSubGame.S27K,
    ),
  ),
  kingTrick: build(
    room(
      {
        trump_color: 2,
        banker_user: 3,
        game_status: Status.TRICKS,
        DISCARD: trick(["♥Q ♥Q", "♥A ♥A"], 3, 1, 2),
      },
      { hand_card_data: cards(LONG).slice(0, -2) },
      SDHSubGame.S27K,
    ),
  ),
  kingLead: build(
    room(
      {
        trump_color: 2,
        banker_user: 1,
        game_status: Status.TRICKS,
        DISCARD: {
          ...trick([], 1, NOBODY),
          history: [{ cards: ["♥A", "♥Q", "♥J"].map(cards), winner: 1 }],
        },
      },
      { hand_card_data: cards(LONG).slice(0, -1), banker_conceal_card: cards(BURIED) },
      SDHSubGame.S27K,
    ),
  ),
  ghosts: build(
    room(
      {
        call_score: [null, 170, null, 0],
        CALL_SCORE: { ...asked.CALL_SCORE, call_score_max: 210, call_score_min: 180 },
        current_call_score: 170,
        kuai_zi: [1, 2, 1, 3],
      },
      {},
      SDHSubGame.ZZEQG,
    ),
  ),
  ghostTrump: build(
    room(
      { game_status: Status.TRUMP, banker_user: 1, current_call_score: 210 },
      own(`${HAND} ${BOTTOM}`),
      SDHSubGame.ZZEQG,
      { wu_si_se: 1 },
    ),
  ),
  ghostTurn: build(
    room(
      {
        trump_color: 5,
        banker_user: 4,
        current_call_score: 210,
        game_status: Status.TRICKS,
        kuai_zi: [1, 2, 1, 3],
        DISCARD: trick(["♥Q ♥Q"], 4, 4),
      },
      own("王 ♦7 ♥2 ♥J ♥X ♥8 ♠K ♠9 ♠8 ♠8 ♦J ♦8 ♦8 ♣J"),
      SDHSubGame.ZZEQG,
      { wu_si_se: 1 },
    ),
  ),
  nanxian: build(
    room({ CALL_SCORE: { ...asked.CALL_SCORE, call_score_max: 75 } }, {}, SDHSubGame.NANXIANMOLIUZI),
  ),
  bidding: build(room({})),
  peek: peeking(build(room({}))),
  raised: build(
    room(
      {
        CALL_SCORE: { ...asked.CALL_SCORE, enable_jia_pai: false, jiao_fen_jia_pai_player: 4 },
      },
      {},
      SDHSubGame.SDH,
      { qi_pai_bu_ke_jiao: 1 },
    ),
  ),
  trump: build(room({ game_status: Status.TRUMP, banker_user: 1 }, own(`${HAND} ${BOTTOM}`))),
  burying: build(
    room({ game_status: Status.BURYING, banker_user: 1, trump_color: 2 }, own(`${HAND} ${BOTTOM}`)),
  ),
  turn: build(
    room(
      { ...HEARTS, game_status: Status.TRICKS, DISCARD: trick(["♥Q ♥Q"], 4, 4) },
      own("王 ♦7 ♥2 ♥J ♥X ♥8 ♠K ♠9 ♠8 ♠8 ♦J ♦8 ♦8 ♣J"),
    ),
  ),
  trick: build(
    room(
      {
        ...HEARTS,
        game_status: Status.TRICKS,
        DISCARD: {
          ...trick(["♣K ♣K", "♣Q ♣J", "♣9 ♣6", "♥5 ♥5"], 1, 4, 2),
          history: [{ cards: ["♠K ♠K", "♠X ♠X", "♠5 ♠6", "♠J ♠5"].map(cards), winner: 1 }],
        },
      },
      { ...own("王 ♦7 ♥2 ♥J ♥X ♥8 ♠K ♠9 ♠8 ♠8 ♦J ♦8 ♦8 ♣J"), banker_conceal_card: cards(BURIED) },
    ),
  ),
  chongGuan: (scene: Node) => {
    // A plain table after the round; the marks don't come from this reply but are set on the
    // finished table below.
    build(
      room(
        { ...HEARTS, banker_user: 2, game_status: Status.OVER, call_score: [0, 60, 0] },
        {},
        SDHSubGame.S27K,
      ),
    )(scene);
    // The side tells which way a mark grows, and here also picks its words, so that the two can be
    // told apart. No suits are given: only the words and the seven cards are drawn.
    for (const [seat, from] of [
      [1, "right"],
      [0, "left"],
    ] as const)
      scene.need(`Side${seat}/said/suits`, SuitMark).show({
        words: from === "left" ? "冲1关" : "冲2关",
        suits: [],
        cards: cards("♠7 ♠7 ♥7 ♥7 ♣7 ♣7 ♦7"),
      });
  },
  waiting: build(empty),
  gathering: build(incomplete),
  waitingForGold: build({ ...empty, roomInfo: { ...empty.roomInfo, table_type: RoomType.gold } }),
  tractor: build(
    room(
      {
        ...HEARTS,
        game_status: Status.TRICKS,
        DISCARD: trick(["♣K ♣K ♣Q ♣Q ♣J ♣J", "♣9 ♣9 ♣8 ♣8 ♣6 ♣5", "♥X ♥X ♥9 ♥9 ♥8 ♥8"], 2, 2, 1),
      },
      { ...own("王 王 ♦7 ♥2 ♥J ♥J ♥X ♥8 ♠K ♠9 ♠8 ♠8 ♦J ♦8 ♦8"), banker_conceal_card: cards(BURIED) },
    ),
  ),
  suits: build(outOfTrumps),
  keep: (scene: Node) => {
    build(outOfTrumps)(scene);
    // Reads the same reply that the table was built from, so that the question fits the hand on
    // show.
    scene.need("", SDHGameTable).showTrumps(keepView(readRoom(outOfTrumps)));
  },
  vote: build(
    room(
      {
        ...HEARTS,
        game_status: Status.TRICKS,
        DISCARD: trick(["♣K"], 4, 4),
        vote: { agree_count: 1, total_count: 3, asked: [1, 2], timeout: 9 },
      },
      own("王 ♦7 ♥2 ♥J ♥X ♥8 ♠K ♠9 ♠8 ♠8 ♦J ♦8 ♦8 ♣J"),
    ),
  ),
};

/**
 * Makes a function that fills the dialog with one ending. The gains stand by seat, the player's
 * own first and the banker's last, and their number picks the variant unless one is named: three
 * mean S27K, otherwise SDH. more is laid over the result at the end, so a sheet can replace any of
 * its defaults, as king does with multiple.
 */
const result =
  (
    gains: readonly number[],
    conceal_multi: number,
    more: Partial<SdhResult> = {},
    subType: number = gains.length === 3 ? SDHSubGame.S27K : SDHSubGame.SDH,
    raiser = 0,
  ) =>
  (dialog: Node) => {
    // The bid has to suit the variant: where bids rise it is 180, elsewhere 50.
    const current_call_score = subType === SDHSubGame.ZZEQG ? 180 : 50;
    const told = room(
      { ...HEARTS, current_call_score, banker_user: gains.length, game_status: Status.OVER },
      {},
      subType,
      { kuai_zi_fen: 6 },
    );
    // The raiser is set on the state after it has been read, not in the reply; 0 is the default
    // and lost names chair 4.
    const state = { ...readRoom(told as Parameters<typeof readRoom>[0]), raiser };
    const rows = rowsOf(state, {
      end_type: 0,
      multiple: -3,
      user_score: gains,
      total_score: [9, 2, 4, -15],
      conceal_score: 5,
      conceal_multi,
      conceal_card: [],
      banker_conceal_card: cards(BURIED),
      caught: 125,
      is_game_over: 0,
      opt_time: 0,
      ...more,
    });
    const players = seated(gains.length);
    // The first seat with the highest gain. Equal gains go to the lower seat: 6, 6, 6, -18 gives
    // seat 0.
    const best = gains.indexOf(Math.max(...gains));
    // The verdict is the player's own and comes from seat 0 alone, where a gain of 0 counts as
    // lost. The mark for having won goes to the best seat, which may be somebody else.
    dialog.need("", RoundSummary).show({
      ...FRIENDS_ROUND,
      game: "三打哈",
      round: "第2局",
      verdict: gains[0]! > 0 ? "won" : "lost",
      rows: rows.map((row, i) => ({
        ...row,
        player: players[i]!,
        own: i === 0,
        won: i === best,
        bankrupt: false,
      })),
    });
  };

/**
 * The names lost and kept speak of the banker, who sits last: in lost the banker pays 18 and the
 * player's own verdict is won. The gains of each sheet add up to 0, as in 3 × 68 - 204.
 */
export const sheets = {
  lost: result([6, 6, 6, -18], 2, {}, SDHSubGame.SDH, 4),
  kept: result([-1200, -1200, -1200, 3600], 0),
  king: result([-3, -3, 6], 0, { multiple: 1, user_chong_score: [-2, -2, 4] }),
  ghosts: result([68, 68, 68, -204], 1, { multiple: -1, kuai_zi_fen: [-12, -12, -12, 36] }, SDHSubGame.ZZEQG),
};
