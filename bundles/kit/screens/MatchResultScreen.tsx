import { Layout } from "#engine";
import { ActionButton } from "../buttons";
import { Petals, Rays } from "../festive";
import { MatchSheet } from "../matches";
import { River } from "../scenery";
import { RoomBar } from "../table-bars";
import { AtSide, FOX, KING, PANDA } from "./sample";

/** The end of a private match. */
export default (
  <scene name="MatchResultScreen" width={1280} height={720}>
    <River boat={false} moon={false} />
    <Rays y={230} />
    <Petals />
    <RoomBar level="跑得快 • 3人 • 8局" x={-624} y={323}>
      <AtSide side={-1} />
    </RoomBar>
    <RoomBar room="房号 683 201" time="01-01 22:19" anchorX={1} x={624} y={323}>
      <AtSide side={1} />
    </RoomBar>
    <node name="ly" y={-263} width={1240} height={450} anchorY={0}>
      <Layout type="row" align="center" across="end" spacing={24} />
      <MatchSheet
        {...FOX}
        owner
        id="ID 20731"
        score="−14"
        remark="炸弹 ×1"
        rounds={["+17", "+7", "−15", "−3", "+14", "−16", "−11", "−7"]}
      />
      <MatchSheet
        {...KING}
        won="alone"
        width={370}
        id="ID 10086"
        score="+71"
        remark="炸弹 ×3"
        rounds={["−12", "+4", "+57", "−9", "−6", "+23", "−4", "+18"]}
      />
      <MatchSheet
        {...PANDA}
        id="ID 31588"
        score="−57"
        remark="炸弹 ×0"
        rounds={["−5", "−11", "−42", "+12", "−8", "−7", "+15", "−11"]}
      />
    </node>
    <ActionButton mood="jade" text="返回大厅" width={204} x={-372} y={-314} />
    <ActionButton mood="jade" text="复制战绩" width={204} x={-140} y={-314} />
    <ActionButton mood="jade" text="分享" width={166} x={74} y={-314} />
    <ActionButton text="再来一局" width={268} height={74} x={324} y={-314} />
  </scene>
);
