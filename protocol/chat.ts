import type { ValueOf } from "./value-of";

/** What players tell each other at a table: each kind reads the text that comes along in its own way. */
export const ChatType = {
  /** the number of a phrase */
  Words: 0,
  /** the number of a face */
  Emoji: 1,
  /** the address of a recording */
  Voice: 2,
  /** what the server itself has the player say */
  GameTip: 3,
  /** `{ to, motion }` as JSON text: a thing thrown at a chair, or luck, which has no `to` */
  Prop: 4,
  /** `{ uid, userinfo }` as JSON text: the sender has a new name and picture */
  PlayerInfo: 6,
} as const;
export type ChatType = ValueOf<typeof ChatType>;
