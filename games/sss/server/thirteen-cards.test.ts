import { describe, expect, it } from "vitest";
import type { Body } from "#protocol/codec";
import { NetId } from "#protocol/const";
import type { Guest } from "#server/testing/guest";
import { startServer } from "#server/testing/server";
import type { SSSComparison, SSSDeal, SSSMatch } from "../messages";
import { cardsOf } from "../rules/fixtures";
import game from ".";

const {
  S2C_SHI_SAN_SHUI_DEAL: DEAL,
  C2S_SHISANSHUI_LI_CARD: ARRANGE,
  S2C_SHISANSHUI_LI_CARD: ARRANGED,
  S2C_SHISANSHUI_COMPARE_CARD: COMPARISON,
  C2S_SHISANSHUI_COMPARE_OVER: SEEN,
  S2C_SHI_SAN_SHUI_GAME_ROUND_END: END,
  S2C_SHI_SAN_SHUI_GAME_TOTAL_END: MATCH,
  S2C_SHI_SAN_SHUI_NOTIFY: NOTICE,
} = NetId;

const DAY = 86_400_000;
const SIX_PAIRS = cardsOf("A♠ A♥ K♠ K♥ J♠ J♦ 9♣ 9♦ 5♠ 5♥ 3♠ 3♦ 2♣");

/** A room of friends, at the first deal. */
async function play(names: string[], params: Body = {}, ...top: number[]) {
  const town = startServer({ games: [game] });
  const friends = await town.players(...names);
  const count_limit = names.length;
  if (top.length) town.stack(...top);
  const room = await town.openRoom(friends, { count_limit, ...params });
  friends[0]!.say(NetId.C2S_SHISANSHUI_START_GAME);
  await town.clock.run(10);
  return { ...town, friends, room };
}
const dealt = (guest: Guest) => guest.last(DEAL) as SSSDeal;
const arrange = (guest: Guest, choice = 0) => {
  const cards_groups = dealt(guest).hand_groups[choice]!;
  const special_type = cards_groups[0]!.cardsType;
  guest.say(ARRANGE, { cards_groups, is_special: Number(special_type > 11), special_type });
};

