/*
 * Lays out the dialog that shows the rounds of one match. The component gets the list and the
 * empty notice by path, and fills a row for each round from the data passed to its refresh method.
 * Each row combines the round's number and time, the shared grid of players and a replay button.
 */
import { Text } from "#bundles/kit/basics";
import { TextButton } from "#bundles/kit/buttons";
import { Curtain } from "#bundles/kit/dialogs";
import { enamel } from "#bundles/kit/enamel";
import { Nothing, RowList } from "#bundles/kit/lists";
import { DialogFrame, ListRow } from "#bundles/kit/paper";
import { rounds } from "#client/hall/records/fixtures";
import { RecordDetail } from "#client/hall/records/record-detail";
import { RecordShowDetail } from "#client/hall/records/record-show-detail";
import { Question } from "#client/online/question";
import { ListView, type Node, ref } from "#engine";
import { PlayerPlaces } from "./player-places";

const ROW = 1150;
/**
 * A row of 1150 has its left edge at -575. The players then run from -445 to 415, and the 126 wide
 * replay button from 432 to 558, which leaves a gap of 17 between them.
 */
const LEFT = -ROW / 2;

/** Hangs from its upper edge: rounds with more players have longer rows. */
const RoundRow = () => (
  <ListRow name="row" width={ROW} height={126} anchorY={1}>
    <RecordDetail />
    <Text name="txt_sort" look="field" x={LEFT + 65} y={-46} />
    <Text name="time" look="note" x={LEFT + 65} y={-80} />
    <PlayerPlaces x={LEFT + 130} y={-10} width={860} />
    <TextButton
      name="bt_replay"
      mood="amber"
      text="回放"
      width={126}
      x={ROW / 2 - 80}
      y={-63}
      onClick="onBtnViewRecord"
    />
  </ListRow>
);

export default (
  <node name="RecordShowDetail">
    <Question />
    <RecordShowDetail list={ref("content/list", ListView)} nothing={ref("content/nothing")} />
    <Curtain onClick="onBtnClose" />
    {/* As large as the list of matches, which it covers. */}
    <DialogFrame name="content" title="对局详情" width={1230} height={674} y={-14} onClose="onBtnClose">
      <RowList name="list" width={ROW} height={594} y={-8}>
        <RoundRow />
      </RowList>
      <Nothing icon={enamel("trophy", 104)} text="没有找到这场对局" active={false} />
    </DialogFrame>
  </node>
);

export const samples = {
  rounds: (node: Node) => node.need("", RecordShowDetail).refreshDetaiData({ rounds }),
  // Data without a rounds field stands for a match that was not found.
  none: (node: Node) => node.need("", RecordShowDetail).refreshDetaiData({}),
};
