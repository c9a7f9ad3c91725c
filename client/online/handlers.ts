import type { Delivery } from "#client/messages/delivery";
import type { MessageHandler } from "#client/messages/s-message-controller-delegate";
import type { BodyOf } from "#protocol/bodies";
import type { MessageId } from "#protocol/const";

/** Names of the listener's methods that can take the body of a message. */
type HandlerName<Listener, Id extends MessageId> = {
  [name in keyof Listener]: Listener[name] extends (message: infer Taken, ...rest: never[]) => unknown
    ? [BodyOf<Id>] extends [Taken]
      ? name
      : never
    : never;
}[keyof Listener] &
  string;

/**
 * Which message goes to which method of a listener:
 *
 *     static override readonly handlers: Handlers = {
 *       [NetId.S2C_READY]: "netReady",
 *     } satisfies HandlersOf<Seats>;
 */
export type HandlersOf<Listener> = { readonly [Id in MessageId]?: HandlerName<Listener, Id> };

/** The same for whoever doesn't know the class. */
export type Handlers = { readonly [id in MessageId]?: string };

/** The declarations of a class and of all its bases under one name, the bases' first. */
export function declared<T>(type: object, name: string): T[] {
  const found: T[] = [];
  for (let one = type; one && one !== Function.prototype; one = Object.getPrototypeOf(one))
    if (Object.hasOwn(one, name)) found.unshift((one as Record<string, T>)[name]!);
  return found;
}

/** What the listener's class and its bases declare, in one table: the last word is the subclass's. */
export function handlersOf(listener: object): [id: string, handler: MessageHandler][] {
  const methods = listener as Record<string, MessageHandler>;
  const all: Handlers = Object.assign({}, ...declared<Handlers>(listener.constructor, "handlers"));
  return Object.entries(all).map(([id, name]) => [
    id,
    (message, delivery: Delivery, netId) => methods[name]!(message, delivery, netId),
  ]);
}
