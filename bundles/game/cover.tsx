import { FAR, Image, Text } from "#bundles/kit/basics";
import { ActionButton } from "#bundles/kit/buttons";
import { enamel } from "#bundles/kit/enamel";
import { NightBox } from "#bundles/kit/night";
import { Button, picture } from "#engine";

const FADE = 40;
const night = (opacity: number) => `rgba(6, 26, 22, ${opacity})`;

/** Night that falls from its upper edge; all below that can be stretched. */
const dusk = picture({
  width: 8,
  height: FADE + 20,
  insets: { top: FADE },
  draw: (pen) =>
    pen.box(-2, 0, 12, FADE + 24, {
      fill: [
        [0, night(0)],
        [FADE / (FADE + 24), night(0.8)],
        [1, night(0.8)],
      ],
    }),
});

/** Above the place in which a result has its buttons: who presses this one as the round ends must not go on unread. */
const LINE = -38;

/** Lies over the player's own cards while the server plays for them, on a tall screen too. */
export const AutoPlayCover = () => (
  <Image name="TuoGuan" picture={dusk} y={-176} anchorY={1} width={FAR} height={1000} active={false}>
    <Button press="none" />
    <NightBox y={LINE} width={484} height={78} />
    <Image picture={enamel("robot", 56)} x={-196} y={LINE} width={56} height={56} />
    <Text look="light" font="title" string="正在托管" fontSize={30} x={-158} y={LINE} align="left" />
    <ActionButton
      name="btn_cancel"
      text="取消托管"
      x={112}
      y={LINE}
      width={220}
      onClick="onOperate"
      data="endAutoPlay"
    />
  </Image>
);
