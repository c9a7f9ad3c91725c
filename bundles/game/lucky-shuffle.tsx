import { Image, type Piece, Text } from "#bundles/kit/basics";
import { ActionButton } from "#bundles/kit/buttons";
import { icons } from "#bundles/kit/icons";
import { XiPai } from "#client/table/social/xi-pai";
import { Label, Layout, ref, Sprite } from "#engine";
import { CurrencyNo } from "#protocol/const";

/** On a round's result: has the cards shuffled for luck, and goes on. It shows itself only where it's offered. */
export const LuckyShuffle = (props: Piece) => (
  <ActionButton name="bt_luckyxipai" mood="jade" text="洗牌" onClick="onLuckyContinue" {...props}>
    <XiPai
      text={ref("price/text", Label)}
      icon={ref("price/icon", Sprite)}
      money={{ [CurrencyNo.eCurrencyGold]: icons.coin, [CurrencyNo.eCurrencyCard]: icons.gem }}
    />
    <node name="price" y={-46}>
      <Layout type="row" align="center" spacing={4} />
      <Image name="icon" picture={icons.coin} width={26} height={26} />
      <Text name="text" look="light" />
    </node>
  </ActionButton>
);

/** Among the moves of a table: the same while a friends' room waits. */
export const EarlyShuffle = () => <LuckyShuffle name="shuffle" width={150} height={76} />;
