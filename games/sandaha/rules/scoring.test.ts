/*
 * Pins down the way from played cards to points. The first half feeds bids and caught points to
 * the grading, and grades to the payment, whose results add up to 0 over the seats. The second
 * half plays small hands through `play`, which returns a new round that has to be kept, and reads
 * the caught cards and the multiple of the bottom from the finished tricks.
 */
import { describe, expect, it } from "vitest";
import { orderOf } from "./order";
import { sdhRoom } from "./room";
import { beginRound, bottomTimes, caughtCards, isOver, play, seatOf, takesTheRest } from "./round";
import { gradeOf, gradeOfGivingUp, mayGiveUp, pointsFor } from "./scoring";
import { cards, text } from "./testing";

const classic = sdhRoom(2);

describe("a result", () => {
  // Catching exactly the bid already beats the banker, since a win needs less than that: 75
  // against 80 is 1, 80 is -1.
  it.each([
    ["nothing caught", 80, 0, 3],
    ["less than the mark of 小光", 80, 25, 2],
    ["less than the bid", 80, 75, 1],
    ["a low bid", 20, 15, 2],
    ["as much as the bid", 80, 80, -1],
    ["40 more", 50, 90, -2],
    ["70 more", 50, 120, -3],
  ])("%s", (_, bid, caught, grade) => {
    expect(gradeOf(classic, bid, caught)).toBe(grade);
  });

  it("has greater defeats from fixed points on in 南县, whatever the bid", () => {
    const grades = (xiaoDaoLimite: number) =>
      [125, 130, 155, 160].map((caught) => gradeOf(sdhRoom(13, { xiaoDaoLimite }), 70, caught));
    // Both limits move together: with the first at 125 instead of 130, 155 caught is already a -3.
    expect([grades(130), grades(125)]).toEqual([
      [-1, -2, -2, -3],
      [-2, -2, -3, -3],
    ]);
  });

  it("costs who gives up more, the bolder the bid was", () => {
    const grades = (light: number) =>
      [55, 50, 35, 30, 25].map((bid) => gradeOfGivingUp(sdhRoom(2, { xiao_guang_score: light }), bid));
    expect([grades(30), grades(25)]).toEqual([
      [-1, -2, -2, -3, -3],
      [-1, -2, -2, -2, -3],
    ]);
  });

  // A bid is worth itself less 100, from each opponent. 170 with 80 caught falls 50 short, which
  // doubles the 70 to 140, and three opponents make it 420. Only the sign of the grade counts
  // here, so 20 does not multiply the 200.
  it.each([
    ["kept", { bid: 170, caught: 30 }, 1, [210, -70, -70, -70]],
    ["missed", { bid: 170, caught: 35 }, -1, [-210, 70, 70, 70]],
    ["missed by far", { bid: 170, caught: 80 }, -1, [-420, 140, 140, 140]],
    ["罩", { bid: 210, caught: 0 }, 20, [600, -200, -200, -200]],
    ["罩 with 四色", { bid: 210, caught: 0, main: 0x50 }, 20, [1200, -400, -400, -400]],
  ])("of 二七鬼 is about what the banker keeps: %s", (_, stakes, grade, points) => {
    const room = sdhRoom(11);
    expect(gradeOf(room, stakes.bid, stakes.caught)).toBe(grade);
    expect(pointsFor(room, { banker: 0, grade, times: 1, ...stakes })).toEqual(points);
  });

  it("of 二七鬼 misses 罩 with a trick that brings nothing", () => {
    // Without the last argument, 0 caught would mean that no trick was lost, and the grade would
    // be 20.
    expect(gradeOf(sdhRoom(11), 210, 0, true)).toBe(-1);
    expect([200, 210].map((bid) => mayGiveUp(sdhRoom(11), bid))).toEqual([true, false]);
  });

  // The doubling is for winners only: at a bid of 75, grade 2 brings 4 from each opponent, while
  // grade -1 costs 1 to each. With three players the banker collects from two, so 2 each make 4.
  it.each([
    ["长沙, 拍", 2, {}, { bid: 50, grade: -2, times: 2 }, [-24, 8, 8, 8]],
    ["长沙, 双进单出", 2, { DanjinShuangchu: 1 }, { bid: 75, grade: 2, times: 1 }, [12, -4, -4, -4]],
    ["双进单出 helps no loser", 2, { DanjinShuangchu: 1 }, { bid: 75, grade: -1, times: 1 }, [-3, 1, 1, 1]],
    ["25分小光", 2, { xiao_guang_score: 25 }, { bid: 30, grade: 1, times: 1 }, [6, -2, -2, -2]],
    ["长沙 30", 2, {}, { bid: 30, grade: 1, times: 1 }, [12, -4, -4, -4]],
    ["二七王", 4, {}, { bid: 60, grade: 1, times: 1 }, [4, -2, -2]],
    ["衡阳", 7, {}, { bid: 70, grade: 1, times: 1 }, [3, -1, -1, -1]],
    ["南县", 13, {}, { bid: 70, grade: 1, times: 1 }, [9, -3, -3, -3]],
  ])("is paid by everybody: %s", (_, subType, params, stakes, points) => {
    expect(pointsFor(sdhRoom(subType, params), { banker: 0, ...stakes })).toEqual(points);
  });
});

