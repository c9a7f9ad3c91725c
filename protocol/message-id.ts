import type { Bodies } from "./bodies";
import type * as NetId from "./net-id";

/** An id of the catalogue, or another one whose body is declared. */
export type MessageId = (typeof NetId)[keyof typeof NetId] | keyof Bodies;
