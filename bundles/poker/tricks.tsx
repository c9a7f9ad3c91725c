/** The scene of a game in which tricks bring points. */
import { Stamp } from "#bundles/kit/marks";
import { pinned } from "#client/framework/x-widget";
import { Boards } from "./boards";
import { SheddingScene } from "./table";

/** The upper edge belongs to the scores; news run over their titles. */
export const TrickScene = (props: Parameters<typeof SheddingScene>[0]) => (
  <SheddingScene
    movesY={14}
    own={{ x: 290, y: 14 }}
    news={{ config: pinned({ top: 32, left: 452 }), width: 540 }}
    portraits={<Stamp name="place" fontSize={26} y={-20} active={false} />}
    below={<Boards />}
    {...props}
  />
);
