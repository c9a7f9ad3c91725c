/*
 * Draws a dialog that offers two month cards side by side, or shows how long they run and whether
 * today's award is taken. MonthCard hands a list of facts to its draw callback, Content lays the
 * list out in a row, and Card turns one entry into a panel. Clicks leave as handler names with a
 * string of data. The samples fill the shared LoginInfo first and then emit the server message.
 */
import { AwardThing, awardText, priceOf, Thing } from "#bundles/hall/thing";
import { Text } from "#bundles/kit/basics";
import { ActionButton } from "#bundles/kit/buttons";
import { Divider } from "#bundles/kit/choices";
import { Curtain } from "#bundles/kit/dialogs";
import { GoodsCard, Stage } from "#bundles/kit/goods";
import { Stamp, Tag } from "#bundles/kit/marks";
import { DialogFrame } from "#bundles/kit/paper";
import { texts } from "#bundles/kit/theme";
import { GlobalFunc } from "#client/framework/global-func";
import { GamePropCfg } from "#client/hall/goods/game-prop-cfg";
import { type CardFacts, MonthCard } from "#client/hall/packs/month-card";
import { SMessageControllerDelegate } from "#client/messages/s-message-controller-delegate";
import { Question } from "#client/online/question";
import { LoginInfo } from "#client/session/login-info";
import { Layout, RichText } from "#engine";
import type { Award } from "#protocol/bodies/lobby";
import type { OwnMonthCards } from "#protocol/bodies/login";
import { NetId, PropNo } from "#protocol/const";

/**
 * Size of one card and the gap between two. Two cards need 2 * 500 + 24 = 1024, and the frame adds
 * 110 to that.
 */
const [WIDTH, HEIGHT, GAP] = [500, 540, 24];

/**
 * Each award yields two children, picture and text, which the row sets one after the other. The
 * fixed caption width makes the awards of both lines start at the same distance.
 */
const Awards = ({ caption, awards, y }: { caption: string; awards: readonly Award[]; y: number }) => (
  <node y={y} width={WIDTH - 60} height={44}>
    <Layout type="row" spacing={10} across="center" />
    <Text look="field" string={caption} width={112} />
    {awards.map((award) => [
      <AwardThing award={award} height={34} />,
      <Text string={awardText(award)} bold />,
    ])}
  </node>
);

/**
 * An until of null means the card is not owned.
 */
const Card = ({ id, product, atOnce, daily, rights, until, isClaimed }: CardFacts) => {
  // Every id but 1 gets the second card's look. The name is read from it below without a check, so
  // both props need an entry in the config.
  const look = GamePropCfg.getPropUICfgByID(id === 1 ? PropNo.ePropMonthCard1 : PropNo.ePropMonthCard2);
  // Buy button, claim button and stamp share y = -196. The stamp depends on isClaimed alone, so
  // that must stay false while until is null. Without a product an unowned card has no button.
  // Buying sends the product's id, claiming the card's.
  return (
    <GoodsCard name={`card${id}`} look={until ? "chosen" : "plain"} width={WIDTH} height={HEIGHT}>
      <Stage mood={id === 1 ? "green" : "red"} width={WIDTH - 20} height={160} y={HEIGHT / 2 - 92} />
      <Thing look={look} height={118} y={HEIGHT / 2 - (until === null ? 92 : 106)} />
      {until !== null && (
        <Tag text={`${GlobalFunc.forMathTime(until)}到期`} mood="jade" height={36} y={HEIGHT / 2 - 34} />
      )}
      <Text look="heading" string={look!.name} y={66} />
      <Awards caption="购买立得" awards={atOnce} y={18} />
      <Awards caption="每日立得" awards={daily} y={-30} />
      <Divider width={WIDTH - 60} y={-66} />
      <node y={-98} width={WIDTH - 60} height={40}>
        {rights.map((text) => (
          <RichText {...texts.body} string={text} />
        ))}
      </node>
      {until === null && product && (
        <ActionButton
          name="buy"
          {...priceOf(product)}
          width={270}
          height={80}
          y={-196}
          onClick="onBtnBuy"
          data={String(product.id)}
        />
      )}
      {until !== null && !isClaimed && (
        <ActionButton
          name="claim"
          mood="jade"
          text="领取"
          width={270}
          height={80}
          y={-196}
          onClick="onBtnClaim"
          data={String(id)}
        />
      )}
      {isClaimed && <Stamp text="今日已领" fontSize={36} angle={6} y={-196} />}
    </GoodsCard>
  );
};

/**
 * Card is passed to map as a plain function, so a second parameter added to it would receive the
 * index. The inner node grows with the number of cards, while the frame stays sized for two.
 */
const Content = ({ cards }: { cards: readonly CardFacts[] }) => (
  <DialogFrame
    name="content"
    title="月 卡"
    width={2 * WIDTH + GAP + 110}
    height={666}
    y={-13}
    onClose="onBtnClose"
  >
    <node name="cards" width={cards.length * (WIDTH + GAP) - GAP} height={HEIGHT} y={4}>
      <Layout type="row" spacing={GAP} />
      {cards.map(Card)}
    </node>
    <Text look="note" string="两张月卡可叠加" y={-294} />
  </DialogFrame>
);

export default (
  <node name="monthCard">
    <Question />
    <MonthCard draw={(cards) => <Content cards={cards} />} />
    <Curtain />
  </node>
);

const award = (gold: number, diamonds: number) => ({
  award: [
    { award_currency_id: 2, award_name: "金币", award_num: gold },
    { award_currency_id: 1, award_name: "钻石", award_num: diamonds },
  ],
});
/**
 * Amounts at once and daily: card 1 gives 50,000 and 5,000 gold, card 2 twice that; the diamonds
 * are equal.
 */
const card = (id: number, custom_name: string) => ({
  id,
  privilege: [
    { key: "moon_card_key_award_at_once", value: award(id * 50_000, 180) },
    { key: "moon_card_key_award_daliy", value: award(id * 5000, 10) },
    { key: "", custom_name },
  ],
});
/**
 * LoginInfo is shared, so each sample overwrites all three fields, and does so before the message
 * goes out, since its listeners may read them.
 */
const sample = (own: OwnMonthCards) => () => {
  LoginInfo.moonCardInfo = { info: [card(1, "签到奖励×2"), card(2, "牌桌上可屏蔽表情")] };
  // The ext values "1" and "2" equal the ids of the cards above, while the product ids start at 0.
  LoginInfo.products = [18, 30].map((price, i) => ({
    id: i,
    mtype: 6,
    name: "",
    num: 30,
    price,
    currency_id: 0,
    sort: i,
    can_buy: 1,
    ext: String(i + 1),
  }));
  LoginInfo.userMoonCard = own;
  SMessageControllerDelegate.getInstance().emit(NetId.S2C_USER_MOON_CARD, own);
};
const until = 1_800_000_000;
const task = { moon_card_task_key: "", total_v: 1 };

/**
 * With an empty answer no card is owned. In the other sample both are, with one task at 0 of 1 and
 * one at 1 of 1.
 */
export const samples = {
  offer: sample({}),
  own: sample({
    info: [1, 2].map((moon_card_id) => ({ moon_card_id, expire_time: until })),
    task_info: [0, 1].map((cur_v) => ({ ...task, cur_v })),
  }),
};