describe("a round", () => {
  it("is compared when everybody has arranged, and over when everybody has seen it", async () => {
    const { clock, friends } = await play(["ann", "bob"]);
    const [ann, bob] = friends as [Guest, Guest];
    arrange(ann);
    await clock.run(10);
    expect(bob.last(ARRANGED)).toMatchObject({ index: 1 });
    expect(bob.last(COMPARISON)).toBeUndefined();
    arrange(bob);
    await clock.run(10);
    const { compare_data, user_score } = ann.last(COMPARISON) as SSSComparison;
    expect(compare_data.map((hand) => hand!.zong_score)).toEqual(user_score);
    for (const guest of [ann, bob]) {
      expect(ann.last(END)).toBeUndefined();
      guest.say(SEEN);
      await clock.run(10);
    }
    expect(ann.last(END)).toMatchObject({ opt_time: 30 });
  });

  it("tells whoever comes back to its result how long it still is until the next one", async () => {
    const { clock, database, friends, guest, server } = await play(["ann", "bob"]);
    for (const friend of friends) arrange(friend);
    await clock.until(() => friends[0]!.last(END), "the round ends", 60_000);
    await clock.run(10_000);
    const back = guest("bob");
    await back.logIn();
    expect(back.last(END)).toMatchObject({ opt_time: 20 });
    // After a restart the first to return waits for the others for longer. There is a next round all the same.
    server.close();
    const again = startServer({ clock, database, games: [game] });
    await again.guest("ann").logIn();
    await clock.run(40_000);
    const late = again.guest("bob");
    await late.logIn();
    expect(late.last(END)).toMatchObject({ opt_time: 1 });
  });

  it("shows nobody the others' cards before that", async () => {
    const { clock, friends, guest } = await play(["ann", "bob"]);
    arrange(friends[0]!);
    await clock.run(10);
    const back = guest("bob");
    await back.logIn();
    const { roomInfo, selfInfo, othersInfo } = back.last(NetId.S2C_SHISANSHUI_JOIN_ROOM_AGAIN)!;
    expect(roomInfo).toMatchObject({ status: 3, comparison: null });
    expect(selfInfo).toMatchObject({ handcards: dealt(friends[1]!).handcards, isLiPaied: false });
    expect(othersInfo[0]).toMatchObject({ isLiPaied: true });
    expect(JSON.stringify(othersInfo)).not.toMatch(/cards"|group/);
  });

  it("ends without who has gone to sleep over the comparison", async () => {
    const { clock, friends } = await play(["ann", "bob"]);
    for (const guest of friends) arrange(guest);
    await clock.until(() => friends[0]!.last(END), "the round ends", 60_000);
  });

  it("counts when the players dismiss the room over its comparison", async () => {
    const { clock, friends } = await play(["ann", "bob"], {}, ...SIX_PAIRS);
    const [ann, bob] = friends as [Guest, Guest];
    for (const guest of friends) arrange(guest);
    await clock.run(10);
    ann.say(NetId.C2S_LEAVE_ROOM);
    bob.say(NetId.C2S_APPLY_JIESAN_AGREE, { typ: 1 });
    await clock.run(10);
    expect(ann.last(MATCH)).toMatchObject({
      chair_infos: [
        { total_score: 4, scores: [4] },
        { total_score: -4, scores: [-4] },
      ],
    });
  });

  it("is in the records when everybody has gone over its comparison, and nobody comes back", async () => {
    const { clock, friends, database } = await play(["ann", "bob"], {}, ...SIX_PAIRS);
    for (const guest of friends) arrange(guest);
    await clock.run(10);
    for (const guest of friends) guest.line.close();
    await clock.until(() => database.get`SELECT id FROM matches WHERE played > 0`, "the match is over", DAY);
    const [round, ...more] = database.all<{ points: string }>`SELECT points FROM rounds`;
    expect([JSON.parse(round!.points), more]).toEqual([[4, -4], []]);
  });

  it("takes no arrangement that the cards don't allow, and waits for a better one", async () => {
    const { clock, friends } = await play(["ann", "bob"], {}, ...SIX_PAIRS);
    const ann = friends[0]!;
    const [back, middle, front] = dealt(ann).hand_groups[1]!;
    const wrong = [
      { cards_groups: [middle, back, front], is_special: 0 },
      { cards_groups: [back, back, front], is_special: 0 },
      { cards_groups: [{}, middle, front], is_special: 0 },
      { cards_groups: "all", is_special: 1 },
    ];
    for (const request of wrong) {
      expect(await ann.ask(ARRANGE, request, NOTICE)).toMatchObject({ notify_type: 2 });
    }
    arrange(ann);
    await clock.run(10);
    expect(ann.last(ARRANGED)).toMatchObject({ index: 1, is_special: true });
  });
});

describe("what a room can choose", () => {
  it.each<[what: string, params: Body, seconds: number, onAuto: boolean]>([
    ["how long everybody may arrange", { lipai_time: 60 }, 60, false],
    ["after how long the server plays on", { lipai_time: 120, tuo_guan: 1, auto_time: 60 }, 60, true],
  ])("is %s", async (_, params, seconds, onAuto) => {
    const { clock, friends } = await play(["ann", "bob"], params);
    const [ann] = friends as [Guest];
    expect(dealt(ann).opt_time).toBe(seconds);
    await clock.run(seconds * 1000 - 1000);
    expect(ann.last(ARRANGED)).toBeUndefined();
    await clock.run(5000);
    expect(ann.last(COMPARISON)).toBeDefined();
    expect(!!ann.last(NetId.S2C_AUTO_OPERATE)).toBe(onAuto);
  });

  it("is that nobody gets help", async () => {
    const { friends } = await play(["ann", "bob"], { is_shoudong: 1 }, ...SIX_PAIRS);
    expect(friends.map((guest) => dealt(guest).hand_groups.length)).toEqual([1, 0]);
  });

  it.each([1, 0])("is whether friends may come in the middle: %i", async (is_join) => {
    const town = await play(["ann", "bob"], { is_join, count_limit: 3 });
    const { clock, friends, room } = town;
    const [cat] = (await town.players("cat")) as [Guest];
    cat.say(NetId.C2S_JOIN_ROOM, { room_id: room });
    await clock.run(10);
    const reply = cat.last(NetId.S2C_SHISANSHUI_JOIN_ROOM);
    expect(!!reply).toBe(is_join === 1);
    if (!reply) return;
    expect(reply.selfInfo).not.toHaveProperty("handcards");
    for (const guest of friends) arrange(guest);
    await clock.until(() => cat.last(END), "the round ends", 60_000);
    expect((cat.last(COMPARISON) as SSSComparison).compare_data[2]).toBeNull();
    for (const guest of friends) guest.say(NetId.C2S_READY);
    cat.say(NetId.C2S_READY);
    await clock.run(10);
    expect(dealt(cat)).toMatchObject({ index: 3, cur_ju: 2 });

    // The match's result tells which round was none of theirs.
    for (const guest of friends) guest.say(NetId.C2S_LEAVE_ROOM);
    await clock.run(10);
    const scores = cat.last(MATCH)!.chair_infos.map((one: SSSMatch) => one.scores);
    expect(scores).toEqual([[expect.any(Number)], [expect.any(Number)], [null]]);
  });

  it("is a match by the clock, whose last round is the one in which the time runs out", async () => {
    const { clock, friends } = await play(["ann", "bob"], { game_model: 2, total_time: 5, total_ju: 1 });
    for (const guest of friends) guest.playAlone();
    expect(dealt(friends[0]!)).toMatchObject({ game_time: 300 });
    await clock.run(290_000);
    expect(friends[0]!.last(MATCH)).toBeUndefined();
    await clock.until(() => friends[0]!.last(MATCH), "the match ends", 90_000);
    expect(dealt(friends[0]!).cur_ju).toBeGreaterThan(3);
  });

  it("is a pool for whoever first wins enough rounds", async () => {
    const { clock, friends } = await play(["ann", "bob"], { reward_score: 50, mvp_count: 1 }, ...SIX_PAIRS);
    for (const guest of friends) arrange(guest);
    await clock.run(10);
    expect(friends[0]!.last(COMPARISON)).toMatchObject({
      compare_data: [
        { total_score: 4, mvp_score: 50, zong_score: 54 },
        { mvp_score: -50, zong_score: -54 },
      ],
      user_score: [54, -54],
      mvp_counts: [0, 0],
    });
  });
});
