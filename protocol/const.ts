/**
 * Everything that has a fixed id, number or name, in one place to import from:
 * `import { ErrNo, MainIDGame, NetId } from "#protocol/const"`.
 */
export * from "./chat";
export * from "./client-constants";
export * from "./err-no";
export { type Game, type GameFamily, gameTypeOf, type Pack, type TableScene } from "./game-family";
export * from "./game-types";
export * from "./games";
export * from "./goods";
export type { MessageId } from "./message-id";
export * as NetId from "./net-id";
export { ServerPath } from "./server-path";
export * from "./states";
