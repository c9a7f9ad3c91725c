/*
 * Plays the game through a real server with a simulated clock, and checks what the guests hear.
 * Most cases start from `begin`, which stacks the pack, lets Ann win the bidding and bury, and
 * stops when she has to lead. From there they send messages as a client would, or take the
 * server's advice for the next move, and let the clock run. The cases on dealing and on absent
 * players open their own tables instead, since they need unstacked cards.
 */
import { describe, expect, it } from "vitest";
import { NetId } from "#protocol/const";
import type { Guest } from "#server/testing/guest";
import { startServer } from "#server/testing/server";
import { areSame, without } from "../../shared/cards";
import type { SdhCall, SdhPlay, SdhResult, SdhVote } from "../messages";
import { pairsOf } from "../rules/forms";
import { dealOf, packOf, sdhRoom } from "../rules/room";
import { SDH_Global } from "../rules/sdh-global";
import { cards } from "../rules/testing";
import game from "./index";

const SPADES = 3;
const NO_SUIT = 4;
/** Ann's hand begins with these, the others get what is left, side cards first. */
const HAND = "王 ♠A ♠K ♠9 ♠8 ♠8 ♥5 ♥6 ♥6 ♣5 ♣6 ♦5";
/**
 * Six cards; `begin` adds two from the bottom to make the eight that have to be buried.
 */
const BURIED = cards("♥5 ♥6 ♥6 ♣5 ♣6 ♦5");

/** Four friends, or fewer with practice partners, and Ann banks with spades. She buries her side cards first. */
async function begin(params: Record<string, number> = {}, bid = 80, trump = SPADES, friends = 4) {
  const town = startServer({ games: [game] });
  const players = await town.players(...["ann", "bob", "cat", "dan"].slice(0, friends));
  const [ann, ...others] = players as [Guest, Guest, Guest, Guest];
  const room = sdhRoom(2, params);
  const own = cards(HAND);
  // Side cards come first and trumps last, so the front of `rest` can serve Bob and its end Ann.
  // `isTrump` is defined further down, which is fine because `begin` runs only after the module
  // has loaded.
  const rest = without(packOf(room), own)!.sort((a, b) => Number(isTrump(a)) - Number(isTrump(b)));
  const { hand } = dealOf(room);
  // Bob has no trumps, Ann gets the highest ones.
  const bobs = rest.splice(0, hand);
  // The start is negative as long as Ann's named cards are fewer than a hand, so this takes
  // exactly the missing number from the end.
  own.push(...rest.splice(own.length - hand));
  // The pack is dealt from the front: Ann's hand, Bob's, then what remains for the other two and
  // the bottom.
  town.stack(...own, ...bobs, ...rest);
  await town.openRoom(players, params);
  // Practice partners fill the chairs that no friend takes, so four always play.
  for (let chair = friends; chair < 4; chair++) ann.say(NetId.C2S_CALL_PARTNER);
  for (const one of players) one.say(NetId.C2S_READY);
  const asked = () => (ann.last(NetId.S2C_SDH_CALL_SCORE) as SdhCall | undefined)?.current_call_user;
  await town.clock.until(() => asked(), "the bidding begins");
  // The loop ends when nobody is asked any more, which the message shows with a number that isn't
  // positive.
  for (let chair = asked()!; chair > 0; chair = asked()!) {
    // A practice partner has no guest here and answers without help; the `?.` skips it. Only Ann
    // bids.
    players[chair - 1]?.say(NetId.C2S_SDH_GRAB_BANKER, { BrabScore: chair === 1 ? bid : 0, jia_pai: false });
    await town.clock.until(() => asked() !== chair, "the next one is asked");
  }
  await ann.ask(NetId.C2S_SDH_MAIN_COLOR, { MainColor: trump }, NetId.S2C_SDH_SET_TRUMP_CARD);
  const { conceal_card } = ann.last(NetId.S2C_SDH_BANKER_INFO)!;
  const BuriedData = [...BURIED, ...conceal_card.slice(0, 2)];
  // This first message about plays asks Ann to lead. Nobody has played yet, so its `last_out_user`
  // is -1.
  await ann.ask(NetId.C2S_SDH_BURIED_CARD, { BuriedData }, NetId.S2C_SDH_OUT_CARD);
  return { town, ann, others, players };
}

/**
 * Holds for spades as trump: spades and jokers lie from 0x30 up, and every 2 and 7 is a trump in
 * any suit.
 */
