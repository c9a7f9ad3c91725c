/*
 * Draws a guide that explains how to find the game again. The component passes a way back, made of
 * steps and an address, to the draw callback, and the content picks its size by whether there is
 * an address to copy.
 */
import { Steps } from "#bundles/hall/steps";
import { Text } from "#bundles/kit/basics";
import { TextButton } from "#bundles/kit/buttons";
import { Curtain } from "#bundles/kit/dialogs";
import { DialogFrame, FieldBox } from "#bundles/kit/paper";
import { SearchGameGuide, type WayBack } from "#client/hall/guides/search-game-guide";
import { Question } from "#client/online/question";
import type { Node } from "#engine";

/**
 * Positions follow from the width. At 640 the text starts at -300 and is 470 wide, ending at 170,
 * while the copy button is centred at 250.
 */
const Address = ({ address, width }: { address: string; width: number }) => (
  <FieldBox name="address" width={width} y={-152}>
    <Text
      string={address}
      align="left"
      x={20 - width / 2}
      width={width - 170}
      height={40}
      overflow="shrink"
    />
    <TextButton name="copy" text="复制" x={width / 2 - 70} onClick="onBtnCopy" />
  </FieldBox>
);

/** What leads to an address is short. A title may be long. */
const Content = ({ steps, address }: WayBack) => {
  // With an address the steps are 640 wide in a frame of 760 by 530; without one they get 760 in a
  // frame of 880 by 430.
  const width = address ? 640 : 760;
  return (
    <DialogFrame
      name="content"
      title="找游戏"
      width={width + 120}
      height={address ? 530 : 430}
      y={-13}
      onClose="onBtnClose"
    >
      <Steps steps={steps} width={width} y={address ? 62 : -12} />
      {!!address && <Address address={address} width={width} />}
    </DialogFrame>
  );
};

export default (
  <node name="SearchGameGuide">
    <Question />
    <SearchGameGuide draw={(way) => <Content {...way} />} />
    <Curtain />
  </node>
);

const titled = {
  steps: [
    "打开微信，点击【发现】并选择【小程序】",
    "点击顶部的搜索栏输入【澄舟跑胡子合集】，点击搜索",
    "搜索出游戏后，直接点击就能进入游戏啦",
  ],
  address: "",
};
export const samples = { byTitle: (node: Node) => node.need("", SearchGameGuide).show(titled) };
