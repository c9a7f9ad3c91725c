import { FAR, Image, Text } from "#bundles/kit/basics";
import { tableClips } from "#bundles/kit/clips";
import { icons } from "#bundles/kit/icons";
import { Gains } from "#client/table/results/gains";
import { Button, ClipPlayer } from "#engine";

/** Above the table: what the last round has brought rises from the seats. A tap leads to the result at once. */
export const GainLayer = () => (
  <node name="gains" width={FAR} height={FAR} active={false}>
    <Button press="none" onClick="onClick" />
    <Gains
      points={(text) => (
        <Text look="call" string={text}>
          <ClipPlayer clips={tableClips} autoPlay="rise" />
        </Text>
      )}
      coin={<Image picture={icons.coin} />}
    />
  </node>
);
