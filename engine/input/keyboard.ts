import { Signal } from "../core/signal";

/** Keys of the device's keyboard, as `KeyboardEvent.code` names them ("KeyR", "Escape"). Silent while a text field has the focus. */
export const keyboard = {
  pressed: new Signal<[code: string]>(),
  released: new Signal<[code: string]>(),
};
