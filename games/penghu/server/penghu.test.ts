/*
 * Plays Penghu through a started server with guests who send and hear real messages. Most tests
 * stack the deck first, seat by seat in hands of fourteen, then the banker's fifteenth card, then
 * the cards to be drawn. They cover the payment of groups, the question about the fifth one, the
 * last card of the deal, winning with and without a question, hands without a pair and the offers
 * kept for replays. Chairs in messages count from 1.
 */
import { describe, expect, it } from "vitest";
import { MainIDGame, NetId, PHZSubGame } from "#protocol/const";
import type { Guest } from "#server/testing/guest";
import { startServer } from "#server/testing/server";
import { INVALID_CARD } from "../../shared/zipai/cards";
import { dahuType, OperationType } from "../../shared/zipai/codes";
import type { ZipaiOffer } from "../../shared/zipai/messages";
import game from "./index";

it("pays groups at once, and asks who has four of them whether they play for the fifth", async () => {
  const town = startServer({ games: [game] });
  const [ann, bob] = (await town.players("ann", "bob")) as [Guest, Guest];
  // Ann lays down four groups, keeps a pair, and waits for its third card or for a group.
  const hand = [1, 1, 1, 3, 3, 3, 5, 5, 5, 8, 8, 8, 26, 26];
  // Ann gets her fourteen cards, Bob the next fourteen, and the 7 is Ann's fifteenth as banker.
  // The 26 is then the first card to be drawn.
  town.stack(...hand, 17, 19, 21, 24, 2, 4, 6, 9, 17, 19, 21, 24, 18, 23, 7, 26);
  const birds = { daniao: 1, daniao_type: 2 };
  await town.openRoom([ann, bob], { count_limit: 2, total_ju: 4, zhong_zhuang: 5, ...birds });
  for (const guest of [ann, bob]) guest.say(NetId.C2S_READY, { niu: 0 });

  expect(await ann.hear(NetId.S2C_PHZ_DA_NIAO_NOTIFY)).toMatchObject({ choices: [5, 6, 10] });
  ann.say(NetId.C2S_PHZ_DA_NIAO, { niao_score: 10 });
  bob.say(NetId.C2S_PHZ_DA_NIAO, { niao_score: 5 });
  // Two groups for 2 points, the third for 6 and the fourth for 12.
  expect((await bob.hear(NetId.S2C_PHZ_UPDATA_POINTS)).tempPoints).toEqual([22, -22]);

  // The question goes to the whole table, so Bob hears it too, with Ann's chair in it.
  await ann.hear(NetId.S2C_PHZ_WU_FU_NOTIFY);
  expect(await bob.hear(NetId.S2C_PHZ_WU_FU_NOTIFY)).toMatchObject({ id: 1 });
  ann.say(NetId.C2S_PHZ_WU_FU, { id: 1, isbj: true });
  expect(await bob.hear(NetId.S2C_PHZ_WU_FU)).toMatchObject({ id: 1 });
  // Only after her answer is Ann asked for a card. The 7 is the one card that belongs to none of
  // her groups, and without it she holds just the pair of 26.
  await ann.hear(NetId.S2C_PHZ_OUT_CARD_NOTIFY);
  ann.say(NetId.C2S_PHZ_OUT_CARD, { relevant_card: 7 });

  // Bob draws the card that she waits for.
  const result = await ann.hear(NetId.S2C_PHZ_HU);
  // The third 26 makes the fifth group. That pays 20 because she has declared it, more than the
  // same card pays as a si qing, and the best-paid name is the one that counts.
  expect(result.result[0].hu_log).toEqual([{ hu_type: dahuType.HU_WU_FU, p_typ: 3, value: 20 }]);
  // 57 is made up of 22 for the four groups, 20 for the hand and 15 for the two bets, 10 and 5.
  expect(result.result.map(({ points }: { points: number }) => points)).toEqual([57, -57]);
});

