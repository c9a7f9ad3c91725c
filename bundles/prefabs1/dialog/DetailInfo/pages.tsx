/** What stands beside the player's own card. */
import { Thing } from "#bundles/hall/thing";
import { Image, Text } from "#bundles/kit/basics";
import { ActionButton } from "#bundles/kit/buttons";
import { Divider, Radio, Tab, TabRow } from "#bundles/kit/choices";
import { enamel } from "#bundles/kit/enamel";
import { GoodsCard, Medal, Stage, type StageName } from "#bundles/kit/goods";
import { ScrollHints } from "#bundles/kit/lists";
import { FieldBox } from "#bundles/kit/paper";
import { Avatar } from "#bundles/kit/players";
import { ink, sides } from "#bundles/kit/theme";
import { Head } from "#client/framework/head";
import { GamePropCfg } from "#client/hall/goods/game-prop-cfg";
import { shortValidity, ValidityLine } from "#client/hall/goods/validity";
import type { Possession, ProfileFacts } from "#client/hall/profile/detail-info";
import { plainName } from "#client/hall/shop/purchase";
import { EditBox, Layout, Mask, type Picture, ref, ScrollView, Sprite, ToggleGroup } from "#engine";
import type { OwnProp } from "#protocol/bodies/login";
import { EffectiveMode, PROP_NTYPE, SexType } from "#protocol/const";
import { HEADS, headAddress } from "#protocol/heads";

/** Where the pages begin and end. */
const [LEFT, RIGHT] = [-258, 580];
/**
 * 838, which the contents of the pages are measured against: a change of either end also changes
 * how many cards fit in a row.
 */
const WIDTH = RIGHT - LEFT;
/**
 * 161. Nodes of full width are placed by their middle, while labels that are aligned left start
 * from `LEFT`.
 */
const MIDDLE = (LEFT + RIGHT) / 2;

/**
 * The number shrinks to stay within 156, so a long one runs neither into the medal on its left nor
 * over the card's edge.
 */
const Count = ({
  icon,
  mood,
  text,
  caption,
}: Record<"text" | "caption", string> & { icon: Picture; mood: StageName }) => (
  <GoodsCard width={268} height={146}>
    <Medal mood={mood} width={86} x={-80}>
      <Image picture={icon} width={52} height={52} />
    </Medal>
    <Text
      string={text}
      bold
      fontSize={34}
      color={ink.chosen}
      x={44}
      y={16}
      width={156}
      height={46}
      overflow="shrink"
    />
    <Text look="note" string={caption} x={44} y={-26} />
  </GoodsCard>
);

/**
 * With no games played the division would give NaN, so that case has its own text. Otherwise there
 * are two decimals, even for whole numbers: 1 of 3 gives 33.33%, 3 of 3 gives 100.00%.
 */
const share = ({ total_num, win_num }: ProfileFacts["games"]): string =>
  total_num ? `${((win_num / total_num) * 100).toFixed(2)}%` : "0%";

/**
 * The three counts fill the width exactly: 3 * 268 and two gaps of 17 make 838. Any sex other than
 * `woman` counts as `man`, so one of the two radios is checked even when the value is missing. The
 * row of worn things begins 140 further right, after its label, and is 698 wide: four of them take
 * 686, a fifth would run past the end.
 */