const isTrump = (card: number) => card >= 0x30 || [2, 7].includes(card & 15);
/**
 * `round_num` names the trick that the play is meant for, so this helper fits the first trick
 * only.
 */
const lead = (text: string) => ({ OutCardData: cards(text), round_num: 1, shou_color: -1 });
const result = (guest: Guest) => guest.hear(NetId.S2C_SDH_GAME_OVER) as Promise<SdhResult>;

it("who is away while the players bid passes; only after three deals in vain somebody banks", async () => {
  const town = startServer({ games: [game] });
  const players = await town.players("ann", "bob", "cat", "dan");
  await town.openRoom(players, { auto_time: 210 });
  for (const one of players) one.say(NetId.C2S_READY);
  const [ann] = players;
  // Nobody answers at all, so each bid has to time out. The limit is an hour of simulated time.
  await town.clock.until(() => ann!.last(NetId.S2C_SDH_BANKER_INFO), "somebody banks", 3_600_000);
  const heard = ann!.heard.map(({ netId }) => netId);
  expect(heard.filter((id) => id === NetId.S2C_SDH_RESEND_CARD).length).toBeGreaterThanOrEqual(3);
});

describe("不洗牌", () => {
  it("who remembers the last round can't tell from their own hand how its cards were cut", async () => {
    const town = startServer({ games: [game] });
    const players = await town.players("ann", "bob", "cat", "dan");
    await town.openRoom(players, { no_shuffle_mode: 1 });
    for (const one of players) one.playAlone();
    const [ann] = players as [Guest];
    const dealt = () => ann.last(NetId.S2C_SDH_GAME_START);
    await town.clock.until(() => dealt()?.cur_ju === 2, "the second round begins", 3_600_000);
    // The plays in the order in which they fell, followed by the buried cards, are what an
    // attentive player could have written down.
    const played = ann.heard.flatMap(({ netId, data }) =>
      netId === NetId.S2C_SDH_OUT_CARD ? (data as SdhPlay).last_out_cards : [],
    );
    const seen = [...played, ...(ann.last(NetId.S2C_SDH_GAME_OVER) as SdhResult).banker_conceal_card];
    const own = dealt()!.hand_card_data;
    // Guards the check below: with cards missing from `seen`, finding no match would prove
    // nothing.
    expect(seen).toHaveLength(packOf(sdhRoom(2)).length);
    // Tries each place where the pack could have been cut. The list is doubled so that a window
    // starting near the end wraps round to the beginning.
    const cuts = seen.filter((_, cut) => areSame([...seen, ...seen].slice(cut, cut + own.length), own));
    expect(cuts).toEqual([]);
  });

  /** How many pairs players are dealt in a few first rounds. */
  async function pairs({ sub_type = 2, ...params }): Promise<number> {
    let found = 0;
    for (let seed = 0; seed < 8; seed++) {
      const town = startServer({ games: [game], seed });
      const [ann] = (await town.players("ann")) as [Guest];
      // Friends choose the mode as a room option, while tables for gold have it in their kind. The
      // key's presence decides which way to go, even when its value is 0.
      if ("no_shuffle_mode" in params) await town.openRoom([ann], params);
      else ann.say(NetId.C2S_ROOM_MATCH, { room_type: -1, game_type: game.mainType, sub_type });
      ann.playAlone();
      await town.clock.until(() => ann.last(NetId.S2C_SDH_GAME_START), "the cards are dealt");
      // Asks for each seat as that seat sees itself, because only this view is sure to hold its
      // cards.
      const { play } = town.tableOf("ann")!;
      for (const { chair } of town.tableOf("ann")!.seats())
        found += pairsOf(play.seat!(chair, chair).hand_card_data as number[]).length;
    }
    return found;
  }

  it.each([
    ["长沙, among friends", { no_shuffle_mode: 1 }, { no_shuffle_mode: 0 }],
    ["长沙, for gold", { sub_type: 22 }, { sub_type: 2 }],
    ["湘潭", { sub_type: 33 }, { sub_type: 3 }],
    ["二七王", { sub_type: 44 }, { sub_type: 4 }],
    ["岳阳", { sub_type: 122 }, { sub_type: 12 }],
  ])("brings many pairs: %s", async (_, unmixed, usual) => {
    // Both sides use the same eight seeds. The margin of 1.4 keeps a merely lucky deal from
    // passing.
    expect(await pairs(unmixed)).toBeGreaterThan(1.4 * (await pairs(usual)));
  });
});

