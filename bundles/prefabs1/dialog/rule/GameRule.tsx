/*
 * Lays out the dialog with the rules of the games. The component receives the rule texts, a markup
 * template for headings and the nodes to fill: a column of game tabs on the left and a scrolling
 * text on the right. Choosing a game, by tab or by the selection method, decides which text is
 * shown.
 */
import { Tab } from "#bundles/kit/choices";
import { Curtain } from "#bundles/kit/dialogs";
import { ScrollHints, TabList } from "#bundles/kit/lists";
import { DialogFrame } from "#bundles/kit/paper";
import { texts } from "#bundles/kit/theme";
import { GameRule } from "#client/hall/rules/game-rule";
import { allGameRuleInfo } from "#client/hall/rules/game-rule-cfg";
import { Mask, type Node, RichText, ref, ScrollView } from "#engine";
import { AllGameID } from "#protocol/const";

/**
 * Shared by the viewport, the text and the scroll hints. The text starts at -440 and wraps at 864,
 * which keeps 16 units free at the right.
 */
const WIDTH = 880;

export default (
  <node name="GameRule">
    <GameRule
      rules={allGameRuleInfo}
      heading="<color=#c23a22><size=28>$1</size></color>"
      txt_content={ref("content/rules/txt_content", RichText)}
      ruleScrollView={ref("content/rules", ScrollView)}
      leftView={ref("content/games/view", ScrollView)}
      toggleGame={ref("content/games/view/content/toggleGame")}
    />
    <Curtain onClick="onBtnClose" />
    <DialogFrame name="content" title="游戏规则" tabs width={1170} height={660} y={-14} onClose="onBtnClose">
      <TabList name="games" width={190} height={596} x={-468} y={-4}>
        <Tab name="toggleGame" width={190} onClick="onToggleEvent" active={false} />
      </TabList>
      <node name="rules" width={WIDTH} height={570} x={92} y={-8}>
        <Mask />
        <ScrollView content={ref("txt_content")} />
        <node name="txt_content" anchorX={0} x={-WIDTH / 2}>
          <RichText {...texts.body} lineHeight={36} align="left" maxWidth={WIDTH - 16} />
        </node>
        <ScrollHints width={WIDTH} height={570} />
      </node>
    </DialogFrame>
  </node>
);

export const samples = {
  changsha: (node: Node) => node.need("", GameRule).setSelType(AllGameID.CSMJ),
  last: (node: Node) => node.need("", GameRule).setSelType(AllGameID.SSS),
};
