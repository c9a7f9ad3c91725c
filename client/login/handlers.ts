import type { MessageHandler } from "#client/messages/s-message-controller-delegate";
import type { Component } from "#engine";
import type { MessageId } from "#protocol/const";

/** Names of the listener's methods that can take a message. */
type HandlerName<Listener> = {
  [name in keyof Listener]: Listener[name] extends MessageHandler ? name : never;
}[keyof Listener] &
  string;

/**
 * Which message goes to which method of a listener. Each class declares what it adds to its base:
 *
 *     static override readonly handlers: Handlers = {
 *       [NetId.S2C_READY]: "netReady",
 *     } satisfies HandlersOf<PDKTable>;
 */
export type HandlersOf<Listener> = { readonly [id in MessageId]?: HandlerName<Listener> };

/** The same for whoever doesn't know the class. */
export type Handlers = { readonly [id in MessageId]?: string };

/** The declarations of the listener's class and of all its bases in one table; the last word is the subclass's. */
export function handlersOf(listener: Component): [id: string, handler: MessageHandler][] {
  const tables: Handlers[] = [];
  for (let type = listener.constructor; type.prototype; type = Object.getPrototypeOf(type))
    if (Object.hasOwn(type, "handlers")) tables.unshift((type as unknown as { handlers: Handlers }).handlers);
  const methods = listener as unknown as Record<string, MessageHandler>;
  return Object.entries(Object.assign({}, ...tables) as Handlers).map(([id, name]) => [id, methods[name]!]);
}
