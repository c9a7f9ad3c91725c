/*
 * Draws the voice switches, one for the microphone and one for the earphone, in a callout at the
 * button that opened it. `VoIPChat` passes both states to `draw`, and a change goes back to it
 * through handlers named as strings.
 */
import { Text } from "#bundles/kit/basics";
import { Callout } from "#bundles/kit/callouts";
import { Switch } from "#bundles/kit/choices";
import { Curtain } from "#bundles/kit/dialogs";
import { VoIPChat, type VoicePanel } from "#client/table/social/voice-room";
import { Node } from "#engine";

/**
 * `name`, `text` and `y` shape the row, and what remains, `checked` and `onChange`, goes to the
 * switch. Both switches are called `switch`, so the row's name tells them apart.
 */
const Panel = ({ button, onMicrophone, onEarphone }: VoicePanel) => (
  <Callout name="content" target={button} width={280} height={176}>
    {[
      { name: "microphone", text: "麦克风", checked: onMicrophone, onChange: "onClickMicrophone", y: 36 },
      { name: "earphone", text: "听筒", checked: onEarphone, onChange: "onClickEarphone", y: -36 },
    ].map(({ name, text, y, ...choice }) => (
      <node name={name} y={y}>
        <Text look="field" string={text} x={-104} align="left" />
        <Switch name="switch" {...choice} x={70} />
      </node>
    ))}
  </Callout>
);

export default (
  <node name="VoIPChat">
    <VoIPChat draw={(panel) => <Panel {...panel} />} />
    <Curtain opacity={70} onClick="close" />
  </node>
);

export const samples = {
  open: (node: Node) => {
    const button = node.addChild(Object.assign(new Node(), { x: 600, y: -42, width: 56, height: 56 }));
    node.need("", VoIPChat).show({ button, onMicrophone: false, onEarphone: true });
  },
};
