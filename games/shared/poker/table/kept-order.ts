/** As many things as can be that stand in the same order in both lists. */
export function keptOrder<Thing>(before: readonly Thing[], after: readonly Thing[]): ReadonlySet<Thing> {
  const places = new Map(after.map((thing, i) => [thing, i]));
  const left = before.filter((thing) => places.has(thing));
  /** For each, the longest row that ends with it: how long it is, and which thing comes before. */
  const rows: { length: number; from: number }[] = [];
  for (const [i, thing] of left.entries()) {
    let row = { length: 1, from: -1 };
    for (const [k, { length }] of rows.entries())
      if (length >= row.length && places.get(left[k]!)! < places.get(thing)!)
        row = { length: length + 1, from: k };
    rows[i] = row;
  }
  const longest = Math.max(...rows.map(({ length }) => length));
  const kept = new Set<Thing>();
  for (let i = rows.findIndex(({ length }) => length === longest); i >= 0; i = rows[i]!.from)
    kept.add(left[i]!);
  return kept;
}
