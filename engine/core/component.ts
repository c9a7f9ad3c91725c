import { Life } from "./life";
import type { Node } from "./node";

/** A component class, abstract bases included. */
// biome-ignore lint/suspicious/noExplicitAny: constructors of subclasses may take anything
export type ComponentClass<T extends Component = Component> = abstract new (...args: any[]) => T;

/**
 * A piece of behaviour on a node. Override the hooks that you need; the engine calls them and contains what they
 * throw. Fields that a prefab may set are plain public fields with a default.
 *
 * What must not be copied when the node is cloned, and what a prefab must not set, is `#private` or `protected`.
 */
export abstract class Component {
  /** The node that carries this component. Set before any hook runs. */
  node!: Node;

  /** The engine's side of the component: its state between the hooks, its schedules. */
  readonly life: Life = new Life(this);

  /** Once, when a prefab or a copy has set all fields; there need be no running scene yet. */
  onBuilt(): void {}
  /** Once, when the node first becomes active in the running scene. The whole prefab is there by then. */
  onLoad(): void {}
  /** Once, before the first `update`. */
  start(): void {}
  /** Each time the component begins to work: node active and component enabled. */
  onEnable(): void {}
  /** Each time it ends: the node was hidden or taken out of the scene, the component disabled or destroyed. */
  onDisable(): void {}
  /** At every frame while enabled, with the seconds since the last one. */
  update(_seconds: number): void {}
  /** At the end of the frame in which the node or the component was destroyed. */
  onDestroy(): void {}

  /** A disabled component rests as if its node were inactive. */
  get enabled(): boolean {
    return this.life.enabled;
  }
  set enabled(value: boolean) {
    this.life.enabled = value;
  }

  /** False as soon as the component or its node is to be destroyed. */
  get isValid(): boolean {
    return !this.life.ended && this.node.isValid;
  }

  /** The first component of that class beside this one; subclasses count. */
  getComponent<T extends Component>(type: ComponentClass<T>): T | null {
    return this.node.getComponent(type);
  }

  /**
   * Runs `task` every `interval` seconds (0: at each frame), `times` times, the first time after `delay`. Its time
   * stands still while the component rests.
   */
  schedule(task: () => void, interval = 0, times = Number.POSITIVE_INFINITY, delay = interval): void {
    this.life.schedule(task, interval, times, delay);
  }

  /** Runs `task` once after `delay` seconds, unless the component is gone by then. */
  scheduleOnce(task: () => void, delay = 0): void {
    this.life.schedule(task, 0, 1, delay);
  }

  /** Calls off what was scheduled with the same function. */
  unschedule(task: () => void): void {
    this.life.unschedule(task);
  }

  /** Calls off everything that this component has scheduled, waits too. */
  unscheduleAll(): void {
    this.life.unschedule();
  }

  /** Completes after the given seconds; with false, and at once, when the component goes or the wait is called off. */
  wait(seconds: number): Promise<boolean> {
    return new Promise((resolve) => {
      this.life.schedule(
        () => resolve(true),
        0,
        1,
        seconds,
        () => resolve(false),
      );
    });
  }

  /** Takes this component off its node at once. To end the node, destroy the node. */
  destroy(): void {
    if (this.life.ended) return;
    this.node.dropComponent(this);
    this.life.end();
  }

  /**
   * The names of the fields that a clone takes over: what the prefab set on this component, with its present
   * values. Widgets, which are all data, hand over every public field.
   */
  clonedFields(): readonly string[] {
    return this.life.props;
  }
}

/** The first of `components` that is a `type` or a subclass of it; a text is compared with class names. */
export function findComponent(
  components: readonly Component[],
  type: ComponentClass | string,
): Component | null {
  const matches =
    typeof type === "string"
      ? (component: Component) => hasClassName(component, type)
      : (component: Component) => component instanceof type;
  return components.find(matches) ?? null;
}

function hasClassName(component: Component, name: string): boolean {
  for (
    let type = component.constructor;
    type !== Component && type.name;
    type = Object.getPrototypeOf(type)
  ) {
    if (type.name === name) return true;
  }
  return false;
}