it.each([
  ["the banker alone", 0, [false, false, false]],
  ["everybody, in rooms with 查看底牌", 1, [true, true, true]],
])("the bottom is seen by %s", async (_, kandipai, seen) => {
  const { others } = await begin({ kandipai });
  // It is the key that counts: a seat that may not see the bottom gets no `conceal_card` at all,
  // not an empty one.
  expect(others.map((one) => "conceal_card" in one.last(NetId.S2C_SDH_BANKER_INFO)!)).toEqual(seen);
});

it.each([
  ["its lowest card is played", 1, cards("♠8")],
  ["its player leads again", 0, []],
])("of a throw that somebody can beat, %s", async (_, auto_out_card_on_out_failed, played) => {
  const { town, ann } = await begin({ auto_out_card_on_out_failed });
  await ann.ask(NetId.C2S_SDH_OUT_CARD, lead("♠K ♠8"), NetId.S2C_SDH_OUT_CARD_FAILED);
  await town.clock.run(100);
  const told = ann.last(NetId.S2C_SDH_OUT_CARD) as SdhPlay;
  // With the option on, the ♠8 has been played for Ann and chair 2 is next. With it off, the last
  // message is still the one that asked her to lead.
  expect([told.last_out_cards, told.current_out_user]).toEqual([played, played.length ? 2 : 1]);
  if (!played.length) {
    // The failed throw has used up neither the card nor the turn, so the ♠8 can still lead the
    // first trick.
    const { last_out_cards } = await ann.ask(NetId.C2S_SDH_OUT_CARD, lead("♠8"), NetId.S2C_SDH_OUT_CARD);
    expect(last_out_cards).toEqual(cards("♠8"));
  }
});

it("whoever throws in vain again and again plays the lowest card in the end, and reads why", async () => {
  const { town, ann } = await begin({ auto_out_card_on_out_failed: 0 });
  const failed: (string | undefined)[] = [];
  // The cap of 20 ends the loop with a failed expectation if the server never steps in.
  while (ann.last(NetId.S2C_SDH_OUT_CARD)?.last_out_user !== 1 && failed.length < 20) {
    const { msg } = await ann.ask(NetId.C2S_SDH_OUT_CARD, lead("♠K ♠8"), NetId.S2C_SDH_OUT_CARD_FAILED);
    failed.push(msg);
    await town.clock.run(100);
    // To come back is no way around it.
    if (failed.length === 3) await ann.logIn();
  }
  // Five failures come without a text; the sixth explains that the lowest card is played
  // automatically.
  expect(failed).toEqual([...Array(5).fill(undefined), expect.stringContaining("自动出最小的一张")]);
  expect(ann.last(NetId.S2C_SDH_OUT_CARD)!.last_out_cards).toEqual(cards("♠8"));
});

it("a play that comes late is dropped without a word, and doesn't land in the next trick", async () => {
  const { town, ann, others } = await begin();
  await ann.ask(NetId.C2S_SDH_OUT_CARD, lead("王"), NetId.S2C_SDH_OUT_CARD);
  for (const one of others) {
    one.say(...town.advise(one.name)!);
    await town.clock.run(50);
  }
  // The trick is over and Ann has won it, so it is her turn again. That leaves the number of the
  // trick as the reason why the next play is dropped.
  expect(ann.last(NetId.S2C_SDH_ADD_SCORE)!.current_out_user).toBe(1);
  ann.heard = [];
  // Still says trick 1, though the second has begun. Emptying `heard` first makes sure that any
  // answer, even an error, would show.
  ann.say(NetId.C2S_SDH_OUT_CARD, lead("♠A"));
  await town.clock.run(100);
  expect(ann.heard).toEqual([]);
  // The same card with the right number goes through, so the late message hasn't cost Ann
  // anything.
  const next = { ...lead("♠A"), round_num: 2 };
  expect(await ann.ask(NetId.C2S_SDH_OUT_CARD, next, NetId.S2C_SDH_OUT_CARD)).toMatchObject({
    last_out_user: 1,
  });
});

