/** The scene of a game in which tricks bring points. */
import { Stamp } from "#bundles/kit/marks";
import { pinned } from "#client/framework/x-widget";
import { Boards } from "./boards";
import { SheddingScene } from "./table";
import { TeamSeal } from "./teams";

/** The middle of the upper edge belongs to the scores: news run beside them. */
export const TrickScene = (props: Parameters<typeof SheddingScene>[0]) => (
  <SheddingScene
    movesY={8}
    turn={{ y: 58 }}
    own={{ x: 290, y: 14 }}
    news={{ config: pinned({ top: 37, right: 156 + 210 }), width: 210 }}
    portraits={(outwards) => (
      <>
        <Stamp name="place" fontSize={26} x={outwards * -12} y={-20} active={false} />
        {[0, 1].map((team) => (
          <TeamSeal name={`team${team}`} team={team} size={36} x={outwards * 44} y={-19} active={false} />
        ))}
      </>
    )}
    below={<Boards />}
    {...props}
  />
);
