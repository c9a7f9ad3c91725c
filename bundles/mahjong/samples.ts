/** Rounds in the middle and at the end, for the gallery. */
import { UserConfig } from "#client/config/user-config";
import { FRIENDS_ROUND, seated, seatWith } from "#client/table/fixtures";
import { RoundSummary } from "#client/table/results/round-summary";
import type { Node } from "#engine";
import type {
  MjCards,
  MjOwnRecord,
  MjRoomRecord,
  MjRoundResult,
  MjSeatRecord,
} from "#games/mahjong/messages";
import { MahjongOperationType as Op } from "#games/mahjong/rules/operations";
import type { MahjongParams } from "#games/mahjong/rules/params";
import { melds, tiles } from "#games/mahjong/rules/testing";
import { HIDDEN_TILE } from "#games/mahjong/rules/tiles";
import { mahjongRules, stakesOf } from "#games/mahjong/rules/variants";
import { MjCalls } from "#games/mahjong/table/calls";
import { MjDice } from "#games/mahjong/table/dice";
import { MjShownTiles } from "#games/mahjong/table/drawings";
import { MahjongTable } from "#games/mahjong/table/mahjong-table";
import { type MjRow, roundRows } from "#games/mahjong/table/result";
import { MjRound } from "#games/mahjong/table/round";
import { noParams } from "#games/shared/options/table";
import type { RoomReply } from "#protocol/bodies/rooms";
import { MahjongSubGame, MainIDGame, RoomType } from "#protocol/const";

/**
 * Twenty-five tiles. `table` takes the first `discards` of them and so can't give more than that,
 * while `longest` goes round and has this length written into its index: add a tile here and the
 * 25 there must follow.
 */
const THROWN = "w19 b91 HZ t19 w28 b28 t82 w37 b37 t73 w46 b46 t64";

/**
 * Room and seat records are partial, so a sample may name just the fields it is about. `more`
 * reaches `table` as a plain `object`, though, so the compiler doesn't check the names in it.
 */
type Sample = RoomReply<Partial<MjRoomRecord>, Partial<MjSeatRecord>, MahjongParams> & Partial<MjOwnRecord>;

/** Four players have discarded long, and three have melds. `more` is told beside the room. */
function table(hand: string, discards: number, more: object = {}): Sample {
  // Discards are cut from the same list for each player, so the rows look alike. A weave is given
  // as a kind of meld and its tile, as in "WIK_PENG w5", and `melds` turns it into a record.
  const cards = (id: number, own: readonly number[], ...weaves: string[]): MjCards => ({
    id,
    cards: own,
    out_cards: tiles(THROWN).slice(0, discards),
    weaves: melds(...weaves),
    score: 0,
    score_f: 0,
  });
  const hidden = (count: number) => new Array<number>(count).fill(HIDDEN_TILE);
  const own = tiles(hand);
  // A meld stands for three tiles of a hand of thirteen, even a gang of four: 7 + 2×3, 10 + 3 and
  // 4 + 3×3 all make 13. The player's own ten tiles get a meld to fill them up, while fourteen,
  // with the drawn tile, get none.
  const seats = [
    cards(1, own, ...(own.length < 13 ? ["WIK_PENG w5"] : [])),
    cards(2, hidden(7), "WIK_GANG_MING b5", "WIK_GANG_AN t5"),
    cards(3, hidden(10), "WIK_PENG b3"),
    cards(4, hidden(4), "WIK_PENG t3", "WIK_GANG_PENG w8", "WIK_LEFT t4"),
  ].map((all_cards) => ({ ...seatWith(all_cards.id), all_cards }));
  // Chair 1 is the one who looks at the table; the others follow in the order of their chairs.
  const [selfInfo, ...othersInfo] = seats;
  return {
    roomInfo: {
      room_id: 471_902,
      main_type: MainIDGame.GT_MA_JIANG,
      sub_type: MahjongSubGame.HZMJ,
      table_type: RoomType.srf,
      count_limit: 4,
      cur_ju: 1,
      total_ju: 8,
      base: 1,
      status: 3,
      room_status: 3,
      params: { ...noParams, can_dian_pao: 1, ma: 2 },
      play_status: 4,
      host_id: 2,
      cur_id: 1,
      left_card_num: 31,
      left_time: 12,
      out_card_player: 4,
    },
    selfInfo: selfInfo!,
    othersInfo,
    ...more,
  };
}

