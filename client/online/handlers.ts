import type { Delivery } from "#client/messages/delivery";
import type { MessageHandler } from "#client/messages/s-message-controller-delegate";
import type { BodyOf } from "#protocol/bodies";
import type { MessageId } from "#protocol/const";

/**
 * What a listener does with which message. The types come from the id:
 *
 *     override get handlers(): Handlers {
 *       return {
 *         [NetId.S2C_READY]: ({ index }) => this.change(index, { ready: true }),
 *       };
 *     }
 *
 * The next message waits for a promise that comes back; anything else that does is of no interest.
 */
export type Handlers = {
  readonly [Id in MessageId]?: (message: BodyOf<Id>, delivery: Delivery, id: Id) => unknown;
};

/**
 * What an object and all that it inherits from declare under one name, the bases' first. So a subclass names only what
 * it adds or has in another way.
 */
export function declared<T>(object: object, name: string): T[] {
  const found: T[] = [];
  for (let one = object; one; one = Object.getPrototypeOf(one))
    if (Object.hasOwn(one, name)) found.unshift(Reflect.get(one, name, object));
  return found;
}

/** The same in one record: the last word is the subclass's. */
export const declaredRecord = <T extends object>(object: object, name: string): T =>
  Object.assign({}, ...declared<T>(object, name));

/** The messages that a listener hears, each with what it does. */
export const handlersOf = (listener: object): [id: string, handler: MessageHandler][] =>
  Object.entries(declaredRecord<Record<string, MessageHandler>>(listener, "handlers")).map(
    ([id, handler]) => [
      id,
      (message, delivery, netId) => {
        const shown = handler(message, delivery, netId);
        return shown instanceof Promise ? shown : undefined;
      },
    ],
  );
