import type { EconomyBodies } from "./bodies/economy";
import type { InvitationBodies } from "./bodies/invitations";
import type { LobbyBodies } from "./bodies/lobby";
import type { LoginBodies } from "./bodies/login";
import type { RecordBodies } from "./bodies/records";
import type { RoomBodies } from "./bodies/rooms";
import type { Body } from "./wire";

/**
 * What each message carries, by its id. The server's `sendJson` and `tell`, the client's `sendMsg` and the handlers are
 * checked against it. A game adds its own messages where they belong, in its own folder:
 *
 *     declare module "#protocol/bodies" {
 *       interface Bodies {
 *         [NetId.S2C_PDK_OUT_CARD]: { index: number; cards: readonly number[] };
 *       }
 *     }
 *
 * What a player asks of the server is typed for the client's sake only: the server reads it field by field.
 */
export interface Bodies
  extends LoginBodies,
    LobbyBodies,
    EconomyBodies,
    InvitationBodies,
    RoomBodies,
    RecordBodies {}

/** The body of one message. Ids without an entry may carry anything. */
export type BodyOf<Id extends string> = Id extends keyof Bodies ? Bodies[Id] : Body;

/** The ids of all messages that carry at least this: several games say the same under their own ids. */
export type IdOf<Carried> = { [Id in keyof Bodies]: Bodies[Id] extends Carried ? Id : never }[keyof Bodies];

/** All fields that a body may have, whichever of its kinds it is. */
type FieldsOf<Carried> = Carried extends unknown ? keyof Carried : never;

/**
 * What somebody has made for the body of a message, without a field that the message lacks. The compiler itself looks
 * for such fields only in what is written right where the body is expected: not in what functions give back.
 */
export type Exactly<Carried, Made> = Carried &
  Made & { [Misspelt in Exclude<FieldsOf<Made>, FieldsOf<Carried>>]: never };