// The deal is the one of the test above, but Ann stays silent. The answer given for her must not
// count as a lapse or put her seat on automatic play.
it("takes silence about the fifth group for a yes, and the player is still there", async () => {
  const town = startServer({ games: [game] });
  const [ann, bob] = (await town.players("ann", "bob")) as [Guest, Guest];
  const hand = [1, 1, 1, 3, 3, 3, 5, 5, 5, 8, 8, 8, 26, 26];
  town.stack(...hand, 17, 19, 21, 24, 2, 4, 6, 9, 17, 19, 21, 24, 18, 23, 7, 26);
  await town.openRoom([ann, bob], { count_limit: 2, total_ju: 4, tuo_guan: 1, auto_time: 60 });
  for (const guest of [ann, bob]) guest.stayAwake().say(NetId.C2S_READY, { niu: 0 });
  await ann.hear(NetId.S2C_PHZ_WU_FU_NOTIFY);
  // The message is told only when `isbj` is true, so its arrival proves that the answer was a yes.
  await town.clock.until(() => ann.last(NetId.S2C_PHZ_WU_FU), "the answer", 70_000);
  expect(town.tableOf("ann")!.seat(1)).toMatchObject({ auto: false, lapses: 0 });
});

it("tells only the banker which card comes last in the deal", async () => {
  const town = startServer({ games: [game] });
  const players = (await town.players("ann", "bob")) as [Guest, Guest];
  const hand = [1, 3, 5, 7, 9, 18, 20, 22, 26, 2, 4, 6, 8, 10];
  // Twice fourteen cards fill both hands, so the 24 that follows is the banker's fifteenth. The
  // other player hears of the card as well, but with `INVALID_CARD` in its place.
  town.stack(...hand, ...hand, 24);
  await town.openRoom(players, { count_limit: 2, total_ju: 4 });
  for (const guest of players) guest.say(NetId.C2S_READY, { niu: 0 });
  const told = await Promise.all(players.map((guest) => guest.hear(NetId.S2C_PHZ_SHOW_HOST_CARD)));
  expect(told.map(({ relevant_card }) => relevant_card)).toEqual([24, INVALID_CARD]);
});

describe("a card that completes a hand", () => {
  // The last player waits for a 24, and that is the first card to be turned up. Nobody else can have one.
  const others = [1, 3, 5, 7, 9, 10, 18, 20, 25, 26, 2, 4, 6, 8];
  // With the 24, the last hand falls into the runs 1-2-3, 4-5-6, 7-8-9, 17-18-19 and 22-23-24. It
  // holds no pair, and the other three hands have neither 22, 23 nor 24.
  const hands = [others, others, others, [1, 2, 3, 4, 5, 6, 7, 8, 9, 17, 18, 19, 22, 23]].flat();
  // The 17 completes the banker's fifteen cards, which leaves the 24 on top of the deck.
  const deal = () => {
    const town = startServer({ games: [game] });
    town.stack(...hands, 17, 24);
    return town;
  };

  /** She lets everything go by, until she is asked whether she wins, or has won. */
  async function waitForWin({ clock }: ReturnType<typeof startServer>, ann: Guest) {
    const asked = () => ann.last(NetId.S2C_PHZ_OPERATE_NOTIFY);
    const mayWin = () =>
      asked()?.actions.some(({ action_id }: { action_id: number }) => action_id === OperationType.WIK_HU);
    // The clock moves on by 100 ms at a time, and each question that does not offer the win is
    // passed, until a win is offered or a hu has been told.
    while (!ann.last(NetId.S2C_PHZ_HU) && !mayWin()) {
      if (asked()) letGo(ann);
      await clock.run(100);
    }
    return mayWin() ? "asked" : "won";
  }
  function letGo(ann: Guest): void {
    const { action_flag } = ann.last(NetId.S2C_PHZ_OPERATE_NOTIFY)!;
    // What was heard is forgotten before the pass is sent. Otherwise `asked` would find the old
    // question again and the loop would pass a second time. The flag has to be read before that.
    ann.heard = [];
    ann.say(NetId.C2S_PHZ_OPERATE_REQUEST, { action_flag, action_id: OperationType.WIK_PASS });
  }

  it("wins without a question among friends", async () => {
    const town = deal();
    // Ann comes last, so that the last of the stacked hands is hers. The others play by
    // themselves, and she answers through `waitForWin`.
    const players = (await town.players("bob", "cat", "dan", "ann")) as [Guest, Guest, Guest, Guest];
    await town.openRoom(players, { count_limit: 4, total_ju: 4 });
    for (const guest of players) guest.say(NetId.C2S_READY, { niu: 0 });
    for (const guest of players.slice(0, 3)) guest.playAlone();
    expect(await waitForWin(town, players[3])).toBe("won");
  });

  it("can be let go for gold", async () => {
    const town = deal();
    const [ann] = (await town.players("ann")) as [Guest];
    const { GT_PAOHUZI: game_type } = MainIDGame;
    // This sub-type is used because `PENGHU_NEW` has no gold rooms.
    ann.say(NetId.C2S_ROOM_MATCH, { room_type: -1, game_type, sub_type: PHZSubGame.PENGHU_NEW_EX });
    await ann.hear(NetId.S2C_PHZ_JOIN_ROOM);
    ann.say(NetId.C2S_READY, { niu: 0 });
    expect(await waitForWin(town, ann)).toBe("asked");
    letGo(ann);
    await town.clock.run(5000);
    // Passing must not turn into a win for chair 4, which is Ann's. The check also holds if no hu
    // was told in the five seconds, since undefined is not 4.
    expect(ann.last(NetId.S2C_PHZ_HU)?.id).not.toBe(4);
  });
});

