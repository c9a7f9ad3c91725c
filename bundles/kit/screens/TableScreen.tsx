import { ActionButton } from "../buttons";
import { Call, MoveRow } from "../moves";
import { Dial } from "../players";
import { Cards, SampleTable } from "./sample";

/** How a poker table is put together. */
export default (
  <scene name="TableScreen" width={1280} height={720}>
    <SampleTable>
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
