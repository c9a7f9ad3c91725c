/** How a gift pack is shown that somebody could buy. */
import { Text } from "#bundles/kit/basics";
import { ActionButton } from "#bundles/kit/buttons";
import { Glow } from "#bundles/kit/festive";
import { Stamp } from "#bundles/kit/marks";
import { DialogFrame } from "#bundles/kit/paper";
import { ink } from "#bundles/kit/theme";
import { Layout } from "#engine";
import type { PackOffer } from "#protocol/bodies/economy";
import { AwardCard, priceOf } from "./thing";

/**
 * The room counted for one award. The cards aren't given it, so it has to agree with the width
 * that `AwardCard` draws.
 */
const EACH = 208;
const GAP = 18;

/** `words` are what the pack says for itself. */
export const Pack = ({ title, words, offer }: { title: string; words: string; offer: PackOffer }) => {
  // An offer without a `count` is taken as one that can still be bought; zero or less puts the
  // stamp where the button was.
  const { award_info, product, count = 1 } = offer;
  // There is one gap fewer than there are cards. Three awards make 3 * 226 - 18 = 660, and the
  // dialog grows to 790; two make 434, and it stays at its least width of 760.
  const row = award_info.length * (EACH + GAP) - GAP;
  return (
    <DialogFrame
      name="content"
      title={title}
      width={Math.max(760, row + 130)}
      height={560}
      y={-14}
      onClose="onBtnClose"
    >
      <Text look="heading" string={words} color={ink.chosen} y={182} />
      <Glow width={row + 200} height={340} y={16} />
      <node name="gifts" width={row} height={234} y={16}>
        <Layout type="row" spacing={GAP} />
        {award_info.map((award) => (
          <AwardCard award={award} />
        ))}
      </node>
      {count > 0 ? (
        <ActionButton name="buy" {...priceOf(product)} width={300} height={82} y={-186} onClick="onBtnBuy" />
      ) : (
        <Stamp text="已购买" y={-186} />
      )}
    </DialogFrame>
  );
};
