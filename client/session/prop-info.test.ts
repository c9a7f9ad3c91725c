/*
 * Checks the player's props through the shared `PropInfo`: what is owned, which record counts, the
 * props of luck and the skins. The tests assign lists as a login would bring them and read the
 * results back, with the clock held at one moment. That object outlives a test, so it is emptied
 * before each.
 */
import { beforeEach, describe, expect, it, vi } from "vitest";
import { startStage } from "#engine/testing";
import type { OwnProp } from "#protocol/bodies/login";
import { CurrencyNo, EffectiveMode, PropNo, ShopMType } from "#protocol/const";
import { PropInfo } from "./prop-info";

const { eDay, eCount, eLast, eFree } = EffectiveMode;
/**
 * In seconds, as `end_date` is; the clock gives milliseconds, hence the factor of 1000 below.
 */
const NOW = 1_000_000;

const prop = (prop_id: number, effective_mode: EffectiveMode, more: Partial<OwnProp> = {}): OwnProp => ({
  id: 1,
  prop_id,
  prop_name: "",
  prop_describe: "",
  prop_count: 0,
  effective_mode,
  valid_seconds: 0,
  end_date: 0,
  create_date: 0,
  ...more,
});

beforeEach(() => {
  startStage().clock.now = () => NOW * 1000;
  PropInfo.clearInfo();
});

describe("what the player owns", () => {
  it("begins with what is free for everybody, each once", () => {
    PropInfo.allPropInfo = [];
    expect(PropInfo.allPropInfo.map(({ prop_id }) => prop_id)).toEqual([
      2011, 2010, 2009, 2008, 2007, 2006, 2200, 2400, 2100, 2300,
    ]);
    // An own record replaces the free one of the same id whatever its mode: nine free ones and
    // this make ten.
    PropInfo.allPropInfo = [prop(PropNo.ePropHallBg0, eLast)];
    expect(PropInfo.allPropInfo.filter(({ prop_id }) => prop_id === PropNo.ePropHallBg0)).toHaveLength(1);
    expect(PropInfo.allPropInfo).toHaveLength(10);
  });

  it("grows by what the player gets, each mode in its own way", () => {
    PropInfo.allPropInfo = [
      prop(2001, eCount, { prop_count: 3 }),
      prop(2001, eDay, { valid_seconds: 60, end_date: NOW + 5 }),
      prop(2001, eLast, { prop_count: 1 }),
      prop(2105, eDay, { valid_seconds: 60, end_date: NOW + 5 }),
    ];
    // Records meet by id and mode together. For 2001 the pieces become 8, not 11; the end stays
    // NOW + 5 because 1 is earlier; the lasting ones add up, 1 + 2 = 3. 2002 meets none and goes
    // to the end.
    PropInfo.addProp([
      prop(2001, eCount, { prop_count: 8 }),
      prop(2001, eDay, { valid_seconds: 90, end_date: 1 }),
      prop(2001, eLast, { prop_count: 2 }),
      prop(2002, eCount, { prop_count: 4 }),
      // It was paid for once more before it had run out.
      prop(2105, eDay, { valid_seconds: 90, end_date: NOW + 90 }),
    ]);
    const own = PropInfo.allPropInfo.filter(({ prop_id }) => [2001, 2002, 2105].includes(prop_id));
    expect(own.map((own) => [own.prop_count, own.valid_seconds, own.end_date])).toEqual([
      [8, 0, 0],
      [0, 90, NOW + 5],
      [3, 0, 0],
      [0, 90, NOW + 90],
      [4, 0, 0],
    ]);
  });

  it("is used in its best form that has not run out", () => {
    PropInfo.allPropInfo = [
      prop(2105, eCount, { prop_count: 2 }),
      prop(2105, eDay, { end_date: NOW - 1 }),
      prop(2106, eCount),
      prop(2106, eDay, { end_date: NOW + 1 }),
    ];
    const mode = (id: number) => PropInfo.getUsePropInfo(id)?.effective_mode;
    // The days of 2105 ended a second ago, so its pieces count; 2106 has a second left, and days
    // rank before pieces.
    expect([mode(2105), mode(2106), mode(2100), mode(2107)]).toEqual([eCount, eDay, eFree, undefined]);
    // Here only a record in the given mode matters, not its end: -2 for the day record, -4 for the
    // absent lasting one.
    expect([eCount, eDay, eLast].map((mode) => PropInfo.getUseProCount(2105, mode))).toEqual([2, -2, -4]);
  });
});

it("lists the props of luck with what the player has of them at present", () => {
  const listed = (prop_id: number, effective_mode: EffectiveMode) => ({
    prop_id,
    effective_mode,
    currency_id: CurrencyNo.eCurrencyGold,
    price: 100,
  });
  const usable = () => PropInfo.usePrayInfo.map((prop) => [prop.effective_mode, prop.use_count]);
  PropInfo.prayInfo = [listed(3000, eCount), listed(3001, eDay)];
  expect(usable()).toEqual([
    [eCount, -4],
    [eDay, -4],
  ]);
  // The offer was set first, so assigning props must count it again: 3000 gets 1, 3001 gets -2.
  // The second use of 3000 finds 0 and leaves it, as negative numbers mean states.
  PropInfo.allPropInfo = [prop(3000, eCount, { prop_count: 1 }), prop(3001, eDay)];
  PropInfo.setUsePrayInfo(3000);
  PropInfo.setUsePrayInfo(3000);
  expect(usable()).toEqual([
    [eCount, 0],
    [eDay, -2],
  ]);
});

it("wears the default skins where none is chosen, and tells whether anything changed", () => {
  const heard = vi.fn();
  PropInfo.dispatch.on(heard, PropInfo.Event.REFRSH_SKIN, heard);
  expect(PropInfo.checkUseSkin(2105, ShopMType.eShopClock)).toBe(false);
  // Each assignment is announced: null to 2105 is a change, 2105 again is none, and 0 becomes the
  // default 2100, a change again.
  for (const clock of [2105, 2105, 0]) PropInfo.propSkin = { bg: 0, clock, cloth: 0, headk: 0 };
  expect(PropInfo.propSkin).toEqual({ bg: 2300, clock: 2100, cloth: 2400, headk: 2200 });
  expect(heard.mock.calls).toEqual([[true], [false], [true]]);
  expect(PropInfo.checkUseSkin(2100, ShopMType.eShopClock)).toBe(true);
  expect(PropInfo.checkUseSkin(2100, ShopMType.eShopHead)).toBe(false);
});
