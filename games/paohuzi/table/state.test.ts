/*
 * Checks that the table's state comes out the same by two ways: by applying live messages one
 * after another, and by reading the room's record after logging in again. The first test plays on
 * a test server and compares both as the rounds go on. The other two call the state functions
 * directly, for the end of a round and for a card that was sent but not yet confirmed.
 */
import { describe, expect, it } from "vitest";
import { nobodysTurn } from "#client/table/clocks";
import { INVALID_CARD } from "#games/shared/zipai/cards";
import { CardGroupType } from "#games/shared/zipai/codes";
import { readRoom } from "#games/shared/zipai/table/read-room";
import {
  afterCall,
  afterCard,
  afterDeal,
  afterDeath,
  afterDiscard,
  afterDraw,
  afterEnd,
  afterHostCard,
  afterOffer,
  afterOpening,
  afterRefusal,
  afterSending,
  afterStart,
  afterTurn,
  mayPlay,
  ownSeat,
  type ZipaiState,
} from "#games/shared/zipai/table/state";
import type { RoomReply } from "#protocol/bodies/rooms";
import type { Body } from "#protocol/codec";
import { gameFamilies, MainIDGame, NetId, PHZSubGame } from "#protocol/const";
import type { Guest } from "#server/testing/guest";
import { startServer } from "#server/testing/server";
import paohuzi from "../server";

const { rejoined } = gameFamilies.find(({ mainID }) => mainID === MainIDGame.GT_PAOHUZI)!;

/** What each message does to the state, as the table has it. */
const changes: Readonly<Record<string, (state: ZipaiState, body: never) => ZipaiState>> = {
  [NetId.S2C_PHZ_GAME_START]: afterStart,
  // The wrapped entries unpack the body, because these functions take single values where the
  // others take the whole message.
  [NetId.S2C_PHZ_INIT_CARD]: (state, { cards, left_num }: { cards: number[]; left_num: number }) =>
    afterDeal(state, cards, left_num),
  [NetId.S2C_PHZ_SHOW_HOST_CARD]: (state, { host_id, relevant_card, left_num }: Record<string, number>) =>
    afterHostCard(state, host_id!, relevant_card!, left_num!),
  [NetId.S2C_PHZ_UPDATA_POINTS]: afterOpening,
  [NetId.S2C_PHZ_OUT_CARD_NOTIFY]: afterTurn,
  [NetId.S2C_PHZ_OUT_CARD]: afterCard,
  [NetId.S2C_PHZ_DRAW_CARD]: afterDraw,
  [NetId.S2C_PHZ_OPERATE_NOTIFY]: afterOffer,
  [NetId.S2C_PHZ_OPERATE_RESULT]: afterCall,
  [NetId.S2C_PHZ_DISCARD_CARD]: afterDiscard,
  [NetId.S2C_PHZ_SI_SHOUT]: (state, { id }: { id: number }) => afterDeath(state, id),
  [NetId.S2C_PHZ_HU]: afterEnd,
};

/**
 * Applies the messages in the order they were heard. One without an entry in `changes` leaves the
 * state as it was, and one without data is read as an empty body.
 */
const live = (state: ZipaiState, { heard }: Guest): ZipaiState =>
  heard.reduce((before, { netId, data }) => changes[netId]?.(before, (data ?? {}) as never) ?? before, state);

/** What is seen of it: times run on, and hands may lie in another order. */
function seen({ turn, offer, play, seats, ...state }: ZipaiState): Body {
  // Of the turn only the chairs are compared, and `cmd` is set to undefined because `toEqual`
  // ignores such fields. Each hand is copied before sorting, since `sort` would otherwise reorder
  // the state itself.
  return {
    ...state,
    thinking: turn.chairs,
    seats: seats.map((seat) => ({ ...seat, hand: [...seat.hand].sort() })),
    actions: offer?.actions ?? null,
    waitingAfter: play && { ...play, cmd: undefined, opt_time: 0 },
  };
}

const idle: ZipaiState = {
  isPlaying: true,
  isOver: false,
  own: 1,
  banker: 1,
  resting: 0,
  feeder: 0,
  left: 20,
  seats: [],
  middle: null,
  offer: null,
  play: null,
  sent: null,
  waits: {},
  turn: nobodysTurn,
};

