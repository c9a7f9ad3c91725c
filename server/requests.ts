import type { Body } from "#protocol/codec";
import type { Player } from "./player";

/**
 * What logged-in players can ask for, by message id. Each part of the server declares its own; game-server.ts puts them
 * together. Nobody has checked the request's fields yet (see read.ts).
 */
export type Requests = Readonly<Record<string, (player: Player, request: Body) => void | Promise<void>>>;
