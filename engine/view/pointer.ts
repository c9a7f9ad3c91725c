import type { Director } from "../core/director";
import { type Vec2, vec } from "../core/geometry";
import { keyboard } from "../input/keyboard";
import type { TouchInput } from "../input/touch";

/** Brings the page's fingers, mouse and keys to the game. */
export function listenToPage(canvas: HTMLCanvasElement, director: Director, touches: TouchInput): void {
  const pointOf = (event: PointerEvent): Vec2 => {
    const { left, top } = canvas.getBoundingClientRect();
    return director.fromScreen(vec(event.clientX - left, event.clientY - top));
  };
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
  canvas.addEventListener("contextmenu", (event) => event.preventDefault());

  const typing = () => document.activeElement?.matches("input, textarea");
  addEventListener("keydown", (event) => {
    if (!event.repeat && !typing()) keyboard.pressed.emit(event.code);
  });
  addEventListener("keyup", (event) => {
    if (!typing()) keyboard.released.emit(event.code);
  });

  document.addEventListener("visibilitychange", () => {
    director.inBackground = document.hidden;
  });
}
