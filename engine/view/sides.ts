import type { Director } from "../core/director";

/** Tells the director what a phone's camera and round corners cover. A page can learn it from its styles only. */
export function watchSides(director: Director): void {
  const page = document.documentElement;
  for (const side of ["left", "right"])
    page.style.setProperty(`--covered-${side}`, `env(safe-area-inset-${side}, 0px)`);
  const measure = () => {
    const styles = getComputedStyle(page);
    const covered = (side: string) => Number.parseFloat(styles.getPropertyValue(`--covered-${side}`)) || 0;
    director.covered = { left: covered("left"), right: covered("right") };
  };
  measure();
  addEventListener("resize", measure);
  // Turned over, a phone has its camera on the other side, and a page of the same size.
  screen.orientation?.addEventListener("change", measure);
}