it("a throw that fails gives its player no more time", async () => {
  const { town, ann } = await begin({ auto_out_card_on_out_failed: 0, tuo_guan: 1, auto_time: 210 });
  const chair = 1;
  const left = () => town.tableOf("ann")!.asked(chair)!.secondsLeft;
  const before = left();
  await town.clock.run(6000);
  await ann.ask(NetId.C2S_SDH_OUT_CARD, lead("♠K ♠8"), NetId.S2C_SDH_OUT_CARD_FAILED);
  // Six seconds have passed and must stay spent; a clock restarted by the failed throw would show
  // nearly `before` again.
  expect(left()).toBeLessThanOrEqual(before - 6);
  // Once the rest of the time is gone, the server plays for her.
  await town.clock.run(before * 1000);
  expect(ann.last(NetId.S2C_SDH_OUT_CARD)!.last_out_user).toBe(chair);
});

it.each([
  ["with auto-play", { tuo_guan: 1, auto_time: 210 }, false],
  ["without a time limit", {}, false],
  ["also when they have refused to let the banker stop", {}, true],
])("who has no choice has little time, and isn't away when it has passed: %s", async (_, params, asks) => {
  const { town, players } = await begin(params);
  const [ann] = players;
  // Only the message to the player who is next counts: it has to flag the single possible play and
  // name that player's own chair.
  const isForced = () =>
    players.find((one, i) => {
      const { current_out_user, is_unique_card } = one.last(NetId.S2C_SDH_OUT_CARD) ?? {};
      return is_unique_card && current_out_user === i + 1;
    });
  // Takes advised moves until somebody is left without a choice; which chair that is depends on
  // the deal.
  while (!isForced()) {
    const next = players.find(({ name }) => town.advise(name))!;
    next.say(...town.advise(next.name)!);
    // Their tables show each trick for a while.
    await town.clock.run(1000);
  }
  const chair = players.indexOf(isForced()!) + 1;
  const { auto_out_cards } = players[chair - 1]!.last(NetId.S2C_SDH_OUT_CARD)!;
  // The refused request interrupts the forced turn. Twelve more seconds must pass without a play
  // before the usual short wait is measured.
  if (asks) {
    ann!.say(NetId.C2S_SDH_SURRENDER, { end_type: SDH_Global.END_TYPE_APPLY_SURRENDER });
    await ann!.hear(NetId.S2C_SDH_SURRENDER_REFUSE);
    await town.clock.run(12_000);
  }
  // The forced card has to fall between 2.9 and 6.1 seconds from here: late enough to be seen,
  // early enough not to hold up the table.
  await town.clock.run(2900);
  expect(isForced()).toBeDefined();
  await town.clock.run(3200);
  const played = ann!.heard.filter(({ netId }) => netId === NetId.S2C_SDH_OUT_CARD).map(({ data }) => data!);
  // Looks for that chair's latest play, since others may have played after it.
  expect(played.findLast(({ last_out_user }) => last_out_user === chair)!.last_out_cards).toEqual(
    auto_out_cards,
  );
  // Having a forced card played doesn't count as being away, so automatic play mustn't have been
  // switched on for anybody.
  expect(ann!.last(NetId.S2C_AUTO_OPERATE)).toBeUndefined();
});

it("without a trump suit everybody tells their trumps, up to the first card", async () => {
  const { ann } = await begin({ Iswuzhu: 1 }, 80, NO_SUIT);
  const { wu_zhu_info } = ann.last(NetId.S2C_SDH_WUZHU)!;
  // 王 and the trumps of the bottom are Ann's. Bob has none.
  expect(wu_zhu_info.slice(0, 2)).toMatchObject([
    { chair_id: 1, no_trump: false },
    { chair_id: 2, no_trump: true, trump_count: 0, pair_count: 0 },
  ]);
  // Coming back asks the server for the whole state anew, which shows what it still tells and not
  // what Ann remembers.
  const again = async () => {
    await ann.logIn();
    const { roomInfo } = await ann.hear(NetId.S2C_SDH_JOIN_ROOM_AGAIN);
    return roomInfo.game_state_info.DISCARD.wu_zhu_info;
  };
  expect(await again()).toEqual(wu_zhu_info);
  await ann.ask(NetId.C2S_SDH_OUT_CARD, lead("王"), NetId.S2C_SDH_OUT_CARD);
  expect(await again()).toBeUndefined();
});

