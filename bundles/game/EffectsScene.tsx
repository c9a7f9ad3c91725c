/*
 * Shows the effects of a table side by side, each repeated without end above its name or key. A
 * row spreads one group evenly around the middle, and each exhibit builds the look of its effect
 * and runs the clip on it, without the sound.
 */
import { Text } from "#bundles/kit/basics";
import { Felt } from "#bundles/kit/felt";
import type { Effect } from "#client/table/social/effect-node";
import { Component, instantiate, tween } from "#engine";
import { effects } from "./effects/effects";

/** Plays an effect over and over. */
class Exhibit extends Component {
  /**
   * Has to be set before the component loads, since onLoad takes it apart at once.
   */
  effect: Effect | null = null;

  /**
   * A clip gives one tween or several, hence the flat. The delay beside them keeps a short clip
   * from starting again before its seconds are over.
   */
  override onLoad(): void {
    const { look, clip, seconds } = this.effect!;
    const shown = this.node.addChild(instantiate(look));
    tween(shown)
      .parallel(...[clip(shown)].flat(), tween(shown).delay(seconds))
      .forever()
      .start();
  }
}

/**
 * Sixteen faces at a step of 103 stand from -772.5 to 772.5.
 */
const Row = ({ of, y, step, below = 70 }: { of: object; y: number; step: number; below?: number }) =>
  Object.entries<Effect & { name?: string }>(of as Record<string, Effect>).map(([key, effect], i, all) => (
    <node x={(i - (all.length - 1) / 2) * step} y={y}>
      <Exhibit effect={effect} />
      <Text look="light" string={effect.name ?? key} y={-below} />
    </node>
  ));

/** Everything that players can show each other, on one page. */
export default (
  <scene name="EffectsScene" width={1680} height={1000}>
    <Felt />
    <Row of={effects.faces} y={410} step={103} />
    <Row of={effects.throws} y={220} step={118} />
    <Row of={effects.luck} y={-30} step={400} below={170} />
    <Row of={effects.shuffles} y={-340} step={460} below={120} />
  </scene>
);
