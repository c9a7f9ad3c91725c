import robot from "icon:fluent-emoji-flat/robot";
import { FAR, Image, type Piece, Text } from "#bundles/kit/basics";
import { ActionButton } from "#bundles/kit/buttons";
import { iconPicture } from "#bundles/kit/icons";
import { Button, picture } from "#engine";

const FADE = 40;
const NIGHT = "rgba(6, 26, 22, .8)";

/** Night that falls from its upper edge; all below that can be stretched. */
const dusk = picture({
  width: 8,
  height: FADE + 20,
  insets: { top: FADE },
  draw: (pen) =>
    pen.box(-2, 0, 12, FADE + 24, {
      fill: [
        [0, "rgba(6, 26, 22, 0)"],
        [FADE / (FADE + 24), NIGHT],
        [1, NIGHT],
      ],
    }),
});

/** Lies over the player's own cards, on a tall screen too. */
export const HandCover = (props: Piece) => (
  <Image picture={dusk} y={-176} anchorY={1} width={FAR} height={1000} {...props}>
    <Button press="none" />
    {props.children}
  </Image>
);

/** While the server plays for the player. */
export const AutoPlayCover = () => (
  <HandCover name="TuoGuan" active={false}>
    <Image picture={iconPicture(robot)} x={-196} y={-100} width={56} height={56} />
    <Text look="light" font="title" string="正在托管" fontSize={30} x={-158} y={-100} align="left" />
    <ActionButton
      name="btn_cancel"
      text="取消托管"
      x={104}
      y={-100}
      width={220}
      onClick="onOperate"
      data="endAutoPlay"
    />
  </HandCover>
);
