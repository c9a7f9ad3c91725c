import catalogue from "./net-id.ts?raw";

let names: Map<string, string> | undefined;

/**
 * The name of a message id, for log lines; nothing for an id that the catalogue lacks. It brings all names along
 * (10 kB): a page that wants them loads this module after its start.
 */
export function netIdName(id: string): string | undefined {
  // Read from the text, since a module does not tell in which order it declares its constants.
  names ??= new Map(
    [...catalogue.matchAll(/^export const (\w+) = "(\w+)"/gm)].reverse().map(([, name, id]) => [id!, name!]),
  );
  return names.get(id);
}
