/*
 * Draws a callout with charms to use for luck, pointing at the button that opened it. `PrayInfo`
 * passes the button and the props to `draw`; `Panel` drops those without an effect and lays out
 * the rest, and `Prop` draws one with its price or note below.
 */
import { effects } from "#bundles/game/effects/effects";
import { Image, Text } from "#bundles/kit/basics";
import { Callout } from "#bundles/kit/callouts";
import { Curtain } from "#bundles/kit/dialogs";
import { icons } from "#bundles/kit/icons";
import { Tile } from "#bundles/kit/slips";
import { type PrayFacts, PrayInfo } from "#client/table/social/pray-info";
import { Layout, Node } from "#engine";
import { CurrencyNo } from "#protocol/const";

/**
 * Relies on `Panel` having filtered the ids, since it reads the icon of the effect without a
 * check. With a null currency the text stands alone, as for something free; otherwise a coin marks
 * gold and a gem anything else.
 */
const Prop = ({ id, name, text, currency }: PrayFacts["props"][number]) => (
  <node width={104} height={146}>
    <Tile
      name={name}
      text={name}
      icon={effects.luck[id]!.icon}
      width={104}
      y={20}
      onClick="onProp"
      data={String(id)}
    />
    <node y={-56}>
      <Layout type="row" align="center" spacing={4} />
      {currency && (
        <Image
          picture={currency === CurrencyNo.eCurrencyGold ? icons.coin : icons.gem}
          width={26}
          height={26}
        />
      )}
      <Text look="note" string={text} />
    </node>
  </node>
);

/**
 * Four props fill the row: 4 × 104 plus three gaps of 13 make 455 of its 456 units. A fifth would
 * not fit.
 */
const Panel = ({ button, props }: PrayFacts) => (
  <Callout name="content" target={button} width={504} height={238}>
    <node y={22} width={456} height={146}>
      <Layout type="row" align="center" spacing={13} />
      {props.filter(({ id }) => effects.luck[id]).map(Prop)}
    </node>
    <Text look="note" string="本功能仅供娱乐，不对游戏产生影响" y={-82} />
  </Callout>
);

export default (
  <node name="PrayInfo">
    <PrayInfo draw={(facts) => <Panel {...facts} />} />
    <Curtain opacity={70} onClick="close" />
  </node>
);

export const samples = {
  open: (node: Node) => {
    const button = node.addChild(Object.assign(new Node(), { x: 600, y: -42, width: 56, height: 56 }));
    const prop = (id: number, name: string, text: string, currency: CurrencyNo | null = null) => ({
      id,
      name,
      text,
      currency,
    });
    const props = [
      prop(3000, "洗手", "免费"),
      prop(3001, "财神", "x3"),
      prop(3002, "烧香", "2000", CurrencyNo.eCurrencyGold),
      prop(3003, "抽签", "永久"),
    ];
    node.need("", PrayInfo).show({ button, props });
  },
};
