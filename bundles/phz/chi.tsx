import { Text } from "#bundles/kit/basics";
import { NightBox } from "#bundles/kit/night";
import { Slip } from "#bundles/kit/slips";
import { Button, Layout } from "#engine";
import type { ChiFacts } from "#games/shared/zipai/table/views";
import { LAID, LaidGroup } from "./cards";

const SCALE = 1.3;
const TILE = { width: 72, height: 168 };
const HEIGHT = 190;
/** So many ways reach from the buttons to the edge of the smallest screen; more of them become smaller. */
const WAYS = 10;

/**
 * The ways to lay a card down. A further copy of it in the hand goes down too: it has a panel of its own beside. The node
 * is their right end.
 */
export const ChiChooser = ({ levels, path }: ChiFacts) => (
  <node name="choices" height={HEIGHT} anchorX={1} scale={Math.min(1, WAYS / levels.flat().length)}>
    <Layout type="row" fit="content" spacing={12} />
    {levels.map((choices, level) => (
      <NightBox height={HEIGHT}>
        <Layout type="row" fit="content" padding={12} spacing={8} />
        <Text look="number" string={level === 0 ? "吃" : "比"} fontSize={34} />
        {choices.map(({ gid, cards }) => (
          <Slip look={path[level] === gid ? "won" : "plain"} name={`chi${level}${gid}`} {...TILE}>
            <Button onClick="onOperate" data={`way ${level} ${gid}`} />
            <LaidGroup
              codes={cards}
              scale={SCALE}
              x={(-LAID.width / 2) * SCALE}
              y={((2 * LAID.step + LAID.height) / 2) * SCALE}
            />
          </Slip>
        ))}
      </NightBox>
    ))}
  </node>
);
