import type { Name } from "./names";
import type { Worth } from "./scoring";

/** A name and what it brings. */
export type Named = readonly [Name, Worth];

/** All of these names multiply. */
export const times = (fan: Worth["fan"] & {}, ...list: readonly Name[]): Named[] =>
  list.map((name) => [name, { fan }]);

/** The names count only while the option is chosen. */
export const when = (option: number | undefined, ...list: readonly Named[]): readonly Named[] =>
  option === 1 ? list : [];
