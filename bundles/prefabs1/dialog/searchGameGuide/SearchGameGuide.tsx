import { Text } from "#bundles/kit/basics";
import { TextButton } from "#bundles/kit/buttons";
import { Curtain } from "#bundles/kit/dialogs";
import { DialogFrame, FieldBox, ListRow } from "#bundles/kit/paper";
import { ink } from "#bundles/kit/theme";
import { Seal } from "#bundles/kit/values";
import { SearchGameGuide, type WayBack } from "#client/hall/guides/search-game-guide";
import { Question } from "#client/online/question";
import { Layout, RichText } from "#engine";

const WIDTH = 640;

/** What is to be found stands out. */
const marked = (step: string): string =>
  step.replace(/【.*?】/g, (found) => `<color=#c23a22>${found}</color>`);

const Content = ({ steps, address }: WayBack) => (
  <DialogFrame name="content" title="找游戏" width={760} height={530} y={-13} onClose="onBtnClose">
    <node name="steps" width={WIDTH} y={62}>
      <Layout type="column" spacing={12} fit="content" />
      {steps.map((step, i) => (
        <ListRow width={WIDTH} height={78}>
          <Seal text={String(i + 1)} x={44 - WIDTH / 2} />
          <node x={84 - WIDTH / 2} anchorX={0}>
            <RichText string={marked(step)} fontSize={26} color={ink.paper} />
          </node>
        </ListRow>
      ))}
    </node>
    <FieldBox name="address" width={WIDTH} y={-152}>
      <Text
        string={address}
        align="left"
        {...{ x: 20 - WIDTH / 2, width: WIDTH - 170, height: 40, overflow: "shrink" }}
      />
      <TextButton name="copy" text="复制" x={WIDTH / 2 - 70} onClick="onBtnCopy" />
    </FieldBox>
  </DialogFrame>
);

export default (
  <node name="SearchGameGuide">
    <Question />
    <SearchGameGuide draw={(way) => <Content {...way} />} />
    <Curtain />
  </node>
);