/**
 * Takes the room first and the scene later, so that a sample can be prepared before there is a
 * scene to show it in.
 */
const build = (room: RoomReply) => (scene: Node) => scene.need("", MahjongTable).build(room);

/** The longest round: four gangs before everybody, and as many discards as the wall can give. */
function longest(players: number, discards: number): Sample {
  // Wanted for its room and seats alone: the tiles in `all_cards` are replaced below.
  const { roomInfo, selfInfo, othersInfo, ...more } = table("w77", 0);
  const four = melds("WIK_GANG_MING b5", "WIK_GANG_AN t5", "WIK_GANG_PENG w8", "WIK_GANG_MING t3");
  // Goes round the list when it runs out: 55 discards are the 25 tiles twice and then the first
  // five again.
  const thrown = Array.from({ length: discards }, (_, i) => tiles(THROWN)[i % 25]!);
  // `slice` leaves out the chairs a smaller table doesn't have: for two players, 1 and 2 remain.
  // Four gangs stand for twelve tiles, so the player with two more has 14 and is to discard, while
  // the others have 13.
  const [self, ...others] = [selfInfo, ...othersInfo].slice(0, players).map((record, i) => {
    const cards = i === 0 ? tiles("w77") : [HIDDEN_TILE];
    const all_cards = { id: i + 1, cards, out_cards: thrown, weaves: four, score: 0, score_f: 0 };
    return { ...record, all_cards, is_ting: true };
  });
  // Chairs 1 to 4 are told with 0 to 3, even when fewer players sit there. The reply carries this
  // as JSON text, not as a list.
  const told = [1, 2, 3, 4].map((id) => ({ id, xia_pao: id - 1 }));
  return {
    roomInfo: { ...roomInfo, count_limit: players },
    selfInfo: self!,
    othersInfo: others,
    ...more,
    xia_pao_info: JSON.stringify(told),
  };
}

/** The same from above. */
const fromAbove = (show: (scene: Node) => void) => (scene: Node) => {
  const config = UserConfig.getConfig();
  config.twoDMode = true;
  show(scene);
  // The setting is back at false as soon as `show` returns, so the view from above is there only
  // for what reads it during that call.
  config.twoDMode = false;
};

/**
 * Kinds are given by name, which the compiler checks against `Op`, and become ids here. They share
 * one `relevant_card`.
 */
const offer = (...kinds: (keyof typeof Op)[]) => ({
  wait_time: 9,
  action_flag: 1,
  actions: kinds.map((kind) => ({ action_id: Op[kind], relevant_card: 5 })),
});

/**
 * `won` lists chairs; without any, nobody wins. One winner's 42 balances three times -14. From two
 * winners on, `dian_pao` is chair 4, so a caller that lets 4 win has to replace it, as `shown`
 * does. A winner holds eleven tiles and the others ten, each beside one meld: 14 and 13.
 */
const result = (...won: number[]): MjRoundResult => ({
  cur_ju: 1,
  hu_reason: 1,
  hu_card: 21,
  dian_pao: won.length > 1 ? 4 : 0,
  niao_cards: [-5, 3],
  banker_id: 1,
  result_stat: 0,
  players: [1, 2, 3, 4].map((id) => ({
    id,
    typ: won.includes(id) ? [4] : [],
    hu_card_count: 0,
    dian_gang_count: 0,
    jie_gang_count: 0,
    score: won.includes(id) ? 42 : -14,
    score_f: 0,
    total_score: 42,
    total_score_f: 0,
    an_gang_count: id === 3 ? 1 : 0,
    peng_gang_count: 0,
    all_cards: {
      id,
      out_cards: tiles(THROWN),
      score: 0,
      score_f: 0,
      cards: tiles(won.includes(id) ? "b1222334678 b5" : "w1124679 b14 t1"),
      weaves: melds(id === 3 ? "WIK_GANG_AN t5" : "WIK_PENG w3"),
    },
    params: JSON.stringify({ score_info: won.includes(id) ? "七小对 自摸" : "" }),
  })),
});

const ends =
  (...won: number[]) =>
  (scene: Node) => {
    const room = table("w234 b22 t456 w77", 12);
    build(room)(scene);
    // Comes after `build`, which fills the chairs that the result speaks of. `void` drops what
    // comes back, so the sample returns without waiting for the end to be played out.
    void scene
      .need("", MahjongTable)
      .part(MjRound)
      .netHu(result(...won));
  };

