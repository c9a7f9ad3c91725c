import type { Director } from "../core/director";
import { type Vec2, vec } from "../core/geometry";
import { keyboard } from "../input/keyboard";
import type { TouchInput } from "../input/touch";
import { watchSides } from "./sides";

/** Pixels for a line, in which some browsers count the turns of the wheel. */
const LINE = 32;

/** Brings the page's fingers, mouse and keys to the game, and what becomes of the page itself. */
export function listenToPage(canvas: HTMLCanvasElement, director: Director, touches: TouchInput): void {
  // From the canvas's own corner, however the page has turned it.
  const pointOf = ({ offsetX, offsetY }: MouseEvent): Vec2 => director.fromScreen(vec(offsetX, offsetY));
  canvas.addEventListener("pointerdown", (event) => {
    if (event.pointerType === "mouse" && event.button !== 0) return;
    // The finger stays the canvas's own, also when it leaves the page.
    canvas.setPointerCapture(event.pointerId);
    touches.start(event.pointerId, pointOf(event));
  });
  canvas.addEventListener("pointermove", (event) => {
    touches.move(event.pointerId, pointOf(event));
    if (event.pointerType === "mouse")
      canvas.style.cursor = touches.isClickable(pointOf(event)) ? "pointer" : "";
  });
  canvas.addEventListener("pointerup", (event) => touches.end(event.pointerId, pointOf(event)));
  canvas.addEventListener("pointercancel", (event) => touches.cancel(event.pointerId));
  canvas.addEventListener(
    "wheel",
    (event) => {
      const unit = (event.deltaMode === WheelEvent.DOM_DELTA_LINE ? LINE : 1) / director.scale;
      if (touches.wheel(pointOf(event), vec(event.deltaX * unit, event.deltaY * unit)))
        event.preventDefault();
    },
    { passive: false },
  );
  canvas.addEventListener("contextmenu", (event) => event.preventDefault());

  const typing = () => document.activeElement?.matches("input, textarea");
  addEventListener("keydown", (event) => {
    if (!event.repeat && !typing()) keyboard.pressed.emit(event.code);
  });
  addEventListener("keyup", (event) => {
    if (!typing()) keyboard.released.emit(event.code);
  });

  document.addEventListener("visibilitychange", () => {
    if (document.hidden) touches.cancelAll();
    director.inBackground = document.hidden;
  });
  watchSides(director);
}
