import { readdirSync, readFileSync } from "node:fs";
import { fileURLToPath } from "node:url";
import loaders from "virtual:bundles";
import { expect, it } from "vitest";
import { BundleInfo } from "#client/config/bundle-info";
import { Bundle, type Component, findHandler, instantiate, type Node } from "#engine";

/**
 * The named exports of a prefab's file that tell where it will hang: the classes on the nodes above it, whose
 * methods its buttons may name.
 */
interface PrefabModule {
  hosts?: readonly { prototype: object }[];
}

/** The fields of a component that name a method: those called `on...` that hold a text. */
const handlersOf = (component: Component): [field: string, method: string][] => {
  const fields = new Set([...Object.keys(component), ...component.clonedFields()]);
  return [...fields]
    .filter((field) => /^on[A-Z]/.test(field))
    .map((field) => [field, (component as unknown as Record<string, unknown>)[field]] as const)
    .filter((entry): entry is [string, string] => typeof entry[1] === "string" && entry[1] !== "");
};

function missingIn(root: Node, { hosts = [] }: PrefabModule): string[] {
  const missing: string[] = [];
  root.walk((node) => {
    for (const component of node.components) {
      // What is declared as always there (`style!: ColumnStyle`) is for the prefab to give.
      for (const [field, value] of Object.entries(component))
        if (value === undefined)
          missing.push(`nothing for ${component.constructor.name}.${field} on ${node.path}`);
      for (const [field, method] of handlersOf(component)) {
        const found = findHandler(node, method) || hosts.some(({ prototype }) => method in prototype);
        if (!found)
          missing.push(`no method ${method} above ${node.path} (${component.constructor.name}.${field})`);
      }
    }
  });
  return missing;
}

it.each(Object.keys(loaders))(
  "the prefabs of %s have all that they refer to",
  { timeout: 60_000 },
  async (name) => {
    const bundle = new Bundle(name, (await loaders[name]!()).default);
    const wrong = bundle.paths.flatMap((path) => {
      const prefab = bundle.prefab(path);
      if (!prefab) return [];
      try {
        const module = bundle.files.modules[`${path}.tsx`] as PrefabModule;
        return missingIn(instantiate(prefab), module).map((missing) => `${path}: ${missing}`);
      } catch (error) {
        return [`${path}: ${(error as Error).message}`];
      }
    });
    expect(wrong).toEqual([]);
  },
);

/** Where the classes of dialogs say that their prefabs lie. */
function dialogPrefabs(): [bundle: string, path: string][] {
  const root = fileURLToPath(new URL("..", import.meta.url));
  return ["client", "games"]
    .flatMap((folder) =>
      readdirSync(root + folder, { recursive: true, encoding: "utf8" }).map((path) => `${folder}/${path}`),
    )
    .filter((path) => /(?<!\.test)\.tsx?$/.test(path))
    .flatMap((file) => {
      const text = readFileSync(root + file, "utf8");
      const declared =
        /static override __path = "(.+)";\s+static override __bundle(?:: string)? = (?:BundleInfo\.(\w+)|"(.+)");/g;
      return [...text.matchAll(declared)].map(([, path, key, name]): [string, string] => [
        name ?? BundleInfo[key as keyof typeof BundleInfo],
        path!,
      ]);
    });
}

it("every dialog has a prefab where its class says", async () => {
  const dialogs = dialogPrefabs();
  expect(dialogs.length).toBeGreaterThan(8);
  for (const [name, path] of dialogs) {
    const bundle = new Bundle(name, (await loaders[name]!()).default);
    expect(bundle.prefab(path), `${name}/${path}`).not.toBeNull();
  }
});
