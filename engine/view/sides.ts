import type { Director } from "../core/director";

/** Tells the director what a phone's camera and round corners cover: only the page's styles know it. */
export function watchSides(director: Director): void {
  const page = document.documentElement;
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