it("a player without trumps names a suit once, and then the banker tells how many side cards are left", async () => {
  const { town, ann, players } = await begin({ bao_fu_liu_shou: 1 });
  const told = () =>
    ann.heard.filter(({ netId }) => netId === NetId.S2C_SDH_OUT_CARD).map(({ data }) => data!);
  // Three tricks.
  for (let i = 0; i < 12; i++) {
    // Twelve plays of four players make three tricks.
    const { current_out_user } = told().at(-1)!;
    // After the last card of a trick nobody is named as next; the message with the score then says
    // who leads.
    const next =
      current_out_user > 0 ? current_out_user : ann.last(NetId.S2C_SDH_ADD_SCORE)!.current_out_user;
    const [id, move] = town.advise(players[next - 1]!.name)!;
    // Every advised move carries suit 1, whether or not its player has to name one. The server
    // must pass it on only where it is due.
    players[next - 1]!.say(id, i ? { ...move, shou_color: 1 } : lead("王"));
    await town.clock.run(50);
  }
  const of = (chair: number) => told().filter(({ last_out_user }) => last_out_user === chair);
  const [first, second, third] = of(2).map(({ color_lap, shou_color }) => [color_lap, shou_color]);
  // Bob's first play shows that he is out of trumps, which is suit 4. Only with the second does he
  // have to name what he keeps, and with the third he is not asked again.
  expect([first, second, third![1]]).toEqual([[4, undefined], [undefined, 1], undefined]);
  const { banker_bao_fu } = of(1).at(-1)!;
  const hand = town.tableOf("ann")!.play.seat!(1, 1).hand_card_data as number[];
  // Ann's latest play carries the count after that play, and her hand hasn't changed since, so it
  // can be compared with what she holds now.
  expect(banker_bao_fu).toBe(hand.filter((card) => !isTrump(card)).length);
});

it("a banker who wins takes a stick: everybody sees it, and it counts when the match is dismissed before the payment", async () => {
  const { town, ann, players } = await begin({ kuai_zi_fen: 2 });
  // Stays undefined until the round is over, which ends the loop below.
  const sticks = () => ann.last(NetId.S2C_SDH_GAME_OVER)?.kuai_zi;
  while (!sticks()) {
    const next = players.find(({ name }) => town.advise(name))!;
    next.say(...town.advise(next.name)!);
    await town.clock.run(50);
  }
  expect(ann.last(NetId.S2C_SDH_GAME_OVER)!.multiple).toBeGreaterThan(0);
  expect(sticks()).toEqual([1, 0, 0, 0]);
  await ann.logIn();
  const { roomInfo } = await ann.hear(NetId.S2C_SDH_JOIN_ROOM_AGAIN);
  expect(roomInfo.game_state_info.kuai_zi).toEqual([1, 0, 0, 0]);

  // Taken before the dismissal, so that the difference is what the sticks alone have brought.
  const { total_score: before } = ann.last(NetId.S2C_SDH_GAME_OVER) as SdhResult;
  town.tableOf("ann")!.dismiss();
  const { statement } = await ann.hear(NetId.S2C_SDH_STATEMENT);
  // Each stick is worth 2 from every other player. One stick among four gives its holder 2 * (1 *
  // 4 - 1) = 6, and each of the rest 2 * (0 * 4 - 1) = -2, so the sum is 0.
  const brought = [6, -2, -2, -2];
  expect(statement).toMatchObject(
    brought.map((points, i) => ({
      total_score: before[i]! + points,
      total_kuai_zi: i ? 0 : 1,
      total_kuai_zi_score: points,
    })),
  );
});

