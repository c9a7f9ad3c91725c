/*
 * Lays out the dialog that looks a player up by number. The component reads the input box, and its
 * result goes either to the player row or to the tip. The confirm button then calls a separate
 * handler, so finding someone and accepting the result are two steps.
 */
import { Text } from "#bundles/kit/basics";
import { ActionButton, TextButton } from "#bundles/kit/buttons";
import { Curtain } from "#bundles/kit/dialogs";
import { DialogFrame, FieldBox, ListRow } from "#bundles/kit/paper";
import { ink, texts } from "#bundles/kit/theme";
import { RecordSearch } from "#client/hall/records/record-search";
import { Question } from "#client/online/question";
import { EditBox, type Node, ref } from "#engine";
import { RecordHead } from "./player-places";

/**
 * The player row and the tip share the same height and both start inactive, so they should not be
 * shown together. The return key and the find button call the same handler, and the field stops at
 * 9 characters.
 */
export default (
  <node name="RecordSearch">
    <Question />
    <RecordSearch
      input={ref("content/field", EditBox)}
      player={ref("content/player")}
      tip={ref("content/tip")}
    />
    <Curtain onClick="close" />
    <DialogFrame name="content" title="查找玩家" width={640} height={420} onClose="close">
      <FieldBox name="field" width={360} height={64} x={-80} y={100}>
        <EditBox
          {...texts.body}
          kind="number"
          maxLength={9}
          placeholder="请输入玩家ID"
          onReturn="onBtnFind"
        />
      </FieldBox>
      <TextButton name="find" text="查找" width={130} height={64} x={185} y={100} onClick="onBtnFind" />
      <ListRow name="player" width={510} height={96} x={-5} active={false}>
        <RecordHead width={72} x={-200} />
        <Text name="name" x={-146} y={18} align="left" />
        <Text name="uid" look="note" x={-146} y={-18} align="left" />
      </ListRow>
      <Text name="tip" string="搜索失败，请输入有效ID，" color={ink.chosen} active={false} />
      <ActionButton name="sure" text="确 定" y={-120} onClick="onBtnSure" />
    </DialogFrame>
  </node>
);

export const samples = {
  found: (node: Node) =>
    node.need("", RecordSearch).showFindResult({
      code: "ok",
      info: { uid: 100_002, name: "大漠孤烟直长河落日圆", head: "/heads/1.svg" },
    }),
  // A failed search is a code other than "ok" and carries no info, so a reader has to check the
  // code first.
  nobody: (node: Node) => node.need("", RecordSearch).showFindResult({ code: "e2" }),
};
