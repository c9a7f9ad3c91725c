/*
 * Checks the rules of the paohuzi variants without playing a round: what wins and with how many
 * hu-xi, which cards a hand waits for, and what a seat may call. `paohuziRules` turns a variant
 * and its options into rules, and the shared searches work on a plain seat made of a hand and
 * melds. For calls, `calls` lists what is possible and `makeCall` carries out one of them, with a
 * path of choices for a chi. Two games stand for the two families: 19, which needs 15 hu-xi, and 9
 * for the WHZ games.
 */
import { describe, expect, it } from "vitest";
import { seeded, shuffled } from "../../shared/random";
import { deck, POKER_SET } from "../../shared/zipai/cards";
import { OperationType, CardGroupType as T } from "../../shared/zipai/codes";
import { byXi, findDiscardWaits, findHu, findWaits } from "../../shared/zipai/hu";
import {
  type CalledSeat,
  type ChiChoice,
  calls,
  makeCall,
  type OfferedCard,
  type ZipaiRules,
  type ZipaiSeat,
} from "../../shared/zipai/seat";
import { type PaohuziParams, paohuziRules } from "./rules";

const W = OperationType;
const paohuzi = (params: PaohuziParams = {}) => paohuziRules(19, params);
const whz = (params: PaohuziParams = {}) => paohuziRules(9, params);
const rules = paohuzi();
const seat = (hand: readonly number[], ...melds: ZipaiSeat["melds"][number][]): ZipaiSeat => ({
  hand,
  melds,
});
/**
 * Builds a meld of equal cards; pass 4 as `copies` for a pao or a ti.
 */
const same = (typ: T, card: number, copies = 3) => ({ typ, cards: new Array<number>(copies).fill(card) });

/** 9 hu-xi in fifteen cards. */
const NINE = [17, 18, 19, 2, 7, 10, 4, 5, 6, 20, 21, 22, 3, 3, 19];

