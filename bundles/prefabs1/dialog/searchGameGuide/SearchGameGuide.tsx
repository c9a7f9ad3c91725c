import { Steps } from "#bundles/hall/steps";
import { Text } from "#bundles/kit/basics";
import { TextButton } from "#bundles/kit/buttons";
import { Curtain } from "#bundles/kit/dialogs";
import { DialogFrame, FieldBox } from "#bundles/kit/paper";
import { SearchGameGuide, type WayBack } from "#client/hall/guides/search-game-guide";
import { Question } from "#client/online/question";

const WIDTH = 640;

const Content = ({ steps, address }: WayBack) => (
  <DialogFrame name="content" title="找游戏" width={760} height={530} y={-13} onClose="onBtnClose">
    <Steps steps={steps} width={WIDTH} y={62} />
    <FieldBox name="address" width={WIDTH} y={-152}>
      <Text
        string={address}
        align="left"
        x={20 - WIDTH / 2}
        width={WIDTH - 170}
        height={40}
        overflow="shrink"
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
