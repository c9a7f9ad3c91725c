/*
 * Lets the player pick cards by suit and by face in two lists of radios. Each list has a
 * ToggleGroup of its own, which RuleShift gets by path. The button at the bottom calls `onSure`.
 */
import { Text } from "#bundles/kit/basics";
import { ActionButton } from "#bundles/kit/buttons";
import { Radio } from "#bundles/kit/choices";
import { Curtain } from "#bundles/kit/dialogs";
import { DialogFrame } from "#bundles/kit/paper";
import { RuleShift } from "#client/rules/rule-shift";
import { Layout, type Node, ref, ToggleGroup } from "#engine";
import { FACE_NAMES, SUIT_NAMES } from "#games/shared/poker/cards";

/**
 * `title` is the label and also the node's name, so it is part of the paths "content/花色/conColor"
 * and "content/点数/conValue"; a new wording must be carried over there. Up to four radios are 170
 * wide, 680 together in a row of 720. With more they shrink to 102, which puts seven in a row.
 */
const Choices = ({
  name,
  title,
  texts,
  y,
}: {
  name: string;
  title: string;
  texts: readonly string[];
  y: number;
}) => (
  <node name={title} y={y}>
    <Text look="field" string={`${title}：`} x={-340} align="right" />
    <node name={name} width={720} x={40}>
      <ToggleGroup />
      <Layout type="grid" fit="content" />
      {texts.map((text) => (
        <Radio text={text} width={texts.length > 4 ? 102 : 170} />
      ))}
    </node>
  </node>
);

export default (
  <node name="RuleShift">
    <RuleShift
      conColor={ref("content/花色/conColor", ToggleGroup)}
      conValue={ref("content/点数/conValue", ToggleGroup)}
    />
    <Curtain />
    <DialogFrame name="content" title="码牌" width={940} height={480} onClose="onClose">
      <Choices name="conColor" title="花色" texts={SUIT_NAMES} y={130} />
      <Choices name="conValue" title="点数" texts={FACE_NAMES} y={10} />
      <ActionButton text="确 定" y={-160} onClick="onSure" />
    </DialogFrame>
  </node>
);

export const samples = {
  clubs: (node: Node) => node.need("", RuleShift).setData(0x14, [], () => {}),
};