const subType = MahjongSubGame.HZMJ;
/**
 * Chairs count from 1 and seats from 0. Plain subtraction is enough because the samples look from
 * chair 1, which makes it seat 0.
 */
const seatOf = (chair: number) => chair - 1;
const terms = { seatOf, rules: mahjongRules(subType), stakes: stakesOf(subType), unit: "番" };

/** `forGold`: the winner has taken all that the others had. */
const showRows = (node: Node, told: readonly MjRow[], forGold = false) => {
  const players = seated(told.length);
  // The first row counts as the player's own, so `told` has to begin with it. `won` may be
  // undefined in a row and becomes a plain boolean here. For gold, winners are capped and all
  // others bankrupt.
  const rows = told.map((row, i) => ({
    ...row,
    player: players[i]!,
    own: i === 0,
    won: row.won === true,
    bankrupt: forGold && !row.won,
    capped: forGold && row.won === true,
  }));
  // The verdict asks first whether anybody has won, which also covers an empty list, and only then
  // looks at the first row.
  node.need("", RoundSummary).show({
    ...FRIENDS_ROUND,
    game: "红中麻将",
    round: "第1局",
    verdict: rows.every(({ won }) => !won) ? "nobody" : rows[0]!.won ? "won" : "lost",
    forGold,
    rows,
  });
};

const view =
  (won: readonly number[], count = 4) =>
  (node: Node) => {
    // All four are reckoned before the list is cut, so a sheet for two shows two rows from a round
    // of four. The winner must be among those kept, or the verdict becomes "nobody".
    showRows(node, roundRows(result(...won), terms).slice(0, count));
  };

/** Hands were shown, and birds counted round the table: the banker has won, and the third player pays most. */
const shown = (node: Node) => {
  // The spread comes first, so the new fields replace those from `result`. Chairs 1 and 2 have
  // three kinds each, with one kind twice.
  const players = result(1, 4).players.map((player) => ({
    ...player,
    score: -25_000,
    qs_hu_typs: player.id < 3 ? [Op.WIK_SI_XI, Op.WIK_SI_XI, Op.WIK_YI_ZHI_HUA] : [],
  }));
  // `result` puts chair 4 into `dian_pao` when two have won, but 4 is a winner here, so chair 3
  // takes its place.
  const told = { ...result(1, 4), dian_pao: 3, players, niao_cards: [-3, -19, -1] };
  const changsha = MahjongSubGame.CSMJ;
  // Hides the outer `terms` within this sample: rules and stakes must both come from the same
  // variant as the shown kinds.
  const terms = {
    seatOf,
    rules: mahjongRules(changsha),
    stakes: stakesOf(changsha, { zhuang_xian: 1 }),
    unit: "番",
  };
  showRows(node, roundRows(told, terms));
};

/** Somebody has lost all their gold. */
const broke = (node: Node) => showRows(node, roundRows(result(1), terms), true);

/** The same on the sheet. */
export const sheets = {
  won: view([1]),
  shown,
  broke,
  two: view([2, 3]),
  three: view([1, 2, 3]),
  drawn: view([]),
  ofTwo: view([1], 2),
  ofThree: view([2], 3),
};

/**
 * One player alone before the first round. The seat is made anew from its index, which leaves out
 * the tiles that `table` has given it.
 */
const nobodyYet = (scene: Node) => {
  const { roomInfo, selfInfo } = table("", 0);
  const begins = { cur_ju: 0, status: 2, room_status: 2, play_status: 1, left_card_num: 0 };
  build({ roomInfo: { ...roomInfo, ...begins }, selfInfo: seatWith(selfInfo.index), othersInfo: [] })(scene);
};

/** Two kinds of wildcards, which the dice have chosen. The player has declared with a discard that lies face down. */
const turnedWild = (scene: Node) => {
  const room = table("w2349 b234 t456 w77 b88", 25);
  const params = { ...noParams, haozi: 3, freedom_lai_zi: 9, fj: 25, declared_at: [20] };
  // `roomInfo` is replaced as a whole, so its other fields are spread in again. `params` starts
  // from `noParams` instead, and what `table` had set there is gone.
  build({ ...room, roomInfo: { ...room.roomInfo, sub_type: MahjongSubGame.SXKDDMJ, params } })(scene);
  scene.need("dice", MjDice).roll([3, 4]);
};

