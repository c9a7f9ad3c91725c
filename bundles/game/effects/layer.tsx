import { Text } from "#bundles/kit/basics";
import { Bubble } from "#bundles/kit/bubbles";
import { EffectNode } from "#client/table/social/effect-node";
import { effects } from "./effects";

/** Lies above all that is on the table. */
export const EffectLayer = () => (
  <node name="EffectNode">
    <EffectNode
      effects={effects}
      bubble={(side, text) => <Bubble side={side} text={text} />}
      caption={(text) => <Text look="call" fontSize={54} string={text} />}
    />
  </node>
);
