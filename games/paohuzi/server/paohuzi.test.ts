/*
 * Plays the game through a started server, with guests that send and hear the real messages. open
 * stacks a deck, seats the guests and makes them ready; a test then answers questions by hand or
 * lets the guests play alone until a message it waits for arrives. The first tests need exact
 * cards and look at single messages and at who may see what. The later ones run whole matches and
 * check how bets, limits and votes end them.
 */
import { describe, expect, it } from "vitest";
import { gameFamilies, MainIDGame, NetId, PHZSubGame } from "#protocol/const";
import { roomParams } from "#server/rooms/room-options";
import type { Guest } from "#server/testing/guest";
import { startServer } from "#server/testing/server";
import { OperationType as W } from "../../shared/zipai/codes";
import { Reason } from "../../shared/zipai/messages";
import game from "./index";

const family = gameFamilies.find(({ mainID }) => mainID === MainIDGame.GT_PAOHUZI)!;

/** A room of the variant for two players, or more; the deck begins with these cards. */
async function open(
  name: keyof typeof PHZSubGame,
  params: { count_limit?: number; [option: string]: number | undefined },
  ...deck: readonly number[]
) {
  const subTypes = [PHZSubGame[name]];
  // Only the sub types are overridden, on an object that inherits the rest, so the imported game
  // stays as it is for the other tests.
  const town = startServer({ games: [Object.create(game, { subTypes: { value: subTypes } })] });
  const names = ["ann", "bob", "cat", "dan"].slice(0, params.count_limit ?? 2);
  const guests = (await town.players(...names)) as [Guest, Guest, ...Guest[]];
  const [ann, bob] = guests;
  // The cards have to be stacked before the guests say that they are ready, as the round is dealt
  // after that.
  town.stack(...deck);
  await town.openRoom(guests, { count_limit: 2, ...params });
  for (const guest of guests) {
    // Forgets what was heard while the room was opened, so that a test finds only messages of the
    // game itself.
    guest.heard = [];
    guest.say(NetId.C2S_READY, { niu: 0 });
  }
  return { ...town, guests, ann, bob };
}
/**
 * Keeps the order in which the messages came, but drops those whose ids don't begin with 49.
 */
const told = ({ heard }: Guest) => heard.map(({ netId }) => netId).filter((id) => id.startsWith("49"));

// Ann can play a 24, which Bob waits for. She has nothing else that he could use.
const ANN = [24, 1, 17, 5, 21, 9, 25, 26, 8, 20, 23, 1, 17, 5, 21, 9, 25, 26, 8, 23];
/**
 * The two 24s at the end let Bob either win with Ann's 24 or take it as a peng.
 */
const BOB = [17, 18, 19, 2, 7, 10, 4, 5, 6, 20, 21, 22, 3, 3, 19, 8, 9, 10, 24, 24];

