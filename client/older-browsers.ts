/**
 * What the game uses and some browsers don't have yet. Safari 15.4 and Chrome 93 are the oldest that can show it: still
 * older ones lack much more. The page tells them apart in the same way, and its word has to be seen.
 */
if (!CSS.supports("accent-color", "auto")) throw new Error("This browser is too old");

function add(to: object, missing: Readonly<Record<string, unknown>>): void {
  // Hidden: PixiJS goes through lists by `for ... in`.
  for (const [name, value] of Object.entries(missing))
    if (!(name in to)) Object.defineProperty(to, name, { value, configurable: true, writable: true });
}

add(CanvasRenderingContext2D.prototype, {
  roundRect(this: CanvasPath, x: number, y: number, width: number, height: number, radius: number) {
    const [right, bottom] = [x + width, y + height];
    const round = Math.max(0, Math.min(radius, width / 2, height / 2));
    this.moveTo(x + round, y);
    this.arcTo(right, y, right, bottom, round);
    this.arcTo(right, bottom, x, bottom, round);
    this.arcTo(x, bottom, x, y, round);
    this.arcTo(x, y, right, y, round);
    this.closePath();
  },
});

add(URL, {
  canParse(address: string, base?: string) {
    try {
      return !!new URL(address, base);
    } catch {
      return false;
    }
  },
});

type Test = (one: unknown, index: number, all: readonly unknown[]) => unknown;

function findLastIndex(this: readonly unknown[], test: Test): number {
  let index = this.length - 1;
  while (index >= 0 && !test(this[index], index, this)) index--;
  return index;
}

add(Array.prototype, {
  findLastIndex,
  findLast(this: readonly unknown[], test: Test) {
    return this[findLastIndex.call(this, test)];
  },
});
