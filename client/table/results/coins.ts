import { instantiate, type Node, type Prefab, tween, vec } from "#engine";

const COINS = 5;
const SECONDS = 0.5;

/** Coins fly from one thing at the table to another, one after another, each on a way of its own. */
export function flyCoins(layer: Node, coin: Prefab, from: Node, to: Node): void {
  const { x, y } = layer.pointFrom(to, vec());
  for (let i = 0; i < COINS; i++) {
    const one = layer.addChild(instantiate(coin));
    one.position = layer.pointFrom(from, vec());
    const bend = vec((one.x + x) / 2 + (i - COINS / 2) * 30, (one.y + y) / 2 + 60 + i * 12);
    tween(one)
      .delay(i * 0.06)
      .bezier(SECONDS, [bend, vec(x, y)], "quadIn")
      .call(() => one.destroy())
      .start();
  }
}