export const MainPage = ({ games, player, worn }: ProfileFacts) => (
  <node name="main">
    <node width={WIDTH} x={MIDDLE} y={126}>
      <Layout type="row" spacing={17} />
      <Count icon={enamel("cards")} mood="green" text={String(games.total_num)} caption="总局数" />
      <Count icon={enamel("trophy")} mood="red" text={String(games.win_num)} caption="胜局" />
      <Count icon={enamel("chart")} mood="violet" text={share(games)} caption="胜率" />
    </node>
    <node name="sex" x={LEFT} y={8}>
      <ToggleGroup />
      <Text look="field" string="性别" align="left" x={6} />
      {[
        ["男", SexType.man, 110],
        ["女", SexType.woman, 250],
      ].map(([text, sex, x]) => (
        <Radio
          name={String(text)}
          text={String(text)}
          x={Number(x)}
          width={120}
          checked={(player.sex === SexType.woman ? SexType.woman : SexType.man) === sex}
          onClick="onSelCheckSex"
          data={String(sex)}
        />
      ))}
    </node>
    <Divider width={WIDTH} x={MIDDLE} y={-34} />
    <Text look="field" string="个性签名" align="left" x={LEFT + 6} y={-68} />
    <FieldBox name="signature" width={WIDTH} x={MIDDLE} y={-124}>
      <EditBox
        string={player.signature ?? ""}
        placeholder="这家伙很懒什么都没留下"
        maxLength={30}
        fontSize={24}
        color={ink.paper}
        onEnd="onSignature"
      />
    </FieldBox>
    <Text look="field" string="当前装扮" align="left" x={LEFT + 6} y={-222} />
    <node width={WIDTH - 140} height={110} x={MIDDLE + 70} y={-222}>
      <Layout type="row" spacing={10} />
      {worn.map((prop) => (
        <node width={164} height={110}>
          <Thing look={GamePropCfg.getPropUICfgByID(prop.prop_id)} height={74} y={18} />
          <Text
            string={plainName(prop.prop_name)}
            fontSize={22}
            y={-40}
            width={164}
            height={30}
            overflow="shrink"
          />
        </node>
      ))}
    </node>
  </node>
);

/**
 * `PackPage` takes both the text and the node name of a tab from here and asserts that there is
 * one, so a kind that may occur in `kinds` needs an entry.
 */
const KINDS: Readonly<Partial<Record<PROP_NTYPE, string>>> = {
  [PROP_NTYPE.PROP_HEAD]: "头像框",
  [PROP_NTYPE.PROP_CLOCK]: "闹钟",
  [PROP_NTYPE.PROP_GAMEBG]: "桌布",
  [PROP_NTYPE.PROP_HALLBG]: "风景",
  [PROP_NTYPE.PROP_OTHER]: "道具",
};

/** Pieces are counted. */
const amountOf = ({ effective_mode, prop_count }: OwnProp): string =>
  effective_mode === EffectiveMode.eCount ? ` x${prop_count}` : "";

/**
 * Shared with the tile that leads to the shop, so the grid stays even. Four columns with gaps of
 * 14 take 834, and with the padding of 10 on the left 844 of the 858 in `PACK`.
 */
const ITEM = { width: 198, height: 206 };

/**
 * Being chosen and being worn are independent: the first changes the look of the card, the second
 * the line at its foot. A click passes the id as a string, not the thing itself.
 */
const Item = ({ prop, isWorn, isChosen }: Possession & { isChosen: boolean }) => {
  // Both count only while the thing is not worn, as the note of a worn one replaces the validity.
  // `ends` then decides between the colour of a warning and the quiet one.
  const { text, ends } = shortValidity(prop);
  return (
    <GoodsCard
      name={String(prop.prop_id)}
      {...ITEM}
      look={isChosen ? "chosen" : "plain"}
      onClick="onBtnShowDetailProp"
      data={String(prop.prop_id)}
    >
      <Thing look={GamePropCfg.getPropUICfgByID(prop.prop_id)} height={106} y={28} />
      <Text
        string={plainName(prop.prop_name)}
        y={-50}
        width={ITEM.width - 16}
        height={30}
        overflow="shrink"
      />
      <Text
        look="note"
        string={isWorn ? "使用中" : text}
        bold={isWorn}
        color={isWorn ? sides.yes : ends ? sides.no : ink.quiet}
        y={-79}
      />
    </GoodsCard>
  );
};

/** The last tile leads to where more can be had. */
const ToShop = () => (
  <GoodsCard name="shop" {...ITEM} look="past" onClick="onBtnShop">
    <Medal mood="green" width={116} y={26}>
      <Image picture={enamel("stall", 66)} />
    </Medal>
    <Text string="去商城看看" color={ink.field} y={-62} />
  </GoodsCard>
);

