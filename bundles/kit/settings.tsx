/** Rows of settings: an icon, a name, and what can be set. */
import type { Handler, Picture, Slider } from "#engine";
import { Image, type Piece, Text } from "./basics";
import { ink } from "./theme";
import { SliderBar } from "./values";

/** `x` is where the setting itself begins; icon and name stand before it. */
export const Setting = ({
  icon,
  text,
  reach = 264,
  children,
  ...node
}: Piece<{ icon: Picture; text: string; reach?: number }>) => (
  <node {...node}>
    <Image name="icon" picture={icon} x={20 - reach} width={42} height={42} />
    <Text name="label" string={text} font="title" fontSize={27} align="left" x={60 - reach} />
    {children}
  </node>
);

/** A volume to pull, with its value at the end. */
export const Volume = ({
  icon,
  text,
  value = 0,
  width = 480,
  onChange = null,
  children,
  ...node
}: Piece<{ icon: Picture; text: string; value?: number; onChange?: Handler<Slider> }>) => (
  <Setting icon={icon} text={text} {...node}>
    <SliderBar name="slider" width={width} x={width / 2} progress={value} onChange={onChange} />
    <Text name="value" string={String(Math.round(value * 100))} bold color={ink.chosen} x={width + 58} />
    {children}
  </Setting>
);
