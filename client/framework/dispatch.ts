import { Component, guarded, Node } from "#engine";

/** What a handler returns matters only when it is `true`: then no handler of lower priority hears of the event. */
// biome-ignore lint/suspicious/noExplicitAny: each event has its own arguments
export type Handler = (...args: any[]) => unknown;

interface Registration {
  target: object;
  handler: Handler;
  priority: number;
}

/**
 * The client's event bus. Handlers are registered on behalf of a target, once per target and event: registering again
 * replaces the handler, so that a subclass takes over from its base. Components never unregister; the handlers of
 * destroyed ones are dropped.
 */
export class Dispatch {
  static #shared: Dispatch | null = null;

  /** Highest priority first. Lists are replaced, never changed, so a delivery under way is not disturbed. */
  #registrations = new Map<string | number, readonly Registration[]>();

  /** The bus for events that belong to no record or component. */
  static getInstance(): Dispatch {
    Dispatch.#shared ??= new Dispatch();
    return Dispatch.#shared;
  }

  on(target: object, event: string | number, handler: Handler, priority = 0): void {
    // An event that never comes must not keep the components of all past scenes.
    const others = (this.#registrations.get(event) ?? []).filter(
      (other) => other.target !== target && !isDestroyed(other.target),
    );
    const sorted = [...others, { target, handler, priority }].sort((a, b) => b.priority - a.priority);
    this.#registrations.set(event, sorted);
  }

  /** Removes the target's handler of the event, or all that it has. */
  off(target: object, event?: string | number): void {
    for (const name of event === undefined ? [...this.#registrations.keys()] : [event]) {
      const left = this.#registrations.get(name)?.filter((registration) => registration.target !== target);
      if (left) this.#registrations.set(name, left);
    }
  }

  /**
   * Delivers at once. True when anybody received the event, whatever the handlers return. One that fails is reported,
   * and the others still hear.
   */
  emit(event: string | number, ...args: unknown[]): boolean {
    let received = false;
    for (const { target, handler } of this.#registrations.get(event) ?? []) {
      if (isDestroyed(target)) {
        this.off(target);
        continue;
      }
      received = true;
      if (guarded(`A handler of ${event} failed`, () => handler(...args)) === true) break;
    }
    return received;
  }
}

const isDestroyed = (target: object): boolean =>
  (target instanceof Component || target instanceof Node) && !target.isValid;
