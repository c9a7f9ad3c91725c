/*
 * Explains the rewards for inviting friends: four rules, then a table with a row for each level.
 * `TuiJianGuanTip` passes the levels to `draw`, and the sample below fills them in through `show`.
 */
import { Text } from "#bundles/kit/basics";
import { Curtain } from "#bundles/kit/dialogs";
import { DialogFrame, ListRow, Shade } from "#bundles/kit/paper";
import { TuiJianGuanTip } from "#client/hall/invite/tui-jian-guan-tip";
import { Question } from "#client/online/question";
import { Layout, type Node } from "#engine";
import type { ReferrerLevel } from "#protocol/bodies/invitations";
import { gameCurrencyNo } from "#protocol/const";

/**
 * Shared by the rules, the head of the table and its rows, so that their edges line up.
 */
const WIDTH = 820;
/**
 * The middles of the three columns. The head and the rows both use them, which keeps the titles
 * over their values.
 */
const COLUMNS = [-270, 0, 270];

const RULES = [
  "1. 朋友点击您的邀请链接，或输入您的邀请码（玩家ID），就与您绑定。",
  "2. 被邀请的玩家获得一次见面礼，在邮箱领取。",
  "3. 好友玩满5局，您可以领推荐奖励；玩到10局、50局、100局，还有局数奖励。",
  "4. 推荐的玩家越多，等级越高，每人的奖励也越多：",
];

/**
 * The place of a text in the list picks its column, so there can be no more than three and their
 * order counts.
 */
const Cells = ({ texts, look }: { texts: readonly string[]; look: "body" | "field" }) =>
  texts.map((text, i) => <Text look={look} string={text} x={COLUMNS[i]!} />);

/**
 * The table grows with the number of levels: the head and four rows take 50 + 4 * 56 + 4 * 6 =
 * 298. The reward is the number followed by the currency's name, looked up by its id.
 */
const Content = ({ levels }: { levels: readonly ReferrerLevel[] }) => (
  <DialogFrame name="content" title="推荐官说明" width={920} height={640} y={-13} onClose="onBtnClose">
    <Text
      string={RULES.join("\n")}
      align="left"
      x={-WIDTH / 2}
      y={156}
      width={WIDTH}
      lineHeight={40}
      overflow="wrap"
    />
    <node name="levels" width={WIDTH} y={-122}>
      <Layout type="column" spacing={6} fit="content" />
      <Shade width={WIDTH} height={50}>
        <Cells texts={["推荐官等级", "邀请玩家数", "推荐奖励/每人"]} look="field" />
      </Shade>
      {levels.map(({ referrer_name, min_num, max_num, currency_num, currency_id }) => (
        <ListRow width={WIDTH} height={56}>
          <Cells
            texts={[referrer_name, `${min_num}-${max_num}`, `${currency_num}${gameCurrencyNo[currency_id]}`]}
            look="body"
          />
        </ListRow>
      ))}
    </node>
  </DialogFrame>
);

export default (
  <node name="TuiJianGuanTip">
    <Question />
    <TuiJianGuanTip draw={(levels) => <Content levels={levels} />} />
    <Curtain opacity={140} />
  </node>
);

export const samples = {
  // Each level spans ten players: the third, with i = 2, goes from 20 to 29 and pays 30 + 20 = 50.
  levels: (node: Node) =>
    node.need("", TuiJianGuanTip).show(
      ["见习", "铜牌", "银牌", "金牌"].map((metal, i) => ({
        min_num: i * 10,
        max_num: i * 10 + 9,
        referrer_name: `${metal}推荐官`,
        currency_num: 30 + 10 * i,
        currency_id: 1,
      })),
    ),
};
