import { Text } from "../basics";
import { ActionButton } from "../buttons";
import { Felt } from "../felt";
import { MoveRow } from "../moves";
import { FreeSeat, Seat } from "../seats";
import { RoomBar, TableButtons } from "../table-bars";
import { WaitingCard } from "../waiting";
import { AtSide, FOX, KING } from "./sample";

/** A private table before its first round. */
export default (
  <scene name="WaitingScreen" width={1280} height={720}>
    <Felt />
    <RoomBar room="房号 471 902" round="未开局" time="21:47" battery={0.64} x={-624} y={323}>
      <AtSide side={-1} />
    </RoomBar>
    <TableButtons x={640} voice={{}}>
      <AtSide side={1} />
    </TableButtons>
    <Seat name="Player0" {...KING} score="0" x={-540} y={-88}>
      <AtSide side={-1} />
    </Seat>
    <FreeSeat x={540} y={164}>
      <AtSide side={1} />
    </FreeSeat>
    <FreeSeat x={0} y={300} />
    <Seat name="Player3" {...FOX} score="0" marks={["fz", "zb"]} x={-540} y={164}>
      <AtSide side={-1} />
    </Seat>
    <WaitingCard
      game="长沙麻将"
      room="471 902"
      facts={["8局", "4人", "扎2鸟", "不封顶"]}
      rules={["六六顺", "缺一色", "板板胡", "大四喜", "节节高"]}
      y={164}
    />
    <MoveRow y={-262}>
      <ActionButton name="invite" text="邀请好友" width={260} height={76} />
      <ActionButton name="ready" mood="red" text="准备" width={260} height={76} />
    </MoveRow>
    <Text look="lightQuiet" string="已到 2 人，再来 2 人就开局" fontSize={22} y={-328} />
  </scene>
);