describe("a banker who gives up", () => {
  const { END_TYPE_GIVE_UP, END_TYPE_FORCE_SURRENDER, END_TYPE_APPLY_SURRENDER } = SDH_Global;

  // The last number is what Ann loses to three others together: -3 is 1 to each, -12 is 4 to each,
  // and -18 is 6 to each, a grade of 3 that counts twice.
  it.each([
    ["before the first lead pays by the bid", END_TYPE_GIVE_UP, 80, -1, -3],
    ["before the first lead, with a low bid", END_TYPE_GIVE_UP, 50, -2, -12],
    ["without asking pays most, and twice", END_TYPE_FORCE_SURRENDER, 80, -3, -18],
  ])("%s", async (_, end_type, bid, grade, points) => {
    const { ann } = await begin({}, bid);
    ann.say(NetId.C2S_SDH_SURRENDER, { end_type });
    const { multiple, user_score } = await result(ann);
    expect([multiple, user_score[0]]).toEqual([grade, points]);
  });

  it("can't do so for nothing after the first lead", async () => {
    const { town, ann } = await begin();
    await ann.ask(NetId.C2S_SDH_OUT_CARD, lead("王"), NetId.S2C_SDH_OUT_CARD);
    ann.say(NetId.C2S_SDH_SURRENDER, { end_type: END_TYPE_GIVE_UP });
    // Nothing is sent in reply that could be awaited, so the clock runs a little before the
    // absence of a result is checked.
    await town.clock.run(100);
    expect(ann.last(NetId.S2C_SDH_GAME_OVER)).toBeUndefined();
  });

  it("needs two of the others, and may ask twice; meanwhile nobody plays", async () => {
    const { town, ann, others } = await begin();
    const ask = () =>
      ann.ask(
        NetId.C2S_SDH_SURRENDER,
        { end_type: END_TYPE_APPLY_SURRENDER },
        NetId.S2C_SDH_SURRENDER_RESULT,
      );
    const answer = (agreed: boolean, ...guests: Guest[]) => {
      for (const one of guests) one.say(NetId.C2S_SDH_SURRENDER_RESULT, { agreed });
    };
    await ask();
    // Sent while the vote is open. It must be dropped, not kept for later: after the refusal
    // `last_out_user` is still -1, and the same lead has to be sent again.
    ann.say(NetId.C2S_SDH_OUT_CARD, lead("王"));
    answer(false, others[0]!, others[1]!);
    await ann.hear(NetId.S2C_SDH_SURRENDER_REFUSE);
    expect(ann.last(NetId.S2C_SDH_OUT_CARD)!.last_out_user).toBe(-1);
    await ann.ask(NetId.C2S_SDH_OUT_CARD, lead("王"), NetId.S2C_SDH_OUT_CARD);

    await ask();
    // Two who agree are enough; the third is never heard. Ann pays 1 to each of the others.
    answer(true, others[0]!, others[2]!);
    expect(await result(ann)).toMatchObject({
      end_type: END_TYPE_APPLY_SURRENDER,
      multiple: -1,
      user_score: [-3, 1, 1, 1],
    });
    expect(town.tableOf("ann")!.playing).toBe(false);
  });

  it.each([
    ["has answered", -3, true],
    ["has let the time pass", 1, false],
  ])("hears from practice partners once a friend %s", async (_, late, answers) => {
    const { town, ann, others } = await begin({}, 5, SPADES, 2);
    const vote = () => ann.last(NetId.S2C_SDH_SURRENDER_RESULT) as SdhVote;
    // Gives the refusal's body or a boolean, which is why the last check asks for something truthy
    // and not for `true`.
    const isDecided = () =>
      ann.last(NetId.S2C_SDH_SURRENDER_REFUSE) ?? ann.last(NetId.S2C_SDH_GAME_OVER) !== undefined;
    const request = { end_type: END_TYPE_APPLY_SURRENDER };
    await ann.ask(NetId.C2S_SDH_SURRENDER, request, NetId.S2C_SDH_SURRENDER_RESULT);
    // Stops 100 ms short of the moment in question: 3 seconds before the time runs out, or 1
    // second after it. The 200 ms that follow step across it.
    await town.clock.run((vote().timeout + late) * 1000 - 100);
    expect(vote().asked).toEqual([2]);
    if (answers) others[0]!.say(NetId.C2S_SDH_SURRENDER_RESULT, { agreed: true });
    await town.clock.run(200);
    // Now chairs 3 and 4 are asked, and they take a moment to answer, so nothing is decided yet.
    expect([vote().asked, isDecided()]).toEqual([[3, 4], false]);
    await town.clock.run(3000);
    expect(isDecided()).toBeTruthy();
  });

  it("goes on when the others don't answer", async () => {
    const { town, ann } = await begin();
    const request = { end_type: END_TYPE_APPLY_SURRENDER };
    const { timeout } = await ann.ask(NetId.C2S_SDH_SURRENDER, request, NetId.S2C_SDH_SURRENDER_RESULT);
    // Two seconds beyond the limit leave room for the server's own delay. Silence counts as a
    // refusal, and Ann can lead as if she hadn't asked.
    await town.clock.run((Number(timeout) + 2) * 1000);
    expect(ann.last(NetId.S2C_SDH_SURRENDER_REFUSE)).toBeDefined();
    await ann.ask(NetId.C2S_SDH_OUT_CARD, lead("王"), NetId.S2C_SDH_OUT_CARD);
  });
});