it("tells everybody who was dealt no pair, and who comes back too", async () => {
  const town = startServer({ games: [game] });
  const [ann, bob] = (await town.players("ann", "bob")) as [Guest, Guest];
  // Ann has a pair of 1, while Bob's fourteen cards are all different, so chair 2 alone is
  // reported.
  town.stack(
    1,
    1,
    ...[2, 3, 4, 5, 6, 7, 8, 9, 10, 17, 18, 19],
    ...[1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 17, 18, 19, 20],
  );
  await town.openRoom([ann, bob], { count_limit: 2, total_ju: 4, wu_dui: 1 });
  for (const guest of [ann, bob]) guest.say(NetId.C2S_READY, { niu: 0 });
  expect(await ann.hear(NetId.S2C_PHZ_INIT_CARD)).toMatchObject({ wu_dui: [2] });
  // A second guest under the same name stands for Ann coming back. Her own record comes first in
  // the list, then Bob's.
  const again = town.guest("ann");
  await again.logIn();
  const reply = again.last(NetId.S2C_PHZ_JOIN_ROOM_AGAIN)!;
  expect([reply.selfInfo, ...reply.othersInfo].map(({ is_wu_dui }) => is_wu_dui)).toEqual([0, 1]);
});

it("shows in replays what everybody could have taken, and tells no player", async () => {
  const town = startServer({ games: [game] });
  const players = (await town.players("ann", "bob", "cat")) as [Guest, ...Guest[]];
  const [ann] = players;
  await town.openRoom(players, { count_limit: 3, total_ju: 1 });
  for (const guest of players) guest.playAlone().say(NetId.C2S_READY, { niu: 0 });
  await ann.hear(NetId.S2C_PHZ_HU);
  // No message that a player heard may carry offers, as they would give away what others hold.
  expect(players.flatMap(({ heard }) => heard).filter(({ data }) => data?.offers)).toEqual([]);

  // Rounding up keeps the round that has just ended inside the period asked for.
  const etime = Math.ceil(town.clock.now() / 1000);
  const today = { stime: etime - 3600, etime, pagenum: 1, typ: "0", uid: 100_001 };
  const { logs } = await ann.ask(NetId.C2S_ROOM_LOG, today, NetId.S2C_ROOM_LOG);
  const { log_data_id } = JSON.parse(logs[0].content);
  const round = { log_data_id, round_id: 1 };
  const { oplogs } = await ann.ask(NetId.C2S_ROUND_GAME_LOG, round, NetId.S2C_ROUND_GAME_LOG);
  // Log entries without offers count as empty, so the length tells whether any were recorded at
  // all.
  const offered = oplogs.flatMap(({ offers = [] }: Pick<ZipaiOffer, "offers">) => offers);
  expect(offered.length).toBeGreaterThan(0);
});