describe("a round", () => {
  it("is told to everybody as far as they may see it, and again to who comes back", async () => {
    const { clock, ann, bob, guest } = await open(
      "FPF",
      { qi_hu_huxi: 10, choupai_count: 0 },
      ...ANN,
      ...BOB,
      1,
    );
    await ann.hear(NetId.S2C_PHZ_OUT_CARD_NOTIFY);
    // Ann's notice has come, but Bob may still have messages on their way. The pause lets both
    // lists fill before they are compared.
    await clock.run(100);
    const { S2C_PHZ_GAME_START, S2C_PHZ_INIT_CARD, S2C_PHZ_SHOW_HOST_CARD, S2C_PHZ_OUT_CARD_NOTIFY } = NetId;
    const beginning = [
      S2C_PHZ_GAME_START,
      S2C_PHZ_INIT_CARD,
      S2C_PHZ_SHOW_HOST_CARD,
      S2C_PHZ_OUT_CARD_NOTIFY,
    ];
    expect([told(ann), told(bob)]).toEqual([beginning, beginning]);
    // Two hands of 20 leave 40 of the 80 cards. The host card 1 is then drawn for Ann, which is
    // why later messages say 39.
    expect(ann.last(S2C_PHZ_INIT_CARD)).toMatchObject({ cards: ANN, left_num: 40 });
    expect(bob.last(S2C_PHZ_OUT_CARD_NOTIFY)).toEqual({ cmd: S2C_PHZ_OUT_CARD_NOTIFY, id: 1, opt_time: 180 });

    // Three equal cards stay in the hand.
    const refused = await ann.ask(NetId.C2S_PHZ_OUT_CARD, { relevant_card: 1 }, NetId.S2C_PHZ_OUT_CARD);
    // Ann was dealt two 1s, and the host card is the third.
    expect(refused).toMatchObject({ err: "这张牌不能出" });
    ann.say(NetId.C2S_PHZ_OUT_CARD, { relevant_card: 24 });
    const offer = await bob.hear(NetId.S2C_PHZ_OPERATE_NOTIFY);
    expect(offer.actions.map(({ action_id }: { action_id: number }) => action_id)).toEqual([
      W.WIK_HU,
      W.WIK_PENG,
    ]);
    // The offer would tell Ann what Bob can do with her card, so she must not hear of it.
    expect(ann.last(NetId.S2C_PHZ_OPERATE_NOTIFY)).toBeUndefined();

    // A second device of Bob's logs in while his question is open. It must get the same actions
    // and the same flag, or he couldn't answer from there.
    const device = guest("bob");
    await device.logIn();
    const { roomInfo, selfInfo, othersInfo } = device.last(family.rejoined)!;
    expect(roomInfo).toMatchObject({ cur_id: 1, host_id: 1, left_num: 39 });
    expect(selfInfo).toMatchObject({
      lastpacket: {
        cmd: NetId.S2C_PHZ_OPERATE_NOTIFY,
        actions: offer.actions,
        action_flag: offer.action_flag,
      },
      allcards: { cards: BOB, ting_cards: { 24: expect.any(Number) } },
    });
    // Of Ann's hand Bob learns nothing, but the 24 that she played is open to all.
    expect(othersInfo[0].allcards).toMatchObject({ cards: [], last_card: 24, last_card_type: 1 });

    const answer = { action_id: W.WIK_HU, relevant_card: 24 };
    // This flag is one lower than that of the open question, as in an answer that belongs to an
    // earlier one. The next line sends the right one.
    device.say(NetId.C2S_PHZ_OPERATE_REQUEST, { ...answer, action_flag: offer.action_flag - 1 });
    device.say(NetId.C2S_PHZ_OPERATE_REQUEST, { ...answer, action_flag: offer.action_flag });
    const result = await ann.hear(NetId.S2C_PHZ_HU);
    // Players are numbered from 1 in messages: Bob, in seat 1, is id 2, and Ann, in seat 0,
    // provided the card.
    expect(result).toMatchObject({ id: 2, provider: 1, fangpao_index: 1, card: 24, reason: 1 });
    expect(result.result.map(({ points }: { points: number }) => points)).toEqual([-12, 12]);
    expect(result.left_cards).toHaveLength(39);
  });
});

it("tells nobody else what lies face down, before the round is over", async () => {
  // Each hand has 19 cards, and Bob's ends with two 24s. The 26 goes to Ann as the host card, and
  // the last 24 is the one turned up after she has played it.
  const deck = [...ANN.slice(0, 19), ...BOB.slice(0, 17), 24, 24, 26, 24];
  const { ann, bob, guest } = await open("YJGHZ", { is_hide_wai_liu: 1, choupai_count: 0 }, ...deck);
  await ann.hear(NetId.S2C_PHZ_OUT_CARD_NOTIFY);
  ann.say(NetId.C2S_PHZ_OUT_CARD, { relevant_card: 26 });
  const { action_flag } = await bob.hear(NetId.S2C_PHZ_OPERATE_NOTIFY);
  bob.say(NetId.C2S_PHZ_OPERATE_REQUEST, { action_flag, action_id: W.WIK_WEI, relevant_card: 24 });
  // Both listen for the same message, because its content has to differ: Bob sees his 24s, and Ann
  // sees 255 in the place of each card.
  const laid = [bob, ann].map((guest) => guest.hear(NetId.S2C_PHZ_OPERATE_RESULT));
  const [own, others] = (await Promise.all(laid)).map((result) => result.operate_player_cards.groups);
  expect(own).toMatchObject([{ cards: [24, 24, 24] }]);
  expect(others).toMatchObject([{ cards: [255, 255, 255] }]);

  // Coming back must not reveal more than staying did, so the record for a returning player hides
  // the group as well.
  const device = guest("ann");
  await device.logIn();
  const [other] = device.last(family.rejoined)!.othersInfo;
  expect(other.allcards.groups).toMatchObject([{ cards: [255, 255, 255] }]);
});

