/** The seeds of this run's random games. `SEEDS=3,10-99` names them one by one, or from the first to the last. */
export const seeds: readonly number[] = (process.env.SEEDS ?? "1").split(",").flatMap((part) => {
  const [first = 1, last = first] = part.split("-").map(Number);
  return Array.from({ length: last - first + 1 }, (_, i) => first + i);
});