/** What is chosen, in the place of the player's own card. */
export const Chosen = ({ prop, isWorn, canWear }: Possession) => (
  <GoodsCard name="chosen" width={310} height={572} x={-428} y={-6}>
    <Stage mood="red" width={290} height={300} y={126} />
    <Thing look={GamePropCfg.getPropUICfgByID(prop.prop_id)} height={206} y={126} />
    <Text
      look="heading"
      string={plainName(prop.prop_name) + amountOf(prop)}
      y={-58}
      width={280}
      height={44}
      overflow="shrink"
    />
    <Divider width={264} y={-90} />
    <Text look="note" string="有效期" color={sides.yes} y={-122}>
      <ValidityLine prop={prop} />
    </Text>
    <Text
      name="describe"
      look="note"
      string={prop.prop_describe}
      y={-156}
      width={290}
      height={30}
      overflow="shrink"
    />
    {isWorn && <Text string="使用中" bold fontSize={27} color={sides.yes} y={-210} />}
    {!canWear && <Text look="note" string="在牌桌上使用" y={-210} />}
    {canWear && !isWorn && (
      <ActionButton
        name="use"
        text="使 用"
        width={240}
        height={76}
        y={-210}
        onClick="onBtnUse"
        data={String(prop.prop_id)}
      />
    )}
  </GoodsCard>
);

/**
 * 10 wider than the page on either side. The grid's left padding of 10 takes that back, so the
 * first tile begins at -258, in line with `LEFT`, though the mask begins at -268.
 */
const PACK = { width: WIDTH + 20, height: 440 };

/**
 * Shows `pack` as it comes, without filtering by `kind`, so the two have to agree beforehand. The
 * chosen tile is found by identity: `chosen` must be the very object in `pack`, and an equal copy
 * would mark nothing. The tabs share the full width, so four kinds get 209.5 each. `items` hangs
 * by its left edge and grows with its tiles, while the node around it keeps its size and clips
 * them.
 */
export const PackPage = ({ kinds, kind, pack, chosen, hasShop }: ProfileFacts) => (
  <node name="pack">
    <TabRow name="kinds" width={WIDTH} x={MIDDLE} y={172}>
      {kinds.map((one) => (
        <Tab
          name={KINDS[one]!}
          text={KINDS[one]!}
          width={WIDTH / kinds.length}
          checked={one === kind}
          onClick="onShowPropType"
          data={String(one)}
        />
      ))}
    </TabRow>
    <node name={`pack${kind}`} {...PACK} x={MIDDLE} y={-88}>
      <Mask />
      <ScrollView content={ref("items")} />
      <node name="items" width={PACK.width} x={-PACK.width / 2} anchorX={0}>
        <Layout
          type="grid"
          columns={4}
          spacing={14}
          lineSpacing={14}
          fit="content"
          padding={{ top: 6, left: 10, bottom: 8 }}
        />
        {pack.map((one) => (
          <Item {...one} isChosen={one === chosen} />
        ))}
        {hasShop && <ToShop />}
      </node>
      <ScrollHints {...PACK} bar={false} />
    </node>
  </node>
);

/**
 * One address serves as the picture, as the value sent on a click and as the key for marking the
 * current head; if the player's head is none of these, no card is marked. Four columns take 684 of
 * the width and are centred. The height of 480 has room for three rows, which take 464 with their
 * gaps.
 */
export const HeadsPage = ({ player }: ProfileFacts) => (
  <node name="heads" width={WIDTH} height={480} x={MIDDLE} y={-50}>
    <Layout type="grid" columns={4} align="center" spacing={28} lineSpacing={16} />
    {Array.from({ length: HEADS }, (_, i) => headAddress(i)).map((address, i) => (
      <GoodsCard
        name={`head${i}`}
        width={150}
        height={144}
        look={address === player.head ? "chosen" : "plain"}
        onClick="onSelHead"
        data={address}
      >
        <Avatar width={112}>
          <Head spHead={ref("head/picture", Sprite)} headUrl={address} />
        </Avatar>
      </GoodsCard>
    ))}
  </node>
);