describe("the table", () => {
  it.each([
    ["BOPI", 3],
    ["BOPI", 4],
    ["HYSHK", 3],
    ["YYWHZ", 3],
  ] as const)("shows who comes back what live messages led to: %s, %i players", async (name, count_limit) => {
    // Narrows the game to one variant without touching the imported module: everything except
    // `subTypes` still comes from it through the prototype.
    const game = Object.create(paohuzi, { subTypes: { value: [PHZSubGame[name]] } });
    const town = startServer({ games: [game] });
    const players = await town.players(...["ann", "bob", "cat", "dan"].slice(0, count_limit));
    await town.openRoom(players, { count_limit, total_ju: 6 });
    for (const one of players) one.playAlone();

    let device = players[0]!;
    let state: ZipaiState | null = null;
    let compared = 0;
    // Each step lets the game run on, logs ann in on a new device and compares its record with
    // what the previous device made of its messages. Then the new device takes over as the one
    // that listens.
    for (let i = 0; i < 60; i++) {
      await town.clock.run(2300);
      const next = town.guest("ann");
      await next.logIn();
      const reply = next.last(rejoined) as RoomReply | undefined;
      if (!reply) break;
      const told = readRoom(reply);
      const before = state && live(state, device);
      // The first pass has no earlier state to compare. Outside a running round nothing is
      // compared either, but the record still becomes the next starting point.
      if (before && told.isPlaying) {
        expect(seen(before)).toEqual(seen(told));
        compared++;
      }
      state = told;
      device = next;
      // The record already contains what was heard up to here; applying those messages again would
      // count them twice.
      device.heard = [];
      device.playAlone();
    }
    // Without this the test would also pass if the room closed early and hardly anything had been
    // compared.
    expect(compared).toBeGreaterThan(20);
  });

  it("lays covered melds open at the end, and says who has fed the winner", () => {
    const covered = { typ: CardGroupType.T_WEI, cards: [INVALID_CARD, INVALID_CARD, INVALID_CARD] };
    const seat = { hand: [], melds: [covered], xi: 3, row: [], isDead: false };
    // Who comes back takes any end for a win, until they hear of it.
    const state = { ...idle, feeder: 2, seats: [seat, { ...seat, melds: [] }] };
    const shown = { uid: 1, name: "", head: "", points: 0, score: 0, handgroups: [], hand: [7] };
    const open = { ...covered, cards: [5, 5, 5] };
    const result = [{ ...shown, index: 1, allcards: { groups: [open] } }];
    // The card in the middle belongs to chair 2 each time; what varies is whether it was played or
    // drawn, and whether anybody won. Without a winner `id` is left out altogether.
    const ended = (from: "played" | "drawn", id?: number) =>
      afterEnd({ ...state, middle: { card: 9, by: 2, from } }, { ...(id && { id }), result });
    expect(ended("played", 1).seats[0]).toMatchObject({ hand: [7], melds: [open] });
    // Chair 2 remains the feeder only when its played card was won; a drawn card or a round
    // without a winner resets it to 0.
    expect([ended("played", 1), ended("drawn", 1), ended("played")].map(({ feeder }) => feeder)).toEqual([
      2, 0, 0,
    ]);
  });

  it("takes a card back that the server refuses, or replaces by another one", () => {
    const seat = { hand: [5, 7, 9], melds: [], xi: 0, row: [], isDead: false };
    const turn = { chairs: [1], ends: 0, seconds: 9 };
    // Keyed by the card to be played: playing 7 leaves a hand that waits for 3, so `waits` becomes
    // the inner record.
    const play = { id: 1, opt_time: 9, out_ting_cards: { 7: { 3: 15 } } };
    const state: ZipaiState = { ...idle, seats: [seat], play, turn };
    const sent = afterSending(state, 7);
    // What the hand waits for then is known.
    expect(sent.waits).toEqual({ 3: 15 });
    // The card leaves the hand on sending, before the server answers, and no second one may be
    // played meanwhile.
    expect([ownSeat(sent).hand, mayPlay(sent), sent.middle?.card]).toEqual([[5, 9], false, 7]);
    const refused = afterRefusal(sent);
    // The card returns at the end of the hand, not to its old place.
    expect([ownSeat(refused).hand, mayPlay(refused), refused.middle]).toEqual([[5, 9, 7], true, null]);
    const played = (card: number) => afterCard(sent, { id: 1, relevant_card: card });
    // If the server confirms 7, nothing more is taken from the hand. If it names 9 instead, 7
    // comes back and 9 goes, which leaves [5, 7].
    expect([7, 9].map((card) => ownSeat(played(card)).hand)).toEqual([
      [5, 9],
      [5, 7],
    ]);
  });
});
