/*
 * Holds the rule texts against the games and option tables they are about, and tries the dialog
 * that shows them. The first half works on plain strings: each text's form, the options it names,
 * and what rulesFor leaves of it at a gold table. The second half opens a real GameRule on a fresh
 * stage with a chosen list of games, and reads its toggles, text and scroll positions.
 */
import loaders from "virtual:bundles";
import { beforeEach, describe, expect, it } from "vitest";
import { HostConfig } from "#client/config/host-config";
import { DialogHelper } from "#client/framework/dialogs/dialog-opener";
import { bundles, Label, type Node, Toggle } from "#engine";
import type { VirtualClock } from "#engine/core/virtual-clock";
import { startStage } from "#engine/testing";
import { optionTableOf } from "#games/option-tables";
import hyshk from "#games/paohuzi/options/hyshk";
import { isPlayed } from "#games/shared/options/telling";
import { AllGameID, allGameDef, GameState, gameByID } from "#protocol/const";
import { GameRule } from "./game-rule";
import { allGameRuleInfo } from "./game-rule-cfg";
import { optionsIn, rulesFor } from "./how-to-play";

/**
 * Only the paths are used, so no scene is loaded here.
 */
const tables = Object.keys(import.meta.glob("../../../bundles/*/scenes/*.tsx"));

describe("the rules", () => {
  // A game counts as played when the scene of its table exists; those without rooms are then left
  // out.
  const played = allGameDef.filter(({ table: { bundle, scene } }) =>
    tables.includes(`../../../bundles/${bundle}/scenes/${scene}.tsx`),
  );
  const offered = played.filter(({ rooms }) => rooms.length > 0);

  it.each(offered)("tell how $name is played", ({ subID, variantOf }) => {
    const text = allGameRuleInfo[subID] ?? allGameRuleInfo[variantOf!];
    // Headings stand in lines of their own, and what templates have not filled in would show.
    expect(text).toMatch(/^(【特点】\n[^【]+)?【牌】\n/);
    expect(text!.split("\n\n").filter((section) => !section.startsWith("【"))).toEqual([]);
    expect(text).not.toMatch(/undefined|\$\{|[^\n]【|】[^\n]|\n{3}/);
    const table = optionTableOf(subID) ?? optionTableOf(variantOf!);
    // An option is unknown if the game's table can't say whether it is played. Without a table,
    // whatever the text names is unknown.
    const unknown = optionsIn(text!).filter((option) => !table || isPlayed(table, {}, option) === undefined);
    expect(unknown).toEqual([]);
  });

  it("say at a gold table only what holds there", () => {
    const params = { can_1510: 1, noCan_dianpao: 1 };
    const text = `【牌】
80 张；选了“底分2分”，算两囤。没选“底分2分”，算一囤；选了“一五十”，多一句。
好友房自己选；都可以。有胡必胡：能胡就胡。不能放过。

【好友房两人玩】
抽牌。

【有飘胡】
没有胡息。

【房间可选】
一五十：一五十也是一句。
小红3番、有胡必胡：没有选。
好友房可以封顶：赢够了就结束。`;
    // The clause on “底分2分” is dropped, and as it ended the sentence, the ； before it becomes 。.
    // 有胡必胡 isn't chosen, which silences the rest of its line, 不能放过 included. Sections left without
    // a line lose their heading too.
    expect(rulesFor({ table: hyshk, params }, text)).toBe(`【牌】
80 张。算一囤；多一句。
都可以。

【另外】
一五十：一五十也是一句。`);
  });
});

describe("the rules dialog", () => {
  let clock: VirtualClock;
  let dialog: GameRule;

  const open = async (privateGames: readonly AllGameID[], goldGames: readonly AllGameID[]) => {
    const listed = (ids: readonly AllGameID[]) =>
      ids.map((id, i) => ({ ...gameByID(id)!, sortID: i, state: GameState.normal }));
    // This has to come before the dialog opens: onLoad makes the toggles from these lists, and
    // skips games whose state isn't normal.
    HostConfig.setAllGameCfg({ allPrivateCfg: listed(privateGames), allGoldCfg: listed(goldGames) });
    dialog = (await DialogHelper.getDialogAsync(GameRule))!;
  };
  // Copies are made active and put beside the toggle they come from, so inactive ones are filtered
  // out.
  const toggles = (): Toggle[] => dialog.leftView!.content!.componentsBelow(Toggle).filter(shown);
  const shown = ({ node }: { node: Node }) => node.activeInHierarchy;
  const checked = () => toggles().flatMap(({ isChecked, data }) => (isChecked ? [Number(data)] : []));

  beforeEach(() => {
    ({ clock } = startStage());
    bundles.register(loaders);
    HostConfig.forget();
  });

  it("lists each game once, friends' games first, and begins with the first gold game", async () => {
    const { PDK, CSMJ, THL, SDH, SDH_NS, DDZ } = AllGameID;
    await open([THL, CSMJ, DDZ], [SDH_NS, PDK, SDH, THL]);
    // THL is in both lists but gets one toggle, at its place among friends' games. DDZ has no
    // rules and gets none.
    expect(toggles().map(({ data }) => Number(data))).toEqual([THL, CSMJ, PDK, SDH]);
    // SDH_NS, the first gold game, has no toggle of its own; it leads to that of SDH.
    expect(checked()).toEqual([SDH]);
    expect(dialog.txt_content!.string).toContain("抠底");
  });

  it("names a game as friends do", async () => {
    await open([AllGameID.DTZ], [AllGameID.DTZ]);
    expect(toggles()[0]!.node.need("text", Label).string).toBe("打 筒 子");
  });

  it("shows the rules of a variant, and says when there are none", async () => {
    const { CSMJ, CSMJ_JD, PDK, DDZ } = AllGameID;
    await open([CSMJ], [PDK]);
    dialog.setSelType(CSMJ_JD);
    // The variant has no toggle in this list, so the one of its main game is checked.
    expect(checked()).toEqual([CSMJ]);
    expect(dialog.txt_content!.string).toContain("起手胡");
    dialog.setSelType(DDZ);
    expect(checked()).toEqual([]);
    expect(dialog.txt_content!.string).toBe("这个游戏还没有规则说明。");
  });

  it("brings a game far down the list into view, and each text from its beginning", async () => {
    const games = allGameDef.filter(({ rooms }) => rooms.length > 0).map(({ subID }) => subID);
    await open(games, games);
    clock.advance(100);
    dialog.ruleScrollView!.scrollTo("bottom");
    dialog.setSelType(Number(toggles().at(-1)!.data) as AllGameID);
    // The list takes half a second to scroll, so the clock has to run past that. The last toggle's
    // place is the whole way down, 1.
    clock.advance(1000);
    expect(dialog.leftView!.percent.y).toBeCloseTo(1);
    expect(dialog.ruleScrollView!.offset.y).toBe(0);
  });
});
