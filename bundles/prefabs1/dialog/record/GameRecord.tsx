/*
 * Lays out the dialog that lists a player's past matches by game, day and page. The static tree
 * gives the component its nodes by path, and the component fills the named texts and turns the
 * list or the empty notice on. Buttons name a handler as a string, apart from the search button,
 * which opens the search dialog directly. The samples imitate that flow by choosing a player and
 * then feeding in server replies.
 */
import { GameTab } from "#bundles/hall/game-tab";
import { Text } from "#bundles/kit/basics";
import { TextButton } from "#bundles/kit/buttons";
import { Tab } from "#bundles/kit/choices";
import { Curtain } from "#bundles/kit/dialogs";
import { enamel } from "#bundles/kit/enamel";
import { ArrowButton, Nothing, RowList, TabList } from "#bundles/kit/lists";
import { DialogFrame, ListRow } from "#bundles/kit/paper";
import { Seal } from "#bundles/kit/values";
import { busyDay } from "#client/hall/records/fixtures";
import { GameRecord } from "#client/hall/records/game-record";
import { RecordItem } from "#client/hall/records/record-item";
import { RecordSearch } from "#client/hall/records/record-search";
import { SMessageControllerDelegate } from "#client/messages/s-message-controller-delegate";
import { Question } from "#client/online/question";
import { ListView, type Node, ref } from "#engine";
import type { RoomLogPage } from "#protocol/bodies/records";
import { NetId } from "#protocol/const";
import { PlayerPlaces } from "./player-places";

const ROW = 990;
/**
 * Children are placed from the centre of a row, so this is its left edge: 990 wide gives -495.
 * Offsets written as LEFT + n therefore read as distances from that edge.
 */
const LEFT = -ROW / 2;

/**
 * The second tab starts inactive and is the node handed to the component as tgGame. The first
 * carries "ALL" as its data, so one handler can serve the unfiltered choice along with the
 * per-game ones.
 */
const GameTabs = (props: { x: number; y: number }) => (
  <TabList name="games" height={610} {...props}>
    <Tab name="all" text="所有游戏" checked onClick="onBtnSelectGame" data="ALL" />
    <GameTab name="tgGame" onClick="onBtnSelectGame" active={false} />
  </TabList>
);

/** Hangs from its upper edge: matches with more players have longer rows. */
const MatchRow = () => (
  <ListRow name="row" width={ROW} height={162} anchorY={1}>
    <RecordItem />
    <Seal name="sheng" text="胜" x={LEFT + 32} y={-28} />
    <Seal name="fu" mood="jade" text="负" x={LEFT + 32} y={-28} />
    <Text name="room" string="房间号：" fontSize={22} x={LEFT + 60} y={-28} align="left" />
    <Text name="game" look="field" x={LEFT + 270} y={-28} align="left" />
    <Text name="rounds" fontSize={22} x={LEFT + 450} y={-28} align="left" />
    <Text name="difen" fontSize={22} x={LEFT + 570} y={-28} align="left" />
    <Text name="time" look="note" x={LEFT + 700} y={-28} align="left" />
    <PlayerPlaces x={LEFT + 12} y={-52} width={840} />
    <TextButton name="bt_detail" text="详情" x={ROW / 2 - 70} y={-81} onClick="onSelDetaiRecord" />
  </ListRow>
);

/**
 * The date sits midway between its arrows: offsets 30 and 250 from the left edge, with the text at
 * 140. Move the three together to keep it centred.
 */
const UpperBar = ({ y }: { y: number }) => (
  <>
    <ArrowButton name="btn_left" to="left" x={LEFT + 30} y={y} onClick="onBtnNextDay" />
    <Text name="txt_day" look="heading" fontSize={26} x={LEFT + 140} y={y} />
    <ArrowButton name="btn_right" to="right" x={LEFT + 250} y={y} onClick="onBtnLastDay" />
    <Text name="txt_play" look="field" string="所有游戏" x={-130} y={y} />
    <Text name="txt_whose" look="field" x={130} y={y} />
    <TextButton
      name="btn_search"
      text="查找玩家"
      width={150}
      x={ROW / 2 - 120}
      y={y}
      onClick={RecordSearch.open}
    />
  </>
);

/**
 * The zeros are placeholder totals until the component writes real ones. The page text is halfway
 * between its arrows, at 241, 341 and 441 from the centre, so each has 100 units to its neighbour.
 */
const LowerBar = ({ y }: { y: number }) => (
  <>
    <Text name="txt_played" string="局数：0" x={LEFT + 20} y={y} align="left" />
    <Text name="txt_won" string="大赢家：0" x={LEFT + 180} y={y} align="left" />
    <Text name="txt_score" string="分数：0" x={LEFT + 370} y={y} align="left" />
    <ArrowButton name="btn_last" to="left" x={ROW / 2 - 254} y={y} onClick="onBtnLastPage" />
    <Text name="txt_page" x={ROW / 2 - 154} y={y} />
    <ArrowButton name="btn_next" to="right" x={ROW / 2 - 54} y={y} onClick="onBtnNextPage" />
  </>
);

/**
 * The refs are paths of node names from this root, so renaming or moving "content", "bars", "list"
 * or "nothing" means changing the path as well. The path to tgGame also runs through "view" and
 * "content", which are nodes inside the tab list.
 */
export default (
  <node name="GameRecord">
    <Question />
    <GameRecord
      tgGame={ref("content/games/view/content/tgGame")}
      list={ref("content/bars/list", ListView)}
      nothing={ref("content/bars/nothing")}
      bars={ref("content/bars")}
    />
    <Curtain onClick="close" />
    <DialogFrame name="content" title="战 绩" tabs width={1230} height={674} y={-14} onClose="close">
      <GameTabs x={-508} y={-4} />
      <node name="bars" x={96}>
        <UpperBar y={276} />
        <RowList name="list" width={ROW} height={484} y={-4}>
          <Question />
          <MatchRow />
        </RowList>
        <Nothing icon={enamel("trophy", 104)} text="这一天没有战绩" active={false}>
          <Text look="note" string="这里保存好友房的对局，金币场不在其中" y={-74} />
        </Nothing>
        <LowerBar y={-286} />
      </node>
    </DialogFrame>
  </node>
);

/**
 * The player has to be chosen before any reply is sent. The same reply then goes out twice, since
 * the request for the player's own records is answered before the one for the chosen player.
 */
const answer = (node: Node, reply: RoomLogPage) => {
  node.need("", GameRecord).seletCurRecord("100001", "大漠孤烟直长河落日圆");
  // The dialog has asked for the player's own records before.
  for (let answers = 0; answers < 2; answers++)
    SMessageControllerDelegate.getInstance().emit(NetId.S2C_ROOM_LOG, reply);
};

export const samples = {
  matches: (node: Node) => answer(node, busyDay),
  // An empty day still counts as page 1 of 1, so the reply stays well formed while its log list is
  // empty.
  none: (node: Node) => answer(node, { logs: [], pagenum: 1, maxpage: 1 }),
};
