/** The room's options as the create message carries them. */
export type MahjongParams = Readonly<Record<string, unknown>>;

/** An option as a number; one that the room does not name, or not as a number, has its usual value. */
export function option(params: MahjongParams, key: string, usual = 0): number {
  const value = Number(params[key] ?? usual);
  return Number.isFinite(value) ? value : usual;
}

export const isTicked = (params: MahjongParams, key: string): boolean => option(params, key) === 1;

/** An option with a few values; anything else counts as the first of them. */
export function choice(params: MahjongParams, key: string, values: readonly number[]): number {
  const chosen = option(params, key);
  return values.includes(chosen) ? chosen : values[0]!;
}

/** The entries of a table whose option is ticked. */
export const ticked = <T>(params: MahjongParams, table: Readonly<Record<string, T>>): T[] =>
  Object.entries(table).flatMap(([key, value]) => (isTicked(params, key) ? [value] : []));
