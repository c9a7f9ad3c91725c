/**
 * What a handler gets as its `controller`: the hold of one message on the queue. No other message is handed out until
 * `continue` is called. It frees the queue from this message only, so a late or a second call does nothing.
 */
export interface Delivery {
  continue(): void;
}

/** For a message that holds nothing up: one beside the queue, or one that a table hands to its own handler again. */
export const NOTHING_WAITS: Delivery = { continue() {} };
