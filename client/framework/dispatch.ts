import { Component, guarded, Node } from "#engine";

// biome-ignore lint/suspicious/noExplicitAny: a bus that declares nothing takes anything
type Anything = Record<string, any[]>;

interface Registration {
  target: object;
  handler: (...args: never[]) => unknown;
  priority: number;
}

/**
 * An event bus; `Events` names the arguments of each event. Handlers are registered on behalf of a target, once per target and event: registering again
 * replaces the handler, so that a subclass takes over from its base. Components never unregister; the handlers of
 * destroyed ones are dropped.
 */
export class Dispatch<Events extends { [event in keyof Events]: unknown[] } = Anything> {
  /** Highest priority first. Lists are replaced, never changed, so a delivery under way is not disturbed. */
  #registrations = new Map<keyof Events, readonly Registration[]>();

  /** What a handler returns matters only when it is `true`: then none of lower priority hears of the event. */
  on<Event extends keyof Events>(
    target: object,
    event: Event,
    handler: (...args: Events[Event]) => unknown,
    priority = 0,
  ): void {
    // An event that never comes must not keep the components of all past scenes.
    const others = (this.#registrations.get(event) ?? []).filter(
      (other) => other.target !== target && !isDestroyed(other.target),
    );
    const sorted = [...others, { target, handler, priority }].sort((a, b) => b.priority - a.priority);
    this.#registrations.set(event, sorted);
  }

  /** Removes the target's handler of the event, or all that it has. */
  off(target: object, event?: keyof Events): void {
    for (const name of event === undefined ? [...this.#registrations.keys()] : [event]) {
      const left = this.#registrations.get(name)?.filter((registration) => registration.target !== target);
      if (left) this.#registrations.set(name, left);
    }
  }

  /**
   * Delivers at once. True when anybody received the event, whatever the handlers return. One that fails is reported,
   * and the others still hear.
   */
  emit<Event extends keyof Events>(event: Event, ...args: Events[Event]): boolean {
    let received = false;
    for (const { target, handler } of this.#registrations.get(event) ?? []) {
      if (isDestroyed(target)) {
        this.off(target);
        continue;
      }
      received = true;
      if (
        guarded(`A handler of ${String(event)} failed`, () => handler(...(args as unknown as never[]))) ===
        true
      )
        break;
    }
    return received;
  }
}

const isDestroyed = (target: object): boolean =>
  (target instanceof Component || target instanceof Node) && !target.isValid;
