/*
 * Plays whole rounds against the game's server side and carries a client state along for each
 * chair by messages alone. Before every answer and after each round, that state is compared with
 * one read afresh from what the server would tell a player coming back, so the two ways to the
 * same table can't drift apart. The smaller cases below fix single rules of the state: offers
 * after an answer, a clock that has run out, and the order of tiles in a hand.
 */
import { expect, it } from "vitest";
import { type MessageId, NetId } from "#protocol/const";
import type { Answer, RunningGame } from "#server/game";
import { answerFor } from "#server/table/bot-threads";
import type { MjRoomReply } from "../messages";
import { MahjongOperationType as Op } from "../rules/operations";
import type { MahjongParams } from "../rules/params";
import { melds, tiles } from "../rules/testing";
import game from "../server";
import { act, DryTable, dealt } from "../server/testing";
import { after, afterAnswer, afterOwnDiscard, type Told } from "./changes";
import { afterTurn, handOf, type MjState, readRoom } from "./state";

/** The table as the server describes it to who comes back. */
function replyOf(table: DryTable, play: RunningGame, viewer: number): MjRoomReply {
  const { subType: sub_type, players: count_limit, params } = table.options;
  // Each seat is asked for on behalf of the viewer, so the same chair may be described differently
  // to different players.
  const seat = (chair: number) => ({ index: chair, ...play.seat?.(chair, viewer) });
  const chairs = Array.from({ length: count_limit }, (_, i) => i + 1);
  return {
    roomInfo: { sub_type, count_limit, params, ...play.room?.() },
    selfInfo: seat(viewer),
    othersInfo: chairs.filter((chair) => chair !== viewer).map(seat),
    ...play.more?.(viewer),
  } as unknown as MjRoomReply;
}

/** What is only shown for a moment, and the match's result, change nothing. */
const ONLY_SHOWN: readonly MessageId[] = [NetId.S2C_MJ_HAI_DI_CARD, NetId.S2C_MJ_RESULT];
/**
 * What is turned away here leaves the state as it was; the rest is narrowed so that it can be
 * handed to after.
 */
const isTold = (id: MessageId): id is Told => id.startsWith("09") && !ONLY_SHOWN.includes(id);

/** What is seen of a state. Clocks go on, and the wait of who has just discarded is told by nobody. */
const seen = ({ turn, answered: _, ...state }: MjState) => ({
  ...state,
  chairs: turn.chairs,
  seconds: turn.seconds,
});

/** Nobody claims anything, and whoever is asked takes the last tile. */
const untilLastTile = (play: RunningGame, chair: number, { offer }: MjState): Answer =>
  offer?.actions.some(({ action_id }) => action_id === Op.WIK_NEED) ? act("WIK_NEED") : play.plain!(chair);

// The last column is optional: without it, answerFor chooses every answer.
it.each<[string, number, number, MahjongParams, typeof untilLastTile?]>([
  ["Zhuanzhuan", 1, 4, { can_dian_pao: 1 }],
  ["Hongzhong", 30, 3, { can_dian_pao: 1, can_qi_xiao_dui: 1 }],
  ["Hongzhong with stakes and runs", 301, 2, { can_dian_pao: 1, can_chi: 1, piao_fen: 1, you_hu_bi_hu: 1 }],
  [
    "Changsha",
    793,
    4,
    { play_lls: 1, play_qys: 1, play_bbh: 1, play_jjg: 1, play_yzh: 1, play_mhsn: 1, play_ztlls: 1 },
  ],
  ["Changsha with a last tile", 793, 3, {}, untilLastTile],
  ["Tuidaohu", 97, 4, { haozi: 0, baoting: 1 }],
  ["扣点点 with two wildcards", 98, 4, { haozi: 3 }],
])("%s: messages lead to what is told to who comes back", (_, subType, players, params, answerOf) => {
  const table = new DryTable(subType, players, params, 7);
  const play = game.open(table);
  const states = new Map<number, MjState>();
  // Read before anything is played, so whatever changes later must have come through messages or
  // the chair's own answers.
  for (let chair = 1; chair <= players; chair++) states.set(chair, readRoom(replyOf(table, play, chair)));
  const heard = new Set<MessageId>();
  const catchUp = () => {
    for (const { id } of table.heard) heard.add(id);
    for (const [chair, state] of states) {
      const now = table.heard.reduce<MjState>((before, { id, bodies }) => {
        // Chairs count from 1 and bodies from 0: chair 3 reads bodies[2]. Without a body the chair
        // was told nothing, and its state stays.
        const body = bodies[chair - 1];
        return body && isTold(id) ? after(before, id, body as never) : before;
      }, state);
      states.set(chair, now);
      const found = readRoom(replyOf(table, play, chair));
      // The result is told again: it shows hands with the wildcards in their places, and who had declared.
      if (now.phase === "over") expect([found.rules, found.declared]).toEqual([now.rules, now.declared]);
      else expect(seen(now)).toEqual(seen(found));
    }
    // Emptied only after all chairs have read it; otherwise the next call would apply the same
    // messages twice.
    table.heard = [];
  };
  for (let round = 0; round < 3; round++) {
    table.play(play, (chair) => {
      // The answer is chosen from this state and foreseen upon it, so it must first know all that
      // was heard.
      catchUp();
      const state = states.get(chair)!;
      const [id, answer] = answerOf?.(play, chair, state) ?? answerFor(chair, play, game, table.random);
      const tile = Number(answer.relevant_card);
      // Foreseen before the server confirms, as MjRound does it: the confirming message then meets
      // a state in which the tile has already been played.
      states.set(chair, id === NetId.C2S_MJ_OUT_CARD ? afterOwnDiscard(state, tile) : afterAnswer(state));
      return [id, answer];
    });
    // What follows the last answer brings no further question, so it has to be caught up with
    // here.
    catchUp();
  }
  // Without this the case could pass although no last tile was ever offered.
  if (answerOf) expect([...heard]).toContain(NetId.S2C_MJ_HAI_DI_CARD);
});