describe("a round", () => {
  const order = orderOf(classic, 0x30);
  const begin = (...hands: string[]) => beginRound(order, 1, hands.map(cards));

  it("is played trick by trick, and counts what the banker loses", () => {
    let round = begin("♥5 ♣K", "♥K ♣9", "♥A ♣X", "♥8 ♠5");
    for (const card of ["♥K", "♥A", "♥8", "♥5"]) round = play(round, cards(card));
    // Seat 1 led, so the ♥A came from seat 2, which leads next. The ace itself brings no points
    // and is not listed.
    expect([seatOf(round), text(caughtCards(round))]).toEqual([2, "♥K ♥5"]);
    for (const card of ["♣X", "♠5", "♣K", "♣9"]) round = play(round, cards(card));
    expect(isOver(round)).toBe(true);
    // The ♠5 is a trump here and takes the second trick for seat 3.
    expect(round.tricks.map(({ winner }) => winner)).toEqual([2, 3]);
    expect(text(caughtCards(round))).toBe("♥K ♥5 ♣X ♠5 ♣K");
  });

  it("can be over for who leads with trumps only and has all of them", () => {
    const rest = (params: object, ...hands: string[]) =>
      takesTheRest(beginRound(orderOf(sdhRoom(2, { ...params }), 0x30), 1, hands.map(cards)));
    const sweeps = { wu_ji_dong_qing_guang: 1 };
    // The second hand is the banker's: ♠5 and ♦2 are both trumps. Below, ♥A spoils that hand, and
    // then ♥7, a trump too, turns up at seat 0.
    expect(rest(sweeps, "♥5 ♥6", "♠5 ♦2", "♣A ♣K", "♦A ♦K")).toBe(true);
    expect(rest({}, "♥5 ♥6", "♠5 ♦2", "♣A ♣K", "♦A ♦K")).toBe(false);
    expect(rest(sweeps, "♥5 ♥6", "♠5 ♥A", "♣A ♣K", "♦A ♦K")).toBe(false);
    expect(rest(sweeps, "♥5 ♥7", "♠5 ♦2", "♣A ♣K", "♦A ♦K")).toBe(false);
  });

  // The longest part of the winning play decides: no pair counts 1, one pair 2, and two pairs in a
  // row 4. The throw ♠A ♠A ♠K is split first, and its pair gives 2.
  it.each([
    ["the banker's", ["♣8", "♣A", "♣9", "♣X"], 0],
    ["a single", ["♣8", "♣9", "♣A", "♣X"], 1],
    ["a pair", ["♣8 ♣8", "♣9 ♣X", "♣A ♣A", "♣X ♣J"], 2],
    ["a tractor", ["♣8 ♣8 ♣9 ♣9", "♥9 ♥X ♥K ♥K", "♣A ♣A ♣K ♣K", "♣X ♣J ♣Q ♣5"], 4],
    ["a throw with a pair in it", ["♥8 ♥9 ♥X", "♥5 ♥J ♥Q", "♠A ♠A ♠K", "♥X ♥J ♣5"], 2],
  ])("counts the bottom by the last trick: %s", (_, hands, times) => {
    // Whoever wins it has led it, but for the first one.
    const leader = 2;
    let round = { ...begin(...hands), leader: times ? leader : 0 };
    // Whole hands are played at once, so this single trick is also the last one, which
    // `bottomTimes` needs to exist.
    for (let i = 0; i < 4; i++) round = play(round, round.hands[seatOf(round)]!);
    expect(bottomTimes(round)).toBe(times);
  });
});
