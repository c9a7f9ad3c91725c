import { reportError } from "../core/log";
import type { Node } from "../core/node";
import type { Touch } from "../input/touch";

/**
 * What a prefab's button, toggle or field calls: a function, or the name of a method. A name is looked up on the
 * components of the node and of its parents, the nearest first. The handler gets the widget's event and its `data`.
 */
export type Handler<Event = Touch | null> = string | ((event: Event, data: string) => void) | null;

/** The function behind a handler name, or null when no component on the way up has such a method. */
export function findHandler(node: Node, name: string): ((event: unknown, data: string) => void) | null {
  for (let at: Node | null = node; at; at = at.parent) {
    for (const component of at.components) {
      const method = (component as unknown as Record<string, unknown>)[name];
      if (typeof method === "function") return method.bind(component);
    }
  }
  return null;
}

/** Calls what a prefab named; a method that is not there is reported. */
export function callHandler<Event>(node: Node, handler: Handler<Event>, event: Event, data: string): void {
  if (!handler) return;
  const method = typeof handler === "string" ? findHandler(node, handler) : handler;
  if (method) method(event, data);
  else reportError(`Nothing above "${node.path}" has the method ${handler}`, new Error("Missing handler"));
}
