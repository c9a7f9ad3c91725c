/*
 * Draws the daily sign-in dialog: seven days in a grid, the sign button, and a choice to watch an
 * advert for a larger award. Sign passes its facts to Content, which gives every Day its gift, its
 * number and today's number, and Day works out from these whether it is past, next or still to
 * come. The card tag is the one part read from LoginInfo instead of the facts.
 */
import { stageOf, Thing } from "#bundles/hall/thing";
import { Text } from "#bundles/kit/basics";
import { ActionButton } from "#bundles/kit/buttons";
import { Check } from "#bundles/kit/choices";
import { Curtain } from "#bundles/kit/dialogs";
import { Rays } from "#bundles/kit/festive";
import { GoodsCard, Stage } from "#bundles/kit/goods";
import { Stamp, Tag } from "#bundles/kit/marks";
import { DialogFrame } from "#bundles/kit/paper";
import { ink } from "#bundles/kit/theme";
import { GamePropCfg } from "#client/hall/goods/game-prop-cfg";
import { Sign, type SignInFacts } from "#client/hall/welfare/sign";
import { SMessageControllerDelegate } from "#client/messages/s-message-controller-delegate";
import { Question } from "#client/online/question";
import { LoginInfo } from "#client/session/login-info";
import { Layout, Mask, type Node } from "#engine";
import type { SignInDay } from "#protocol/bodies/economy";
import { CurrencyNo, NetId } from "#protocol/const";

/**
 * Day n is named by character n - 1. The length also sets how many days are shown and which one is
 * the wide last one.
 */
const NAMES = "一二三四五六七";
/**
 * Four columns take 4 * 240 + 3 * 16 = 1008. The second line fills the same width with 240 + 240 +
 * 496 and two gaps.
 */
const [WIDTH, HEIGHT, GAP] = [240, 214, 16];

/** Piles grow with the days. */
function lookOf({ award_currency_id, prop_id }: SignInDay, day: number) {
  // The day, counted from 1, serves as the id in the config of gold piles.
  if (award_currency_id === CurrencyNo.eCurrencyGold) return GamePropCfg.getGoldCfgByID(day);
  // Any other currency that is set counts as diamonds.
  if (award_currency_id) return GamePropCfg.getDiamondCfgByID(day);
  // Without a currency the gift is a prop, and with neither there is no look.
  return prop_id === undefined ? null : GamePropCfg.getPropUICfgByID(prop_id);
}

const Day = ({ gift, day, today, open }: { gift: SignInDay; day: number; today: number; open: boolean }) => {
  // Today counts as done once signing is closed. With today = 3, days 1 and 2 are done while it is
  // open, and days 1 to 3 afterwards.
  const done = day < today || (day === today && !open);
  const isNext = day === today && open;
  // The last day fills its line.
  const width = day === NAMES.length ? 2 * WIDTH + GAP : WIDTH;
  // The day's name and the tag for today share one place, and isNext shows exactly one of them.
  // The rays are clipped by the mask and left out once the last day is done.
  return (
    <GoodsCard look={done ? "past" : isNext ? "chosen" : "plain"} width={width} height={HEIGHT}>
      <Text look="field" string={`第${NAMES[day - 1]}天`} y={82} active={!isNext} />
      <Tag text="今天" y={82} active={isNext} />
      <Stage mood={done ? "past" : stageOf(gift)} width={width - 20} height={122} />
      {width > WIDTH && !done && (
        <node width={width - 20} height={122}>
          <Mask radius={12} />
          <Rays scale={0.4} />
        </node>
      )}
      <Thing look={lookOf(gift, day)} height={100} opacity={done ? 110 : 255} />
      <Text
        string={gift.title}
        bold
        fontSize={24}
        color={done ? ink.quiet : ink.paper}
        y={-82}
        width={width - 16}
        height={32}
        overflow="shrink"
      />
      <Stamp text="已签" fontSize={40} x={36} y={4} active={done} />
    </GoodsCard>
  );
};

/**
 * Read anew at each drawing, so a card bought meanwhile shows up only when Content is drawn again.
 */
const hasCard = (): boolean =>
  LoginInfo.userBoughtMoonCardIDArr.includes(LoginInfo.hasSignYueKaRightsMoonCardID);

/**
 * withAdvert has three states: null hides the choice, false shows it unchecked, true also swaps in
 * the double titles and shows the multiplier. The swap copies the gift, so cnf keeps its own
 * titles. Entries beyond the seventh are cut off. The button and the line saying that today is
 * signed share one place, and enabled decides between them.
 */
const Content = ({ id, enabled, cnf, withAdvert, ad_multi }: SignInFacts) => (
  <DialogFrame name="content" title="每日签到" width={1120} height={666} y={-13} onClose="onBtnClose">
    <node name="days" width={4 * WIDTH + 3 * GAP} y={52}>
      <Layout type="grid" spacing={GAP} lineSpacing={GAP} fit="content" />
      {cnf.slice(0, NAMES.length).map((gift, i) => (
        <Day
          gift={withAdvert ? { ...gift, title: gift.title_double } : gift}
          day={i + 1}
          today={id}
          open={enabled}
        />
      ))}
    </node>
    <ActionButton
      name="sign"
      text="签到"
      width={270}
      height={82}
      y={-246}
      onClick="onBtnSignSel"
      active={enabled}
    >
      <Tag text={`×${ad_multi}`} x={112} y={36} active={!!withAdvert} />
    </ActionButton>
    {enabled && withAdvert !== null && (
      <Check
        name="view"
        text={`看广告可获得${ad_multi}倍奖励`}
        checked={withAdvert}
        x={-500}
        y={-246}
        width={330}
        onChange="onBtnChangeView"
      />
    )}
    <Text look="heading" string="今天已签到，明天再来" y={-246} active={!enabled} />
    <Tag text="月卡签到加倍" mood="jade" x={-400} y={-246} active={hasCard()} />
    <Text look="note" string="每天签一次，七天一轮" align="right" x={500} y={-246} />
  </DialogFrame>
);

export default (
  <node name="Sign">
    <Question />
    <Sign draw={(info) => <Content {...info} />} />
    <Curtain />
  </node>
);

/**
 * Both titles are equal, so these gifts read the same with and without the advert.
 */
const gold = (title: string) => ({ award_currency_id: 2 as const, title, title_double: title });
/**
 * The gifts cover gold, diamonds and a prop, and so the three ways in lookOf. Today is day 3.
 */
const sample = (enabled: boolean) => () =>
  SMessageControllerDelegate.getInstance().emit(NetId.S2C_SIGN_IN_INFO, {
    id: 3,
    enabled,
    ad_multi: 1,
    ad_count: 0,
    cnf: [
      ...["2000金币", "3000金币", "6000金币"].map(gold),
      { award_currency_id: 1, title: "10钻石", title_double: "" },
      gold("10000金币"),
      { award_currency_id: 1, title: "20钻石", title_double: "" },
      { prop_id: 2212, title: "祥龙头像框(7天)", title_double: "" },
    ],
  });

export const samples = {
  open: sample(true),
  signed: sample(false),
  // Shows facts directly, because the message carries no withAdvert. The amounts are written
  // already doubled: 2000 became 4000.
  advert: (node: Node) => {
    sample(true)();
    node.need("", Sign).show({
      id: 3,
      enabled: true,
      ad_multi: 2,
      ad_count: 1,
      withAdvert: true,
      cnf: ["4000金币", "6000金币", "12000金币", "16000金币", "20000金币", "24000金币", "40000金币"].map(
        gold,
      ),
    });
  },
};