it("lets players lay down four dealt cards that nobody else may see, while others still think", async () => {
  // Ann holds four 3s and Bob four 6s, so both are asked at the same time. The 25 is the host
  // card, and the 1 after it is what Ann draws for the group she lays down.
  const mine = [3, 3, 3, 3, ...ANN.slice(4, 19)];
  const his = [6, 6, 6, 6, 18, 19, 2, 7, 10, 22, 24, 4, 4, 18, 19, 2, 7, 10, 22];
  const params = { is_nei_yuan_hide: 1, choupai_count: 0 };
  const { ann, bob } = await open("YYWHZ", params, ...mine, ...his, 25, 1);
  const [first, second] = await Promise.all([ann, bob].map((one) => one.hear(NetId.S2C_PHZ_OPERATE_NOTIFY)));
  const lay = { action_id: W.WIK_TI, relevant_card: 3 };
  ann.say(NetId.C2S_PHZ_OPERATE_REQUEST, { ...lay, action_flag: first!.action_flag });
  const told = await Promise.all([ann, bob].map((one) => one.hear(NetId.S2C_PHZ_UPDATA_POINTS)));
  // Bob learns that a group of four was laid, and from tmp_dels that four cards left the hand, but
  // not which.
  expect(told.map(({ all_player_cards: [laid] }) => [laid.groups[0].cards, laid.tmp_dels])).toEqual([
    [
      [3, 3, 3, 3],
      [3, 3, 3, 3],
    ],
    [
      [255, 255, 255, 255],
      [255, 255, 255, 255],
    ],
  ]);
  // The card drawn in replacement is hidden from him in the same way.
  expect(told.map(({ bu_cards_list }) => bu_cards_list[0])).toEqual([[1], [255]]);
  // Ann may play only when Bob's question is settled too, so his pass has to come before her
  // notice.
  bob.say(NetId.C2S_PHZ_OPERATE_REQUEST, { action_id: W.WIK_PASS, action_flag: second!.action_flag });
  expect(await bob.hear(NetId.S2C_PHZ_OUT_CARD_NOTIFY)).toMatchObject({ id: 1 });
});

it("pays the dealt groups of four of 耒阳 before anybody plays, and tells them again at the end", async () => {
  // With the five cards of Ann's before them these make a hand of 20, so the four 22s that follow
  // are the first cards of Bob's.
  const others = [1, 17, 5, 21, 9, 25, 10, 8, 20, 23, 2, 18, 7, 4, 24];
  const { ann, guests, clock } = await open(
    "LYZP",
    { count_limit: 3 },
    ...ANN.slice(0, 5),
    ...others,
    22,
    22,
    22,
    22,
  );
  // Each of the other two pays Bob 2, which makes his 4.
  expect((await ann.hear(NetId.S2C_PHZ_TI_LONG_SCORE)).chair_scores).toEqual([-2, 4, -2]);
  expect(ann.last(NetId.S2C_PHZ_UPDATA_POINTS)).not.toHaveProperty("tempPoints");
  for (const guest of guests) guest.playAlone();
  await clock.until(() => ann.last(NetId.S2C_PHZ_HU), "the round ends", 3_600_000);
  const { result, tempPoints, all_ti_long_cards } = ann.last(NetId.S2C_PHZ_HU)!;
  expect(all_ti_long_cards[1]).toContain(22);
  // Taking tempPoints from the points leaves what was paid for groups. The rest of the round isn't
  // fixed, so Bob's share is only held to a lower bound instead of the 4 from the deal.
  const paid = result.map(({ points }: { points: number }, i: number) => points - tempPoints[i]);
  expect(paid[1]).toBeGreaterThanOrEqual(2);
});

it("counts every name of 全名堂 for gold, and plays 郴州 with four", () => {
  const goldRoom = (subType: number) => {
    const { players: count_limit, params } = game.gold!(subType)!;
    // Goes through roomParams as a room would, so that options which the gold entry doesn't name
    // are filled in.
    return roomParams(game.mainType, subType, { ...params, count_limit });
  };
  const params = goldRoom(PHZSubGame.CDQMT);
  const names = Object.entries(params).filter(([option]) =>
    /^is_(?!jiatun|piao).*(hu|dui|xi|wu|hong|hou|yuan|bei)$/.test(option),
  );
  // Five of the nineteen are set by the gold entry itself; the other fourteen have to come from
  // what roomParams fills in.
  expect(names.filter(([, value]) => value === 1)).toHaveLength(19);
  expect(goldRoom(PHZSubGame.CZZP)).toMatchObject({ count_limit: 4, qi_hu_huxi: 3 });
});