describe("hu", () => {
  const won = (card: number, from: OfferedCard["from"]): OfferedCard => ({ card, from });

  // NINE brings 9, and the 24s make the difference: a wei adds 6, a peng 3, a ti 12, a pao 9. In
  // the last case the three held 24s count 6 as they are, and the fourth goes into 24-25-26, which
  // counts nothing.
  it.each([
    { why: "a third card drawn is a wei", from: "drawn", hand: [...NINE, 8, 9, 10, 24, 24], xi: 15 },
    {
      why: "a third card from another seat is a peng",
      from: "turned",
      hand: [...NINE, 8, 9, 10, 24, 24],
      xi: 12,
    },
    { why: "a fourth card drawn is a ti", from: "drawn", hand: [...NINE, 24, 24, 24, 9, 9], xi: 21 },
    {
      why: "a fourth card from another seat is a pao",
      from: "played",
      hand: [...NINE, 24, 24, 24, 9, 9],
      xi: 18,
    },
    {
      why: "three held cards stay while the fourth ends a run",
      from: "played",
      hand: [...NINE, 24, 24, 24, 25, 26],
      xi: 15,
    },
  ] as const)("$why", ({ from, hand, xi }) => {
    const lenient = { ...rules, minXi: 0 };
    // Without a minimum the plain sum shows, even where it's too small to win. The next check puts
    // the game's 15 back, which turns away the peng with its 12.
    expect(findHu(seat(hand), lenient, won(24, from))?.xi).toBe(xi);
    expect(findHu(seat(hand), rules, won(24, from))?.xi).toBe(xi < 15 ? undefined : xi);
  });

  it("counts the melds, and a peng that a card from the deck makes four", () => {
    const open = seat([...NINE, 9, 9], same(T.T_PENG, 24));
    expect(findHu(open, rules, won(24, "turned"))).toMatchObject({
      xi: 18,
      made: T.T_PAO,
      melds: [same(T.T_PAO, 24, 4)],
    });
    // A card played from a hand can't make an open peng four, and this 24 fits nowhere else.
    expect(findHu(open, rules, won(24, "played"))).toBeUndefined();
    // A fourth card that the seat draws itself makes a ti of the chou wei: 9 + 12 = 21.
    expect(findHu(seat([...NINE, 9, 9], same(T.T_CHOU_WEI, 24)), rules, won(24, "drawn"))?.xi).toBe(21);
  });

  it("knows the dealt hand, with its four equal cards and their pair", () => {
    // Without a winning card the hand must be complete by itself, and `made` stays undefined. The
    // four 24s bring 12 to the 9 of NINE.
    const dealt = findHu(seat([...NINE, 24, 24, 24, 24, 9, 9]), rules);
    expect(dealt).toMatchObject({ xi: 21, made: undefined });
    expect(dealt?.groups.flatMap(({ cards }) => cards)).toHaveLength(21);
  });

  it("never breaks three equal cards", () => {
    // The 25 would fit only into 23-24-25, which takes one of the three 24s and leaves a pair. The
    // minimum is 0, so a lack of hu-xi can't be the reason for the refusal.
    const hand = [...NINE, 24, 24, 24, 23];
    expect(findHu(seat(hand), { ...rules, minXi: 0 }, won(25, "drawn"))).toBeUndefined();
  });

  it("takes a hand without any hu-xi where the room plays piao hu", () => {
    // Six runs and 3-3, which the 19 completes to a mixed group; none of it counts. The option
    // gives such a hand 30 hu-xi instead of its 0.
    const hand = [4, 5, 6, 4, 5, 6, 20, 21, 22, 20, 21, 22, 7, 8, 9, 23, 24, 25, 3, 3];
    expect(findHu(seat(hand), rules, won(19, "drawn"))).toBeUndefined();
    expect(findHu(seat(hand), paohuzi({ is_piao_hu: 1 }), won(19, "drawn"))?.xi).toBe(30);
    // The peng brings hu-xi of its own, so the hand is no longer without any, and it stays short
    // of 15.
    expect(
      findHu(seat(hand, same(T.T_PENG, 1)), paohuzi({ is_piao_hu: 1 }), won(19, "drawn")),
    ).toBeUndefined();
  });

  it("plays 1-5-10 where the room does", () => {
    const melds = [same(T.T_WEI, 24), same(T.T_WEI, 25)];
    // 17, 21 and 26 are the big 1, 5 and 10. With the option they are a group worth 6, on top of 6
    // for each wei: 18.
    const hand = [17, 21];
    expect(findHu({ hand, melds }, rules, won(26, "drawn"))).toBeUndefined();
    expect(findHu({ hand, melds }, paohuzi({ can_1510: 1 }), won(26, "drawn"))?.xi).toBe(18);
  });

  it("counts groups in the WHZ games, and asks for an eye", () => {
    // Three triples, 2-7-10, 18-23-26 and 1-2-3 leave a lone 7. A 10 makes an eye with it, though
    // the two differ; a 23 doesn't, though it's the big 7. A minimum of 7 then turns down the 6
    // that the hand has.
    const hand = [2, 7, 10, 18, 23, 26, 5, 5, 5, 8, 8, 8, 20, 20, 20, 1, 2, 3, 7];
    expect(findHu(seat(hand), whz(), won(10, "drawn"))?.xi).toBe(6);
    expect(findHu(seat(hand), whz({ min_hu_xi: 7 }), won(10, "drawn"))).toBeUndefined();
    expect(findHu(seat(hand), whz(), won(23, "drawn"))).toBeUndefined();
  });

  it.each<[meld: T, xi: number]>([
    [T.T_PENG, 4],
    [T.T_WEI, 6],
    [T.T_PAO, 7],
    [T.T_TI, 8],
  ])("pays most in 益阳 for what a seat has made alone: %i", (typ, xi) => {
    const hand = [2, 7, 10, 22, 23, 24, 6, 7, 8, 17, 18, 19, 9];
    // Only the meld of 5s changes between the cases, so the differences are its own: a wei brings
    // 2 more than a peng, a pao 3 and a ti 4.
    const melds = [same(typ, 5, typ === T.T_PAO || typ === T.T_TI ? 4 : 3), same(T.T_PENG, 18)];
    expect(findHu({ hand, melds }, { ...whz(), minXi: 0 }, won(9, "drawn"))?.xi).toBe(xi);
  });

  it("takes a WHZ hand in which only the eye counts where the room plays it", () => {
    // Six runs and a lone 3 that the drawn one makes an eye. The option is what lets this hand
    // win, with 6.
    const hand = [1, 2, 3, 4, 5, 6, 17, 18, 19, 20, 21, 22, 7, 8, 9, 23, 24, 25, 3];
    expect(findHu(seat(hand), whz(), won(3, "drawn"))).toBeUndefined();
    expect(findHu(seat(hand), whz({ has_wu_xi_ping: 1 }), won(3, "drawn"))?.xi).toBe(6);
    // Three 9s instead of 1-2-3: now a triple counts besides the eye, and the option doesn't
    // apply.
    const counting = [...hand.slice(3), 9, 9, 9];
    expect(findHu(seat(counting), whz({ has_wu_xi_ping: 1 }), won(3, "drawn"))).toBeUndefined();
  });

  // Some games have a fixed minimum and others take it from an option, `qi_hu_huxi` or `min_hu_xi`
  // depending on the game. In 鬼胡子 `has_zha` raises the chosen 5 to 6.
  it.each<[game: string, subType: number, params: PaohuziParams, least: number]>([
    ["常德", 19, {}, 15],
    ["六胡抢", 2, {}, 6],
    ["十胡卡", 11, {}, 10],
    ["剥皮", 10, {}, 10],
    ["耒阳", 17, {}, 9],
    ["郴州, four players", 16, { qi_hu_huxi: 3 }, 3],
    ["歪胡子", 9, { min_hu_xi: 7 }, 7],
    ["鬼胡子, 五硬息", 18, { min_hu_xi: 5, has_zha: 0 }, 5],
    ["鬼胡子, 六硬息", 18, { min_hu_xi: 5, has_zha: 1 }, 6],
  ])("%s asks for its own hu-xi", (_, subType, params, least) =>
    expect(paohuziRules(subType, params).minXi).toBe(least),
  );
});

