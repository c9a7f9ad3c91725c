/**
 * Less than 0 when the first version is older. The number of parts decides before the parts do, so "2.0" is older than
 * "1.0.0": versions are always written in three parts.
 */
export function compareVersions(one: string, other: string): number {
  const [parts, others] = [one.split("."), other.split(".")];
  if (parts.length !== others.length) return parts.length - others.length;
  for (const [i, part] of parts.entries()) {
    const difference = Number.parseInt(part, 10) - Number.parseInt(others[i]!, 10);
    if (difference) return difference;
  }
  return 0;
}
