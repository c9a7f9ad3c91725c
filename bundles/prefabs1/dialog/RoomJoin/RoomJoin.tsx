/*
 * Lays out the dialog in which a player keys in a room number of up to six digits. The keys carry
 * their digit as a string in `data` and name the handler `onClickedNum`, a method of the RoomJoin
 * component. That component is handed the six digit labels and the placeholder by path, so the
 * node names below and the paths must change together. Clearing and deleting share `onClickedDel`
 * and differ in `data`: "0" for 重输, "1" for 删除.
 */
import { Fill, Image, Text } from "#bundles/kit/basics";
import { ActionButton } from "#bundles/kit/buttons";
import { Curtain } from "#bundles/kit/dialogs";
import { DialogFrame, FieldBox } from "#bundles/kit/paper";
import { ink, paper, SOFT_MARGIN, shadows } from "#bundles/kit/theme";
import { RoomJoin } from "#client/hall/room-join";
import { Question } from "#client/online/question";
import { Button, Label, type Node, picture, ref } from "#engine";

const KEY = { width: 176, height: 72 };
/**
 * From the middle of one key to the next: 176 + 16 = 192 across, 72 + 14 = 86 down. The number
 * field takes 2 * 192 + 176 = 560, the width of three keys with their gaps.
 */
const STEP = { x: KEY.width + 16, y: KEY.height + 14 };
/**
 * The places for digits, not the keys. They count from 1 because they end the label names, and (n
 * - 3.5) * 88 centres them, from -220 for 1 to 220 for 6.
 */
const DIGITS = [1, 2, 3, 4, 5, 6];

const key = picture({
  ...KEY,
  margin: SOFT_MARGIN,
  draw: (pen) =>
    pen.shadow(shadows.soft, () =>
      pen.box(0, 0, KEY.width, KEY.height, {
        radius: 18,
        fill: [0xfffdf7, paper.shade],
        edge: paper.fieldEdge,
      }),
    ),
});

/** Where a key lies: columns and rows from 0, the first one at the upper left. */
const at = (column: number, row: number) => ({ x: (column - 1) * STEP.x, y: (1.5 - row) * STEP.y });

/**
 * The digit 0 goes to column 1, row 3, which `at` turns into x 0, y -129.
 */
const NumberKey = ({ digit, column, row }: { digit: number; column: number; row: number }) => (
  <Image name={`num_${digit}`} picture={key} {...at(column, row)}>
    <Button onClick="onClickedNum" data={String(digit)} />
    <Text string={String(digit)} fontSize={40} color={ink.paper} />
  </Image>
);

export default (
  <node name="RoomJoin">
    <Question />
    <RoomJoin
      inputNums={DIGITS.map((n) => ref(`content/number/lab_${n}`, Label))}
      placeholder={ref("content/number/img_shuru")}
    />
    <Curtain onClick="onClickedClose" />
    <DialogFrame name="content" title="加入房间" width={690} height={590} onClose="onClickedClose">
      <FieldBox name="number" y={186} width={2 * STEP.x + KEY.width} height={78}>
        <Text name="img_shuru" look="note" string="请输入房间号" fontSize={26} />
        {DIGITS.map((n) => (
          <Fill x={(n - 3.5) * 88} y={-27} width={48} height={3} color={paper.dots} />
        ))}
        {DIGITS.map((n) => (
          <Text name={`lab_${n}`} x={(n - 3.5) * 88} fontSize={46} color={ink.chosen} />
        ))}
      </FieldBox>
      <node name="keyboard" y={-66}>
        {[1, 2, 3, 4, 5, 6, 7, 8, 9].map((digit, i) => (
          <NumberKey digit={digit} column={i % 3} row={Math.floor(i / 3)} />
        ))}
        <NumberKey digit={0} column={1} row={3} />
        <ActionButton
          name="btnClear"
          mood="jade"
          text="重输"
          {...KEY}
          {...at(0, 3)}
          onClick="onClickedDel"
          data="0"
        />
        <ActionButton
          name="btnDel"
          mood="jade"
          text="删除"
          {...KEY}
          {...at(2, 3)}
          onClick="onClickedDel"
          data="1"
        />
      </node>
    </DialogFrame>
  </node>
);

/** How it looks while it is used. */
export const samples = {
  typed: (node: Node) => {
    const pad = node.need("", RoomJoin);
    // Digits go in as strings, as the buttons' `data` would give them.
    for (const digit of "8035") pad.onClickedNum(null, digit);
  },
};