it("asks nobody again who has answered, although others have shown their hands meanwhile", () => {
  const hands = ["w147 b147 t147 w2 b2 t2 w9", "w88886666 b147 t14", "w3333 b258 t147 w2 b5 t3"];
  const { table, play, say } = dealt(793, { play_sx: 1 }, hands, "b9");
  let state = readRoom(replyOf(table, play, 2));
  const offered = () => state.offer?.actions.map(({ relevant_card }) => relevant_card);
  /** What the chair hears of a move that others make now, and sees later. */
  const heardOf = (move: () => void) => {
    // Emptied first, so that only the messages of this move are returned.
    table.heard = [];
    move();
    return table.heard.filter(({ id, bodies }) => bodies[1] && isTold(id));
  };
  expect(offered()).toEqual(tiles("w6 w8"));
  const others = heardOf(() => say(3, act("WIK_SI_XI", "w3")));
  const own = heardOf(() => say(2, act("WIK_SI_XI", "w8")));
  // Chair 2 has answered before it hears of chair 3's hand, though the server dealt with chair 3
  // first. That message must not bring the old offer back; only the reply to its own w8 offers the
  // remaining w6.
  state = afterAnswer(state);
  for (const { id, bodies } of others) state = after(state, id as Told, bodies[1] as never);
  expect(state).toMatchObject({ offer: null, othersThink: true, shown: { 3: tiles("w3333") } });
  for (const { id, bodies } of own) state = after(state, id as Told, bodies[1] as never);
  expect(offered()).toEqual(tiles("w6"));
});

it("leaves the clock at 0 for who comes back to a turn that has run out of time", () => {
  const late = { id: 1, wait_time: 0, lock_cards: [], TingDatas: [] };
  // A wait_time of 0 becomes 1 second, since MjRound.show takes a playing turn without seconds,
  // while no others think, for nobody's time.
  expect(afterTurn({ own: 1 } as MjState, late).turn).toMatchObject({ chairs: [1], seconds: 1 });
});

it.each([
  ["drawn", 3, "WIK_PENG b5", "w2 b8 t4 t6 w5"],
  ["drawn after a gang", 0, "WIK_GANG_MING b5", "w2 b8 t4 t6 w5"],
  ["nothing, but claimed one", 0, "WIK_PENG b5", "w2 w5 b8 t4 t6"],
])("whoever has %s holds the tiles in this order", (_, thrower, meld, order) => {
  // The w5 comes last in cards. It stays apart at the end when it was drawn, after a discard or a
  // gang; after a claimed peng it is sorted in behind w2.
  const seat = { cards: tiles("t4 b8 w2 t6 w5"), discards: [], melds: melds(meld) };
  expect(handOf(seat, { thrower, rules: { laizi: [] } } as unknown as MjState)).toEqual(tiles(order));
});