describe("waits", () => {
  it("gives every card that completes the hand with its hu-xi", () => {
    // The three 24s add 6 to the 9 of NINE, and 8-9 takes a 7 or a 10 for nothing more: 15 either
    // way.
    const waiting = seat([...NINE, 24, 24, 24, 9, 8]);
    expect(findWaits(waiting, byXi(rules))).toEqual({ 7: 15, 10: 15 });
    const hand = [17, 18, 19, 2, 7, 10, 18, 23, 26, 4, 5, 6, 5, 6, 7, 3, 3, 19, 20, 21];
    // Three runs bring 6 + 3 + 6 = 15. A 22 ends 20-21, and a 19 serves both 3-3-19 and 19-20-21.
    // A 3 makes a wei of the 3s for 3 more, while the 19 goes to the run.
    expect(findWaits(seat(hand), byXi(rules))).toEqual({ 3: 18, 19: 15, 22: 15 });
    // The spare 9 is the card to play. The comparison is a loose one: other cards to play, and
    // further waits, may be there too.
    expect(findDiscardWaits(seat([...hand, 9]), rules, byXi(rules))).toMatchObject({ 9: { 19: 15, 22: 15 } });
  });

  it("waits for any card that is taken out of a complete hand", () => {
    const random = seeded(5);
    // Hands thrown together by chance rarely reach 15, and only their shape matters here.
    const lenient: ZipaiRules = { ...rules, minXi: 0 };
    const sets = rules.shapes.flat().filter(({ cards }) => cards.length === 3);
    for (let round = 0; round < 100; round++) {
      const left = deck();
      const hand: number[] = [];
      while (hand.length < 21) {
        const { cards } = sets[Math.floor(random() * sets.length)]!;
        // A set is taken only while three copies of each of its cards are left. That works with 4
        // and with 3 left, and fails with 2, after the card has been used twice.
        const takes = cards.every((card) => left.filter((c) => c === card).length >= 3);
        // Cards that a hand holds three of stay together, so no card comes up more than twice.
        if (!takes || cards[0] === cards[1] || cards[1] === cards[2]) continue;
        for (const card of cards) left.splice(left.indexOf(card), 1);
        hand.push(...cards);
      }
      const [missing, ...rest] = shuffled(hand, random);
      // The waits are keyed by card, hence the text; the joined hand shows up in the message of a
      // failed check.
      expect(findWaits(seat(rest), byXi(lenient)), rest.join()).toHaveProperty(String(missing));
    }
  });
});

