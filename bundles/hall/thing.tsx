/** The one way to show something that can be owned, wherever players meet it. */
import prince from "icon:fluent-emoji-flat/prince";
import { Image, type Piece, Text } from "#bundles/kit/basics";
import { GoodsCard, Stage, type StageName } from "#bundles/kit/goods";
import { icons } from "#bundles/kit/icons";
import { Avatar, portrait } from "#bundles/kit/players";
import { GlobalFunc } from "#client/framework/global-func";
import { Head } from "#client/framework/head";
import { type GoodsLook, lookOfAward } from "#client/hall/goods/game-prop-cfg";
import { LoginInfo } from "#client/session/login-info";
import { type Atlas, type Picture, ref, Sprite } from "#engine";
import type { ShopProduct } from "#protocol/bodies/economy";
import type { Award } from "#protocol/bodies/lobby";
import { CurrencyNo } from "#protocol/const";
import backgrounds from "./res/goods/backgrounds";
import clocks from "./res/goods/clocks";
import heads from "./res/goods/heads";
import money from "./res/goods/money";
import props from "./res/goods/props";

const ATLASES: Readonly<Record<string, Atlas>> = { backgrounds, clocks, heads, money, props };

function pictureOf({ icon }: GoodsLook): Picture | undefined {
  const [name = "", atlas = ""] = icon.split("/").reverse();
  return ATLASES[atlas]?.[name];
}

/** The player's own portrait, in the frame that they wear or could wear. */
export const OwnPortrait = ({ frame, ...node }: Piece<{ frame?: Picture | undefined }>) => (
  <Avatar picture={standIn} {...(frame && { frame })} {...node}>
    <Head spHead={ref("head/picture", Sprite)} standIn={standIn} headUrl={LoginInfo.userData?.head ?? ""} />
  </Avatar>
);
const standIn = portrait(prince);

/** A frame is shown around the player's own head, a clock with a time on it. */
export const Thing = ({ look, height = 100, ...node }: Piece<{ look: GoodsLook | null }>) => {
  const picture = look && pictureOf(look);
  if (!picture) return <node {...node} />;
  // What is tied to a frame reaches beyond its ring.
  if (look.icon.includes("/heads/")) return <OwnPortrait frame={picture} width={0.87 * height} {...node} />;
  const scale = Math.min(height / picture.height, (WIDEST * height) / picture.width);
  const { labelColor, clockPosX = 0, clockPosY = 0 } = look;
  const hasTime = labelColor !== undefined && scale >= READABLE;
  return (
    <Image picture={picture} width={picture.width * scale} height={picture.height * scale} {...node}>
      {hasTime && (
        <Text
          string="12"
          fontSize={30 * scale}
          color={labelColor}
          x={clockPosX * scale}
          y={clockPosY * scale}
        />
      )}
    </Image>
  );
};
/** A picture that is wider than this, in heights, is shown smaller. */
const WIDEST = 1.3;
/** On a smaller clock nobody could read the time. */
const READABLE = 22 / 30;

/** The ground that suits it. */
export const stageOf = ({ award_currency_id: currency }: Partial<Award>): StageName =>
  currency === CurrencyNo.eCurrencyGold ? "green" : currency === CurrencyNo.eCurrencyCard ? "violet" : "red";

export const AwardThing = ({ award, ...node }: Piece<{ award: Partial<Award> }>) => (
  <Thing look={lookOfAward(award)} {...node} />
);

/** What something costs, for a price or a button. */
export function priceOf({ price, currency_id }: ShopProduct): { icon: Picture | null; text: string } {
  if (price <= 0) return { icon: null, text: "免费" };
  if (!currency_id) return { icon: null, text: `￥${price}` };
  return { icon: currencyIcon(currency_id), text: GlobalFunc.formatGold(price) };
}

export const currencyIcon = (currency: number): Picture =>
  currency === CurrencyNo.eCurrencyGold ? icons.coin : icons.gem;

/** Something that the player gets, with its name and how much of it there is. */
export const AwardCard = ({ award, ...node }: Piece<{ award: Award }>) => (
  <GoodsCard width={208} height={234} {...node}>
    <Stage mood={stageOf(award)} width={188} height={144} y={35} />
    <AwardThing award={award} height={112} y={35} />
    <Text string={awardText(award)} bold fontSize={24} y={-76} width={192} height={34} overflow="shrink" />
  </GoodsCard>
);

export const awardText = ({ award_name, award_num }: Award): string =>
  `${award_name}x${GlobalFunc.formatGold(award_num)}`;