/** At Changsha mahjong. */
const changsha = (more: object, room: object = {}) => {
  const table4 = table("w2349 b234 t456 w77 b88", 0, more);
  const params = { ...noParams, play_sx: 1 };
  // `room` is spread before the variant and its params, so it can change the state of the room but
  // not the game.
  const roomInfo = { ...table4.roomInfo, ...room, sub_type: MahjongSubGame.CSMJ, params };
  // Index 1 among the others is chair 3, or seat 2: the same seat and tiles that `showsFour` calls
  // out.
  const others = table4.othersInfo.map((record, i) =>
    i === 1 ? { ...record, qs_hu_cards: tiles("w8888"), qs_hu_typs: [Op.WIK_SI_XI] } : record,
  );
  return { ...table4, roomInfo, othersInfo: others };
};

/** Before the deal players choose what they stake: those `told` have done so. */
const stakes = (told: readonly number[], optlist: readonly number[]) => {
  const { roomInfo } = table("", 0);
  // Bare seats without `all_cards`, as nothing has been dealt. Of `table` only the room is used.
  const [selfInfo, ...othersInfo] = [1, 2, 3, 4].map((chair) => seatWith(chair));
  // Who has chosen is told as JSON text: chairs 1 and 3 give stakes of 0 and 2. `optlist` is empty
  // in the sample where the player is among them.
  const room: Sample = {
    roomInfo: { ...roomInfo, play_status: 13, left_time: 7 },
    selfInfo: selfInfo!,
    othersInfo,
    xia_pao_info: JSON.stringify(told.map((id) => ({ id, xia_pao: id - 1 }))),
    optlist,
  };
  return build(room);
};

/** Somebody shows a hand. */
const showsHand = (seat: number, shown: string, word: string) => (scene: Node) => {
  build(changsha({}))(scene);
  // The hand and the word are told to two separate parts, after `build` has set up the table.
  // `seat` counts from 0, unlike the chairs in the records.
  scene.need("shownHand", MjShownTiles).show(tiles(shown));
  void scene.need("calls", MjCalls).call(seat, word);
};

/**
 * Entries written as `build(...)` make their room once, when the module loads, and show the same
 * objects at each call, so nothing may alter them. `ends`, `showsHand`, `nobodyYet` and
 * `turnedWild` make theirs anew. The table test picks samples by these keys.
 */
export const samples = {
  stakes: stakes([3], [0, 1, 2, 3]),
  othersStake: stakes([1, 3], []),
  showsFour: showsHand(2, "w8888", "大四喜"),
  showsAll: showsHand(0, "w1199 b1199 t11999", "板板胡"),
  shows: build(changsha({ notify: offer("WIK_SI_XI", "WIK_LIU_LIU_SHUN", "WIK_JIE_JIE_GAO") })),
  last: build(changsha({ notify: offer("WIK_NEED") })),
  opened: build(changsha({ notify: { ...offer("WIK_CHI_HU"), kgCards: tiles("b5 t7") } })),
  waiting: nobodyYet,
  turn: build(
    table("w2349 b234 t456 w77 b88", 6, {
      lock_cards: tiles("w2"),
      TingDatas: [
        { out_card: 9, Ting_cards: tiles("w7 b8"), Count_cards: [2, 1], AllTing: false, hu_type: 0 },
        { out_card: 4, Ting_cards: tiles("w7"), Count_cards: [2], AllTing: false, hu_type: 0 },
      ],
    }),
  ),
  long: build(
    table("w234 b22 t456 w77", 22, {
      notify: offer("WIK_LEFT", "WIK_RIGHT", "WIK_PENG", "WIK_GANG_MING", "WIK_CHI_HU"),
    }),
  ),
  longest: build(longest(4, 26)),
  longestOfTwo: build(longest(2, 55)),
  longestOfThree: build(longest(3, 34)),
  flat: fromAbove(build(table("w234 b234 t456 HZ", 12))),
  flatLongest: fromAbove(build(longest(4, 26))),
  flatLongestOfThree: fromAbove(build(longest(3, 34))),
  flatLongestOfTwo: fromAbove(build(longest(2, 55))),
  wild: turnedWild,
  won: ends(1),
  two: ends(2, 3),
  drawn: ends(),
};
