/*
 * Lays out the page where a game is picked on the left and one of its levels on the right. The
 * frame, title and quick start come from the shared page parts, and the layer component reaches
 * into them by node path, so a name changed there breaks a ref here. The samples feed the same
 * component with made-up replies.
 */
import { Tab } from "#bundles/kit/choices";
import { TabList } from "#bundles/kit/lists";
import { HostConfig } from "#client/config/host-config";
import { pinned, XWidget } from "#client/framework/x-widget";
import { fiveLevels } from "#client/hall/gold-room/fixtures";
import { GoldGames } from "#client/hall/gold-room/gold-games";
import { GoldRoomListLayer } from "#client/hall/gold-room/gold-room-list-layer";
import { SMessageControllerDelegate } from "#client/messages/s-message-controller-delegate";
import { Question } from "#client/online/question";
import { LoginInfo } from "#client/session/login-info";
import { Label, Layout, Mask, type Node, ref, ScrollView } from "#engine";
import type { GoldRoomLevels } from "#protocol/bodies/lobby";
import { ErrNo, MainIDGame, NetId } from "#protocol/const";
import { GoldPage, QuickStart, SideDoors } from "../gold-page";
import { LEVEL } from "../levels";
import GoldRoomBtn from "./GoldRoomBtn";

/**
 * The tabs begin at 24 and end at 238; the levels begin at 214 + 40 = 254, which leaves 16 between
 * them.
 */
const TABS = 214;
/**
 * Five levels take 5 * 226 + 4 * 24 = 1226, more than the 1050 given to the view, so they scroll;
 * four take 976.
 */
const GAP = 24;

export default (
  <GoldPage name="GoldRoomListLayer" title="金币场">
    <Question />
    <GoldRoomListLayer
      sp_title={ref("top/left/title", Label)}
      games={ref("games/list/view/content")}
      gamesView={ref("games/list/view", ScrollView)}
      gamesPaper={ref("games")}
      levels={ref("view/content")}
      levelsView={ref("view", ScrollView)}
      btn_quick={ref("quick")}
      lblLastGame={ref("quick/what", Label)}
    />
    <node name="games" width={TABS} height={512}>
      <XWidget config={pinned({ left: 24 })} />
      <TabList name="list" width={TABS} height={512}>
        <Tab width={TABS} onClick="onCheckGame" />
      </TabList>
    </node>
    <node name="view" width={1050} height={LEVEL.height}>
      <XWidget config={pinned({ left: TABS + 40, right: 0, top: 102, bottom: 122 })} />
      <Mask />
      <ScrollView direction="horizontal" content={ref("content")} />
      <node name="content">
        <Layout type="grid" spacing={GAP} lineSpacing={GAP} align="center" />
        {GoldRoomBtn}
      </node>
    </node>
    <SideDoors left={28} />
    <QuickStart what="初级场" />
  </GoldPage>
);

const show = (node: Node, reply: GoldRoomLevels, tabs: number) => {
  // Player and games are shared state, so a sample leaves them behind for whatever is shown next.
  LoginInfo.userData = { uid: 1, sex: 1, invite_id: 0, novice: 0, gold: 286_000, card: 1280 };
  GoldGames.GameCreateInfo = HostConfig.config.allGame.allGoldGame
    .filter(({ mainID }) => mainID === MainIDGame.GT_SAN_DA_HA)
    .slice(0, tabs);
  const layer = node.need("", GoldRoomListLayer);
  layer.initData(reply);
  // Powers of seven give counts of different lengths: 1, 7, 49, 343, 2401 for five levels.
  const rooms = reply.data!.map(({ cnf_id }, i) => ({ room_type: Number(cnf_id), people_num: 7 ** i }));
  layer.refreshAllOnlineNum({ online_num: [{ rooms }] });
  SMessageControllerDelegate.getInstance().emit(NetId.S2C_ROOM_MATCH, { code: ErrNo.OK, msg: "" });
};

/**
 * At most nine tabs with the full reply, then a single tab with the entries 1 to 3 of it.
 */
export const samples = {
  many: (node: Node) => show(node, fiveLevels, 9),
  few: (node: Node) => show(node, { data: fiveLevels.data!.slice(1, 4) }, 1),
};
