/** The one way to show something that can be owned, wherever players meet it. */
import prince from "icon:fluent-emoji-flat/prince";
import { Image, type Part, Text } from "#bundles/kit/basics";
import type { StageName } from "#bundles/kit/goods";
import { icons } from "#bundles/kit/icons";
import { Avatar, portrait } from "#bundles/kit/players";
import { type GoodsLook, lookOfAward } from "#client/hall/goods/game-prop-cfg";
import { Head } from "#client/hall/players/head";
import { LoginInfo } from "#client/session/login-info";
import { type Atlas, type Picture, ref, Sprite } from "#engine";
import type { Award } from "#protocol/bodies/lobby";
import { CurrencyNo } from "#protocol/const";
import clocks from "./res/goods/clocks";
import heads from "./res/goods/heads";
import money from "./res/goods/money";
import props from "./res/goods/props";

const ATLASES: Readonly<Record<string, Atlas>> = { clocks, heads, money, props };

function pictureOf({ icon }: GoodsLook): Picture | undefined {
  const [name = "", atlas = ""] = icon.split("/").reverse();
  return ATLASES[atlas]?.[name];
}

/** The player's own portrait, in the frame that they wear or could wear. */
export const OwnPortrait = ({ frame, ...node }: Part<{ frame?: Picture | undefined }>) => (
  <Avatar picture={standIn} {...(frame && { frame })} {...node}>
    <Head spHead={ref("head/picture", Sprite)} standIn={standIn} headUrl={LoginInfo.userData?.head ?? ""} />
  </Avatar>
);
const standIn = portrait(prince);

/** A frame is shown around the player's own head, a clock with a time on it. */
export const Thing = ({ look, height = 100, ...node }: Part<{ look: GoodsLook | null }>) => {
  const picture = look && pictureOf(look);
  if (!picture) return <node {...node} />;
  if (look.icon.includes("/heads/")) return <OwnPortrait frame={picture} width={height} {...node} />;
  const scale = height / picture.height;
  const { labelColor, clockPosX = 0, clockPosY = 0 } = look;
  const hasTime = labelColor !== undefined && scale >= READABLE;
  return (
    <Image picture={picture} width={picture.width * scale} height={height} {...node}>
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
/** On a smaller clock nobody could read the time. */
const READABLE = 22 / 30;

/** The ground that suits it. */
export const stageOf = ({ award_currency_id: currency }: Partial<Award>): StageName =>
  currency === CurrencyNo.eCurrencyGold ? "green" : currency === CurrencyNo.eCurrencyCard ? "violet" : "red";

export const AwardThing = ({ award, ...node }: Part<{ award: Partial<Award> }>) => (
  <Thing look={lookOfAward(award)} {...node} />
);

export const currencyIcon = (currency: number): Picture =>
  currency === CurrencyNo.eCurrencyGold ? icons.coin : icons.gem;
