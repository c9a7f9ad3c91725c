import { Component, instantiate, type Node, type Prefab, tween, vec } from "#engine";

const FLIGHT_SECONDS = 0.22;
/** When each bullet leaves, and where it hits, from the middle of the portrait. */
const BULLETS = [
  { delay: 0, x: -22, y: 24 },
  { delay: 0.18, x: 26, y: 4 },
  { delay: 0.36, x: -8, y: -26 },
];
const HOLE_SECONDS = 1.1;

/** 打枪: bullets from one seat to another, and the holes that they leave for a moment. */
export class SSSShots extends Component {
  bullet!: Prefab;
  hole!: Prefab;

  shoot(from: Node, to: Node): void {
    const start = this.node.pointFrom(from, vec());
    const goal = this.node.pointFrom(to, vec());
    const angle = (Math.atan2(goal.y - start.y, goal.x - start.x) * 180) / Math.PI;
    for (const { delay, x, y } of BULLETS) {
      const bullet = this.node.addChild(instantiate(this.bullet));
      bullet.position = start;
      bullet.angle = angle;
      tween(bullet)
        .set({ opacity: 0 })
        .delay(delay)
        .set({ opacity: 255 })
        .to(FLIGHT_SECONDS, { x: goal.x + x, y: goal.y + y })
        .call(() => {
          bullet.destroy();
          this.#hit(goal.x + x, goal.y + y);
        })
        .start();
    }
  }

  #hit(x: number, y: number): void {
    const hole = this.node.addChild(instantiate(this.hole));
    hole.setPosition(x, y);
    tween(hole)
      .delay(HOLE_SECONDS)
      .to(0.2, { opacity: 0 })
      .call(() => hole.destroy())
      .start();
  }
}