describe("calls", () => {
  const names = (of: ZipaiSeat, offered?: OfferedCard, by = rules) =>
    calls(of, by, offered).map(({ action_id }) => action_id);

  // The offered card is a 5 in each case, and `next` marks the seat whose turn comes after. A peng
  // that was let go by turns a later wei into a chou wei and rules out the same peng. A wei takes
  // a played fourth card, a peng only one from the deck. Three equal cards are neither broken for
  // a run nor played, so 5-5-8-8-8 can't call: nothing could be played afterwards.
  it.each([
    {
      why: "peng or chi",
      of: seat([5, 5, 21, 4, 6, 9]),
      from: "played",
      next: true,
      actions: [W.WIK_PENG, W.WIK_CHI],
    },
    { why: "no chi out of turn", of: seat([5, 5, 21, 4, 6, 9]), from: "played", actions: [W.WIK_PENG] },
    { why: "a pair and its third draw", of: seat([5, 5, 4, 6, 9]), from: "drawn", actions: [W.WIK_WEI] },
    {
      why: "a declined peng",
      of: { ...seat([5, 5, 9]), noPeng: [5] },
      from: "drawn",
      actions: [W.WIK_CHOU_WEI],
    },
    { why: "a declined peng again", of: { ...seat([5, 5, 9]), noPeng: [5] }, from: "turned", actions: [] },
    { why: "a declined chi", of: { ...seat([4, 6, 9]), noChi: [5] }, from: "drawn", actions: [] },
    { why: "three in hand, drawn", of: seat([5, 5, 5, 9]), from: "drawn", actions: [W.WIK_TI] },
    {
      why: "three in hand, played",
      of: seat([5, 5, 5, 4, 6, 9]),
      from: "played",
      next: true,
      actions: [W.WIK_PAO],
    },
    { why: "a wei, played", of: seat([9], same(T.T_WEI, 5)), from: "played", actions: [W.WIK_PAO] },
    { why: "a peng, turned up", of: seat([9], same(T.T_PENG, 5)), from: "turned", actions: [W.WIK_PAO] },
    { why: "a peng, played", of: seat([9], same(T.T_PENG, 5)), from: "played", actions: [] },
    { why: "nothing left to play", of: seat([5, 5, 8, 8, 8]), from: "played", actions: [] },
    { why: "a wei that leaves nothing to play", of: seat([5, 5, 8, 8, 8]), from: "drawn", actions: [] },
    { why: "no chi with one of three equal cards", of: seat([4, 4, 4, 6, 9]), from: "drawn", actions: [] },
  ] as const)("$why", ({ of, actions, ...offer }) => {
    expect(names(of, { card: 5, ...offer })).toEqual(actions);
  });

  it("leaves the choice to the seat in the WHZ games", () => {
    const offered: OfferedCard = { card: 5, from: "drawn" };
    // In the other family a third card drawn allows only the wei. The chi needs a run for each of
    // the three 5s, and 3-4-5, 4-5-6 and 5-6-7 use up everything but the 9, which is left to play.
    expect(names(seat([5, 5, 3, 4, 4, 6, 6, 7, 9]), offered, whz())).toEqual([W.WIK_WEI, W.WIK_CHI]);
  });

  it("lays down four dealt cards", () => {
    // Without an offered card, `calls` looks at the dealt hand alone. Three equal cards are no
    // call there.
    expect(calls(seat([5, 5, 5, 5, 8, 8, 8]), rules)).toEqual([{ action_id: W.WIK_TI, relevant_card: 5 }]);
  });

  it("asks for the other copies of a card that is eaten", () => {
    // Who eats the drawn 5 has to put the 5 in hand into a run as well. Either run can come first,
    // so each choice holds the other one as its next step.
    const eater = seat([5, 4, 6, 3, 4, 9]);
    const [chi] = calls(eater, rules, { card: 5, from: "drawn" });
    // Reduces the nested choices to their cards, which keeps the expected tree readable.
    const level = (choices?: ChiChoice[]): unknown =>
      choices?.map(({ cards, groups }) => (groups ? [cards.join(), level(groups)] : cards.join()));
    expect(level(chi!.groups)).toEqual([
      ["3,4,5", ["4,5,6"]],
      ["4,5,6", ["3,4,5"]],
    ]);
    const melds = [
      { typ: T.T_JU, cards: [4, 5, 6], taken: 5 },
      { typ: T.T_JU, cards: [3, 4, 5] },
    ];
    // The path names a choice for each step: 2 is 4-5-6 with the drawn card, then 1 is 3-4-5.
    // `taken` marks the run that holds the offered 5, and `spent` lists only what came from the
    // hand.
    expect(makeCall(eater, chi!, [2, 1])).toEqual({
      seat: { hand: [9], melds },
      made: melds,
      spent: [4, 6, 3, 4, 5],
    });
    // A path must end where the choices end: these are too short, name a choice that isn't there,
    // or go on too long.
    for (const path of [[], [2], [3, 1], [2, 1, 1]]) expect(makeCall(eater, chi!, path)).toBeUndefined();
  });

  // These calls don't come from `calls` for the same hand, so `makeCall` has to compare them with
  // the cards itself.
  it.each([
    ["a peng of a lone card", seat([5, 9]), { action_id: W.WIK_PENG, relevant_card: 5 }, []],
    ["a wei of none", seat([9]), { action_id: W.WIK_WEI, relevant_card: 5 }, []],
    ["a ti of two", seat([5, 5, 9]), { action_id: W.WIK_TI, relevant_card: 5 }, []],
    ["a dealt triple of four", seat([5, 5, 5, 5]), { action_id: W.WIK_CAN, relevant_card: 5 }, []],
    [
      "a chi that was offered to another hand",
      seat([4, 9]),
      calls(seat([4, 6, 9]), rules, { card: 5, from: "drawn" })[0]!,
      [1],
    ],
  ])("refuses %s: a seat lays down nothing that it lacks", (_, of, call, path) =>
    expect(makeCall(of, call, path)).toBeUndefined(),
  );

  it("moves cards from the hand to the melds and loses none", () => {
    const random = seeded(23);
    // Lists all complete paths through the choices of a chi, so that each way to eat is tried.
    const paths = (choices: ChiChoice[]): number[][] =>
      choices.flatMap(({ gid, groups }) => (groups ? paths(groups).map((path) => [gid, ...path]) : [[gid]]));
    let made = 0;
    for (let round = 0; round < 400; round++) {
      const [card, ...rest] = shuffled(deck(), random);
      const hand = rest.slice(0, 14);
      // Fourteen cards can't cover all the different ones, so a card for the peng is always found.
      // It isn't in the hand, which keeps the peng from standing beside further held copies.
      const before = seat(hand, same(T.T_PENG, POKER_SET.find((held) => !hand.includes(held))!));
      const offered: OfferedCard = {
        card: card!,
        from: (["drawn", "turned", "played"] as const)[round % 3]!,
        next: true,
      };
      for (const by of [rules, whz()])
        for (const call of calls(before, by, offered))
          for (const path of call.groups ? paths(call.groups) : [[]]) {
            const after = makeCall(before, call, path) as CalledSeat;
            const all = ({ hand, melds }: ZipaiSeat) =>
              [...hand, ...melds.flatMap(({ cards }) => cards)].sort();
            // What the seat has afterwards is what it had before and the offered card, no matter
            // which call or path. The sort is by text, which is enough as both sides use it.
            expect(all(after.seat)).toEqual([...all(before), card].sort());
            made++;
          }
    }
    // Guards against a test that passes because hardly any call came up.
    expect(made).toBeGreaterThan(500);
  });
});