describe("a match", () => {
  it("settles what players have agreed on when they vote to end it", async () => {
    // With a fengding_score of 0 no sum of hu-xi ends the match, which leaves the vote to do it.
    const agreed = {
      fengding_score: 0,
      beat_score_index_bopi: 1,
      beat_score: 9999,
      beat_count: 3,
      choupai_count: 0,
    };
    const { clock, ann, bob } = await open("BOPI", agreed);
    for (const guest of [ann, bob]) guest.playAlone();
    // A drawn round sends no id, so the wait goes on until a round has a winner.
    const winner = () => ann.last(NetId.S2C_PHZ_HU)?.id;
    await clock.until(winner, "somebody wins", 3_600_000);
    await ann.ask(NetId.C2S_LEAVE_ROOM, {}, NetId.S2C_APPLY_JIESAN);
    bob.say(NetId.C2S_APPLY_JIESAN_AGREE, { typ: 1 });
    // gameresult is sent only with the message that closes the match, so it tells this message
    // from those of single rounds.
    await clock.until(() => ann.last(NetId.S2C_PHZ_HU)?.gameresult, "the match ends", 60_000);
    const { reason, gameresult } = ann.last(NetId.S2C_PHZ_HU)!;
    expect(reason).toBe(Reason.DISMISSED);
    for (const { score, more_points, points_list } of gameresult) {
      const won = points_list.reduce((sum: number, points: number) => sum + points, 0);
      // Winnings count three times in the end: who won 10 over the rounds gets 20 more, and a
      // score of 30.
      expect([more_points, score]).toEqual([2 * won, 3 * won]);
    }
  });

  it("ends when somebody has won enough hu-xi, and pays what was bet on it", async () => {
    const params = { fengding_score: 200, is_da_niao: 1, da_niao_score: 30, qi_hu_huxi: 6 };
    const { clock, ann, bob } = await open("FPF", params);
    await ann.hear(NetId.S2C_PHZ_NOTIFY_DA_NIAO);
    // 3 is not among the choices of the bet, so it must not count as an answer; the 1 that follows
    // does.
    ann.say(NetId.C2S_PHZ_FPF_DA_NIAO, { daniao: 3 });
    ann.say(NetId.C2S_PHZ_FPF_DA_NIAO, { daniao: 1 });
    for (const guest of [ann, bob]) guest.playAlone();
    const over = () => ann.last(NetId.S2C_PHZ_HU)?.gameresult;
    await clock.until(over, "the match ends", 3 * 3_600_000);
    const [one, two] = over();
    expect(Math.max(one.zong_hu_xi, two.zong_hu_xi)).toBeGreaterThanOrEqual(200);
    expect([one.is_da_niao, two.is_da_niao]).toEqual([1, 0]);
    // Ann alone has bet, so the stake of 30 moves once, to her or away from her.
    expect(Math.abs(one.more_points)).toBe(30);
    const sum = one.points_list.reduce((total: number, points: number) => total + points, 0);
    expect([one.score, two.score]).toEqual([sum + one.more_points, -sum - one.more_points]);
    // The choice holds for the whole match, however many rounds it takes.
    expect(ann.heard.filter(({ netId }) => netId === NetId.S2C_PHZ_NOTIFY_DA_NIAO)).toHaveLength(1);
  });

  it("asks for a bet before every round where there is one", async () => {
    const { clock, ann, bob } = await open("AHPHZ", { is_piao: 1, piao_score: 5, total_ju: 4 });
    const asked = await ann.hear(NetId.S2C_PHZ_NOTIFY_PIAO_SCORE);
    expect(asked).toMatchObject({ piao_score: 5 });
    for (const guest of [ann, bob]) guest.playAlone();
    await clock.until(() => ann.last(NetId.S2C_PHZ_HU)?.gameresult, "the match ends", 3 * 3_600_000);
    // Unlike 打鸟, this bet is made anew for each of the four rounds.
    expect(ann.heard.filter(({ netId }) => netId === NetId.S2C_PHZ_NOTIFY_PIAO_SCORE)).toHaveLength(4);
  });
});
