import { FAR, Image, Text } from "#bundles/kit/basics";
import { tableClips } from "#bundles/kit/clips";
import { icons } from "#bundles/kit/icons";
import { ink } from "#bundles/kit/theme";
import { signed } from "#client/table/results/amounts";
import { Gains } from "#client/table/results/gains";
import { Button, ClipPlayer } from "#engine";

/**
 * Above the table: what the last round has brought rises from the seats. A tap leads to the result at once. Where
 * players pay each other during the round, a further layer shows it and takes no taps. Between cards, numbers are smaller.
 */
export const GainLayer = ({
  name = "gains",
  takesTaps = true,
  clearOfCards = false,
  belowNames = false,
  beforeTop = false,
}) => (
  <node name={name} width={FAR} height={FAR} active={false}>
    {takesTaps && <Button press="none" onClick="skip" />}
    <Gains
      clearOfCards={clearOfCards}
      belowNames={belowNames}
      beforeTop={beforeTop}
      points={(gain) => (
        <Text
          string={signed(gain)}
          fontSize={(gain > 0 ? 54 : 46) * (clearOfCards ? 0.8 : 1)}
          bold
          color={gain > 0 ? ink.score : ink.lightQuiet}
          outline={gain > 0 ? 0x8a1c10 : 0x0b2a25}
          outlineWidth={4}
        >
          <ClipPlayer clips={tableClips} autoPlay="rise" />
        </Text>
      )}
      coin={<Image picture={icons.coin} />}
    />
  </node>
);
