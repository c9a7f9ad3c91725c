import type * as NetId from "./net-id";

/** An id of the catalogue. */
export type MessageId = (typeof NetId)[keyof typeof NetId];
