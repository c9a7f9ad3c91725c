/*
 * Lays the result of a round over an empty-handed sample table: one row each for the winner and
 * the two losers, then the buttons. Sheet and buttons share the node "content", because PeekButton
 * is given that one path to hide. The button itself and the veil stand outside it, so they don't
 * belong to what is hidden.
 */
import { Text, Veil } from "../basics";
import { ActionButton } from "../buttons";
import { Stamp, Tag } from "../marks";
import { PeekButton, ResultRow, ResultSheet } from "../results";
import { Cards, FOX, KING, PANDA, SampleTable } from "./sample";

/**
 * Five cards, which the text beside them repeats as 余牌 5; with the sixteen of MANY they make the
 * 21 on the winner's tag.
 */
export const LEFT = [0x3d, 0x1b, 0x2a, 0x08, 0x34];
/**
 * Sixteen cards need a tighter step than LEFT.
 */
export const MANY = [
  0x32, 0x2d, 0x2d, 0x3c, 0x1c, 0x0b, 0x3a, 0x19, 0x29, 0x38, 0x17, 0x06, 0x36, 0x15, 0x04, 0x23,
];

/** A round that the player has won. */
export default (
  <scene name="RoundResultScreen" width={1280} height={720}>
    <SampleTable hand={[]} />
    <Veil opacity={110} />
    <node name="content">
      <ResultSheet title="跑得快 · 第3局" y={-46}>
        <ResultRow
          {...KING}
          own
          won
          total="总分 +49"
          score="+57"
          remark="炸弹 ×1"
          tags={<Tag text="赢牌 21 张" mood="amber" height={44} />}
        />
        <ResultRow
          {...FOX}
          total="总分 +9"
          score="−15"
          remark="炸弹 ×0"
          cards={
            <>
              <Cards codes={LEFT} small step={52} x={88} />
              <Text look="note" string="余牌 5" fontSize={22} x={240} />
            </>
          }
        />
        <ResultRow
          {...PANDA}
          banker
          total="总分 −58"
          score="−42"
          remark="炸弹 ×0"
          cards={
            <>
              <Cards codes={MANY} small step={38} x={202} />
              <Stamp text="被关" fontSize={30} x={380} y={-20} />
            </>
          }
        />
      </ResultSheet>
      <ActionButton mood="jade" text="分享" width={178} x={-262} y={-306} />
      <ActionButton mood="jade" text="幸运洗牌" width={214} x={-42} y={-306} />
      <ActionButton text="继续游戏" width={254} height={74} x={216} y={-306} />
    </node>
    <PeekButton hides="../content" x={570} y={-284} />
  </scene>
);
