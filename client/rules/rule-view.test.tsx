/*
 * Runs `RuleView` inside the real `RuleList` prefab, with the option tables of the games and a
 * `Hand` that makes choices as a player would. Whether `onChange` is set decides what the view
 * lets a finger do, so the tests set it before they call `show`, or leave it out to get the view
 * that can only be read. Each test starts on a new stage with a new view.
 */
import { beforeEach, describe, expect, it, vi } from "vitest";
import { RuleList } from "#bundles/prefabs1/dialog/createroom/rule-list";
import { Button, EditBox, instantiate, type Node, TextWidget } from "#engine";
import type { VirtualClock } from "#engine/core/virtual-clock";
import { startStage } from "#engine/testing";
import { optionTables } from "#games/option-tables";
import { beginning } from "#games/shared/options/choosing";
import { sentParams } from "#games/shared/options/sending";
import type { Options } from "#games/shared/options/table";
import { Hand } from "#games/shared/options/testing/hand";
import { RuleView } from "./rule-view";

let clock: VirtualClock;
let list: Node;
let view: RuleView;

beforeEach(() => {
  const stage = startStage();
  clock = stage.clock;
  list = stage.scene.addChild(instantiate(<RuleList />));
  view = list.need("content", RuleView);
});

const tableOf = (name: string) => optionTables.find((table) => table.name === name)!;
/** All that a finger could change; a question mark changes nothing. */
const open = () => [
  ...list.componentsBelow(Button).filter(({ node, interactable }) => interactable && node.name !== "tip"),
  ...list.componentsBelow(EditBox).filter(({ interactable }) => interactable),
];
/**
 * `open` also finds what is hidden; this leaves only what is on the screen.
 */
const seen = () => open().filter(({ node }) => node.activeInHierarchy);

describe("the rules of a room", () => {
  it.each(optionTables.map((table) => [table.name, table] as const))("can only be read: %s", (_, table) => {
    const hand = new Hand(table);
    view.show(table, hand.options);
    // With all that stands behind choices which are not the usual ones.
    for (const choice of hand.choices) if (choice.amount || choice.card) hand.pressed(choice);
    // The table is the same as before, so the view keeps its rows and only brings them up to date.
    view.show(table, hand.options);
    clock.advance(100);
    // Comparing paths instead of a count makes a failure name the nodes that could still be
    // pressed.
    expect(seen().map(({ node }) => node.path)).toEqual([]);
  });

  it("tell whoever reads also what holds without a choice", () => {
    const table = tableOf("CDPHZRule");
    const { options } = new Hand(table).press("全名堂");
    const created = beginning(table, sentParams(table, options));
    const row = table.rows.findIndex(({ title }) => title === "玩法");
    const hands = () =>
      list
        .need(`content/rows/row${row}/choices`)
        .children.filter(({ active }) => active)
        .map((choice) => choice.need("text", TextWidget).string);
    view.show(table, created);
    // Without `onChange` the view goes by `isRead`, which lets through more than the choices a
    // player is offered.
    expect(hands()).toHaveLength(19);
    expect(hands()).toContain("乌胡");
    // `show` looks at the handler while it draws, so setting it has to come before the next call.
    view.onChange = () => {};
    view.show(table, options);
    expect(hands()).toEqual(["大团圆", "行行息", "假行息", "四七红", "背靠背"]);
  });

  it("take typed numbers, and give them back as they may be", () => {
    const told = vi.fn<(options: Options) => void>();
    view.onChange = told;
    const table = tableOf("DTGSJMJRule");
    view.show(table, new Hand(table).options);
    const box = list.componentsBelow(EditBox)[0]!;
    // 500 comes back as 100. An emptied box is passed on as NaN, not as 0, and comes back as 1.
    for (const [typed, kept] of [
      ["500", "100"],
      ["", "1"],
    ]) {
      box.focus();
      box.type(typed!);
      box.blur();
      expect(box.string).toBe(kept);
    }
    expect(told.mock.lastCall![0].points_beishu).toBe(1);
  });

  it("show those of another game in place of the last ones", () => {
    view.onChange = () => {};
    for (const name of ["CDPHZRule", "LYZPRule"]) view.show(tableOf(name), new Hand(tableOf(name)).options);
    clock.advance(100);
    // The rows of the first table have to be gone, not just hidden, or there would be two
    // children.
    expect(list.need("content").children).toHaveLength(1);
    expect(seen()).toHaveLength(3 + 1 + 1 + 1 + 4);
  });
});
