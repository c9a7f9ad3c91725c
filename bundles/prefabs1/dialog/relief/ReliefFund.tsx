/*
 * Draws the dialog that hands out relief gold to players who run low. The component passes the
 * server's facts, along with the way to earn more and whether the player chose it, to the draw
 * callback. Content derives the amount, the button texts and the visible state from them, and also
 * reads the moon cards and the poverty check at the moment of drawing. The samples send a server
 * answer first and then, where needed, show chosen facts directly.
 */
import { Thing } from "#bundles/hall/thing";
import { Text } from "#bundles/kit/basics";
import { ActionButton } from "#bundles/kit/buttons";
import { Check, Divider } from "#bundles/kit/choices";
import { Curtain } from "#bundles/kit/dialogs";
import { Glow } from "#bundles/kit/festive";
import { Medal } from "#bundles/kit/goods";
import { Tag } from "#bundles/kit/marks";
import { DialogFrame } from "#bundles/kit/paper";
import { ink } from "#bundles/kit/theme";
import { HostConfig } from "#client/config/host-config";
import { GamePropCfg } from "#client/hall/goods/game-prop-cfg";
import { isPoor, type ReliefFacts, ReliefFund } from "#client/hall/welfare/relief-fund";
import { SMessageControllerDelegate } from "#client/messages/s-message-controller-delegate";
import { Question } from "#client/online/question";
import { LoginInfo } from "#client/session/login-info";
import type { Node } from "#engine";
import { NetId } from "#protocol/const";

/** What brings more. */
const WAYS = { advert: "看广告", share: "分享好友" } as const;
/**
 * Keyed like WAYS, so a new way to earn more needs an entry in both. These words replace the plain
 * button text when the player has chosen the bonus.
 */
const GET = { advert: "双倍领取", share: "立即分享" } as const;

/**
 * A null by means that no bonus is on offer. Then the checkbox is left out and the claim button
 * moves up from -222 to -190 into the freed space.
 */
const Content = ({ by, isDoubled, ...relief }: ReliefFacts) => {
  const { relief_count, relief_limit, relief_ad_multi, relief_share_ticket } = relief;
  // Extra shares open up once the ordinary claims are used. A count of 0 with 2 tickets shows the
  // share button, a count of 1 with 2 tickets still shows the claim button, and a count of 0 with
  // no tickets shows the notice to come back tomorrow. These three states exclude one another,
  // which lets them overlap on screen.
  const canShareOnce = relief_count <= 0 && relief_share_ticket > 0;
  return (
    <DialogFrame name="content" title="领取救济" width={760} height={600} y={-14} onClose="onBtnClose">
      <Glow width={330} y={122} />
      <Medal width={210} y={122}>
        <Thing look={GamePropCfg.getGoldCfgByID(6)} height={126} />
      </Medal>
      <Tag
        text="月卡 已激活"
        mood="jade"
        x={-274}
        y={204}
        active={LoginInfo.userBoughtMoonCardIDArr.length > 0}
      />
      <Text
        string={`金币 x${isDoubled ? relief_limit * relief_ad_multi : relief_limit}`}
        bold
        fontSize={42}
        color={ink.chosen}
        y={-22}
      />
      <Text
        string={`金币少于${HostConfig.pochanGold}时可领，今日可领取救济剩余 ${Math.max(0, relief_count)} 次`}
        y={-72}
      />
      <Divider width={620} y={-112} />
      {by !== null && relief_count > 0 && (
        <Check
          name="view"
          text={`${WAYS[by]}可获得${relief_ad_multi}倍救济`}
          checked={isDoubled}
          x={-145}
          y={-150}
          width={300}
          onChange="onBtnChangeView"
        />
      )}
      <ActionButton
        name="get"
        text={by && isDoubled ? GET[by] : "立即领取"}
        width={300}
        height={82}
        y={by === null ? -190 : -222}
        grey={!isPoor()}
        onClick="onBtnGetAward"
        active={relief_count > 0}
      />
      <Text
        look="heading"
        string="今天的已领完，明天再来"
        y={-190}
        active={relief_count <= 0 && !canShareOnce}
      />
      <node name="more" active={canShareOnce}>
        <Text string={`分享不同群可额外领取 ${relief_share_ticket} 次`} y={-148} />
        <ActionButton
          name="share"
          text="立即分享"
          width={300}
          height={82}
          y={-222}
          grey={!isPoor()}
          onClick="onBtnToShare"
        />
      </node>
    </DialogFrame>
  );
};

export default (
  <node name="ReliefFund">
    <Question />
    <ReliefFund draw={(info) => <Content {...info} />} />
    <Curtain />
  </node>
);

const sample = (relief_count: number) => (node: Node) => {
  // The lobby hears the answer and hands it on.
  SMessageControllerDelegate.getInstance().emit(NetId.S2C_DAILY, {});
  // The amount is the limit, multiplied only when isDoubled is set. With a factor of 1 it stays at
  // 3000 either way.
  node.need("", ReliefFund).netDaily({
    dailyType: 3,
    relief_count,
    relief_limit: 3000,
    relief_ad_multi: 1,
    relief_double_switch: 1,
    relief_share_ticket: 0,
  });
};

export const samples = {
  groups: (node: Node) => {
    sample(0)(node);
    // Replaces what the sample answer drew, because by and isDoubled are not part of that answer.
    // A limit of 3000 with a factor of 2 is drawn as 6000.
    node.need("", ReliefFund).show({
      dailyType: 3,
      relief_count: 0,
      relief_limit: 3000,
      relief_ad_multi: 2,
      relief_double_switch: 2,
      relief_share_ticket: 2,
      by: "share",
      isDoubled: true,
    });
  },
  left: (node: Node) => {
    // Set before the sample runs, since the tag for an active card is decided while the content is
    // being drawn.
    LoginInfo.userMoonCard = { info: [{ moon_card_id: 1, expire_time: 4e9 }] };
    sample(2)(node);
  },
  none: sample(0),
  advert: (node: Node) => {
    sample(2)(node);
    // With claims left and a way given, the checkbox appears ticked and the button takes its text
    // from GET.
    node.need("", ReliefFund).show({
      dailyType: 3,
      relief_count: 2,
      relief_limit: 3000,
      relief_ad_multi: 2,
      relief_double_switch: 1,
      relief_share_ticket: 0,
      by: "advert",
      isDoubled: true,
    });
  },
};
