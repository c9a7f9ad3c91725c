import {
  type Atlas,
  Component,
  director,
  instantiate,
  type Node,
  onTouch,
  Sprite,
  type Timer,
  tween,
  type Vec2,
} from "#engine";

/** Fingers that land sooner after one another make one spark. */
const CLICK_MIN_MS = 100;
const READY = 10;

/** Sparks that fly up where the player touches the lobby. Whatever lies there is touched as if there were none. */
export class TouchEffect extends Component {
  /** Copied for each spark. */
  spark!: Node;
  /** One of them flies up. */
  pictures: Atlas = {};

  #resting: Node[] = [];
  #last = Number.NEGATIVE_INFINITY;
  #touches: Timer | null = null;

  override onLoad(): void {
    this.#resting = Array.from({ length: READY }, () => this.#make());
  }

  override onEnable(): void {
    this.#touches = onTouch(director.scene!, {
      capture: true,
      start: ({ point }) => this.onTouchStart(point),
    });
  }

  override onDisable(): void {
    this.#touches?.stop();
  }

  onTouchStart(point: Vec2): void {
    const now = director.clock.elapsed();
    if (now - this.#last <= CLICK_MIN_MS) return;
    this.#last = now;
    const spark = this.#resting.pop() ?? this.#make();
    const pictures = Object.values(this.pictures);
    spark.need("", Sprite).picture = pictures[Math.floor(Math.random() * pictures.length)]!;
    spark.position = this.node.fromWorld(point);
    Object.assign(spark, { active: true, scale: 0.3, opacity: 255, angle: 0 });
    const side = Math.random() < 0.5 ? -1 : 1;
    tween(spark)
      .parallel(
        tween(spark).to(0.18, { scale: 1 }, "backOut").delay(0.12).to(0.25, { opacity: 0 }),
        tween(spark).by(0.55, { x: 26 * side, y: 56, angle: -24 * side }, "quadOut"),
      )
      .call(() => {
        spark.active = false;
        this.#resting.push(spark);
      })
      .start();
  }

  #make(): Node {
    const spark = instantiate(this.spark);
    spark.active = false;
    this.node.addChild(spark);
    return spark;
  }
}
