/*
 * Draws the player's profile dialog from one `ProfileFacts` value, which `DetailInfo` hands to
 * `Content`. The page in it decides which tab is checked, which page stands on the right and what
 * the card on the left offers; on the pack page a chosen thing takes that card's place. Clicks
 * change nothing here: buttons and tabs name a handler and pass their value as a string. The
 * samples fill the shared `LoginInfo` and `PropInfo` before they open a page.
 */
import { OwnPortrait, Thing } from "#bundles/hall/thing";
import { Text } from "#bundles/kit/basics";
import { ActionButton } from "#bundles/kit/buttons";
import { Tab, TabRow } from "#bundles/kit/choices";
import { Curtain } from "#bundles/kit/dialogs";
import { GoodsCard, Stage } from "#bundles/kit/goods";
import { DialogFrame } from "#bundles/kit/paper";
import { GamePropCfg } from "#client/hall/goods/game-prop-cfg";
import { DetailInfo, Page, type ProfileFacts } from "#client/hall/profile/detail-info";
import { SMessageControllerDelegate } from "#client/messages/s-message-controller-delegate";
import { Question } from "#client/online/question";
import { LoginInfo } from "#client/session/login-info";
import { PropInfo } from "#client/session/prop-info";
import type { Node } from "#engine";
import type { UserData } from "#protocol/bodies/login";
import { getPropType, NetId, PROP_NTYPE } from "#protocol/const";
import { Chosen, HeadsPage, MainPage, PackPage } from "./pages";

/** Who I am, on every page. */
const Identity = ({ player, worn, page, hasHostProfile }: ProfileFacts) => {
  // The first worn thing of this kind is shown in place of the bare portrait; with none worn,
  // `frame` is undefined and the portrait stands alone.
  const frame = worn.find(({ prop_id }) => getPropType(prop_id) === PROP_NTYPE.PROP_HEAD);
  // The button for dressing and the `host` group overlap near the lower edge. They are tied to
  // different pages, so they are not active together.
  return (
    <GoodsCard name="identity" width={310} height={572} x={-428} y={-6}>
      <Stage width={290} height={300} y={126} />
      {frame ? (
        <Thing look={GamePropCfg.getPropUICfgByID(frame.prop_id)} height={206} y={126} />
      ) : (
        <OwnPortrait width={206} y={126} />
      )}
      <Text look="heading" string={player.name ?? ""} y={-58} width={280} height={44} overflow="shrink" />
      <Text look="note" string={`ID：${player.uid}`} y={-102} />
      <ActionButton
        name="dress"
        text="换装扮"
        width={240}
        height={76}
        y={-210}
        active={page === Page.MAIN}
        onClick="onBtnSelType"
        data={String(Page.PACK)}
      />
      <node name="host" active={hasHostProfile && page === Page.HEADS}>
        <Text
          look="note"
          string="* 微信头像信息修改后，需3个小时才能同步"
          y={-150}
          width={280}
          height={60}
          overflow="wrap"
        />
        <ActionButton
          name="refresh"
          text="刷新头像"
          width={240}
          height={76}
          y={-226}
          onClick="updateHeadInfoByWX"
        />
      </node>
    </GoodsCard>
  );
};

const Content = (facts: ProfileFacts) => {
  // Pairs of page and label, in the order shown. The page of heads is offered only to those who
  // may change theirs, so there are two or three tabs.
  const tabs = [
    [Page.MAIN, "主页"],
    [Page.PACK, "背包"],
    ...(facts.canChangeHead ? ([[Page.HEADS, "头像"]] as const) : []),
  ] as const;
  // The row of tabs begins at -258 for each number of tabs, since its middle moves by half of what
  // its width grows: two tabs are 280 wide around -118, three are 420 around -48.
  return (
    <DialogFrame
      name="content"
      title="个人中心"
      tabs={facts.page === Page.PACK}
      width={1230}
      height={666}
      y={-13}
      onClose="onBtnClose"
    >
      {facts.page === Page.PACK && facts.chosen ? <Chosen {...facts.chosen} /> : <Identity {...facts} />}
      <TabRow name="tabs" width={140 * tabs.length} x={70 * tabs.length - 258} y={252}>
        {tabs.map(([page, text]) => (
          <Tab
            name={text}
            text={text}
            width={140}
            checked={page === facts.page}
            onClick="onBtnSelType"
            data={String(page)}
          />
        ))}
      </TabRow>
      {facts.page === Page.MAIN && <MainPage {...facts} />}
      {facts.page === Page.PACK && <PackPage {...facts} />}
      {facts.page === Page.HEADS && <HeadsPage {...facts} />}
    </DialogFrame>
  );
};

export default (
  <node name="DetailInfo">
    <Question />
    <DetailInfo draw={(facts) => <Content {...facts} />} />
    <Curtain />
  </node>
);

const sample = (page: number) => (node: Node) => {
  // The cast lets a part of the record stand for the whole, so a page that reads another field
  // finds it undefined in the samples.
  LoginInfo.userData = { uid: 10_086, name: "橘子洲头", sex: 1, signature: "" } as UserData;
  PropInfo.allPropInfo = [2201, 2202, 2204, 2206, 2210, 2211, 2103, 2401, 2302].map((prop_id) => ({
    id: prop_id,
    prop_id,
    prop_name: "星光头像框(7天)",
    prop_describe: "牌桌上人人看得见",
    prop_count: 1,
    effective_mode: 0,
    valid_seconds: 9,
    end_date: 4e9,
    create_date: 0,
  }));
  // The two ids that are not 0, 2210 and 2103, also occur in the list above, so what is worn is
  // among what is owned.
  PropInfo.propSkin = { bg: 0, cloth: 0, headk: 2210, clock: 2103 };
  // Opens the page by the handler of the tabs, with the page as a string like their `data`; there
  // is no event to pass.
  node.need("", DetailInfo).onBtnSelType(null, String(page));
  // Stands in for the server's answer about rounds played. `share` makes 56.23% of these numbers.
  const inf = { total_num: 1268, win_num: 713 };
  SMessageControllerDelegate.getInstance().emit(NetId.S2C_QUERY_ROUND_INFO, { inf });
};

export const samples = { main: sample(Page.MAIN), pack: sample(Page.PACK), heads: sample(Page.HEADS) };
