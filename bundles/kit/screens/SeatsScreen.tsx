/*
 * Sets out seats in many states at once, so that they can be compared, and puts loose calls,
 * stamps and tags in the free corner. Each entry of MARKS is drawn twice, as a left seat in the
 * upper row and as a right seat in the lower one, which shows how marks switch sides.
 */
import { Felt } from "../felt";
import { Pennant, Stamp, Tag } from "../marks";
import { Call } from "../moves";
import { FreeSeat, Seat, type SeatMark } from "../seats";
import { FOX, KING, PANDA, TIGER } from "./sample";

/**
 * Together the entries name every SeatMark at least once; a new mark needs a place here.
 */
const MARKS: readonly (readonly SeatMark[])[] = [
  ["turn", "clock"],
  ["zb", "fz"],
  ["offline", "zhuang", "deaf"],
  ["tuoguan", "voice", "deaf"],
  ["pochan", "words"],
];

/** Every state of a seat, and what is called and stamped over the table. */
export default (
  <scene name="SeatsScreen" width={1280} height={720}>
    <Felt oval={false} />
    {MARKS.map((marks, i) => (
      <>
        <Seat {...KING} score="+24" marks={marks} x={-540 + i * 210} y={240} />
        <Seat at="right" {...PANDA} score="28.3万" marks={marks} x={574 - i * 204} y={40} />
      </>
    ))}
    <FreeSeat x={-540} y={40} />
    <Seat at="top" {...TIGER} score="−29" marks={["turn", "clock", "words", "zb"]} x={-540} y={-160} />
    <Seat at="bottom" {...FOX} score="+3" marks={["zhuang", "words"]} x={0} y={-260} />
    <Call great text="胡" x={300} y={-230} />
    <Call great text="炸弹" x={480} y={-230} />
    <Stamp text="大倒" x={300} y={-130} />
    <Pennant text="热销" x={400} y={-98} />
    <Tag text="炸弹 ×3" x={500} y={-130} />
  </scene>
);
