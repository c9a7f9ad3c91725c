/*
 * Shows the rules a table is played by, in a dialog with a scrollable-free division of work:
 * `RuleList` provides the nodes, `RuleView` inside it is what `GameParams` fills. The samples pass
 * `setData` an option table together with the choices made in it.
 */
import { ActionButton } from "#bundles/kit/buttons";
import { Curtain } from "#bundles/kit/dialogs";
import { DialogFrame } from "#bundles/kit/paper";
import { RuleList } from "#bundles/prefabs1/dialog/createroom/rule-list";
import { RuleView } from "#client/rules/rule-view";
import { GameParams } from "#client/table/game-params";
import { type Node, ref } from "#engine";
import cdphz from "#games/paohuzi/options/cdphz";
import hylhq from "#games/paohuzi/options/hylhq";
import pdk from "#games/pdk/options";
import { beginning } from "#games/shared/options/choosing";
import type { OptionTable } from "#games/shared/options/table";
import { heldRules } from "#games/shared/options/telling";

/**
 * Both refs lead through nodes that `RuleList` builds under the name `rules`, so its inner names
 * `content` and `corner` matter here. The button for more starts inactive and has to be switched
 * on before it can be seen.
 */
export default (
  <node name="GameParams">
    <GameParams
      view={ref("content/rules/content", RuleView)}
      more={ref("content/rules/content/corner/more")}
    />
    <Curtain onClick="onClose" />
    <DialogFrame name="content" title="玩 法" width={1010} height={620} y={-12} onClose="onClose">
      <RuleList
        name="rules"
        height={530}
        y={-12}
        corner={
          <ActionButton
            name="more"
            mood="jade"
            text="玩法说明"
            width={190}
            height={60}
            x={-95}
            onClick="onTellMore"
            active={false}
          />
        }
      />
    </DialogFrame>
  </node>
);

/**
 * Passes the full table with its beginning choices and no callback, unlike the gold sample below.
 */
const showing = (table: OptionTable) => (node: Node) =>
  node.need("", GameParams).setData(table, beginning(table));

/** A gold room's: nobody has chosen them. */
const forGold = (node: Node) => {
  // The same `options` go to `heldRules` and to `setData`, so that the table and the choices shown
  // belong together.
  const options = beginning(hylhq, { count_limit: 3 });
  node.need("", GameParams).setData(heldRules(hylhq, options), options, () => {});
};

export const samples = {
  forGold,
  pdk: showing(pdk),
  cdphz: showing(cdphz),
};
