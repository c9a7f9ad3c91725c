import { Component, instantiate, type Prefab, tween } from "#engine";

const COINS = 26;
/** How wide they come down, and from where to where. */
const FALL = { width: 900, from: 420, to: -300 };
const SECONDS = { between: 0.035, fall: 0.9, fade: 0.2 };

/** Coins come down over the table: somebody has shown a hand that is paid at once. */
export class GoldRain extends Component {
  coin!: Prefab;

  pour(): void {
    for (let i = 0; i < COINS; i++) {
      const coin = this.node.addChild(instantiate(this.coin));
      // Spread evenly, and yet in no order.
      const x = (((i * 11) % COINS) / (COINS - 1) - 0.5) * FALL.width;
      coin.setPosition(x, FALL.from);
      coin.scale = 0.8 + (i % 4) * 0.2;
      tween(coin)
        .delay(i * SECONDS.between)
        .to(SECONDS.fall, { y: FALL.to + (i % 5) * 40, angle: i % 2 ? 200 : -200 }, "quadIn")
        .to(SECONDS.fade, { opacity: 0 })
        .call(() => coin.destroy())
        .start();
    }
  }
}
