/*
 * Fills the sample table with a turn in progress; what stands inside SampleTable becomes part of
 * its GameTable node. The room given here replaces the default one whole, so only the level
 * reaches the bar.
 */
import { ActionButton } from "../buttons";
import { Call, MoveRow } from "../moves";
import { Dial } from "../players";
import { RankCell, RecorderStrip } from "../recorder";
import { Cards, SampleTable } from "./sample";

/**
 * "10" stands apart because spreading a string splits it into single characters. The counts run 0,
 * 3, 1, 4, 2 and repeat.
 */
const RANKS = [..."2AKQJ", "10", ..."9876543"].map((rank, i) => [rank, String((i * 3) % 5)] as const);

/** How a poker table is put together. */
export default (
  <scene name="TableScreen" width={1280} height={720}>
    <SampleTable room={{ level: "初级场 • 底分 600" }}>
      <RecorderStrip x={112} y={318}>
        {RANKS.map(([rank, left]) => (
          <RankCell rank={rank} left={left} />
        ))}
      </RecorderStrip>
      <Cards small codes={[0x07, 0x26, 0x15, 0x34, 0x23]} step={62} x={322} y={134} />
      <Call text="不要" x={-378} y={134} />
      <MoveRow y={-78}>
        <ActionButton name="buyao" mood="jade" text="不出" width={150} height={62} />
        <Dial name="TimeClock0" seconds="12" left={0.8} />
        <ActionButton name="tishi" text="提示" width={150} height={62} />
        <ActionButton name="chupai" mood="red" text="出牌" width={150} height={62} />
      </MoveRow>
    </SampleTable>
  </scene>
);
