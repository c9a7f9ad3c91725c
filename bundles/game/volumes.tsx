/** The rows with which every settings dialog begins. */
import type { Piece } from "#bundles/kit/basics";
import { enamel } from "#bundles/kit/enamel";
import { Volume } from "#bundles/kit/settings";
import { Volumes } from "#client/framework/volumes";
import { Layout, ref, Slider } from "#engine";

/** `x` is where the sliders begin. */
export const VolumeRows = ({ width = 480, height = 148, ...node }: Piece) => {
  // Both sliders share this box: half of the height each, so 74 of the usual 148, with the anchor
  // at the left edge. The outer node starts from the same values, but the caller's props are
  // spread last there and win.
  const row = { width, height: height / 2, anchorX: 0 };
  return (
    <node {...row} height={height} {...node}>
      <Volumes music={ref("music/slider", Slider)} effects={ref("effects/slider", Slider)} />
      <Layout type="column" />
      <Volume name="music" icon={enamel("notes")} text="背景音乐" {...row} onChange="onMusicSlider" />
      <Volume name="effects" icon={enamel("horn")} text="音效" {...row} onChange="onEffectSlider" />
    </node>
  );
};
