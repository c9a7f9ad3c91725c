/** Dialogs that prefabs build upon: what holds off the scene behind them, and the standard frame. */
import { Button, type Handler, Layout } from "#engine";
import { type Piece, Veil } from "./basics";
import { ActionButton } from "./buttons";
import { DialogFrame } from "./paper";

/** Darkens the scene behind a dialog and takes the fingers that miss it: `onClick` may close the dialog. */
export const Curtain = ({
  name = "mask",
  onClick = null,
  children,
  ...props
}: Piece<{ onClick?: Handler }>) => (
  <Veil name={name} {...props}>
    <Button press="none" onClick={onClick} />
    {children}
  </Veil>
);

/**
 * A sheet with a title, a close button and two buttons below. Put `DialogBaseUI` on it: its methods are what the
 * buttons call.
 */
export const StandardFrame = ({
  title,
  left = "确 定",
  right = "取 消",
  children,
  ...props
}: Piece<{ title: string; left?: string; right?: string }>) => (
  <DialogFrame name="content" title={title} onClose="onClose" {...props}>
    <node name="ly" height={72}>
      <Layout type="row" spacing={48} fit="content" />
      <ActionButton name="left" mood="amber" text={left} onClick="onLeftBtnClick" />
      <ActionButton name="right" mood="jade" text={right} onClick="onRightBtnClick" />
    </node>
    {children}
  </DialogFrame>
);
